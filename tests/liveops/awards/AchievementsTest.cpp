/*
 * Drives the achievements through their wrapper and compares the values that the game counts with
 * the steps that a simulated desktop device has received. Counting goes on without a sign-in, but
 * only a signed-in device gets the totals, and a report that failed is made up for later. The
 * participation kind is also run by itself against local events and tournaments. The fixture's
 * helpers look up the wrapper and the device on each call, so they can be used again after a
 * restart.
 */
#include "engine/assets/Assets.h"
#include "game/events/VellicorGameEvents.h"
#include "host/AchievementsPage.h"
#include "host/DesktopHost.h"
#include "liveops/adapters/awards/AchievementsWrapper.h"
#include "liveops/awards/achievements/AchievementKinds.h"
#include "tests/liveops/awards/AwardsTest.h"
#include "tests/support/Puzzler.h"

namespace vellicor::awards {
namespace {

class AchievementsTest : public AwardsTest {
protected:
    static adapters::AchievementsWrapper& Wrapper() {
        return *ProjectContext::GetInstance<adapters::AchievementsWrapper>();
    }
    static host::Device& TheDevice() { return host::DesktopHost::Running().GetDevice(); }
    // Answers 0 for an id that the device has no entry for, which is how the tests see that
    // nothing was reported.
    static int Steps(const std::string& id) {
        const auto& steps = TheDevice().State().AchievementSteps;
        return steps.contains(id) ? steps.at(id) : 0;
    }
    template <class Kind>
    static float ValueOf() {
        return Wrapper().Get<Kind>()->CurrentValue();
    }
    void SignIn() {
        Restart([] { TheDevice().Settings().Games.SignedIn = true; });
    }
};

TEST_F(AchievementsTest, WhatWasEarnedSignedOutAppearsInTheListAfterTheSignIn) {
    Player.WaitForScreen("game_screen");
    tests::Puzzler(Player).PlacePiece();
    Player.Seconds(1);
    EXPECT_FLOAT_EQ(ValueOf<PiecesPlacedAchievement>(), 0.1f);
    // One piece is worth 0.1, so ten pieces make one step. Together with the piece placed by hand,
    // 229 more give the 230 that the list shows below.
    Wrapper().IncrementValue<PiecesPlacedAchievement>(229);
    Wrapper().IncrementCompletedLevels(12);
    Claim(Trophy);
    Settle();
    EXPECT_EQ(Steps("levels_1"), 0);

    Wrapper().ShowAchievementsUI();
    Player.WaitFor("Pictures: 12 / 25");
    Player.WaitFor("Pieces: 230 / 500");
    Player.WaitFor("Awards: 1 / 5");
    Player.Seconds(1);
    Player.Keep("achievements");
    EXPECT_EQ(Sent.Take("achievement_complete").size(), 4u);

    SignIn();
    Wrapper().IncrementCompletedLevels(1);
    Settle();
    // The 12 levels from before the sign-in and the one after it arrive as a total of 13, not as a
    // single new step.
    EXPECT_EQ(Steps("levels_3"), 13);
    // The sign-in brings old progress to the device, but must not announce a level achievement as
    // completed once more.
    EXPECT_THAT(Sent.Take("achievement_complete"), testing::Not(testing::Contains(testing::HasSubstr("levels_"))));
}

TEST_F(AchievementsTest, AFailedReportIsMadeUpForAndNeverCountsTwice) {
    SignIn();
    TheDevice().Settings().Games.Achievements = host::GamesAnswer::Failed;
    Wrapper().IncrementCompletedLevels(3);
    Settle();
    EXPECT_EQ(Steps("levels_2"), 0);

    TheDevice().Settings().Games.Achievements = host::GamesAnswer::Success;
    // Twenty pieces at one per frame come to two steps of pieces_1. The three levels whose report
    // failed above must arrive as 3, however many reports are made meanwhile.
    for (int i = 0; i < 20; ++i) Wrapper().IncrementValue<PiecesPlacedAchievement>(1), Player.Frame();
    Player.Frames(30);
    EXPECT_EQ(Steps("levels_2"), 3);
    EXPECT_EQ(Steps("pieces_1"), 2);
}

TEST_F(AchievementsTest, KindsThatTheServiceKeepsForgettingAreNotReportedForEver) {
    SignIn();
    Wrapper().IncrementCompletedLevels(3);
    Wrapper().IncrementValue<PiecesPlacedAchievement>(30);
    int lastReport = 0;
    for (int frame = 1; frame <= 200; ++frame) {
        Player.Frame();
        // Emptying the device's record in every frame plays a service that forgets. An entry found
        // here means a report since the last look, so the last one must come before frame 100 of
        // the 200.
        if (!std::exchange(TheDevice().State().AchievementSteps, {}).empty()) lastReport = frame;
    }
    EXPECT_THAT(lastReport, testing::AllOf(testing::Gt(0), testing::Lt(100)));
}

// The seconds in focus are 61 + 30 + 95 = 186, which is three full minutes; the 600 without focus
// are left out. The new date adds a second login day, and the restart on that same day adds none.
TEST_F(AchievementsTest, TheClockCountsTimeInFocusAndEachNewDay) {
    auto pass = [this](double seconds) { Player.Skip(seconds), Player.Frames(2); };
    pass(61);
    EXPECT_EQ(ValueOf<PlaytimeMinutesAchievement>(), 1);
    pass(30);
    App().FocusChanged(false);
    pass(600);
    App().FocusChanged(true);
    Player.SetDate({2026, 3, 15, 10});
    pass(95);
    EXPECT_EQ(ValueOf<PlaytimeMinutesAchievement>(), 3);
    EXPECT_EQ(ValueOf<LoginDaysAchievement>(), 2);

    Restart();
    pass(61);
    EXPECT_EQ(ValueOf<PlaytimeMinutesAchievement>(), 4);
    EXPECT_EQ(ValueOf<LoginDaysAchievement>(), 2);
}

TEST_F(AchievementsTest, EachEventAndTournamentCountsOnceAlsoIfItEndsWhileTheGameIsClosed) {
    struct Events : IParticipationEvents {
        FinishDates Running;
        bool IsEnabled() const override { return true; }
        std::optional<FinishDates> GetRunningEvents() const override { return Running; }
    } events;
    struct Tournaments : IParticipationTournaments {
        bool IsEnabled() const override { return true; }
    } tournaments;
    {
        EventParticipateAchievement kind({}, Awards(), &events, nullptr,
                                         *ProjectContext::GetInstance<storage::LocalStorage>());
        // Both rounds end the same tournament and the same event, and each of the two must count
        // once, which gives 2. Event 9 ends without having been launched here and adds nothing.
        for (int i = 0; i < 2; ++i) {
            kind.InitializeTournaments(&tournaments);
            tournaments.OnTournamentFinished("week 11");
            events.EventLaunched(1);
            events.EventFinished(1);
        }
        events.EventFinished(9);
        EXPECT_EQ(kind.CurrentValue(), 2);
        events.EventLaunched(2);
        // Event 2 is launched but still running when the kind goes, with its end an hour ahead.
        // The first restart comes too early to count it; the second follows 3600 seconds with the
        // game closed and makes it 3.
        events.Running[2] = static_cast<uint32_t>(AwardTimeNow() + 3600);
        Player.Skip(11);
        Settle();
    }
    Restart();
    EXPECT_EQ(ValueOf<EventParticipateAchievement>(), 2);
    Restart({}, [this] { Player.Skip(3600); });
    EXPECT_EQ(ValueOf<EventParticipateAchievement>(), 3);
}

// Runs a whole game with a scenario of its own instead of the fixture. The time is moved between
// Stop and Start, so the game never sees the event end: it must find out at the next start that 20
// days have passed and count the participation then.
TEST(AchievementsInGameTest, ALiveEventThatBeginsWithTheGameCountsOnceItIsOver) {
    tests::GamePlayer player({.Scenario = "water-sort", .Scale = 0.25f});
    const auto participations = [&] {
        player.WaitUntil("the services", desktop::HaveServicesStarted, 1200);
        player.Frames(10);
        return ProjectContext::GetInstance<adapters::AchievementsWrapper>()
            ->Get<EventParticipateAchievement>()
            ->CurrentValue();
    };
    EXPECT_EQ(participations(), 0);
    player.Stop();
    player.Skip(20 * 24 * 3600);
    player.Start();
    EXPECT_EQ(participations(), 1);
}

TEST_F(AchievementsTest, TheGameAndTheDesktopKnowTheSameIds) {
    const auto ids = App().GetAssets().Get<adapters::AchievementIds>(adapters::AchievementIds::Shipped);
    std::vector<std::string> ofGame, ofDesktop;
    for (const auto& list : {ids->DailyCups, ids->EventRewards, ids->LoginDays, ids->Playtime, ids->EventsParticipate,
                             ids->Levels, ids->Pieces})
        ofGame.insert(ofGame.end(), list.begin(), list.end());
    for (const auto& series : host::AchievementSeries::Shipped()) {
        for (const auto& achievement : series.Achievements({})) ofDesktop.push_back(achievement.Id);
    }
    // The count keeps two empty lists from passing as equal. Order does not matter for the
    // comparison after it.
    EXPECT_EQ(ofGame.size(), 43u);
    EXPECT_THAT(ofGame, testing::UnorderedElementsAreArray(ofDesktop));
}

}  // namespace
}  // namespace vellicor::awards
