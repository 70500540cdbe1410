/*
 * Follows the master configuration from its stored bytes to the event types that receive it. The
 * first tests check the record alone: its layout, damaged input and comparison. The rest start a
 * whole game in which the service answers with Config, or with ConfigReply when that is set, and
 * the client keeps a copy on disk. A start hands out the saved copy first and then what the
 * service sends, while a new session only asks the service. Journal shows what the types were
 * given, Requests what was asked, and Sent what was reported.
 */
#include <filesystem>

#include "liveops/events/core/delivery/PathFilesUtils.h"
#include "liveops/events/core/records/CoreRecords.h"
#include "tests/liveops/events/EventsGame.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Mutation.h"

namespace vellicor::events {
namespace {

using services::Reply;
using storage::JexoSerializer;
using testing::AllOf, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;

// Each list has an entry, so no part of the record is missing from the bytes or from the
// comparisons below.
const MasterConfigEvent FullEvent{.Meta = {{111, 7, 9, "a", 60, {{1, 5}}}},
                                  .Packages = {{EventPackageType::Levels, 2, 3, 4, "u", 6}},
                                  .Awards = {{8, 1}},
                                  .SpecificConfigData = {0xAB},
                                  .Avatars = {{3, 2}}};

TEST(EventsRecordsTest, AConfigurationHasTheBytesThatTheServiceWrites) {
    // clang-format off
    const storage::Bytes described = {
        1, 3,  1, 200,  2, 209, 2,  3, 209, 208,
        2, 5,  1, 3,  2, 209, 4,  3, 209, 5,  4, 209, 201,  5, 209, 6,
        3, 6,  1, 205,  2, 205,  3, 205,  4, 208,  5, 205,  6, 211, 205, 205,
        4, 6,  1, 205,  2, 205,  3, 205,  4, 205,  5, 208,  6, 205,
        5, 2,  1, 205,  2, 205,
        6, 2,  1, 205,  2, 205,
        1,  1,  1, 0,
        111, 0, 0, 0,  7, 0, 0, 0,  9, 0, 0, 0,  1, 0, 'a',  60, 0, 0, 0,  1, 0,  1, 0, 0, 0,  5, 0, 0, 0,
        1, 0,  4, 0, 0, 0,  2, 0, 0, 0,  3, 0, 0, 0,  4, 0, 0, 0,  1, 0, 'u',  6, 0, 0, 0,
        1, 0,  8, 0, 0, 0,  1, 0, 0, 0,
        1, 0,  0xAB,
        1, 0,  3, 0, 0, 0,  2, 0, 0, 0,
        0, 0};
    // clang-format on
    const storage::Bytes bytes = JexoSerializer::Serialize(MasterConfig{true, {FullEvent}});
    // The first 19 bytes are left out, so this expectation says nothing about them.
    EXPECT_EQ(storage::Bytes(bytes.begin() + 19, bytes.end()), described);
    // Comparing bytes proves only the writing; reading them back and comparing the event covers
    // the other direction.
    EXPECT_TRUE(IsEquals(JexoSerializer::Deserialize<MasterConfig>(bytes)->Content.at(0), FullEvent));
}

TEST(EventsRecordsTest, DamagedConfigurationsAreRefusedOrReadWithinBounds) {
    const storage::Bytes good = JexoSerializer::Serialize(MasterConfig{true, {FullEvent, FullEvent}});
    // A fixed seed gives the same sequence of random numbers in every run, so a failing round can
    // be repeated.
    std::mt19937 chance(5);
    const tests::LargestAllocation largest;
    for (int round = 0; round < 500; ++round) {
        std::shared_ptr<MasterConfig> read;
        // A damaged copy may still be readable. Comparing it with itself walks through what was
        // read; the answer does not matter, only that the walk ends well.
        if (JexoSerializer::TryDeserialize(tests::Mutated(good, chance), read)) IsEquals(*read, *read);
    }
    // The limit is 1 MiB. A damaged length must not make the reader reserve memory for entries
    // that the input cannot hold.
    EXPECT_LT(largest.Bytes(), 1u << 20);
}

TEST(EventsRecordsTest, ConfigurationsAreEqualWhateverTheOrderOfTheirLists) {
    MasterConfigEvent twoPackages = FullEvent, other = FullEvent;
    twoPackages.Packages.push_back({EventPackageType::Banner, 9});
    other.Meta->EventId = 8;
    MasterConfigEvent turned = twoPackages, newVersion = twoPackages;
    std::ranges::reverse(turned.Packages);
    ++newVersion.Packages[1].UpdatedAtUnix;

    const MasterConfig held{true, {twoPackages, other}};
    // Both the events and the packages of one of them are in another order, and the leading flag
    // differs too. None of this counts as a change.
    EXPECT_TRUE(IsEquals(held, {false, {other, turned}}));
    EXPECT_FALSE(IsEquals(held, {true, {newVersion, other}}));
    // The second event is empty, without the data that events are matched by, and must simply
    // count as different.
    EXPECT_FALSE(IsEquals(held, {true, {twoPackages, {}}}));
    // Both copies of other can be found in held, so looking up the left side alone would call
    // these equal. The duplicate must not hide that twoPackages is absent.
    EXPECT_FALSE(IsEquals(MasterConfig{true, {other, other}}, held));
}

struct EventsConfigTest : tests::EventsGame {
    EventsConfigTest() { Config.Content = {EventOf(111, 1)}; }

