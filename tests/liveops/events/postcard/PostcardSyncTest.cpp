/*
 * Checks how postcard progress is merged between devices, at two levels. PostcardCloudTest
 * switches between whole devices: Install or Open chooses the running one, Arrive brings it to a
 * day of the event and syncs, and a further SyncNow shares what was bought since. PostcardSyncTest
 * has one game and plays the other device itself: it takes OwnCopy, changes some fields and passes
 * the result through Receive to PostcardSync::SetData. Standing then gives the merged stage, cells
 * and keys as one string to compare.
 */
#include "app/navigation/ScreenManager.h"
#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "liveops/events/postcard/PostcardSync.h"
#include "tests/liveops/events/postcard/PostcardTest.h"
#include "tests/savedata/sync/CloudTest.h"
#include "tests/support/Kill.h"

namespace vellicor::postcard {
namespace {

using events::EventFlag, events::FinishReason, events::GeneralState;
using testing::ElementsAre, testing::IsEmpty;

struct PostcardCloudTest : savedata::CloudTest, PostcardsOfGame {
    // Starts the running device again on a day of the event.
    void Arrive() {
        // The services must be up before Running() is configured, and the configuration and date
        // must be set before the restart that reads them. The sync comes last, so that the merge
        // meets an event that has launched.
        WaitForServices();
        Running().GetScenario().Configuration["events_postcard_enabled"] = 1;
        // The counter is shared by the devices of a test, so each arrival is an hour later than
        // the one before, whichever device makes it: 13:00, 14:00 and so on.
        Running().SetDate({2026, 3, 14, 12 + ++_arrivals});
        Running().Restart();
        Settle();
        AwaitLaunch(Running());
        SyncNow();
    }

