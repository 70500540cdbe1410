/*
 * Drives the whole game through a simulated player to check the daily streak, the affirmations
 * shown around a win, and the screens that follow it. StreakPlayer starts the game in the wanted
 * modes and Win plays a picture up to its celebration; the tests then tap on, let time pass, and
 * read nodes, screens and sent events. Streak, greeting and text indexes live in the controllers'
 * data, so a test sets the date or the data first and then wins or restarts to make the game act
 * on it. The week table alone is checked without a running game.
 */
#include <gtest/gtest.h>

#include <set>

#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "core/time/ETime.h"
#include "engine/Scenes.h"
#include "game/board/GameField.h"
#include "game/events/VellicorGameEvents.h"
#include "game/window/GamePlayController.h"
#include "levels/model/MainModel.h"
#include "retention/streak/AffirmationController.h"
#include "retention/streak/AffirmationGreetingPopup.h"
#include "retention/streak/AffirmationOverlays.h"
#include "retention/streak/DailyStreakController.h"
#include "retention/streak/InstallStreak.h"
#include "retention/streak/MilestoneWindow.h"
#include "tests/support/BrokenWindow.h"
#include "tests/support/Game.h"
#include "tests/support/Puzzler.h"
#include "tests/support/SentEvents.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::retention {
namespace {

constexpr const char* GreetingScreen = "affirmation_greeting_popup";

// A player with five pictures and a streak of two days, of which the last was yesterday.
class StreakPlayer : public tests::GamePlayer {
public:
    // The scenario as it stands serves modes 1 and 0. Other modes are written into its
    // configuration, and the game is started again to read them.
    explicit StreakPlayer(int streakMode = 1, int affirmationMode = 0, std::string device = "phone")
        : GamePlayer({.Scenario = "streak", .Device = std::move(device)}) {
        if (streakMode != 1 || affirmationMode != 0) {
            GetScenario().Configuration["daily_streak"] = streakMode;
            GetScenario().Configuration["affirmation_mode"] = affirmationMode;
            Restart();
        }
        // With affirmations on, the greeting comes up before the gallery and the constructor
        // returns while it still stands. Tests that need the gallery then have to wait for it
        // themselves.
        WaitForScreen(affirmationMode == 0 ? "gallery_screen" : GreetingScreen);
    }

    // Fetched from the context at each call, so a test can go on using it after a restart, when a
    // kept reference could belong to the earlier run.
    static DailyStreakController& Streak() { return *ProjectContext::GetInstance<DailyStreakWrapper>()->Controller(); }
    static AffirmationController& Affirmations() {
        return *ProjectContext::GetInstance<AffirmationWrapper>()->Controller();
    }
    static bool IsOn(const std::string& screen) { return app::ScreenManager::ActualScreenId() == screen; }

    // Plays the picture at this place in the gallery, and waits until its celebration stands.
    void Win(int place) {
        auto model = ProjectContext::GetInstance<levels::MainModel>();
        auto level = model->GetLevels().TryGetLevelModelByGeneralIndex(place);
        // Cleared before the game opens, so the round doesn't begin with pieces matched earlier.
        level->Data->Clear();
        ProjectContext::GetInstance<game::GamePlayController>()->OpenGame(level, level->Data->IsCompleted,
                                                                          "gallery_screen", {});
        WaitForScreen("game_screen");
        // A picture that is replayed counts as completed from the start, so only the event tells of its end.
        auto isWon = std::make_shared<bool>(false);
        // The listener stays registered after Win returns, so it shares ownership of the flag
        // instead of pointing to a local variable.
        ProjectContext::GetInstance<game::VellicorGameEvents>()->OnLevelComplete.AddCall(
            model.Get(), [isWon](levels::LevelModel*, bool) { *isWon = true; });
        while (!*isWon) tests::Puzzler(*this).PlacePiece();
        WaitFor("Continue");
        // The button may stand while the celebration still moves; the extra time lets it settle
        // before overlays and bounds are read.
        Seconds(2);
    }

