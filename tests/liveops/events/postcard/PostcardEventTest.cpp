/*
 * Checks the postcard event from its stored records up to its reminders. Most tests launch a
 * sample balance, whose list gives the number of cells in each stage, then buy cells with keys or
 * report their pictures as completed, and compare a one-line standing. In that line x is a
 * completed cell, ~ one that is begun and a dot one that is open. Progress, wallet, flags and
 * rewards are saved apart from each other, so several tests kill or restart the game and expect
 * the same standing again.
 */
#include "engine/Files.h"
#include "host/DesktopHost.h"
#include "liveops/events/core/EventTypeFeatures.h"
#include "liveops/events/postcard/PostcardBalanceCheck.h"
#include "liveops/events/postcard/PostcardEventExt.h"
#include "storage/local/LocalStorage.h"
#include "tests/liveops/events/postcard/PostcardTest.h"
#include "tests/liveops/events/ui/SampleLock.h"
#include "tests/support/Kill.h"
#include "tests/support/PendingNotifications.h"
#include "tests/support/StoredForm.h"

namespace vellicor::postcard {
namespace {

using events::EventFlag;
using testing::Contains, testing::ElementsAre, testing::IsEmpty, testing::StartsWith;

// ---- Records ----

TEST(PostcardRecordsTest, TheContainersKeepTheirForm) {
    // Empty records are framed, so a field or class number that changes the stored form shows up
    // here even if no test fills it.
    EXPECT_EQ(tests::FrameOf(PostcardEventBalanceData()), "type 1, 76 bytes, class 1");
    EXPECT_EQ(tests::FrameOf(PostcardCommonData()), "type 2, 67 bytes, class 10");
    EXPECT_EQ(tests::FrameOf(PostcardFinishData()), "type 3, 58 bytes, class 11");
    EXPECT_EQ(tests::FrameOf(PostcardEventData()), "type 4, 59 bytes, class 20");
    EXPECT_EQ(tests::FrameOf(PostcardSyncData()), "type 5, 81 bytes, class 30");

    // An event's packages and avatars come before its other fields.
    const storage::Bytes finish = storage::JexoSerializer::Serialize(PostcardFinishData());
    EXPECT_THAT(std::vector(finish.begin() + 24, finish.begin() + 33), ElementsAre(12, 11, 10, 13, 11, 209, 6, 1, 205));
}

TEST(PostcardRecordsTest, ABalanceMustKeepTheRules) {
    using Balance = events::StageBalance;
    // Each entry pairs a change with the complete text of faults that it must cause. A fault in
    // the lists of stages or awards is reported alone, while zero prices, rewards and payments are
    // gathered into one text with its separators.
    const std::pair<std::function<void(Balance&)>, std::string> cases[] = {
        {[](Balance&) {}, ""},
        {[](Balance& b) {
             // The cells of a stage form a square. 225 is 15 by 15 and passes, 256 is 16 by 16 and
             // too large; a stage of 4 that loses a cell has 3, which is no square.
             b = SampleBalance({1, 225}).ToBalance();
         },
         ""},
        {[](Balance& b) {
             b = SampleBalance({1, 256}).ToBalance();
         },
         "stage[1]-wrong-levels-count"},
        {[](Balance& b) { b.Stages[0].Levels.pop_back(); }, "stage[0]-wrong-levels-count"},
        {[](Balance& b) { b.Stages[1].Levels.clear(); }, "stage[1]-list-is-null"},
        {[](Balance& b) { b.Awards[1].Level = 12; }, "award[1]-wrong-position"},
        {[](Balance& b) { b.Awards.pop_back(); }, "wrong-awards-count"},
        {[](Balance& b) { b.Awards.clear(); }, "awards-list-is-null-or-empty"},
        {[](Balance& b) { b.Stages.clear(); }, "stages-list-is-null-or-empty"},
        {[](Balance& b) { b.Stages[1].Levels[2].Unlock = 0; }, "Unlock-for-level-1-2-is-zero, "},
        {[](Balance& b) { b.Payments.clear(); }, "payments-list-is-null-or-empty"},
        {[](Balance& b) { b.Payments.clear(), b.Meta.LevelsMode = 0; }, ""},
        {[](Balance& b) {
             // The faults count from 0: the first reward has an amount of 5 and passes, and those
             // at 1 and 2 are named.
             b.Rewards = {{1, 1, 5}, {1, 2, 0}, {1, 3, 0}}, b.Payments = {{3, -1, 0}};
         },
         "reward-1-amount-is-zero,reward-2-amount-is-zero,payment-for-gamemode-3-difficulty--1-is-zero, "},
    };
    for (const auto& [change, faults] : cases) {
        // A fresh balance for each case keeps one change from leaking into the next.
        Balance balance = SampleBalance({4, 9}, 2).ToBalance();
        change(balance);
        EXPECT_EQ(BalanceFaults(balance), faults);
    }
}

// ---- Cells that are bought ----

TEST_F(PostcardTest, APictureOfTheGalleryEarnsKeysWhichBuyCells) {
    // A full-screen ad could come between the level and the win screen that the script waits for.
    host::DesktopHost::Running().GetDevice().Settings().Ads.Interstitials = false;
    EXPECT_THAT(Reports("lo_currency_got", {"value", "source"}), ElementsAre("6 initial"));
    Game.Take({"screen=gallery_screen", "open=16", "board", "level", "screen=win_screen"});
    EXPECT_THAT(
        Reports("lo_", {"name", "step", "value", "source", "stage", "lo_progress_source"}),
        testing::IsSupersetOf({"lo_onboarding 4 cross_levels", "lo_level_start 0 cross_levels", "lo_currency_got 5 0",
                               "lo_onboarding 5 cross_levels", "lo_level_finish 0 cross_levels"}));
    EXPECT_TRUE(Buy(2));
    EXPECT_FALSE(Buy(2)) << "it is open already";
    EXPECT_FALSE(Buy(4)) << "there is no such cell";
    uint32_t price = 0;
    EXPECT_FALSE(Launched()->TryPurchaseLevel(1, 0, price)) << "its postcard is still to come";
    // The player starts with 6 keys, the gallery's picture brings 5, and the one cell that could
    // be bought costs 2, which leaves 9. The refused purchases must have taken nothing, and the
    // restart shows that the rest was saved.
    Game.Restart();
    AwaitLaunch(Game);
    EXPECT_EQ(Standing(), "stage 0: ..x. 9 keys");
}

TEST_F(PostcardTest, OnlyARunningUnlockedEventOfKeysPaysAndByTheLevelsMode) {
    // Reports the level to the event type, not to the event, so the type itself decides who is
    // paid. The difference of the balances is the income of the given event alone.
    auto income = [](const std::shared_ptr<PostcardEvent>& event, int mode, const events::AnyLevelResult& result = {}) {
        const uint32_t before = event->Wallet().Balance();
        Type().GetFeature<events::IEventTypeFeatureAnyLevels>()->AnyLevelCompleted({"1", mode}, result);
        return event->Wallet().Balance() - before;
    };
    const auto event = Launched();
    EXPECT_EQ(income(event, 1), 8u);
    EXPECT_EQ(income(event, 5), 5u) << "a mode without a row pays like the gallery";
    // Half of 5 is 2.5, and the wallet gets 2 whole keys.
    EXPECT_EQ(income(event, 0, {.Income = {.RewardCoefficient = 0.5f}}), 2u);
    // This balance has no price for its cells and so doesn't play for keys.
    EXPECT_EQ(income(Launch(SampleBalance({4})), 0), 0u);

    const auto lock = std::make_shared<tests::SampleLock>();
    lock->Lock(*event, 0, 3);
    EXPECT_EQ(income(event, 0), 0u);
    lock->Reach(3);
    EXPECT_EQ(income(event, 0), 5u);
    event->MarkScreenShown();
    Game.Skip(event->FinishDate() - ToUnixTimestamp(DateTime::Now()));
    Game.Expect("the timeout", [&] { return event->IsFinished(); });
    EXPECT_EQ(income(event, 0), 0u);
}

TEST_F(PostcardTest, EachStageBringsItsAwardAndTheLastOneWinsTheEvent) {
    PostcardEventBalanceData balance = SampleBalance({4, 1}, 2);
    // Four cells at 2 keys leave 1 of the 9, which is too little for the cell of the second stage.
    balance.Meta.InitialKeysValue = 9;
    // The middle number is how many cells of the stage must be completed, in whatever order, and
    // the last is the amount. The second completed cell brings 3 hints, the fourth 1 + 1, claimed
    // together with the award.
    balance.Rewards = {{{{1, 2, 3}}}, {{{1, 4, 1}}}, {{{1, 4, 1}}}};
    const auto event = Launch(balance);
    event->MarkScreenShown();
    const int hints = HintCount();
    Words heard;
    event->Progress().OnLevelCompleted.AddCall(event.get(), [&](uint32_t stage, bool isStageDone, bool) {
        heard.push_back(fmt::format("{} {}", stage, isStageDone));
    });
    event->Progress().Complete.AddCall(event.get(), [&] { heard.push_back("complete"); });

    // The second argument closes a batch. Cell 3 is a batch of its own, and 1, 0 and 2 form the
    // next, so the listeners hear two calls for four cells, although the rewards on the way are
    // all paid.
    for (uint32_t cell : {3, 1, 0, 2}) Buy(cell, cell == 3 || cell == 2);
    EXPECT_THAT(Reports("lo_", {"name", "stage", "message"}),
                ElementsAre("lo_reward_claim Hints:3", "lo_stage_finish 0",
                            fmt::format("lo_reward_claim award:{},Hints:2", event->Awards().Id(0))));
    EXPECT_EQ(HintCount(), hints + 5);
    EXPECT_THAT(WonStages(Shipped), ElementsAre(0));
    EXPECT_TRUE(event->Progress().Unwatched().IsStageChange);
    EXPECT_EQ(event->GetNextLevels(5).Status, events::NextLevelRequestStatus::StageComplete);

    EXPECT_FALSE(Buy(0));
    EXPECT_EQ(Standing(), "stage 1: . 1 keys");
    // One more key makes exactly the 2 that are needed. The final report then has 9 + 1 = 10 keys
    // earned and 5 times 2 = 10 spent.
    event->Wallet().Add(1, {});
    EXPECT_TRUE(Buy(0));
    EXPECT_TRUE(event->IsWon());
    EXPECT_THAT(heard, ElementsAre("0 false", "0 true", "1 true", "complete"));
    EXPECT_THAT(WonStages(Shipped), ElementsAre(0, 1));
    EXPECT_THAT(Reports("lo_finish", {"reason", "stage", "currency_earned_total", "currency_spent_total"}),
                ElementsAre("win 2 10 10"));
    EXPECT_EQ(Type().GetFinishedEventsCount(events::EventFinishFilter::Win), 1u);
}

TEST_F(PostcardTest, TheScreenGoesOnAfterAStepThatHasNothingToShow) {
    Buy(0);
    ASSERT_TRUE(Launched()->Progress().ProgressHasUnwatchedStep());
    bool hasGoneOn = false;
    // The step brought no reward, so there is no popup whose closing could continue the screen.
    // The callback must run at once, and the step must count as watched.
    Launched()->ShowStepRewardsPopup([&] { hasGoneOn = true; });
    EXPECT_TRUE(hasGoneOn);
    EXPECT_FALSE(Launched()->Progress().ProgressHasUnwatchedStep());
}

TEST_F(PostcardTest, ARunningEventBeginsAnewWhenThePlayersDataIsRemoved) {
    const std::string before = Standing();
    Buy(0);
    ASSERT_NE(Standing(), before);
    // The event object stays the same and has to read as empty straight away. The initial keys
    // aren't granted a second time, so the wallet shows 0, and purchases work again once it is
    // filled.
    ProjectContext::GetInstance<storage::LocalStorage>()->ForgetRecords();
    EXPECT_EQ(Standing(), "stage 0: .... 0 keys");
    Launched()->Wallet().Add(50, {});
    EXPECT_TRUE(Buy(1));
}

struct PostcardKillTest : PostcardTest {
    PostcardKillTest() : PostcardTest("postcard-keys-rich") {}
};

// The batch passes a reward of 1 hint, and ends with 2 more and the stage's award.
TEST_F(PostcardKillTest, NoKillInAPurchaseLosesOrDoublesAnything) {
    const int hints = HintCount();
    auto standing = [&] { return fmt::format("{}, {} hints", Standing(), HintCount() - hints); };
    auto buyTheRest = [] {
        // Seven cells are bought in one batch, which closes with cell 8. At 2 keys each they cost
        // 14 of the 20.
        for (uint32_t cell = 2; cell < 9; ++cell) Buy(cell, cell == 8);
    };
    const std::string before = "stage 1: xx....... 20 keys, 0 hints";
    // Each round lets the purchase get one save further before the kill. As long as the standing
    // is the old one, the whole batch was rolled back and is tried again. A batch kept by halves
    // would end the loop too, but with a standing that the comparison below refuses.
    int saves = 0;
    while (standing() == before && tests::KillAfterSaves(Game, ++saves, buyTheRest)) AwaitLaunch(Game);
    EXPECT_GE(saves, 3) << "the award, the progress and the hints";

    // One more kill makes sure that the result comes from the records. The 3 hints are the 1
    // passed on the way and the 2 at the end, each paid once in spite of the repeated attempts.
    Game.KillAndRestart();
    AwaitLaunch(Game);
    EXPECT_EQ(standing(), "stage 2: ................ 6 keys, 3 hints");
    EXPECT_THAT(WonStages(Shipped), ElementsAre(1));
    EXPECT_EQ(Launched()->Progress().Unwatched().Award, Launched()->Awards().Id(1)) << "it is still to be shown";
}

TEST_F(PostcardTest, TheFirstKeysAreGrantedOnceWhereverTheLaunchIsKilled) {
    Buy(0);
    // Clearing both flags leaves the records as a kill in the middle of the launch would: keys
    // granted, launch not noted as done. The launch runs again and must keep 6 - 2 = 4 keys
    // instead of adding another 6.
    Launched()->Meta().ClearFlag(EventFlag::BalanceApplied);
    Launched()->Meta().ClearFlag(EventFlag::BannerShown);
    Launched()->SaveFlags();
    Game.KillAndRestart();
    AwaitLaunch(Game);
    EXPECT_EQ(Standing(), "stage 0: x... 4 keys");
}

// ---- Cells that are played ----

struct PostcardPicturesTest : PostcardTest {
    PostcardPicturesTest() : PostcardTest("postcard-pictures") {}