    std::vector<HttpHeaders> TakeConfigRequests() {
        std::vector<HttpHeaders> asked;
        // This empties the whole list, requests for other paths included. A second call sees only
        // what was asked since, so a test that needs several headers keeps the result.
        for (const auto& request : std::exchange(Requests, {})) {
            if (request.Path.ends_with("event_core")) asked.push_back(request.Headers);
        }
        return asked;
    }
    // at(0) throws when nothing was asked, so a missing request cannot pass for one without a tag.
    // The call also uses up the recorded requests.
    bool WasAskedWithTag() { return TakeConfigRequests().at(0).Find("If-None-Match").has_value(); }
    static std::string CacheFile() { return PathFilesUtils::Downloadable().FullPath("master_config"); }
};

TEST_F(EventsConfigTest, EachEnabledTypeGetsItsEventsFromTheCacheAndThenFromTheService) {
    Types = {{113}, {111, false}, {101}};
    Config.Content = {EventOf(101, 1), EventOf(111, 2), EventOf(999, 3), EventOf(101, 4)};
    Start();
    // The lines follow the order of Types, and the ids that of the configuration. Event 2 belongs
    // to a disabled type and event 3 to none in the list, so neither is handed out.
    EXPECT_THAT(Journal, ElementsAre("113 events []", "101 events [1,4]"));
    EXPECT_FALSE(WasAskedWithTag());
    EXPECT_THAT(Sent->Take("lo_availability"),
                ElementsAre(HasSubstr(R"({"lo_type":"type113","state":"on","result":"on","module_ver":"1.0"})"),
                            HasSubstr(R"("state":"off")"), HasSubstr("type101")));

    Start();
    // There are two rounds now, the first from the saved copy and the second from the service.
    EXPECT_THAT(TakeJournal(), ElementsAre("113 events []", "101 events [1,4]", "113 events []", "101 events [1,4]"));
    const HttpHeaders headers = TakeConfigRequests().at(0);
    EXPECT_TRUE(headers.Find("If-None-Match"));
    // Only events of enabled types are named as held: 2 and 3 are in the saved configuration but
    // not here.
    EXPECT_EQ(headers.Get("X-Jexo-Cached"), "1,4");
    EXPECT_EQ(headers.Get("X-Jexo-Submodule-Version"), "type113=1.0;type101=1.0");
    EXPECT_EQ(headers.Get("X-Jexo-Module-Version"), "1.22.0");
    EXPECT_EQ(headers.Get("X-Jexo-Banner-Type"), "library");

    // All events are withdrawn. The type behind the disabled one hears of it too.
    Config.Content = {};
    // The journal was emptied above, so the single round shows that a new session does not hand
    // out the saved copy again.
    BeginSession();
    EXPECT_THAT(Journal, ElementsAre("113 events []", "101 events []"));
}

TEST_F(EventsConfigTest, AnUnusableReplyIsReportedAndChangesNothing) {
    Start();
    // These are a body that is no record, a refusal with messages, which are joined by a comma, a
    // refusal without any, and an error status.
    const std::pair<Reply, std::string> cases[] = {
        {{.Body = "nonsense"}, R"("reason":"parse_error","object":"config","message":"response code: 200. parse)"},
        {Reply::Record(MasterConfig{false, {}, {"busy", "later"}}), R"("reason":"Backend","message":"busy, later")"},
        {Reply::Record(MasterConfig{}), "unknown server errors (empty)"},
        {Reply::NotFound(), R"({"uid":0,"lo_type":"events.core","object":"config","reason":"ResponseCode")"},
    };
    for (const auto& [reply, report] : cases) {
        ConfigReply = reply;
        Journal.clear();
        // Earlier reports are dropped, so a match can only come from this round.
        Sent->Take();
        BeginSession();
        EXPECT_THAT(Sent->Take(), testing::Contains(HasSubstr(report)));
        EXPECT_THAT(Journal, IsEmpty()) << report;
    }
    // The last reply, an error, is still in force. The events come from disk and the tag is sent,
    // so the bad replies have replaced neither.
    Start();
    EXPECT_THAT(Journal, ElementsAre("111 events [1]"));
    EXPECT_TRUE(WasAskedWithTag());
}

TEST_F(EventsConfigTest, WithoutNetworkTheCachedEventsGoOn) {
    Start();
    Situation.Answers = JsonValue::Parse(R"({"Online": false})");
    Start();
    EXPECT_THAT(Journal, ElementsAre("111 events [1]"));
    // Offline, no request is even attempted, and the one journal line comes from the saved copy.
    EXPECT_THAT(Requests, IsEmpty());
}

TEST_F(EventsConfigTest, ACorruptCacheIsReportedAndFetchedInFull) {
    Start();
    // Cutting the file to 30 bytes leaves it present but unreadable, which is a different case
    // from having no copy.
    std::filesystem::resize_file(CacheFile(), 30);
    Start();
    EXPECT_THAT(Sent->Take("game_handled"), ElementsAre(HasSubstr(R"("parse_error","object":"cached_config")")));
    // With a tag the service could answer that nothing has changed, and there would be nothing to
    // fall back on.
    EXPECT_FALSE(WasAskedWithTag());
    EXPECT_THAT(Journal, ElementsAre("111 events [1]"));
}

TEST_F(EventsConfigTest, AConfigurationThatCannotBeSavedIsUsedButLeavesNoTag) {
    Start();
    std::filesystem::remove(CacheFile());
    // A directory now has the name of the file, and its content keeps it from being replaced like
    // an empty one.
    std::filesystem::create_directories(CacheFile() + "/in the way");
    Config.Content = {EventOf(111, 2)};
    BeginSession();
    EXPECT_EQ(Journal.back(), "111 events [2]");
    EXPECT_THAT(Sent->Take("game_handled"), ElementsAre(HasSubstr(R"("write_exception","object":"config")")));
    Requests.clear();
    BeginSession();
    // A kept tag would stand for a configuration that is not on disk, and the next start could get
    // neither.
    EXPECT_FALSE(WasAskedWithTag());
}

TEST_F(EventsConfigTest, NotModifiedWithoutACopyIsAskedAgainOnceInASession) {
    ConfigReply = Reply{.Status = 304};
    Start();
    Game->Frames(20);
    // The first request is repeated once. The 20 frames leave room for a third, which must not
    // come even though the reply is the same again.
    EXPECT_THAT(TakeConfigRequests(), SizeIs(2));
    BeginSession();
    Game->Frames(20);
    // A new session may try once more, so it makes two requests of its own.
    EXPECT_THAT(TakeConfigRequests(), SizeIs(2));
    EXPECT_THAT(Journal, IsEmpty());
}

TEST_F(EventsConfigTest, ATypeThatRefusesTheCacheWaitsForAFreshConfigurationEvenAcrossStarts) {
    Types = {{111}, {101}};
    Start();
    ConfigReply = Reply::NotFound();
    // In the second round the type no longer refuses, yet it still gets nothing: no fresh
    // configuration has arrived since the refusal, and that is remembered across starts.
    for (bool refuses : {true, false}) {
        Types[0].RefusesTheCache = refuses;
        Start();
        EXPECT_THAT(TakeJournal(), ElementsAre("101 events []"));
        // The tag is held back so that the service sends everything, not just word that nothing
        // has changed.
        EXPECT_FALSE(WasAskedWithTag());
    }
    ConfigReply.reset();
    BeginSession();
    EXPECT_THAT(Journal, ElementsAre("111 events [1]", "101 events []"));
}

TEST_F(EventsConfigTest, ATypeThatThrowsOnTheCacheStopsNeitherTheStartNorTheOtherTypes) {
    Types = {{111}, {101}};
    Start();
    Types[0].ThrowsOnEvents = true;
    Start();
    EXPECT_THAT(Sent->Take("game_handled"), ElementsAre(HasSubstr("no events, please")));
    // Both rounds are complete for both types: the exception in the first neither skips type 101
    // nor keeps type 111 from the service's events.
    EXPECT_THAT(Journal, ElementsAre("111 events [1]", "101 events []", "111 events [1]", "101 events []"));
}

TEST_F(EventsConfigTest, AnEventWithoutAnIdIsReportedAndSkipped) {
    // Zero counts as no id. The valid event beside it must still get through.
    Config.Content.push_back(EventOf(111, 0));
    Start();
    EXPECT_THAT(Journal, ElementsAre("111 events [1]"));
    EXPECT_THAT(Sent->Take("game_handled"), ElementsAre(HasSubstr(R"("source":"config","reason":"invalid_value")")));
}

TEST_F(EventsConfigTest, NothingIsAskedWhileTheFrameworkOrEveryTypeIsOff) {
    Types = {{111, false}};
    Start();
    // With every type off the framework still comes up; it merely has no reason to ask for a
    // configuration.
    EXPECT_TRUE(Framework().IsInitialized());
    EXPECT_THAT(TakeConfigRequests(), IsEmpty());

    Types = {{111}};
    Situation.Configuration["events_core_enabled"] = 2;
    Start();
    BeginSession();
    EXPECT_FALSE(Framework().IsEnabled());
    // With the framework itself off there are no requests of any kind, neither at the start nor in
    // a new session.
    EXPECT_THAT(Requests, IsEmpty());
    EXPECT_FALSE(Api().Events.TryOpenByDeeplink("vellicor://type111"));

    ExpectLogged("Settings.Ui is null. AdapterUi is null. ");
    EventsController incomplete;
    incomplete.Initialize({});
    EXPECT_FALSE(incomplete.IsEnabled());
    // A controller with incomplete settings must not become the shared instance. This one is local
    // and would leave a dangling pointer behind.
    EXPECT_NE(EventsController::Instance(), &incomplete);
}

TEST_F(EventsConfigTest, ATypeWithoutNewEventsGetsEventsThatCannotLaunch) {
    Start();
    Sent->Take();
    // The event is looked up again on each call, because the type may have been handed a new list
    // in between.
    const auto isImpossible = [&] {
        return Type(111).Events.at(0).Meta->Condition(EventConditionType::ImpossibleToLaunch).has_value();
    };
    // The repeated 111 and the unknown 999 add nothing: a single report follows. Events that the
    // type already holds are changed at once, without a new configuration.
    Api().Events.SetSubsDisabledNewEventsState({111, 111, 999}, false);
    EXPECT_TRUE(isImpossible());
    EXPECT_THAT(Sent->Take("lo_"), ElementsAre(HasSubstr(R"("state":"on","result":"off")")));
    // Events from a fresh configuration get the same condition, so the state outlasts the list it
    // was first applied to.
    BeginSession();
    EXPECT_TRUE(isImpossible());
    Api().Events.SetSubsDisabledNewEventsState({111}, true);
    EXPECT_FALSE(isImpossible());
}

TEST_F(EventsConfigTest, ThePublicApiAsksTheTypesInOrderAndLeavesOutHiddenOnes) {
    Types = {{113}, {111}, {101, false}, {107}};
    Start();
    Journal.clear();
    // The disabled type gets the same data as the others, so including it by mistake would show in
    // the totals below.
    for (uint32_t id : {113, 111, 101, 107}) {
        Type(id).HasPopup = true;
        Type(id).Infos = {{id, id}};
        Type(id).EventsWon = 2;
    }
    Api().Events.SetSubsTemporarilyDisabledState({113}, false);
    EXPECT_THAT(Sent->Take("lo_availability").back(), HasSubstr("off_temp"));

    // Type 113 is hidden and 111 comes next, so it shows its popup and 107 is not asked.
    EXPECT_TRUE(Api().Ui.TryShowPopup({}));
    Api().Levels.AnyLevelCompleted({"5", 3}, {.Score = 9});
    EXPECT_FALSE(Api().Events.TryOpenByDeeplink("vellicor://type113"));
    EXPECT_FALSE(Api().Events.TryOpenFromNotification("events_core:113:4"));
    // The notification carries the type and then the event, which reaches the type as reminder 4.
    EXPECT_TRUE(Api().Events.TryOpenFromNotification("events_core:107:4"));
    EXPECT_THAT(Journal, ElementsAre("111 popup", "111 completed mode 3 with 9 points",
                                     "107 completed mode 3 with 9 points", "107 reminder 4"));

    // A hidden type still counts, and can be addressed. A disabled one does neither.
    EXPECT_THAT(Api().Events.GetEventsInfos(), SizeIs(3));
    // Three types with two wins each make 6. The disabled one would have made it 8.
    EXPECT_EQ(Api().Events.GetFinishedEventsCount(EventFinishFilter::Win).Total, 6u);
    EXPECT_EQ(Api().Ui.GetEventTitle(113, 4), "title 4");
    EXPECT_EQ(Api().Ui.GetEventTitle(101, 4), "");
}

}  // namespace
}  // namespace vellicor::events