    // The service lists no events on the running device for a while, as if it had withdrawn them.
    void Withdraw() {
        Running().GetScenario().EventsLater = 7;
        for (int start = 0; start < 2; ++start) {  // the second one clears them away
            Running().Restart();
            WaitForServices();
            Settle();
            Running().Seconds(3);
        }
        // A failed ASSERT leaves just this helper; the calling test would still go on.
        ASSERT_FALSE(Launched());
    }

private:
    int _arrivals = 0;
};

TEST_F(PostcardCloudTest, TwoDevicesFinishAPostcardTogether) {
    tests::GamePlayer& first = Install(16);
    Arrive();
    Type().SetCommonFlag(PostcardCommonFlags::TutorialShown);
    Buy(0);
    SyncNow();

    tests::GamePlayer& second = Install();
    Arrive();
    // In this string "x" is a completed cell, "~" a begun one and "." an untouched one. The number
    // of keys is left open here.
    EXPECT_THAT(Standing(), testing::StartsWith("stage 0: x... "));
    EXPECT_TRUE(Launched()->IsThroughProgress());
    EXPECT_TRUE(Type().HasCommonFlag(PostcardCommonFlags::TutorialShown));
    Launched()->Wallet().Set(4);
    Buy(1);
    Buy(2);
    SyncNow();

    Open(first);
    Arrive();
    // Cells of both devices are united, while keys are not added up: the larger balance stays,
    // here the 4 that the first device had left.
    EXPECT_EQ(Standing(), "stage 0: xxx. 4 keys");
    Buy(3);
    SyncNow();

    Open(second);
    Arrive();
    // The last cell was bought on the first device, yet the second one moves on too, and stage 0
    // counts as won once. The 4 keys before that buy have become 2.
    EXPECT_EQ(Standing(), "stage 1: ......... 2 keys");
    EXPECT_THAT(WonStages(Launched()->Config()), ElementsAre(0));
}

TEST_F(PostcardCloudTest, AnEventThatOneDeviceSawWithdrawnGoesOnOnBoth) {
    tests::GamePlayer& first = Install(16);
    Arrive();
    Buy(0);
    SyncNow();
    tests::GamePlayer& second = Install();
    Arrive();

    Open(first);
    WaitForServices();
    Withdraw();
    SyncNow();

    Open(second);
    Arrive();
    ASSERT_EQ(Standing(), "stage 0: x... 4 keys");
    Buy(1);
    SyncNow();

    Open(first);
    WaitForServices();
    // Ends the withdrawal before Arrive restarts the game, so that this start lists the event
    // again.
    Running().GetScenario().EventsLater = 0;
    Arrive();
    EXPECT_EQ(Standing(), "stage 0: xx.. 4 keys");
}

TEST_F(PostcardCloudTest, AClockThatWasAheadEndsNoEventOnTheOtherDevice) {
    tests::GamePlayer& first = Install(16);
    Arrive();
    Buy(0);
    SyncNow();
    tests::GamePlayer& second = Install();
    Arrive();
    Buy(1);

    Open(first);
    WaitForServices();
    Running().SetDate({2026, 3, 20, 12});  // the day after the event's end
    Running().Restart();
    // The event has to time out on this device first, with its screen shown and closed, so that
    // the sync has a real ending to carry over.
    Running().WaitUntil(
        "the event's end", [] { return app::ScreenManager::ActualScreenId() == "g_event_time_over"; }, 1200);
    Running().Seconds(2);
    Running().Back();
    Settle();
    SyncNow();

    Open(second);
    Arrive();
    // The second device keeps its event running and its own cell 1, although the first has already
    // ended the same event.
    EXPECT_EQ(Standing(), "stage 0: xx.. 4 keys");
}

TEST_F(PostcardCloudTest, PostcardsThatTheDiskHasLostComeBackFromTheCloud) {
    tests::GamePlayer& device = Install(16);
    Arrive();
    Buy(0);
    SyncNow();
    // The first round empties the files below "progresses"; the second, with an empty name, those
    // of the whole module directory.
    for (const char* lost : {"progresses", ""}) {
        // The files are emptied while the game is stopped, so that the next start reads them in
        // that state. They keep their names but have no bytes left.
        device.Stop();
        const std::filesystem::path records =
            device.DataFolder() / "files/save/ops" / PostcardType().Type.ModuleDirectory / lost;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(records)) {
            if (entry.is_regular_file()) std::filesystem::resize_file(entry, 0);
        }
        device.Start();
        Settle();
        AwaitLaunch(device);
        SyncNow();
        EXPECT_THAT(Standing(), testing::StartsWith("stage 0: x... ")) << lost;
    }
}

class PostcardSyncTest : public PostcardTest {
protected:
    using Copy = PostcardCurrentEventSyncData;

