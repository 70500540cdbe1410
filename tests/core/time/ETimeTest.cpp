/*
 * Checks the server clock with its fallback to the device, the matching of ids and the JSON text
 * of fallback data. The clock is given two providers in turn, so that one listener shows whose
 * updates still get through. Ids are compared exactly and loosely, first in pairs and then through
 * the searches in lists and maps that take the same switch.
 */
#include <map>
#include <unordered_map>

#include "core/json/JsonValue.h"
#include "core/time/ETime.h"
#include "core/time/FallbackData.h"
#include "core/time/JexoId.h"
#include "tests/engine/AppTest.h"

namespace vellicor::core {
namespace {

struct Provider : IServerTimeProvider {
    bool IsReliable() const override { return true; }
    DateTime UtcNow() const override { return DateTime(2030, 1, 1, 0, 0, 0, 0, DateTimeKind::Utc); }
};

struct Listener : Object {
    std::vector<int64_t> Heard;
    void Hear(int64_t seconds) { Heard.push_back(seconds); }
};

TEST_F(AppTest, ServerTimeFallsBackToTheDevices) {
    EXPECT_EQ(EServerTime::Now(), DateTime(2024, 7, 3, 14));
    EXPECT_EQ(EServerTime::UtcNow(), ETime::UtcNow());
    EXPECT_FALSE(EServerTime::IsReliable());

    auto first = std::make_shared<Provider>(), second = std::make_shared<Provider>();
    auto listener = std::make_shared<Listener>();
    // The listener is added before a provider exists and still hears those set later, so listening
    // does not depend on the order of set-up.
    EServerTime::ServerTimeUpdated().Add(listener, &Listener::Hear);
    EServerTime::Initialize(first);
    // A null provider is refused and the former one stays in use, as the next two checks show.
    EXPECT_THROW(EServerTime::Initialize(nullptr), std::invalid_argument);
    EXPECT_TRUE(EServerTime::IsReliable());
    // Now is local time: midnight UTC of the provider becomes 2:00 on the test's device.
    EXPECT_EQ(EServerTime::Now(), DateTime(2030, 1, 1, 2));
    first->ServerTimeUpdated(5);
    EServerTime::Initialize(second);
    // Once replaced, the first provider is no longer listened to. Its 6 is therefore absent from
    // the list, which holds just 5 and 7.
    first->ServerTimeUpdated(6);
    second->ServerTimeUpdated(7);
    EXPECT_EQ(listener->Heard, (std::vector<int64_t>{5, 7}));
}

TEST(JexoId, ComparesExactlyOrByTheShallowerDepth) {
    struct Case {
        JexoId a, b;
        bool exact, loose;
    };
    JexoId withoutType;
    withoutType.SystemId = 5;
    // A loose match looks no deeper than the shallower id: 5 matches 5.2.7, while 5.2 does not
    // match 5.3.7. A zero in the deeper id does not count against a match, so 5.2 matches 5.0.7.
    for (const Case& c : {Case{JexoId(5), JexoId(5, 2, 7), false, true},
                          {JexoId(5, 2), JexoId(5, 2, 7), false, true},
                          {JexoId(5, 2), JexoId(5, 0, 7), false, true},
                          {JexoId(5, 2), JexoId(5, 3, 7), false, false},
                          {JexoId(5), JexoId(6, 1), false, false},
                          {JexoId(5, 2, 7, 1), JexoId(5, 2, 7, 2), false, false},
                          {JexoId(5, 2, 7, 1), JexoId(5, 2, 7, 1), true, true},
                          {withoutType, JexoId(5, 2), false, true}}) {
        EXPECT_EQ(c.a.EqualsJexoId(c.b, true), c.exact) << c.a.ToStringDotted() << " " << c.b.ToStringDotted();
        // Asked from the other side than the exact comparison, so the deeper id is often the one
        // that compares.
        EXPECT_EQ(c.b.EqualsJexoId(c.a, false), c.loose) << c.a.ToStringDotted() << " " << c.b.ToStringDotted();
    }
    EXPECT_EQ(JexoId(0).KeyType, JexoIdKeyType::Single);
    EXPECT_EQ(JexoId(3, 0, 4).KeyType, JexoIdKeyType::Triple);
    EXPECT_EQ(JexoId(7, 1).ToStringDotted(), "7.1.0.0");
}

TEST(JexoId, IsFoundInListsAndMaps) {
    std::vector<JexoId> ids{JexoId(1), JexoId(5, 2), JexoId(5, 2, 1)};
    // Both 5.2 and 5.2.1 match 5 loosely; the first of them, at index 1, is returned.
    EXPECT_EQ(IndexOfJexoId(ids, JexoId(5), false), 1);
    EXPECT_EQ(IndexOfJexoId(ids, JexoId(5), true), -1);
    JexoId found;
    EXPECT_TRUE(ContainsJexoId(ids, JexoId(5, 2, 1), true, &found));
    EXPECT_EQ(found, ids[2]);
    EXPECT_FALSE(ContainsJexoId(ids, JexoId(9), false, &found));
    // A failed search resets the result, so the id found before does not linger in it.
    EXPECT_EQ(found, JexoId());
    std::unordered_map<JexoId, int> map{{JexoId(5, 2), 1}};
    EXPECT_TRUE(ContainsKeyJexoId(map, JexoId(5), false, &found));
    // The caller gets the key as the map holds it, 5.2, and not the 5 that was asked for.
    EXPECT_EQ(found, JexoId(5, 2));
    EXPECT_FALSE(ContainsKeyJexoId(map, JexoId(5), true));
    EXPECT_TRUE(map.contains(JexoId(5, 2)));
}

TEST(FallbackData, IsOneLineOfJson) {
    StorageFallbackData storage;
    storage.RequiredStorageSpace = 20;
    storage.AvailableSpace = 3;
    EXPECT_EQ(storage.ToString(), R"({"Code": 10001,"Available":3,"Required":20})");
    EXPECT_EQ(NetworkFallbackData().ToString(), R"({"Code": 10002})");
    ExceptionFallbackData exception(std::make_exception_ptr(std::runtime_error("no \"file\"\n")));
    EXPECT_EQ(exception.ToString(), R"({"Code": 10003,"Message":"no \"file\"\n"})");
    ServerFallbackData server;
    server.Url = "http://a/?b=\"";
    server.ServerCode = 503;
    server.Message = "C:\\x";
    // Parsing the text again shows that the quote in the address and the backslash in the message
    // were escaped.
    JsonValue parsed = JsonValue::Parse(server.ToString());
    EXPECT_EQ(parsed["Url"].To<std::string>(), server.Url);
    EXPECT_EQ(parsed["Message"].To<std::string>(), server.Message);
    EXPECT_EQ(parsed["ServerCode"].To<int>(), 503);
}

}  // namespace
}  // namespace vellicor::core