    // Reports a completed picture straight to the progress, without a board or a win screen.
    static void Win(const std::string& levelId) { Launched()->Progress().LevelCompleted({.LevelId = levelId}); }
};

TEST_F(PostcardPicturesTest, ACellsPictureIsPlayedOnTheBoardAndEarnsNoKeys) {
    host::DesktopHost::Running().GetDevice().Settings().Ads.Interstitials = false;
    Game.Take({"screen=gallery_screen", "wait=1"});
    Launched()->RequestStartLevel(2, 0, 2);
    Game.Take({"board", "level", "screen=win_screen"});
    // The third cell of a 2 by 2 card lies in column 1 of row 2; the number and the place count
    // from 1 in these reports.
    EXPECT_THAT(Reports("lo_level", {"name", "level_num", "level_id", "stage", "loc", "lo_progress_source"}),
                ElementsAre("lo_level_start 3 501 1 1, 2 unique_levels", "lo_level_finish 3 501 1 1, 2 unique_levels"));
    EXPECT_EQ(Standing(), "stage 0: ..x. 0 keys");

    const events::NextLevels next = Type().GetNextLevels(Shipped.Id(), 2);
    ASSERT_EQ(next.Levels.size(), 2u);
    EXPECT_EQ(std::tuple(next.Levels[1].LevelNum, next.Levels[1].EventId), std::tuple(2u, Shipped.Id()));
    EXPECT_EQ(Type().GetNextLevels(12345, 2).Status, events::NextLevelRequestStatus::EventFinished);
}

TEST_F(PostcardPicturesTest, ALateOrRepeatedResultCountsAndPaysNothingTwice) {
    PostcardEventBalanceData balance = SampleBalance({4, 4});
    balance.Rewards = {{{{1, 2, 1}}}};
    events::StageProgress& progress = Launch(balance)->Progress();
    const int hints = HintCount();
    for (const char* level : {"0-0", "0-1", "0-1"}) Win(level);
    // A failure that arrives after the win shows the cell as open again, but the count of
    // completed cells stays 2. Winning it once more therefore neither raises the count to 3 nor
    // pays the hint again.
    progress.LevelFailed({.LevelId = "0-1"});
    progress.LevelProgressChanged({.LevelId = "0-2"}, 0.5f);
    EXPECT_EQ(Standing(), "stage 0: x.~. 0 keys");
    EXPECT_EQ(progress.CurrentLevelIndexGlobal(), 2u);
    Win("0-1");
    EXPECT_EQ(progress.CurrentLevelIndexGlobal(), 2u);
    EXPECT_EQ(HintCount(), hints + 1);
    // Takes back the half-played cell 2 and leaves the completed ones.
    progress.ClearLevelsProgress();
    EXPECT_EQ(Standing(), "stage 0: xx.. 0 keys");

    for (const char* level : {"0-2", "0-3", "0-3"}) Win(level);
    // The stage is over by now, so the late progress must neither touch the new stage nor add a
    // record to the 4 + 4 that exist.
    progress.LevelProgressChanged({.LevelId = "0-3"}, 0.5f);
    EXPECT_EQ(Standing(), "stage 1: .... 0 keys");
    EXPECT_EQ(progress.Data().Levels().size(), 8u);
}

TEST_F(PostcardPicturesTest, ANewBalanceKeepsWhatWasCompleted) {
    auto rebalanced = [&](std::vector<uint32_t> stageSizes, std::initializer_list<const char*> won) {
        const auto event = Launch(SampleBalance({1, 9}));
        event->MarkScreenShown();
        for (const char* level : won) Win(level);
        events::StageBalance balance = SampleBalance(stageSizes).ToBalance();
        // Turning the last stage round shows that a completed cell is found by its level id and
        // not by its place. With four cells left, 1-0 moves from the first place to the last,
        // while 1-7 is dropped together with its cell.
        std::ranges::reverse(balance.Stages.back().Levels);
        event->Progress().ApplyBalance(balance);
        return fmt::format("{}, {} done{}", Standing(event), event->Progress().CurrentLevelIndexGlobal(),
                           event->IsWon() ? ", won" : "");
    };
    EXPECT_EQ(rebalanced({1, 4}, {"0-0", "1-0", "1-7"}), "stage 1: ...x 0 keys, 2 done");
    EXPECT_THAT(WonStages(Shipped), ElementsAre(0));
    EXPECT_EQ(rebalanced({1, 1}, {"0-0", "1-0"}), "stage 1: x 0 keys, 2 done, won");
    EXPECT_THAT(WonStages(Shipped), ElementsAre(0, 1)) << "the award is that of the stage that it completed";
    // The player had already left the first stage, so when it becomes the last one, all its cells
    // count as completed, also those that were never played.
    EXPECT_EQ(rebalanced({4}, {"0-0"}), "stage 0: xxxx 0 keys, 4 done, won") << "the player is past its end";
}

TEST_F(PostcardTest, ANewBalanceOfTheSameTotalLeavesEveryOpenCellWorthItsKeys) {
    using Stages = std::vector<events::StageBalanceStage>;
    const std::pair<std::function<void(Stages&)>, std::string> cases[] = {
        {[](Stages& stages) { std::ranges::reverse(stages[0].Levels); }, "stage 0: ..xx 10 keys"},
        {[](Stages& stages) { stages[0].Levels[1].LevelId = "new"; }, "stage 0: xx.. 10 keys"},
        {[](Stages& stages) {
             // The first stage shrinks to the one cell that is done. The four cells of the next
             // one cost 8, and the 10 keys that are left suffice.
             stages = SampleBalance({1, 4}, 2).ToBalance().Stages;
         },
         "stage 1: .... 10 keys"},
    };
    for (const auto& [change, expected] : cases) {
        const auto event = Launch(SampleBalance({4, 1}, 2));
        event->MarkScreenShown();
        event->Wallet().Set(14);
        ASSERT_TRUE(Buy(0) && Buy(1));
        events::StageBalance balance = event->Progress().Balance();
        change(balance.Stages);
        event->Progress().ApplyBalance(balance);
        EXPECT_EQ(Standing(event), expected);

        // The stage is noted before the purchases, because the last of them moves the event on.
        const uint32_t stage = event->Progress().CurrentStageIndex();
        for (const events::StageLevel& cell : event->Progress().GetStageLevelProgressDatas(stage)) {
            EXPECT_TRUE(cell->IsComplete() || Buy(cell->LocalLevelIndex)) << expected;
        }
        EXPECT_TRUE(event->IsComplete() || event->Progress().CurrentStageIndex() > stage) << expected;
    }
}

TEST_F(PostcardPicturesTest, ACellIsReportedByItsColumnAndRowAndAsNowhereWithoutItsStage) {
    events::StageProgress& progress = Launch(SampleBalance({16, 4}))->Progress();
    // Asking for the cells creates their records. Cell 1-2 is therefore known when the new balance
    // drops its stage, and is still reported as nowhere, like an unknown id.
    for (uint32_t stage : {0, 1}) progress.GetStageLevelProgressDatas(stage);
    progress.ApplyBalance(SampleBalance({16}).ToBalance());
    // In a card 4 cells wide, index 6 gives column 6 % 4 + 1 = 3 and row 6 / 4 + 1 = 2.
    const std::pair<const char*, const char*> cases[] = {
        {"0-0", "1, 1"}, {"0-6", "3, 2"}, {"0-15", "4, 4"}, {"1-2", "0, 0"}, {"unknown", "0, 0"}};
    for (const auto& [level, place] : cases) EXPECT_EQ(progress.GetLevelAnalyticsLoc(level), place) << level;
}

TEST_F(PostcardPicturesTest, ALastPictureThatWasBegunInTimeStillWinsTheEvent) {
    Game.Take({"screen=gallery_screen", "open=16", "board"});
    const auto event = Launch(SampleBalance({1}));
    event->MarkScreenShown();
    Game.Skip(event->FinishDate() - ToUnixTimestamp(DateTime::Now()));
    Game.Expect("the timeout", [&] { return event->IsFinished(); });
    event->Progress().LevelCompleted({.LevelId = "0-0"});
    EXPECT_TRUE(event->IsWon());
    // The event reports its end twice, first for the time and then for the win that came after it.
    EXPECT_THAT(Reports("lo_finish", {"uid", "reason"}), testing::IsSupersetOf({"1 time", "1 win"}));
}

TEST_F(PostcardPicturesTest, TheTestersShortcutsMoveThroughTheStages) {
    PostcardEventProgressController& progress = Launch(SampleBalance({4, 4}))->Progress();
    progress.CompleteStageMinusOneDev();
    EXPECT_EQ(Standing(), "stage 0: xxx. 0 keys");
    progress.CompleteStageDev();
    EXPECT_EQ(Standing(), "stage 1: .... 0 keys");
    // Two steps back from the start of the second stage reopen two cells of the first. The step
    // forward then completes the selected cell 3, not the first open one, hence the gap.
    progress.MinusOneDev();
    progress.MinusOneDev();
    progress.SetSelectedLevel(progress.GetStageLevelProgressDatas(0)[3]);
    progress.PlusOneDev();
    EXPECT_EQ(Standing(), "stage 0: xx.x 0 keys");
    EXPECT_EQ(progress.CurrentLevelIndexGlobal(), 3u);
}

// ---- Packages and reminders ----

TEST_F(PostcardTest, ABalanceThatFailsGivesWayToTheDefaultOneOrStopsTheLaunch) {
    const storage::Bytes good = Packed(SampleBalance({4}));
    struct Case {
        Balances Files;
        std::string Complaint;
        bool Launches;
    };
    const Case cases[] = {
        {{{"postcard_balance", good}}, "balance bytes are null. path: postcard_balance_1", true},
        {{{"postcard_balance", good}, {"postcard_balance_1", {9, 9}}},
         "cant deserialize. path: postcard_balance_1 e: ",
         true},
        {{{"postcard_balance", Packed(SampleBalance({8}))}},
         "path: postcard_balance. error: stage[0]-wrong-levels-count",
         false},
    };
    for (const Case& given : cases) {
        const auto event = Configure(given.Files);
        EXPECT_THAT(Reports("", {"message"}), Contains(StartsWith(given.Complaint)));
        EXPECT_EQ(event->IsCanShowFullUi(), given.Launches);
        EXPECT_EQ(event->Segment(), given.Launches ? 0u : 1u);
    }

    // A balance for a running event must also have as many stages as the one in play: one stage
    // doesn't fit two.
    const auto running = Launch(SampleBalance({4, 4}), {{"postcard_balance_2", good}});
    EXPECT_FALSE(running->TryReadAndValidateBalances(2));
    EXPECT_THAT(Reports("lo_valid", {"message"}), ElementsAre("path: postcard_balance_2. error: wrong-stages-count"));
}

TEST_F(PostcardTest, TheResourcesMustHoldWhatTheScreensWillAskFor) {
    using Bundle = PostcardEventBundleData;
    const std::tuple<std::string Bundle::*, std::string, std::string> cases[] = {
        {&Bundle::FinishContentWinPath, "", "Has no FinishContentWinPath"},
        {&Bundle::WinScreenPromoWidgetScriptablePath, "Lost", "Lost is not exist"},
        {&Bundle::PromoWithGradientContentPath, "", "Has no PromoWithGradientContentPath"},
        {&Bundle::GetMorePopupDataPath, "", "Has no GetMorePopupDataPath"},
        {&Bundle::WalletWidgetDataPath, "Lost", "Lost is not exist"},
    };
    events::TimedEvent& event = *Launched();
    Bundle& bundle = *Launched()->Bundle();
    bundle.PromoPopupType = PostcardPromoPopupType::WithGradient;
    // This popup type asks for a path of its own, which is lent one that the package holds.
    // Otherwise its complaint would join those of the other cases.
    bundle.PromoWithGradientContentPath = bundle.ThemesPath;
    const events::PackageCheck check(event, events::EventPackageType::Resources);
    auto passes = [&] { return check.Passes([&] { event.CheckResources(check), event.CheckTogether(check, check); }); };
    for (const auto& [path, value, complaint] : cases) {
        // The shipped value is put back after each case, so that a case complains of its own field
        // only.
        const std::string shipped = std::exchange(bundle.*path, value);
        EXPECT_FALSE(passes());
        EXPECT_THAT(Reports("lo_validation_error", {"message"}), ElementsAre(complaint));
        bundle.*path = shipped;
    }
    bundle.WalletWidgetDataPath.clear();
    Launched()->Data().LevelsMode = 0;
    EXPECT_TRUE(passes()) << "an event without keys needs no wallet";
}

TEST_F(PostcardTest, APictureFileBecomesAnUprightSpriteAndADamagedOneNothing) {
    const std::string path = Game.DataFolder() / "picture.png";
    tests::Picture{1, 2, {{255, 0, 0, 255}, {0, 0, 255, 255}}}.SavePng(path);
    const storage::Bytes png = ReadWholeFile(path);
    // Red is the upper pixel of the file, but the texture's rows are read from the bottom, so blue
    // comes first.
    EXPECT_THAT(PostcardEventExt::ToTexture(png)->ReadPixels(), ElementsAre(0, 0, 255, 255, 255, 0, 0, 255));
    EXPECT_EQ(PostcardEventExt::ToSprite(png, false, 2)->PixelSize(), Vec2(1, 2));

    ExpectLogged("ToTexture:");
    // A PNG's signature and header chunk take 8 + 25 = 33 bytes, so the first 45 break off in what
    // follows them.
    EXPECT_FALSE(PostcardEventExt::ToSprite(storage::ByteView(png).first(45), false, 1));
    ExpectLogged("ToTexturePvr");
    EXPECT_FALSE(PostcardEventExt::ToSprite(png, true, 1));
}

TEST_F(PostcardTest, ItRemindsOnItsDaysAndOfTheLastOneOnlyWithProgress) {
    auto reminders = [&] {
        // The pending notifications are read while the player is away, and the game is brought
        // back before the test goes on to buy.
        Game.Take({"leave"});
        Words pending;
        for (const host::PendingNotification& one : tests::PendingNotifications(Game)) {
            for (const char* name : {"start", "d2", "5l", "3l", "1l"}) {
                if (one.Text != Launched()->Texts().Own(fmt::format("notiffication_{}_body", name))) continue;
                pending.push_back(name + DateTime::FromUnixSeconds(one.Time).Format(" dd HH:mm"));
            }
        }
        Game.Take({"come-back"});
        return pending;
    };
    Game.Take({"screen=gallery_screen"});
    Game.SetDate({2026, 3, 12, 10});
    // The number before the l counts the days to the end on the 19th: 14 + 5, 16 + 3 and 18 + 1.
    // The one for the last day is missing until a cell has been bought.
    EXPECT_THAT(reminders(),
                testing::UnorderedElementsAre("start 12 11:00", "d2 13 18:58", "5l 14 18:58", "3l 16 18:58"));
    Buy(0);
    EXPECT_THAT(reminders(), Contains("1l 18 18:58"));
}

}  // namespace
}  // namespace vellicor::postcard
