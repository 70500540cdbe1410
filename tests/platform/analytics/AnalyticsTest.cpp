/*
 * Checks the exact text of analytics events as it reaches the fake native side. A test builds or
 * sends an event, takes the recorded calls and compares them with literals, so the order and
 * escaping of parameters count as much as their values. Taking the calls empties the record, which
 * lets one test check several events in turn. The writer of single values is tested without the
 * bridge.
 */
#include <cmath>
#include <limits>

#include "platform/analytics/AnalyticsEvents.h"
#include "platform/analytics/EventsPool.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "tests/platform/BridgeTest.h"

namespace vellicor::platform {
namespace {

enum class Mode { Story, Event };

struct Analytics : BridgeTest {
    // The parameters of the next event as they are sent.
    std::string Sent() {
        // Read each event before sending the next: two unread ones fail the size check. With none,
        // the empty text spares a read from an empty list.
        Calls calls = Native->TakeCalls();
        EXPECT_EQ(calls.size(), 1u);
        return calls.empty() ? "" : calls.front();
    }
};

TEST_F(Analytics, WritesParametersAsTheyAreAdded) {
    // A false flag drops "no", while the predicate keeps "big" because 4 > 3. Null drops "none",
    // but an empty text is kept. Validation removes the quote, backslash, newline and backspace,
    // which leaves "ab", and JSON given as null becomes {}.
    TalvenorAnalytics::Create("start")
        .AddParam("level", 5)
        .AddParam("mode", "game")
        .AddOptionalParam("no", false, 1)
        .AddOptionalParam(
            "big", [](int n) { return n > 3; }, 4)
        .AddParamIfNotNull("none", nullptr)
        .AddParamIfNotNull("empty", "")
        .AddParamWithValidation("clean", "a\"\\\n\bb")
        .AddJson("list", "[1]")
        .AddJson("nothing", nullptr)
        .Send();
    EXPECT_EQ(
        Sent(),
        R"(AnalyticsSendEvent(start|{"level":5,"mode":"game","big":4,"empty":"","clean":"ab","list":[1],"nothing":{}}))");
    TalvenorAnalytics::Create("bare").Send();
    EXPECT_EQ(Sent(), "AnalyticsSendEvent(bare|{})");
}

template <class T>
std::string Written(const T& value) {
    // WriteEventValue writes into a string of its caller, so each value gets a fresh one.
    std::string json;
    WriteEventValue(json, value);
    return json;
}

TEST(EventValue, IsWrittenByItsType) {
    EXPECT_EQ(Written(true), "true");
    // A byte is a character type in C++, yet it must come out as a number; a plain char is text.
    EXPECT_EQ(Written(static_cast<uint8_t>(200)), "200");
    // The magnitude of this value doesn't fit into int64_t, so a writer that negates it first
    // would overflow.
    EXPECT_EQ(Written(std::numeric_limits<int64_t>::min()), "-9223372036854775808");
    EXPECT_EQ(Written('c'), "\"c\"");
    EXPECT_EQ(Written(Mode::Event), "\"Event\"");
    EXPECT_EQ(Written(std::optional<std::string>()), "\"\"");
    EXPECT_EQ(Written(DateTime(2024, 7, 3, 14, 5, 9)), "\"07/03/2024 14:05:09\"");
    EXPECT_EQ(Written("\t\n\r\"\\\b\x1f/ü"), "\"\\t\\n\\r\\\"\\\\\\u0008\\u001f/ü\"");
    // Doubles keep fifteen significant digits, which turns 0.1 + 0.2 into 0.3. The exponent form
    // begins at 1e15 and is used for 0.000001 but not yet for 0.00001. NaN and infinity are
    // quoted, as JSON has no such numbers.
    const std::pair<double, const char*> numbers[] = {
        {0, "0"},
        {-1.5, "-1.5"},
        {100, "100"},
        {0.1 + 0.2, "0.3"},
        {1.0 / 3, "0.333333333333333"},
        {0.00001, "0.00001"},
        {0.000001, "1E-06"},
        {123456789012345, "123456789012345"},
        {1e15, "1E+15"},
        {1.25e300, "1.25E+300"},
        {NAN, "\"NaN\""},
        {-INFINITY, "\"-Infinity\""},
    };
    for (auto [number, text] : numbers) EXPECT_EQ(Written(number), text);
    // Floats keep seven digits: widened to double first, 0.1f would show its rounding error.
    EXPECT_EQ(Written(0.1f), "0.1");
    EXPECT_EQ(Written(12345678.f), "1.234568E+07");
}

TEST_F(Analytics, ReportsMisuseAndGoesOn) {
    // The bad parameter is dropped and reported at once, so the report precedes the event, which
    // still goes out with the rest.
    TalvenorAnalytics::Create("e").AddParam("", 1).AddParam("k", 2).Send();
    EXPECT_EQ(
        Native->TakeCalls(),
        (Calls{
            R"(AnalyticsSendEvent(game_handled_exception|{"module":"wrapper","source":"analytic","reason":"invalid_value","message":"key is empty, caller: AddParam","version":"2.20.0"}))",
            R"(AnalyticsSendEvent(e|{"k":2}))"}));
    // Sent allows one call and that is the report, so an event without an id isn't sent. The
    // caller given to Send is put in front of "/SendEvent".
    TalvenorAnalytics::Create(nullptr).AddParam("k", 2).Send(false, "Shop");
    EXPECT_NE(Sent().find("\"event_id is null, caller: Shop/SendEvent\""), std::string::npos);
    TalvenorAnalytics::SendEvent("", {}, nullptr);
    EXPECT_NE(Sent().find("\"event_id is empty, caller: SendEvent\""), std::string::npos);
}

TEST_F(Analytics, SendsWholeEventsAndConsentEvents) {
    // In a whole event null is written as an empty text, where AddParamIfNotNull would leave the
    // parameter out.
    TalvenorAnalytics::SendEvent("e", {{"a", 1}, {"b", "x"}, {"c", nullptr}});
    EXPECT_EQ(Sent(), R"(AnalyticsSendEvent(e|{"a":1,"b":"x","c":""}))");
    TalvenorAnalytics::SendEvent("e", {});
    EXPECT_EQ(Sent(), "AnalyticsSendEvent(e|{})");
    TalvenorAnalytics::Create("e").AddParam("a", 1).Send(true);
    EXPECT_EQ(Sent(), "SendEventWithConsentParams(e)");
}

TEST_F(Analytics, HandledExceptionsDifferInOrderAndCleaning) {
    // Here the version comes last and the quote in the object is escaped;
    // SendModuleHandledException below puts the version before the object and removes the quote.
    TalvenorAnalytics::HandledException("m", nullptr, HandledExceptionReason::invalid_value, "1", "o\"", "t");
    EXPECT_EQ(
        Sent(),
        R"(AnalyticsSendEvent(game_handled_exception|{"module":"m","source":"","reason":"invalid_value","object":"o\"","message":"t","version":"1"}))");
    AnalyticsEvents::SendModuleHandledException("m", "s", GameHandledReason::write_exception, "o\"", "t", "1");
    EXPECT_EQ(
        Sent(),
        R"(AnalyticsSendEvent(game_handled_exception|{"module":"m","source":"s","reason":"write_exception","version":"1","object":"o","message":"t"}))");
    // A reason outside the enum is written as its number instead of failing.
    AnalyticsEvents::SendGameHandledException("s", static_cast<GameHandledReason>(99));
    EXPECT_EQ(Native->TakeReports().at(0), R"({"module":"game","source":"s","reason":"99"})");
    AnalyticsEvents::SendGameHandledException("s", GameHandledReason::no_file);
    EXPECT_EQ(Sent(),
              R"(AnalyticsSendEvent(game_handled_exception|{"module":"game","source":"s","reason":"no_file"}))");
}

TEST_F(Analytics, PoolGrowsWithTheBuildersThatAreOut) {
    EventsPool pool;
    std::vector<TalvenorAnalytics*> out;
    for (int i = 0; i < 5; ++i) out.push_back(&pool.GetFromPool("e"));
    EXPECT_EQ(pool.Capacity(), 8u);
    for (TalvenorAnalytics* builder : out) pool.ReturnToPool(*builder);
    // The second return of the same builder must be ignored. Builders are handed out last in,
    // first out, so a doubled out[0] would come back here instead of out[4].
    pool.ReturnToPool(*out[0]);
    EXPECT_EQ(&pool.GetFromPool("e"), out[4]);
}

}  // namespace
}  // namespace vellicor::platform
