/*
 * Checks link and intent parsing, the step that turns a list of configs into running events,
 * stored records, and the exact texts of analytics reports. The processor is driven through a
 * subclass that writes down its hook calls, so their order can be compared as a list. The record
 * and analytics tests start a game and read what it sent with Take, which also removes what it
 * returns, so a later Take sees only newer reports.
 */
#include <filesystem>

#include "liveops/events/core/common/CommonEventDataProvider.h"
#include "liveops/events/core/common/CommonEventsProcessorBase.h"
#include "liveops/events/core/records/CoreRecords.h"
#include "tests/liveops/events/EventsGame.h"

namespace vellicor::events {
namespace {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;

TEST(EventLinksTest, ALinkIsSplitInLowerCaseOrRefused) {
    // The text is lower-cased before it is split, so EventId is found as eventid. 4294967296 is
    // 2^32, one more than uint32_t holds, and gives no id instead of wrapping to 0; the link stays
    // valid. Empty pairs and names are passed over, and the first of two eventid values wins.
    const std::tuple<const char*, const char*, std::optional<uint32_t>> valid[] = {
        {"MyApp://Postcard?EventId=42", "postcard", 42},
        {"myapp://postcard", "postcard", {}},
        {"myapp://postcard?eventid=abc", "postcard", {}},
        {"myapp://postcard?eventid=4294967296", "postcard", {}},
        {"myapp://postcard?flag&&=x&eventid=5&eventid=6", "postcard", 5},
        {"HTTPS://a/b?", "a/b", {}},
    };
    for (const auto& [text, target, eventId] : valid) {
        const EventDeeplink link(text);
        EXPECT_TRUE(link.IsValid) << text;
        EXPECT_EQ(link.Target, target);
        EXPECT_EQ(link.EventIdParameter(), eventId) << text;
    }
    for (const char* text : {"", "postcard", "myapp://", "https://example.org", "a?b=myapp://c", "://x"}) {
        EXPECT_FALSE(EventDeeplink(text).IsValid) << text;
    }
}

TEST(EventLinksTest, AnIntentNamesATypeAndMaybeAnEvent) {
    const EventNotificationIntent built(EventNotificationIntent::GetIntentString(107, 15));
    EXPECT_EQ(built.OriginalIntent, "events_core:107:15");
    EXPECT_EQ(std::pair(built.EventTypeId, built.EventId), std::pair(107u, std::optional(15u)));
    // The prefix is matched whatever its case. Data is all that follows the second colon, further
    // colons included, and EventId stays empty when Data is not a number.
    const EventNotificationIntent custom("EVENTS_CORE:107:promo:1");
    EXPECT_EQ(custom.Data, "promo:1");
    EXPECT_FALSE(custom.EventId);
    EXPECT_TRUE(EventNotificationIntent("events_core:107").IsValid);
    for (const char* text : {"", "events_core", "events_core:-1", "events:107:1"}) {
        EXPECT_FALSE(EventNotificationIntent(text).IsValid) << text;
    }
}

// Event 1 is invalid, 2 was cleared away, 3 was removed, and 4 ends as soon as it is created.
struct NotingEvent {
    uint32_t Id;
    // Gets the event itself, so that the processor can act on it while Initialize is still
    // running. make_shared fills the fields by position, so Id must stay first.
    std::function<void(NotingEvent&, const char*)> Note;

    uint32_t EventId() const { return Id; }
    bool IsLevelsValid() const { return true; }
    void Initialize() { Note(*this, "initialise"); }
    void UpdateConfig(const MasterConfigEvent&) { Note(*this, "update"); }
};
struct NotingProcessor : CommonEventsProcessorBase<NotingEvent> {
    using CommonEventsProcessorBase::CommonEventsProcessorBase;
    std::vector<std::string> Notes;