    // Returns the class of the overlay under the picture, or nothing.
    static std::string Overlay() {
        const auto overlays = App().GetScenes().FindAll<AffirmationAnimationBase>();
        if (overlays.empty()) return "";
        // Both kinds of overlay share a base class, so the dynamic type of the first one found
        // decides. Whatever isn't the streak's counts as a plain affirmation.
        return dynamic_cast<DailyStreakAffirmation*>(overlays.front()) ? "streak" : "affirmation";
    }
};

// Up to day 7 the week begins with the streak's first day: a streak of 5 on a Sunday began on
// Wednesday, and today has index 4. After that today is the last of the seven: at 8 on a Saturday
// the row starts on Sunday, which was day 2.
TEST(StreakRules, TheWeekEndsTodayOrBeginsWithTheStreak) {
    using enum DayOfWeek;
    const struct {
        int Streak;
        DayOfWeek Today, First;
        int TodayIndex;
        // Indexes into the shown week, not day numbers. At 8 the row holds days 2 to 8, so 1, 3
        // and 5 are days 3, 5 and 7. At 92 it holds days 86 to 92, so 4 is day 90. Days 23 to 29
        // have no star.
        std::vector<int> Stars;
    } cases[] = {
        {1, Wednesday, Wednesday, 0, {0, 2, 4, 6}},
        {5, Sunday, Wednesday, 4, {0, 2, 4, 6}},
        {8, Saturday, Sunday, 6, {1, 3, 5}},
        {14, Monday, Tuesday, 6, {6}},
        {29, Friday, Saturday, 6, {}},
        {92, Friday, Saturday, 6, {4}},
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.Streak);
        const auto week = MilestoneWidgetConfig::For(expected.Streak, expected.Today);
        EXPECT_EQ(week.StartDayOfWeek, static_cast<int>(expected.First));
        EXPECT_EQ(week.AnimatedDayIndex, expected.TodayIndex);
        EXPECT_EQ(week.StarIndexes, expected.Stars);
    }
}

TEST(Streak, CountsOneWinADayAndBreaksAtMidnightAfterADayWithout) {
    StreakPlayer player;
    // Two wins on one day raise the streak of two only once, to 3, and the count has to survive a
    // killed process.
    player.Streak().OnLevelComplete();
    player.Streak().OnLevelComplete();
    player.KillAndRestart();
    player.WaitForScreen("gallery_screen");
    EXPECT_EQ(player.Streak().Streak(), 3);

    // The 15th is the day without a win. Two seconds on it is 23:59:59 and the streak still
    // stands; after 2.1 more the 16th has begun, and the running game must drop the badge without
    // a restart.
    player.SetDate({2026, 3, 15, 23, 59, 57});
    player.Seconds(2);
    EXPECT_TRUE(player.TryFind("StreakBadge"));
    player.Seconds(2.1);
    EXPECT_EQ(player.Streak().Streak(), 0);
    EXPECT_FALSE(player.TryFind("StreakBadge"));

    // The next win begins a new streak at 1 and brings the badge back.
    player.Streak().OnLevelComplete();
    player.Seconds(1);
    EXPECT_EQ(player.ReadableText(*player.Find("StreakBadge/Count")), "1");
}

TEST(Streak, AWrongDateBreaksItOnlyWithAWin) {
    StreakPlayer player;
    const DateTime today = DateTime::Now();
    player.Streak().OnLevelComplete();
    // Four days back or forty ahead the badge is hidden, but the count itself is left alone. The
    // right date therefore brings the 3 back, even without a restart.
    for (const double days : {-4.0, 40.0}) {
        player.SetDate(today.AddDays(days));
        player.Restart();
        player.WaitForScreen("gallery_screen");
        EXPECT_FALSE(player.TryFind("StreakBadge"));
        player.SetDate(today);
        player.Seconds(2);
        EXPECT_EQ(player.ReadableText(*player.Find("StreakBadge/Count")), "3");
    }
    // This clock is certainly wrong, so not even a win ends it.
    player.SetDate(today.AddDays(-800));
    player.Streak().OnLevelComplete();
    player.SetDate(today);
    EXPECT_EQ(player.Streak().Streak(), 3);

    // A win forty days ahead does count, and begins at 1. On the day after today that win lies 39
    // days in the future, so the next one begins at 1 again and doesn't go on from the former 3.
    player.SetDate(today.AddDays(40));
    player.Streak().OnLevelComplete();
    EXPECT_EQ(player.Streak().Streak(), 1);
    player.SetDate(today.AddDays(1));
    player.Streak().OnLevelComplete();
    EXPECT_EQ(player.Streak().Streak(), 1);
}

