/*
 * Plays the event in the running game from its launch to its award, with restarts and kills in
 * between. The tests wait for the launch or the banner, bring the event to a state through its
 * controllers, and compare the wallet, the won awards and the reports sent. What is read after a
 * restart had to be stored first. The tests on packages take the shipped configuration, swap in
 * one changed package under a new id and read the complaints.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "host/DesktopHost.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/PublicApi.h"
#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "liveops/events/watersort/WaterSortController.h"
#include "liveops/events/watersort/records/WaterSortRecords.h"
#include "storage/local/LocalStorage.h"
#include "tests/liveops/events/ChangedPackages.h"
#include "tests/liveops/events/watersort/WaterSortFlasks.h"
#include "tests/support/Kill.h"
#include "tests/support/PendingNotifications.h"
#include "tests/support/WonAwards.h"
#include "tests/touring/Tour.h"

// The shipped event in the whole game. Its levels are solved by decree; pouring has tests of its own.
namespace vellicor::watersort {
namespace {

using events::Words;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using tests::WonAwards;

class WaterSortEventTest : public testing::Test {
protected:
    static constexpr size_t AnyPalette = 99;
    static constexpr uint32_t FirstMoves = 30, MovesForPicture = 20, MovesForVideo = 15;

    explicit WaterSortEventTest(std::vector<std::string> arguments = {})
        : Game({.Scenario = "water-sort", .Scale = 0.25f, .Arguments = std::move(arguments)}) {}

    static WaterSortController& Type() { return *WaterSortController::Instance(); }
    // Returns the oldest event that has launched, or null.
    static std::shared_ptr<WaterSortEvent> Running() {
        // This is polled while the game is still starting, when the controller may not exist yet.
        if (!WaterSortController::Instance()) return nullptr;
        for (const auto& event : Type().Events()) {
            if (event->IsCanShowFullUi()) return event;
        }
        return nullptr;
    }
    void AwaitEvent() {
        Game.Expect("the event's launch", [] { return Running() != nullptr; });
    }
    void AwaitBanner() {
        AwaitEvent();
        // Running() is not checked for null here, so the launch has to be awaited first.
        Game.Expect("the event's banner", [] { return Running()->HasFlag(events::EventFlag::BannerShown); });
        Game.Seconds(1);
    }

    // Leaves the level as the last pour does: sorted and saved, but not completed yet.
    static void SortLevel() {
        const auto level = Running()->Progress().GetActualLevelSave(AnyPalette);
        std::multiset<uint32_t> portions;
        // Each flask gives its colours to the sorted set before it is emptied, so none is lost or
        // doubled when they are poured back.
        for (auto& flask : level->Flasks)
            portions.insert(flask.Colors.begin(), flask.Colors.end()), flask.Colors.clear();
        // The set yields equal colours in a row, and the division moves on after each full flask.
        // With capacity 2, the colours 0 1 1 0 become 0 0 1 1: the first two go to flask 0, the
        // next two to flask 1.
        for (size_t poured = 0; uint32_t color : portions)
            level->Flasks[poured++ / level->FlasksCapacity].Colors.push_back(color);
        level->IsLevelStarted = true;
        Running()->SaveProgress();
    }
    // Completes levels without pouring, so it spends no moves. At least that many levels must be
    // left.
    static void Solve(size_t levels) {
        for (const auto event = Running(); levels > 0; --levels) {
            SortLevel();
            event->Progress().OnLevelCompleted();
        }
    }
    static size_t LevelCount() { return Running()->Progress().Sequence()->Sequence.size(); }

    // Looks for three traces: the event itself, its downloaded packages and its progress file. It
    // takes the configuration, since the event may be gone by then.
    static bool IsAnythingLeftOf(const events::MasterConfigEvent& config) {
        const auto isStored = [](const auto& package) { return Type().Core().Packages->IsPackageDownloaded(package); };
        return Type().GetEvent(config.Id()) || std::ranges::any_of(config.Packages, isStored) ||
               Type().BinaryFilesProvider()->Syncable().IsFileExists(fmt::format("progresses/{}", config.Id()));
    }
    void CloseFinishPopup(const std::string& title) {
        // A copy, since closing the popup clears the event away while the check below still needs
        // its id and packages.
        const events::MasterConfigEvent config = Running()->Config();
        Game.Take({"for=" + title, "tap=OK"});
        Game.Expect("the event to be cleared away", [&] { return !IsAnythingLeftOf(config); });
    }
    // Gives one line for each report whose name starts with the prefix, leaving out parameters
    // that the report lacks. Reading uses up reports of other names too, so a call sees what was
    // sent since the last one.
    Words Reports(const std::string& prefix, const Words& parameters) {
        return events::TakeReportValues(Sent, "watersort", prefix, parameters);
    }

    // Sent is built from Game, so Game has to be declared first.
    tests::Tour Game;
    tests::SentEvents Sent{Game};
};

TEST_F(WaterSortEventTest, ThePlayerEarnsMovesWinsAndGetsTheNextEvent) {
    AwaitBanner();
    const uint32_t eventId = Running()->EventId(), awardId = Running()->Awards().Id();
    EXPECT_EQ(FromUnixTimestamp(Running()->FinishDate()), DateTime(2026, 3, 16));
    host::DesktopHost::Running().GetDevice().Settings().Ads.Interstitials = false;
    Game.Take({"miniature=13", "board", "level", "screen=win_screen"});
    // The first line has no source: 30 moves, 30 in the wallet. The picture then brings 20 from
    // source 0, and 30 + 20 = 50.
    EXPECT_THAT(Reports("lo_currency_got", {"value", "source", "currency_count"}), ElementsAre("30 30", "20 0 50"));
    Game.Restart();
    AwaitBanner();
    EXPECT_EQ(Running()->Wallet().Balance(), FirstMoves + MovesForPicture);

    // These are 24 of the 25 levels, which finish stages 1 to 4. The fifth stage ends with the
    // last level, so no award may be there yet.
    Solve(LevelCount() - 1);
    EXPECT_THAT(Reports("lo_stage_finish", {"stage"}), ElementsAre("1", "2", "3", "4"));
    EXPECT_THAT(WonAwards(), IsEmpty());
    Solve(1);
    // The lo_finish line reads stage 5, won, 25 levels, 50 moves left, as Solve spent none. The
    // order counts too: the award is claimed before the finish is reported.
    EXPECT_THAT(
        Reports("lo_", {"name", "stage", "reason", "state", "message", "levels_finished_total", "currency_left_total"}),
        ElementsAre("lo_level_finish 5", "lo_stage_finish 5", fmt::format("lo_reward_claim award:{}", awardId),
                    "lo_finish 5 win 25 50", "lo_state completed", "lo_screen"));
    CloseFinishPopup("It’s in bloom!");
    Game.Take({"gone=WaterSortBanner"});

    Game.Take({"restart", "screen=gallery_screen", "wait=2"});
    // A finished event must not come back with a restart. The next one, five days later, starts
    // with its own wallet and at its first level.
    EXPECT_FALSE(Running());
    Game.Take({"days=5"});
    AwaitBanner();
    EXPECT_NE(Running()->EventId(), eventId);
    EXPECT_EQ(Running()->Wallet().Balance(), FirstMoves);
    EXPECT_EQ(Running()->Progress().CurrentSequenceIndex(), 0u);
    EXPECT_THAT(WonAwards(), ElementsAre(awardId));
}

TEST_F(WaterSortEventTest, ThePlayerLosesToTimeAndTheNextEventTakesOver) {
    // Starts the clock twenty seconds before 16 March 2026, the finish date that the test above
    // expects.
    Game.Take({R"(configuration={"events_watersort_enabled": null})", "clock=2026-03-15T23:59:40", "restart"});
    AwaitBanner();
    const uint32_t eventId = Running()->EventId();
    Solve(4);
    Game.Expect(
        "the end", [] { return Running()->IsFinished(); }, 60 * 30);
    EXPECT_EQ(Running()->Meta().FinishReason, events::FinishReason::Timeout);
    CloseFinishPopup("Time is up");
    EXPECT_THAT(WonAwards(), IsEmpty());
    AwaitBanner();
    EXPECT_NE(Running()->EventId(), eventId);
}

TEST_F(WaterSortEventTest, KilledAtAnyStageItGoesOnAndPaysNothingTwice) {
    // Puts the state after the restart into one text. Moves paid twice would show in the total
    // earned, even if some had been spent since.
    auto kill = [&] {
        Game.KillAndRestart();
        AwaitEvent();
        const WaterSortEventDataModel& data = Running()->Data();
        return fmt::format("level {}, {} of {} moves", data.CurrentSequenceIndex, data.Currency,
                           data.CurrencyEarnedTotal);
    };
    Game.Expect("the configuration", [] { return WaterSortController::Instance() && !Type().Events().empty(); });
    EXPECT_EQ(kill(), "level 0, 30 of 30 moves") << "during the downloads";

    // Recreates the moment between two saves: the moves are in the wallet, but the flag that says
    // so is not set. A second payment would give 60 of 60.
    Running()->Meta().ClearFlag(events::EventFlag::BalanceApplied);
    Running()->SaveFlags();
    EXPECT_EQ(kill(), "level 0, 30 of 30 moves") << "after the first moves were saved, and before that was noted";

    // One move is spent, hence 29 of 30. The level is sorted but not completed, so the restarted
    // game has to complete it by itself to reach level 1.
    Running()->Progress().DecreaseCurrency(false);
    SortLevel();
    EXPECT_EQ(kill(), "level 1, 29 of 30 moves") << "after a level's last pour";
    Game.Take({R"(answers={"Online": false})"});
    EXPECT_EQ(kill(), "level 1, 29 of 30 moves") << "and from here on without a network";

    // One level is done, 23 more bring the index to 24, and the last one is left sorted but not
    // completed.
    Solve(LevelCount() - 2);
    SortLevel();
    const events::MasterConfigEvent config = Running()->Config();
    // Drops the earlier reports, so that the single claim below is counted over the restarts that
    // follow.
    Sent.Take();
    EXPECT_EQ(kill(), "level 25, 29 of 30 moves") << "after the event's last pour";
    EXPECT_TRUE(Running()->IsWon());
    EXPECT_EQ(kill(), "level 25, 29 of 30 moves") << "before the award's popup";
    Game.Expect("the popup", [] { return Running()->HasFlag(events::EventFlag::FinishPopupShown); });
    Game.Take({"kill", "screen=gallery_screen", "wait=2"});
    EXPECT_FALSE(IsAnythingLeftOf(config));
    EXPECT_EQ(Reports("lo_reward_claim", {}).size(), 1u);
    EXPECT_THAT(WonAwards(), ElementsAre(config.Awards[0].AwardId));
}

TEST_F(WaterSortEventTest, AKillAfterAnySaveOfTheEventsLastLevelWinsItsAwardOnce) {
    AwaitBanner();
    Solve(LevelCount() - 1);
    const auto solveLastLevel = [] { Solve(1); };
    tests::KillAfterEachSave(
        Game, [this] { AwaitEvent(); }, solveLastLevel,
        [this] {
            // Whichever save the kill came after, the event must be won and its award must be
            // there exactly once.
            AwaitEvent();
            EXPECT_TRUE(Running()->IsWon());
            EXPECT_THAT(WonAwards(), ElementsAre(Running()->Awards().Id()));
        });
}

TEST_F(WaterSortEventTest, TheMovesOfAPictureWhoseWinIsCutShortGoWithIt) {
    AwaitBanner();
    const auto earn = [] { Running()->Wallet().Add(MovesForPicture, {}); };
    const auto storage = ProjectContext::GetInstance<storage::LocalStorage>();
    // The kill must leave nothing of the 20 moves behind. If the helper does not succeed, the
    // balance below proves nothing, so the test stops here.
    ASSERT_TRUE(tests::KillAfterSaves(Game, 1, [&] { storage->SaveTogether(earn); }));
    AwaitEvent();
    EXPECT_EQ(Running()->Wallet().Balance(), FirstMoves);
}

TEST_F(WaterSortEventTest, AVideoGivesMovesAndAPlayerWithoutAdvertsIsLedToAPicture) {
    AwaitBanner();
    auto& adverts = host::DesktopHost::Running().GetDevice().Settings().Ads;
    adverts.Seconds = 1;
    adverts.Interstitials = false;
    Type().Rewarded().GetReward(*Running(), {});
    Game.Take({"reads=Counter:+15", "picture=video", "tap=Watch"});
    // The kill comes as soon as the wallet has grown, so the 15 moves must be stored by then: 30 +
    // 15 = 45 after the restart.
    Game.Expect("the moves", [] { return Running()->Wallet().Balance() > FirstMoves; });
    Game.Take({"kill"});
    AwaitBanner();
    EXPECT_EQ(Running()->Wallet().Balance(), FirstMoves + MovesForVideo);

    // Without adverts the same call offers the way to a picture instead, and the balance stays at
    // 45.
    Type().SetNoAds(true);
    Type().Rewarded().GetReward(*Running(), {});
    Game.Take({"wait=1", "picture=no-adverts", "tap=AdRow", "board"});
    EXPECT_THAT(Reports("lo_screen_action", {"type", "action"}), ElementsAre("ge_rewarded_no_ads play"));
    EXPECT_EQ(Running()->Wallet().Balance(), FirstMoves + MovesForVideo);
    EXPECT_THAT(Game.Flaws(), IsEmpty());
}

TEST_F(WaterSortEventTest, ItRemindsOfItsStartAndOfItsLastDay) {
    // Leaves the game, reads the notifications that are pending then, and comes back so that it
    // can be called again. Other titles are passed over. A start reminder for the 9th at 11:00
    // becomes "start 09 11:00".
    auto reminders = [&] {
        Game.Take({"leave"});
        Words pending;
        for (const host::PendingNotification& one : tests::PendingNotifications(Game)) {
            for (const char* name : {"start", "1dleft"}) {
                if (one.Title != Running()->Texts().Own(fmt::format("notification_{}_title", name))) continue;
                pending.push_back(name + DateTime::FromUnixSeconds(one.Time).Format(" dd HH:mm"));
            }
        }
        Game.Take({"come-back"});
        return pending;
    };
    Game.SetDate({2026, 3, 9, 10});
    AwaitBanner();
    EXPECT_THAT(reminders(), ElementsAre("start 09 11:00", "1dleft 15 10:30"));
    // Once the event's screen counts as seen, the start reminder must be gone, while the one for
    // the last day stays.
    Running()->MarkScreenShown();
    EXPECT_THAT(reminders(), ElementsAre("1dleft 15 10:30"));
}

// The link is handed over as a start argument, so the game begins with it.
struct WaterSortLinkTest : WaterSortEventTest {
    WaterSortLinkTest() : WaterSortEventTest({"vellicor://watersort"}) {}
};

TEST_F(WaterSortLinkTest, TheLinkThatOpenedTheGameOpensTheEvent) {
    AwaitEvent();
    Game.Expect("the event's screen", [] { return Running()->HasFlag(events::EventFlag::ScreenShown); });
    EXPECT_THAT(Reports("lo_", {"name", "result", "step"}),
                testing::IsSupersetOf({"lo_deeplink 1", "lo_onboarding 1d"}));

    // The gallery opens behind the event's screen, and works once that is left.
    Game.Take({"for=Dots", "tap=Panel/Button", "tap=Panel/Button", "tap=Panel/Button", "tap=Panel/Button", "pours=1"});
    Game.Take({"flasks", "back", "screen=gallery_screen", "wait=1", "tap=WaterSortBanner", "flasks"});
}

TEST_F(WaterSortEventTest, ItsAdvertsFollowTheirSwitchesAndThePlayersPurchase) {
    struct Adverts : IWaterSortAdvertiseController {
        std::string Log;
        void ShowBanner(Vec2) override { Log += "banner "; }
        void HideBanner() override { Log += "hide "; }
        void ShowInterstitial() override { Log += "interstitial "; }
    };
    auto shown = [] {
        const auto adverts = std::make_shared<Adverts>();
        WaterSortAdvertise advertise(Type(), adverts);
        advertise.ShowBanner({});
        advertise.ShowInterstitial();
        // Hiding twice must log one "hide " at most, and none if no banner was shown.
        for (int time = 0; time < 2; ++time) advertise.HideBanner();
        return adverts->Log;
    };
    AwaitEvent();
    EXPECT_EQ(shown(), "interstitial ");
    Game.Take({R"(configuration={"ws_banner_enabled": 1, "ws_inter_enabled": 2})", "restart"});
    AwaitEvent();
    EXPECT_EQ(shown(), "banner hide ");
    Type().SetNoAds(true);
    EXPECT_EQ(shown(), "");
}

// ---- Packages that are not as they should be ----

class WaterSortPackagesTest : public WaterSortEventTest {
protected:
    using Files = events::PackageFiles;

    // The text "01 10 -" stands for two full flasks and an empty one. It must name three flasks,
    // as the count is fixed at 3. IsEmpty is made to agree with the colours, since a mismatch
    // fails the check by itself.
    static storage::Bytes Level(uint32_t id, const std::string& flasks) {
        WaterSortLevelDataModel level{id, 1, 3, 2, tests::FlasksOf(flasks, 2)};
        for (auto& flask : level.Flasks) flask.IsEmpty = flask.Colors.empty();
        return storage::JexoSerializer::Serialize(level);
    }
    static storage::Bytes Sequence(float movesPerFinish) {
        return storage::JexoSerializer::Serialize(
            WaterSortSequenceDataModel{{{1, 1}, {2, 2}, {3, 3}, {4, 4}, {5, 5}}, 3, movesPerFinish, 5, 1});
    }

    void SetUp() override {
        AwaitEvent();
        _shipped = Running()->Config();
    }
    std::shared_ptr<WaterSortEvent> Configure(events::EventPackageType type, const storage::Bytes& content) {
        // Earlier reports are dropped, so that Complaints() speaks of this package. The new id
        // makes it a separate event each time.
        Sent.Take();
        events::ConfigureChanged(Game, Type(), _shipped, ++_lastId, type, content);
        return Type().GetEvent(_lastId);
    }
    std::shared_ptr<WaterSortEvent> ConfigureLevels(const Files& files) {
        return Configure(events::EventPackageType::Levels, events::KivOf(files));
    }
    Words Complaints() { return events::TakeComplaints(Sent, "watersort"); }

private:
    events::MasterConfigEvent _shipped;
    uint32_t _lastId = 0;
};

TEST_F(WaterSortPackagesTest, AnEventDoesNotLaunchOnAPackageThatFailsItsCheck) {
    // Each row gets one step further: no sequence, an unreadable one, a bad value in it, no first
    // level, a bad first level. In "01 11 -" colour 0 comes once and colour 1 three times, where
    // capacity 2 wants two of each.
    const std::pair<Files, std::string> cases[] = {
        {{{"Other", {1}}}, "lo_validation_error balance bytes are null. path: Sequence1"},
        {{{"Sequence1", {9, 9}}}, "game_handled_exception cant deserialize.path:Sequence1,error:"},
        {{{"Sequence1", Sequence(0)}}, "lo_validation_error path:Sequence1.error:MovesPerFinish"},
        {{{"Sequence1", Sequence(1)}}, "lo_validation_error firstLevelBytes null. path:Levels/Level1"},
        {{{"Sequence1", Sequence(1)}, {"Levels/Level1", Level(1, "01 11 -")}},
         "lo_validation_error path: Levels/Level1. error: ColorsError"},
    };
    for (const auto& [files, complaint] : cases) {
        EXPECT_FALSE(ConfigureLevels(files)->HasStarted());
        EXPECT_THAT(Complaints(), Contains(testing::StartsWith(complaint)));
    }
    EXPECT_FALSE(Configure(events::EventPackageType::Resources, {1, 2, 3})->HasStarted());
    EXPECT_THAT(Complaints(), Contains("lo_validation_error Has no BundleData"));

    const events::PackageCheck check(*Running(), events::EventPackageType::Resources);
    EXPECT_TRUE(check.Passes([&] { check.NeedExisting({WaterSortEventBundleData::AssetName}); }));
    EXPECT_FALSE(check.Passes([&] { check.NeedExisting({WaterSortEventBundleData::AssetName, "Other"}); }));
    EXPECT_THAT(Complaints(), ElementsAre("lo_validation_error Other is not exist"));
}

TEST_F(WaterSortPackagesTest, ASolvedLevelStandsInForOneThatCannotBePlayed) {
    const auto event = ConfigureLevels(
        {{"Sequence1", Sequence(1)}, {"Levels/Level1", Level(1, "01 10 -")}, {"Levels/Level2", Level(2, "07 70 -")}});
    WaterSortEventProgressController& progress = event->Progress();
    // Colours 0 and 1 need a palette of 2, so with 1 the level is refused, and no solved level
    // comes before it.
    EXPECT_FALSE(progress.GetActualLevelSave(1)) << "the first level has no stand-in";
    progress.GetActualLevelSave(2);
    progress.OnLevelCompleted();
    EXPECT_TRUE(progress.IsStageComplete());
    // Level2 uses colour 7, which a palette of 8 covers. With a palette of 2 it cannot be played,
    // so the solved Level1 is given in its place and the reason is reported.
    EXPECT_EQ(progress.GetActualLevelSave(8)->Id, 2u);
    Sent.Take();
    EXPECT_EQ(progress.GetActualLevelSave(2)->Id, 1u);
    EXPECT_THAT(Complaints(), ElementsAre("game_handled_exception cant validate level:Levels/Level2"));

    // The sequence gives 3 moves to start with, so three are paid and the fourth is refused and
    // not counted as spent.
    for (bool isPaid : {true, true, true, false}) EXPECT_EQ(progress.DecreaseCurrency(true), isPaid);
    EXPECT_EQ(event->Data().CurrencySpentTotal, 3u);
}

// Ties class ids to their byte offsets, so a change in the order or size of the stored fields
// shows up here.
TEST(WaterSortRecordsTest, TheCommonRecordKeepsItsLayout) {
    WaterSortCommonData common;
    common.Version = "1.10.2";
    common.Flags = 3;
    const storage::Bytes bytes = storage::JexoSerializer::Serialize(common);
    EXPECT_EQ(bytes.at(1), 207);
    for (auto [offset, classId] : {std::pair{19, 208}, {31, 204}, {53, 203}, {61, 4}, {75, 208}}) {
        EXPECT_EQ(bytes.at(offset), classId) << offset;
    }
}

}  // namespace
}  // namespace vellicor::watersort