    void Note(const char* what, size_t number) { Notes.push_back(fmt::format("{} {}", what, number)); }
    // Without an info for event 3, GetEventsInfos returns one entry for the two running events, 3
    // and 5.
    std::optional<EventPlayInfo> GetEventInfo(NotingEvent& event) override {
        return event.Id == 3 ? std::nullopt : std::optional(EventPlayInfo{111, event.Id});
    }
    void MarkEventsFinishedAsRemoved(const std::vector<MasterConfigEvent>& all) override { Note("keep", all.size()); }
    bool IsOverForGood(uint32_t eventId) override { return eventId == 2; }
    bool IsConfigValid(const MasterConfigEvent& config) override { return config.Id() != 1; }
    StoredEventState GetStoredState(const MasterConfigEvent& config) override {
        using enum StoredEventState;
        return config.Id() == 2 ? FullyFinished : config.Id() == 3 ? Removed : Present;
    }
    void RestoreRemovedEvent(const MasterConfigEvent& config) override { Note("restore", config.Id()); }
    void MoveEventToFullyFinished(NotingEvent& event) override { Note("finish", event.Id); }
    std::shared_ptr<NotingEvent> CreateEventInstance(const MasterConfigEvent& config) override {
        return std::make_shared<NotingEvent>(config.Id(), [this](NotingEvent& event, const char* what) {
            // Ends event 4 from inside its own Initialize, before the note is written, which is
            // why "finish 4" precedes "initialise 4".
            if (event.Id == 4) MoveToFullyFinished(event);
            Note(what, event.Id);
        });
    }
};

TEST(EventsProcessorTest, EachEventIsSkippedRestoredUpdatedOrCreated) {
    NotingProcessor processor(111);
    std::vector<MasterConfigEvent> configs;
    // 5 is created, 1 and 2 are skipped, 3 is restored before it is created, 4 ends during its
    // creation, and the second 5 finds the first one running and only updates it. The "keep" hook
    // still counts all 6 configs.
    for (uint32_t id : {5, 1, 2, 3, 4, 5}) configs.push_back({.Meta = {{111, id}}});
    processor.SetEvents(configs);
    // An empty list ends nothing: 3 and 5 are still there afterwards.
    processor.SetEvents({});
    EXPECT_THAT(processor.Notes, ElementsAre("keep 6", "initialise 5", "restore 3", "initialise 3", "finish 4",
                                             "initialise 4", "update 5", "keep 0"));
    EXPECT_THAT(processor.Events(), SizeIs(2));
    EXPECT_THAT(processor.GetEventsInfos(), SizeIs(1));
    EXPECT_FALSE(processor.IsLevelsValidated(4));
}

using EventReportsTest = tests::EventsGame;

TEST_F(EventReportsTest, ABrokenRecordFileIsReportedAndGivesWayToAFreshRecord) {
    Types = {{111}, {101, false}};
    Start();
    using Provider = CommonEventDataProviderBase<EventsCoreData>;
    Provider record(Type(111).BinaryFilesProvider(), "111_7_event_data", "progresses/7");
    // A missing file makes Read return false without a report, and leaves a Data that can be
    // filled and saved.
    EXPECT_FALSE(record.Read());
    record.Data->Etag = "kept";
    EXPECT_TRUE(record.Save() && record.Read());
    EXPECT_EQ(record.Data->Etag, "kept");
    EXPECT_THAT(Sent->Take("game_handled"), IsEmpty());

    // Unlike a missing file, a damaged one is reported, and the failed Read puts a fresh record in
    // Data, so the old Etag is gone.
    for (const auto& [content, report] : {std::pair{"", "data bytes are empty"}, {"nonsense", "deserialize error: "}}) {
        PathFilesUtils::Syncable("sample").TrySaveFile("progresses/7", BytesOf(content));
        EXPECT_FALSE(record.Read());
        EXPECT_EQ(record.Data->Etag, "");
        EXPECT_THAT(Sent->Take("game_handled"),
                    ElementsAre(HasSubstr(std::string(R"("object":"111_7_event_data","message":")") + report)));
    }
    // A newer version of the game may be able to read it.
    record.Save();
    // One entry is the new record, the other the damaged file set aside.
    const std::filesystem::directory_iterator folder(PathFilesUtils::Syncable("sample").FullPath("progresses"));
    EXPECT_EQ(std::distance(begin(folder), end(folder)), 2);

    Provider ofDisabledType(Type(101).BinaryFilesProvider(), "101_common_data", "common_data");
    EXPECT_FALSE(ofDisabledType.Read() || ofDisabledType.Save());
    EXPECT_THAT(Sent->Take("game_handled"), ElementsAre(HasSubstr("Submodule path is null")));
    EXPECT_FALSE(PathFilesUtils::Syncable("sample").TrySaveFile("../outside", {}));
}

TEST_F(EventReportsTest, ParametersKeepTheirOrderAndAdditionsReplaceNone) {
    Start();
    Sent->Take();
    using Analytics = EventsCoreAnalytics;
    const AnalyticsEventMeta meta{7, "sort", "2.0"};
    // The added uid of 1 does not displace the 7 from meta, while mode is new and goes to the end.
    Analytics::EventStateChanged(meta, 3, EventState::time_out, "", {{"uid", 1}, {"mode", "any"}});
    Analytics::LevelLose({111, 8, "501", 2}, meta, 3, 4, {{"hint", "2"}, {"magnet", "1"}}, 60);
    Analytics::RewardClaim(meta, 3, 9,
                           Analytics::ClaimedOf(7, {{EventsRewardType::Coins, 2}, {EventsRewardType::Coins, 3}}));
    Analytics::GameHandledExceptionInternal("place", ExceptionReason::no_file, "", "");
    EXPECT_THAT(
        Sent->Take(),
        ElementsAre(
            R"(lo_state {"state":"time_out","uid":7,"lo_type":"sort","segment_id":3,"message":"","module_ver":"2.0",)"
            R"("mode":"any"})",
            R"(lo_level_lose {"uid":8,"lo_type":"sort","time_1s":60,"level_num":2,"level_id":"501",)"
            R"("boosters":"hint:2,magnet:1","segment_id":3,"stage":4,"difficulty_level":0,"module_ver":"2.0"})",
            R"(lo_reward_claim {"uid":7,"lo_type":"sort","time_1s":9,"segment_id":3,"message":"award:7,Coins:5",)"
            R"("module_ver":"2.0"})",
            R"(game_handled_exception {"module":"events.core","version":"1.22.0","source":"place","reason":"no_file"})"));

    const std::string letters(127, 'x');
    // Both strings have 129 characters and are cut to 128, the place at its start and the message
    // at its end. The limit counts characters, not bytes: the kept ö takes two bytes in UTF-8 and
    // stays whole.
    Analytics::GameHandledExceptionInternal("äö" + letters, ExceptionReason::no_file, "", letters + "äö");
    EXPECT_THAT(Sent->Take().at(0),
                testing::AllOf(HasSubstr("\"ö" + letters + "\""), HasSubstr("\"" + letters + "ä\"")));
}

TEST_F(EventReportsTest, ABannerIsReportedOnceInASession) {
    Start();
    CommonEventBannerAnalytics banner({7, "sort", "2.0"}, [] { return 3u; });
    banner.SetBannerState(EventShowState::ready);
    for (bool isFocus : {true, false, true}) banner.OnFocusChanged(isFocus);
    EXPECT_THAT(Sent->Take("lo_show"), ElementsAre(HasSubstr(R"("segment_id":3,"state":"ready","type":"standard")")));
    banner.ResetSessionFlag();
    // The two resets and the loss of focus give one report between them. The flag is clear after
    // the second reset, so the next gain of focus reports again.
    banner.OnFocusChanged(false);
    banner.ResetSessionFlag();
    EXPECT_THAT(Sent->Take("lo_show"), SizeIs(1));
    banner.OnFocusChanged(true);
    EXPECT_THAT(Sent->Take("lo_show"), SizeIs(1));
}

}  // namespace
}  // namespace vellicor::events