    static PostcardSync Sync() { return PostcardSync(Type()); }
    // The data goes through the serializer, as a real copy would, so changing the result leaves
    // the running event untouched. back() needs at least one current event.
    static Copy OwnCopy() {  // of the newest event
        return storage::JexoSerializer::Deserialize<PostcardSyncData>(Sync().GetData())->CurrentEvents.back();
    }
    // Indices count from 0 and the level id is made of them, such as "0-1", to match the sample
    // balances. Anything below full progress is marked Played, otherwise Complete.
    static PostcardLevelProgressData Cell(uint32_t stage, uint32_t cell, float progress = 1) {
        using enum events::StageLevelState;
        return {{{stage, cell, fmt::format("{}-{}", stage, cell), progress, 0, progress < 1 ? Played : Complete}}};
    }
    static void Receive(const PostcardSyncData& data) {
        // SetData returns an empty string on success and an error text otherwise; 1 is the data
        // version it accepts.
        EXPECT_EQ(Sync().SetData(storage::JexoSerializer::Serialize(data), 1), "");
    }
    static void Receive(const Copy& copy) { Receive(PostcardSyncData{.CurrentEvents = {copy}}); }
};

TEST_F(PostcardSyncTest, TheGreaterProgressWinsWhicheverSegmentItIsOf) {
    // Each case changes a copy of the same state: 0-0 complete, 0-1 half done, 5 keys. The last
    // number expected is the progress of 0-1 after the merge. Within one segment the greater value
    // wins cell by cell; between segments one side's cells are taken whole. The larger number of
    // keys stays in either case.
    const std::pair<std::function<void(Copy&)>, std::string> cases[] = {
        {[](Copy& c) {
             c.LevelsProgress = {Cell(0, 0, 0.1f), Cell(0, 2)}, c.Currency = 3;
         },
         "stage 0: x~x. 5 keys 0.5"},
        {[](Copy& c) { c.LevelsProgress = {Cell(0, 1, 0.25f)}, c.Currency = 7; }, "stage 0: x~.. 7 keys 0.5"},
        {[](Copy& c) { c.LevelsProgress = {Cell(0, 1, 0.75f)}; }, "stage 0: x~.. 5 keys 0.75"},
        {[](Copy& c) {
             // Together with the own 0-0 these fill all four cells, so the merge itself moves the
             // event on to stage 1.
             c.LevelsProgress = {Cell(0, 1), Cell(0, 2), Cell(0, 3)};
         },
         "stage 1: .... 5 keys 1"},
        {[](Copy& c) { c.LevelsProgress = {Cell(1, 3)}, c.CurrentStageIndex = 1; }, "stage 1: ...x 5 keys 0.5"},
        {[](Copy& c) { c.LevelsProgress = {Cell(0, 2)}, c.Segment = 0, c.Currency = 6; }, "stage 0: x~.. 6 keys 0.5"},
        {[](Copy& c) { c.LevelsProgress = {Cell(0, 8)}, c.Segment = 2, c.Currency = 6; }, "stage 0: x~.. 6 keys 0.5"},
        {[](Copy& c) {
             // A tie: one complete cell and a half one on both sides. The higher segment wins it,
             // so segment 0 loses here and segment 2 wins in the next case.
             c.LevelsProgress = {Cell(0, 8), Cell(0, 1, 0.5f)}, c.Segment = 0;
         },
         "stage 0: x~.. 5 keys 0.5"},
        {[](Copy& c) {
             c.LevelsProgress = {Cell(0, 8), Cell(0, 1, 0.5f)}, c.Segment = 2;
         },
         "stage 0: .~......x 5 keys 0.5"},
        {[](Copy& c) {
             // Two complete cells beat one and a half, so even the lower segment takes over, and
             // the half-done 0-1 is gone.
             c.LevelsProgress = {Cell(0, 8), Cell(0, 7)}, c.Segment = 0;
         },
         "stage 0: .......xx 5 keys 0"},
        {[](Copy& c) { c.CurrentStageIndex = 1, c.Segment = 0; }, "stage 1: ......... 5 keys 0.5"},
        {[](Copy& c) { c.LevelsProgress = {Cell(0, 2)}, c.Segment = 3; }, "stage 0: x~.. 5 keys 0.5"},
        {[](Copy& c) { c.LevelsProgress = {Cell(0, 2)}, c.Flags = 0; }, "stage 0: x~.. 5 keys 0.5"},
    };
    for (const auto& [change, expected] : cases) {
        // Every case launches an event of its own, which is then the newest one and so the one
        // that OwnCopy returns.
        const auto event = Launch(SampleBalance({4, 4}), {{"postcard_balance", Packed(SampleBalance({9, 9}))},
                                                          {"postcard_balance_2", Packed(SampleBalance({9, 9}))}});
        event->Progress().LevelCompleted({.LevelId = "0-0"});
        event->Progress().LevelProgressChanged({.LevelId = "0-1"}, 0.5f);
        event->Wallet().Set(5);
        Copy copy = OwnCopy();
        change(copy);
        Receive(copy);
        EXPECT_EQ(fmt::format("{} {}", Standing(event), event->Progress().GetProgress(0, "0-1")), expected);
    }
}

TEST_F(PostcardSyncTest, AMergeThatCompletesTheEventPaysOnceAndNoCopyMakesItRunAgain) {
    PostcardEventBalanceData balance = SampleBalance({4});
    balance.Rewards = {{{{1, 4, 2}}}};
    const auto event = Launch(balance);
    event->MarkScreenShown();
    // Taken before 0-0 is completed, so neither side has all four cells and only the merge
    // completes the event.
    Copy copy = OwnCopy();
    copy.LevelsProgress = {Cell(0, 1), Cell(0, 2), Cell(0, 3)};
    event->Progress().LevelCompleted({.LevelId = "0-0"});
    const int hints = HintCount();
    // The copy still describes a running event. Receiving it again must neither reopen the won
    // event nor pay the 2 hints a second time.
    for (int time = 0; time < 2; ++time) {
        Receive(copy);
        EXPECT_TRUE(event->IsWon());
        EXPECT_EQ(HintCount(), hints + 2);
    }
    EXPECT_THAT(Reports("lo_finish", {"reason"}), ElementsAre("win"));
    EXPECT_THAT(WonStages(Shipped), ElementsAre(0));
}

TEST_F(PostcardSyncTest, AnEarlierStartEndsTheEventEarlierAndAWinElsewhereMendsTheLoss) {
    const auto event = Launched();
    event->MarkScreenShown();
    Game.Take({"screen=gallery_screen", "open=16", "board"});
    Copy copy = OwnCopy();
    // The end is start plus duration, so this start puts it 2 seconds from now: the event is
    // active right after the merge and over when 4 seconds have passed.
    copy.StartDate = ToUnixTimestamp(DateTime::Now()) - copy.Duration + 2;
    Receive(copy);
    EXPECT_TRUE(event->IsActive());
    Game.Seconds(4);
    EXPECT_EQ(event->Meta().FinishReason, FinishReason::Timeout);

    // A win outranks a timeout, even when the timeout has already been recorded here.
    copy.GeneralState = GeneralState::Finished;
    copy.FinishReason = FinishReason::Complete;
    Receive(copy);
    EXPECT_TRUE(event->IsWon());
}

TEST_F(PostcardSyncTest, AnEventThatAWrongClockHasBegunOrEndedElsewhereKeepsItsTimeHere) {
    const EventFlag ofTheOther[] = {EventFlag::FinishPopupShown, EventFlag::LastChanceUsed,
                                    EventFlag::RemovedFromConfig};
    const auto event = Launched();
    Copy copy = OwnCopy();
    copy.GeneralState = GeneralState::Finished;
    copy.FinishReason = FinishReason::Timeout;
    // These flags describe what happened on the other device, so the merge has to leave them out,
    // together with the ending and the duration of 60 seconds. The 50 keys are progress and do
    // arrive.
    for (EventFlag flag : ofTheOther) copy.Flags |= PostcardFlagBits.Mask(flag);
    copy.Duration = 60;
    copy.Currency = 50;
    const uint32_t end = event->FinishDate();
    Receive(copy);
    // The same ending once more, this time through the list of finished events, which must not
    // stop a running event by a timeout either.
    Receive(PostcardSyncData{.FinishedEvents = {{{{.EventId = Shipped.Id(),
                                                   .StartDate = copy.StartDate,
                                                   .Duration = copy.Duration,
                                                   .GeneralState = copy.GeneralState,
                                                   .FinishReason = copy.FinishReason}}}}});
    EXPECT_TRUE(event->IsActive() && !event->IsTerminated());
    EXPECT_EQ(event->FinishDate(), end);
    EXPECT_EQ(event->Wallet().Balance(), 50u);
    for (EventFlag flag : ofTheOther) EXPECT_FALSE(event->HasFlag(flag));

    // It has begun next week on the other device, whose progress waits here for that day.
    Shipped.Meta->StartConditions = {{static_cast<uint32_t>(events::EventConditionType::DateLocal), end}};
    const auto next = Configure({{"postcard_balance_1", Packed(SampleBalance({4, 4}))}});
    copy = {.EventId = next->EventId(),
            .Segment = 1,
            .StartDate = end,
            .Duration = 7 * 24 * 3600,
            .GeneralState = GeneralState::Active,
            .Flags = event->Meta().Flags,
            .LevelsProgress = {Cell(0, 2)}};
    // The cell is kept without starting the event early: it neither starts nor shows its banner
    // until the clock reaches its start condition.
    Receive(copy);
    EXPECT_FALSE(next->HasStarted() || next->IsCanShowBanner());
    Game.Skip(end - ToUnixTimestamp(DateTime::Now()));
    Game.Expect("the launch", [&] { return next->IsCanShowFullUi(); });
    EXPECT_EQ(Standing(next), "stage 0: ..x. 0 keys");
}

TEST_F(PostcardSyncTest, AnEventThatIsFinishedElsewhereRetiresHere) {
    const auto event = Launched();
    int retirements = 0;
    event->EventTerminated.AddCall(event.get(), [&] { ++retirements; });
    const events::EventMetaFields won{
        .EventId = Shipped.Id(), .GeneralState = GeneralState::Finished, .FinishReason = FinishReason::Complete};
    // Event 77 is unknown here. The shipped event is listed both as won and as current, and the
    // finished entry must prevail.
    PostcardSyncData data{.FinishedEvents = {{{{.EventId = 77, .GeneralState = GeneralState::Finished}}}, {{won}}},
                          .CurrentEvents = {OwnCopy()}};
    Sent.Take();
    Receive(data);
    // The second time brings nothing new, so lo_synced is expected once for both calls.
    Receive(data);
    EXPECT_THAT(Reports("lo_synced", {"state", "message"}), ElementsAre(fmt::format("Finished 77, {}", Shipped.Id())));
    EXPECT_FALSE(event->Bundle() || Type().GetEvent(Shipped.Id()));
    EXPECT_FALSE(Type().Core().Packages->IsPackageDownloaded(Shipped.Packages[0]));
    // Passing the original finish date shows that the retired event doesn't end a second time: one
    // termination and no lo_finish.
    Game.Skip(event->FinishDate() - ToUnixTimestamp(DateTime::Now()));
    Game.Seconds(2);
    EXPECT_EQ(retirements, 1);
    EXPECT_THAT(Reports("lo_finish", {}), IsEmpty());
    Game.Take({"restart", "screen=gallery_screen"});
    EXPECT_FALSE(Type().GetEvent(Shipped.Id()));
}

TEST_F(PostcardSyncTest, AnUnknownEventWaitsForItsConfigurationAndKeepsItsMode) {
    Copy copy = OwnCopy();
    copy.EventId = 1;
    copy.CurrentStageIndex = 1;
    copy.LevelsProgress = {Cell(1, 2)};
    // No event with this id is configured yet. The copy is cached, and the next one is merged into
    // it, so both 1-2 and 1-0 are there at the launch.
    Receive(copy);
    copy.LevelsProgress = {Cell(1, 0)};
    Receive(copy);
    EXPECT_THAT(Type().GetCachedEvents(), ElementsAre(Shipped.Id(), 1));

    const auto event = Launch(SampleBalance({4, 4}, 2));
    EXPECT_EQ(Standing(event), "stage 1: x.x. 6 keys");
    EXPECT_TRUE(event->IsThroughProgress());
    // The four cells of stage 0 count as passed, and two of stage 1 are complete: 4 + 2 = 6.
    EXPECT_EQ(event->Progress().CurrentLevelIndexGlobal(), 6u);
    EXPECT_EQ(event->Meta().AnalyticsId, "woodland");
}

TEST_F(PostcardSyncTest, AnEventThatWasWithdrawnBeforeItBeganHereGoesOnWhereTheOtherDeviceIs) {
    // Kept so that the original conditions can be put back below, when the event is to begin.
    const events::EventConditions conditions = Shipped.Meta->StartConditions;
    const uint32_t tomorrow = ToUnixTimestamp(DateTime::Now()) + 24 * 3600;
    Shipped.Meta->StartConditions = {{static_cast<uint32_t>(events::EventConditionType::DateLocal), tomorrow}};
    const Balances balances = {{"postcard_balance", Packed(SampleBalance({4, 4}, 2))}};
    Copy copy = OwnCopy();
    copy.EventId = Configure(balances)->EventId();
    copy.LevelsProgress = {Cell(0, 2)};
    copy.Currency = 7;
    for (int start = 0; start < 2; ++start) {  // the service doesn't list it, and the second one clears it away
        Game.Take({"restart", "screen=gallery_screen"});
        AwaitLaunch(Game);
    }
    // The event has been cleared away by now, so its progress has to wait until the service lists
    // the event again.
    Receive(copy);

    Shipped.Meta->StartConditions = conditions;
    events::ConfigureChanged(Game, Type(), Shipped, copy.EventId, events::EventPackageType::Levels,
                             events::KivOf(balances));
    const auto event = Type().GetEvent(copy.EventId);
    Game.Expect("the launch", [&] { return event->IsCanShowFullUi(); });
    EXPECT_EQ(Standing(event), "stage 0: ..x. 7 keys");
}

TEST_F(PostcardSyncTest, AMergeThatIsKilledHalfwayIsMadeAnew) {
    // The shipped balance numbers its level ids from 1, unlike the samples: stage 0, cell 7 is
    // "1-8".
    const auto shippedCell = [](uint32_t stage, uint32_t cell) {
        PostcardLevelProgressData level = Cell(stage, cell);
        level.LevelId = fmt::format("{}-{}", stage + 1, cell + 1);
        return level;
    };
    Copy copy = OwnCopy();
    copy.Segment = 2;
    copy.LevelsProgress = {shippedCell(0, 7)};
    Receive(copy);
    ASSERT_EQ(Standing(), "stage 0: .......x. 6 keys");

    // Changes segment and stage in one merge, so that a kill between two saves can leave one
    // written without the other.
    copy.Segment = 0;
    copy.CurrentStageIndex = 1;
    copy.LevelsProgress = {shippedCell(1, 0)};
    const auto merge = [&] { Receive(copy); };
    // After each kill the game starts again and receives the same copy, which must lead to the
    // same result from any half-saved state.
    tests::KillAfterEachSave(Game, [this] { AwaitLaunch(Game); }, merge, [&] {
        AwaitLaunch(Game);
        merge();
        EXPECT_EQ(Standing(), "stage 1: x........ 6 keys");
    });
}

TEST_F(PostcardSyncTest, AMergeBeforeTheBalanceHasArrivedSkipsNoStage) {
    const auto event = Launch(SampleBalance({4, 4}));
    const events::StageBalance balance = event->Progress().Balance();
    // Without a balance the stage has no cells. A merge that took "none missing" for "complete"
    // would skip the stage and record it as won.
    event->Progress().ApplyBalance({});
    Copy copy = OwnCopy();
    copy.LevelsProgress = {Cell(0, 2)};
    Receive(copy);
    event->Progress().ApplyBalance(balance);
    EXPECT_EQ(Standing(event), "stage 0: ..x. 0 keys");
    EXPECT_EQ(event->Progress().CurrentLevelIndexGlobal(), 1u);
    EXPECT_THAT(WonStages(Shipped), IsEmpty());
}

TEST_F(PostcardSyncTest, ACopyThatCanNotBeReadChangesNothing) {
    const storage::Bytes own = Sync().GetData();
    EXPECT_EQ(Sync().SetData({}, 1), "bytes is null or empty");
    EXPECT_EQ(Sync().SetData(own, 2), "unsupported data version: 2. Current data version: 1");
    // Cutting off the last 5 bytes leaves data that is neither empty nor of a wrong version, so it
    // fails in the parser.
    const std::string error = Sync().SetData(storage::ByteView(own).first(own.size() - 5), 1);
    EXPECT_NE(error, "");
    const Words reports = Reports("game_handled_exception", {"source", "reason", "message"});
    // One report for three refusals: the empty data and the wrong version are only returned as
    // errors, while the parse error is also reported.
    ASSERT_THAT(reports, ElementsAre(testing::StartsWith("sync.setData parse_error " + error)));
    EXPECT_GT(reports[0].size(), ("sync.setData parse_error " + error).size()) << "where it was thrown";
    EXPECT_EQ(Sync().GetData(), own);
}

}  // namespace
}  // namespace vellicor::postcard