TEST(Streak, AReplayDoesNotCountAndOnlyTheDaysFirstWinIsCelebrated) {
    StreakPlayer player(1, 1);
    player.WaitForScreen("gallery_screen");
    // With the last win dated yesterday, today's first win extends the streak, here from 3 to 4.
    player.Streak().Data().SetStreak(3, core::ETime::Now().AddDays(-1));
    // Place 1 was completed before, so its replay shows no overlay and leaves the 3. The first new
    // picture gets the streak overlay and makes it 4; the second one on the same day gets an
    // affirmation and the count stays.
    for (const auto& [place, overlay, streak] : {std::tuple{1, "", 3}, {5, "streak", 4}, {6, "affirmation", 4}}) {
        player.Win(place);
        EXPECT_EQ(player.Overlay(), overlay);
        EXPECT_EQ(player.Streak().Streak(), streak);
        player.Tap("Continue");
        player.WaitForScreen("win_screen");
    }
}

// StreakBefore is the count up to yesterday, so the celebrated day is one more. Overlay uses the
// words that StreakPlayer::Overlay returns, with an empty string for none.
struct StreakCelebration {
    int StreakMode, AffirmationMode, StreakBefore;
    const char* Overlay;
    const char* Subtitle;
};
class StreakMilestone : public testing::TestWithParam<StreakCelebration> {};

TEST_P(StreakMilestone, ComesBeforeTheWinScreen) {
    const StreakCelebration& expected = GetParam();
    StreakPlayer player(expected.StreakMode, expected.AffirmationMode);
    player.WaitForScreen("gallery_screen");
    player.Streak().Data().SetStreak(expected.StreakBefore, core::ETime::Now().AddDays(-1));
    player.Win(5);
    EXPECT_EQ(player.Overlay(), expected.Overlay);

    tests::SentEvents sent(player);
    // Takes out what was sent so far, so that the displays counted below are those that follow
    // Continue.
    sent.Take();
    player.Tap("Continue");
    player.Seconds(1.5);
    ASSERT_TRUE(player.IsOn("daily_streak_milestone"));
    EXPECT_TRUE(player.TryFind(expected.Subtitle));
    // The place is looked up once, because the button may be gone after the first tap. The second
    // tap on the same spot must neither open a screen twice nor skip one, which the count of two
    // displays confirms.
    const Vec2 button = player.Place(player.Find("Milestone/Safe/Place/Continue"));
    player.Tap(button);
    player.Tap(button);
    player.WaitForScreen("win_screen");

    const auto displays = sent.Take("g_screen_display");
    ASSERT_EQ(displays.size(), 2u);
    // The event carries the true day: 5 in the first case, and 121 in the second, although the
    // subtitle there says 99+.
    EXPECT_NE(displays[0].find("\"day\":" + std::to_string(expected.StreakBefore + 1)), std::string::npos)
        << displays[0];
    // The win screen comes second and names the milestone window as its placement.
    EXPECT_NE(displays[1].find("\"placement\":\"daily_streak_milestone\""), std::string::npos) << displays[1];
}

INSTANTIATE_TEST_SUITE_P(Modes, StreakMilestone,
                         testing::Values(StreakCelebration{1, 3, 4, "affirmation", "5 days and counting"},
                                         StreakCelebration{2, 0, 120, "", "99+ days in a row"}));

TEST(Streak, AMilestoneWindowThatIsMissingOrBrokenLeadsOnToTheWinScreen) {
    for (bool isMissing : {true, false}) {
        SCOPED_TRACE(isMissing);
        StreakPlayer player;
        // The win makes the streak 3, a day with a star, so Continue would lead to the milestone
        // window. The window is damaged after the win and before that tap.
        player.Win(5);
        const auto windows = ProjectContext::GetInstance<ui::WindowsManager>();
        isMissing ? tests::RemoveWindow<MilestoneWindowView>(*windows) : tests::BreakWindow<MilestoneWindowView>(*windows, "continueButton");
        player.Tap("Continue");
        player.WaitForScreen("win_screen");
    }
}

TEST(Streak, TheMilestoneWindowKeepsOneWeekHoweverOftenItOpens) {
    StreakPlayer player;
    auto* view = App().GetAssets().Get<Template>("streak/Milestone")->Instantiate<MilestoneWindowView>();
    // The same view is filled twice. Day items left over from the first time would make 14 instead
    // of 7.
    for (int streak : {3, 14}) view->Initialize({streak, MilestoneWidgetConfig::For(streak, DayOfWeek::Monday), {}});
    EXPECT_EQ(view->GetNode()->GetAllInChildren<MilestoneItem>(true).size(), 7u);
}

TEST(Affirmations, TheGreetingComesOnceADayAndGoesByItselfButNotWithTheBackKey) {
    StreakPlayer player(0, 1);
    // Counted from the greeting's appearance: at four seconds it still stands, in spite of the
    // back key, and at five and a half it has gone by itself.
    player.Seconds(1);
    EXPECT_TRUE(player.TryFind("Welcome! This time is just for you."));
    player.Back();
    player.Seconds(3);
    EXPECT_TRUE(player.IsOn(GreetingScreen));
    player.Seconds(1.5);
    EXPECT_TRUE(player.IsOn("gallery_screen"));

    // On the same day a restart leads to the gallery, and three more seconds bring no late
    // greeting.
    player.Restart();
    player.WaitForScreen("gallery_screen");
    player.Seconds(3);
    EXPECT_TRUE(player.IsOn("gallery_screen"));

    // One minute into the next day is enough for a new greeting, with the second text. This time
    // it is closed by hand, while its timer would still have been running.
    player.SetDate({2026, 3, 15, 0, 1});
    player.Restart();
    player.WaitFor("It’s good to see you again.");
    player.Seconds(1);
    player.Tap("Greeting/Panel/Close");
    player.Seconds(6);  // the timer must not close anything else
    EXPECT_TRUE(player.IsOn("gallery_screen"));
    // Two greetings have been shown, so the index has moved on by two.
    EXPECT_EQ(player.Affirmations().Data().GreetingAffirmationIndex(), 2);

    // Seven hours before 1970 the local time is minus 25200 seconds. A greeting shown on such a
    // date must still be remembered as shown, or it would come again and again.
    player.SetDate({1969, 12, 31, 17});  // a device in America that has lost its time
    player.Restart();
    player.WaitForScreen(GreetingScreen);
    EXPECT_FALSE(player.Affirmations().NeedToShowGreetingPopup());
}

TEST(Affirmations, EveryTextComesOnceBeforeAnyComesAgain) {
    StreakPlayer player(0, 1);
    AffirmationController& affirmations = player.Affirmations();
    // The index must be brought into range before a text is looked up with it; the loop below
    // starts from this value.
    affirmations.Data().SetGsScreenAffirmationIndex(-7);  // as a damaged record might have it
    std::set<std::string> overlays, greetings;
    // Sixty turns are more than either list holds, so both indexes run past the end and begin
    // again. The sets drop repeats: ten turns repeat an overlay text and 27 repeat a greeting.
    for (int turn = 0; turn < 60; ++turn) {
        overlays.insert(affirmations.GetGsAffirmationTextLocalized(affirmations.Data().GsScreenAffirmationIndex()));
        greetings.insert(
            affirmations.GetGreetingAffirmationTextLocalized(affirmations.Data().GreetingAffirmationIndex()));
        affirmations.IncreaseGsAffirmationIndex();
        affirmations.IncreaseGreetingAffirmationIndex();
    }
    EXPECT_EQ(overlays.size(), 50u);
    EXPECT_EQ(greetings.size(), 33u);
    EXPECT_FALSE(overlays.contains("") || greetings.contains(""));
}

// The parameter is the device name handed to StreakPlayer.
class AffirmationRoom : public testing::TestWithParam<const char*> {};

// The short phone's picture only moves; the tablet's must shrink as well.
TEST_P(AffirmationRoom, LiesBetweenThePictureAndTheButton) {
    StreakPlayer player(0, 2, GetParam());
    player.WaitForScreen("gallery_screen");
    player.Win(5);
    const Area picture = player.Bounds(player.Find("Finished/Picture/Square"));
    const Area overlay = player.Bounds(player.Find("Middle/Affirmation"));
    // Y grows upwards, so from bottom to top come the button, the affirmation and the picture,
    // with no overlap, and the picture stays below the upper edge of its parent.
    EXPECT_LT(overlay.MaxY(), picture.y);
    EXPECT_GT(overlay.y, player.Bounds(player.Find("Place/Continue")).MaxY());
    EXPECT_LT(picture.MaxY(), player.Bounds(player.Find("Finished")).MaxY());
    // The board lies in a scene of its own accord with the celebration's picture: when the picture
    // moves to make room, the board's container has to follow to within one unit.
    const Node* board = App().GetScenes().FindAll<game::GameField>().front()->LevelContainer();
    EXPECT_NEAR(player.Place(board).y, picture.Center().y, 1);
}

INSTANTIATE_TEST_SUITE_P(Devices, AffirmationRoom, testing::Values("phone-16-9", "tablet-landscape"));

}  // namespace
}  // namespace vellicor::retention
