// The end of a tournament, the locked popup, and the windows that only another host opens.

#include "liveops/tournaments/content/TournamentsResourceLoader.h"
#include "liveops/tournaments/popups/FinishPopUps.h"
#include "liveops/tournaments/popups/TournamentsFinishedWithAwards.h"
#include "liveops/tournaments/popups/TournamentsPopUps.h"
#include "liveops/tournaments/popups/TournamentsTutorialPopUpVc.h"
#include "liveops/tournaments/ui/ScreenTexts.h"
#include "tests/liveops/tournaments/ui/TournamentsUiTest.h"
#include "tests/support/SampleAvatars.h"

namespace vellicor::tournaments {
namespace {

using testing::ElementsAre;

// A finish runs in steps: End delivers the result and parks a popup, ShowParked opens it, and
// pressing through its pages lets "b" follow "a" as the current tournament. Closings counts the
// callbacks given to the windows, which tells a window that closed once from one that closed twice
// or not at all.
struct TournamentsPopupsTest : TournamentsUiTest {
    // The server answers with the result and with the next tournament, "b".
    void End(const Record& result) { Update(Calibrating(1, "b"), result); }
    bool ShowParked() {
        // The return value says whether a popup was started; the wait then lets it finish opening
        // before a test looks at it.
        const bool isShown = Module->TryShowPendingPopUp(Count(Closings));
        Wait();
        return isShown;
    }
    // Changes the record it is given and returns the same one. The ids 7 and 8 are what the avatar
    // test finds claimed and worn.
    Record WithAvatars(Record result) const {
        result->AchievedAvatars = {{7, "total_score", Start + Day, 1}, {8, "max_score", Start + Day, 2}};
        return result;
    }
    template <class Window, class Settings>
    void OpenWindow(Settings settings) {
        // Goes straight to the windows manager, past the module and its parked popups, as another
        // host would.
        Screen().WindowsManager()->Open<Window>(std::move(settings), true);
        Wait();
    }
};

TEST_F(TournamentsPopupsTest, ATextWithoutATranslationShowsItsKey) {
    Begin(Standings(99));
    Text& label = *Show(*App().GetAssets().Get<Template>("events/label"))->GetInChildren<Text>();
    ShowTranslation(label, "tournaments_unheard_of");
    EXPECT_EQ(label.GetText(), "tournaments_unheard_of");
}

TEST_F(TournamentsPopupsTest, EachTrophyHasOnePageAndTheLastOneEndsTheTournament) {
    Begin(Standings(99));
    const Record result = Won();
    // Won() brings one gold trophy. The second gold has the same award and adds no page; the
    // silver one has another award and does. That makes two pages: one "Next", then "Collect".
    result->Achievements.push_back({"again", GoldAward, "max_score", "gold", false, Start + Day});
    result->Achievements.push_back({"other", GoldAward + 50000, "max_score", "silver", false, Start + Day});
    End(result);
    ASSERT_TRUE(ShowParked());
    Player.WaitFor("MedalPage/Prize");
    Look("trophy");
    Press("");  // the back key doesn't close it
    Press("Next");
    // Turning the page doesn't finish anything yet. "Collect" on the last page does, and then the
    // next tournament takes over.
    EXPECT_EQ(CurrentId(), "a");
    Press("Collect");
    EXPECT_THAT(Reports(), ElementsAre("tr_event_reward", "tr_event_reward collect"));
    EXPECT_EQ(Closings, 1);
    EXPECT_EQ(CurrentId(), "b");
    EXPECT_EQ(Top(), Gallery);
}

TEST_F(TournamentsPopupsTest, AFinishWithoutAPrizeIsToldOnlyToThoseWhoCare) {
    // The limit lies between 47 and 49 hours after the end: later than that the player hears
    // nothing, unless a tap asks for it. An empty title stands for no window.
    const struct {
        const char* Name;
        bool IsLocked;
        int64_t HoursAfterEnd;
        bool IsAskedFor;
        std::string Title;
    } cases[] = {
        {"soon after", false, 47, false, "Next time!"},
        {"days after", false, 49, false, ""},
        {"days after, but tapped", false, 49, true, "Next time!"},
        {"never unlocked", true, 1, false, "The tournament is over"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Name);
        Start = ServerNow() - Hour;
        c.IsLocked ? BeginLocked(Standings(5)) : Begin(Standings(5));
        // Made before Start moves, so the result keeps the dates of the old tournament while the
        // "b" that End creates gets the new ones.
        const Record result = Standings(5);
        // One hour has already passed, so 23 remain until the end. With 47 hours on top the clock
        // moves by 70.
        Pass(Day - Hour + c.HoursAfterEnd * Hour);
        Start = ServerNow() - Hour;
        End(result);
        Sent.Take();
        // Both branches of the conditional need the same type, hence the cast that drops the
        // result of ShowParked.
        c.IsAskedFor ? Screen().OnBannerClicked() : void(ShowParked());
        if (!c.Title.empty()) {
            Look(c.IsLocked ? "ended" : "next-time");
            EXPECT_TRUE(Shows(c.Title));
            EXPECT_EQ(CurrentId(), "a");
            Press("OK");
            EXPECT_THAT(Reports(), ElementsAre("tr_event_next_time", "tr_event_next_time ok"));
        }
        EXPECT_EQ(Top(), Gallery);
        // Holds for the silent case as well: the old tournament gives way even if the player was
        // told nothing.
        EXPECT_EQ(CurrentId(), "b");
    }
}

TEST_F(TournamentsPopupsTest, AvatarsThatTheHostCannotShowEndTheTournamentOnce) {
    Begin(Standings(99));
    End(WithAvatars(Standings(99)));
    Sent.Take();
    // The host has no avatar controller here, and the result holds no trophy. The popup counts as
    // handled without a window: the callback runs once and nothing stays parked.
    EXPECT_TRUE(ShowParked());
    EXPECT_EQ(Closings, 1);
    EXPECT_EQ(CurrentId(), "b");
    EXPECT_EQ(Ui->Parked, std::nullopt);
    EXPECT_THAT(Sent.Take("tournaments_finish"), testing::IsEmpty());
}

TEST_F(TournamentsPopupsTest, AvatarsFollowTheTrophiesAndEachCanBeWornOrLeft) {
    const auto avatars = std::make_shared<tests::SampleAvatars>();
    Host.PlayerAvatarController = avatars;
    Begin(Standings(99));
    End(WithAvatars(Won()));
    ShowParked();
    Press("Collect");
    Look("avatars");
    // Both avatars are claimed as soon as the pages appear, so "Later" just leaves one unworn and
    // doesn't give it up.
    EXPECT_THAT(avatars->Claimed, ElementsAre(7, 8));
    Press("Later");
    // The back key returns from the second avatar to the first, which then needs "Later" once
    // more. The choice on the last page ends the tournament, and just the second avatar, 8, is
    // worn.
    Press("");
    Press("Later");
    EXPECT_EQ(CurrentId(), "a");
    Press("Use it");
    EXPECT_THAT(avatars->Worn, ElementsAre(8));
    EXPECT_THAT(Reports(), ElementsAre("tr_event_reward", "tr_event_reward collect", "tr_avatar_reward",
                                       "tr_avatar_reward later_avatar", "tr_avatar_reward1 continue",
                                       "tr_avatar_reward2 back", "tr_avatar_reward later_avatar",
                                       "tr_avatar_reward1 continue", "tr_avatar_reward apply_avatar"));
    // What was loaded for the pages has to be released when they close; different sizes would mean
    // something is still held.
    EXPECT_EQ(avatars->Released.size(), avatars->Loaded.size());
    EXPECT_EQ(Closings, 1);
    EXPECT_EQ(CurrentId(), "b");
    EXPECT_EQ(Top(), Gallery);
}

TEST_F(TournamentsPopupsTest, ABundleWithoutThePopupStillPaysTheTrophy) {
    Begin(Standings(99));
    End(Won());
    int paid = 0;
    Module->ApplyReward.AddCall(Ui.get(), [&](const awards::AwardEvent&) { ++paid; });
    Screen().Bundle()->PopupsScriptablePath = "Nothing";
    // No window means false and no callback, so a caller has to go by the return value and not
    // wait for the closing. The trophy is paid all the same, and once.
    EXPECT_FALSE(ShowParked());
    EXPECT_EQ(paid, 1);
    EXPECT_EQ(Closings, 0);
    EXPECT_EQ(CurrentId(), "b");
}

TEST_F(TournamentsPopupsTest, AFinishPushesTheTutorialOffTheLeaderboardsAndLeavesThemAfterwards) {
    // On a first visit the tap opens the leaderboards with the tutorial on top, so two windows are
    // in the way when the result arrives.
    Begin(Standings(99));
    Screen().OnBannerClicked();
    Player.WaitForScreen("tournaments_tutorial_popup");
    Wait();
    // With the player on a tournament screen the trophy comes up by itself; no call asks for the
    // parked popup.
    End(Won());
    Player.WaitFor("Collect");
    Wait();
    Press("Collect");
    Wait();
    EXPECT_EQ(Top(), Gallery);
    // Being in front isn't enough: the gallery was covered by several windows and has to be
    // listening again.
    EXPECT_TRUE(Windows().GetTop()->IsSubscribed());
    EXPECT_FALSE(Screen().IsOnTournamentsScreen());
    EXPECT_EQ(CurrentId(), "b");
}

TEST_F(TournamentsPopupsTest, TheLoadingScreenLeavesBeforeTheFinishBegins) {
    Begin(Standings(99));
    const Record result = Won();
    Pass(Day);
    Start = ServerNow() - Hour;
    Update(result);  // the tournament is over, but this is no result yet
    Screen().OnBannerClicked();
    Wait();
    ASSERT_EQ(Top(), "jexo_loading_screen");
    End(result);
    Wait();
    // The loading screen has closed by itself and the trophy is not up yet. It opens once it is
    // asked for, and so not on top of a window that is leaving.
    EXPECT_EQ(Top(), Gallery);
    ShowParked();
    Press("Collect");
    EXPECT_EQ(CurrentId(), "b");
}

// ---- The locked popup ----

TEST_F(TournamentsPopupsTest, TheLockedPopupSaysWhatIsMissingAndRemembersIt) {
    // A target of 1 checks the singular. A target of 0 checks that the empty slider copes with a
    // division that has no result.
    const struct {
        uint32_t Count, Target;
        std::string Text;
    } cases[] = {{4, 10, "The tournament opens once you have finished 10 pictures."},
                 {0, 1, "The tournament opens once you have finished 1 picture."},
                 {0, 0, "The tournament opens once you have finished 0 pictures."}};
    BeginLocked(Calibrating(3));
    for (const auto& c : cases) {
        Lock->Condition = {1, c.Count, c.Target};
        Screen().OnBannerClicked();
        ShowParked();
        if (c.Count) Look("locked");
        EXPECT_EQ(Read("TournamentLocked/Content/Text"), c.Text);
        EXPECT_EQ(Read("Content/Progress"), std::to_string(c.Count) + "/" + std::to_string(c.Target));
        EXPECT_EQ(Shows("Progress/Slider/Fill"), c.Count > 0);
        // The count shown is stored under the id of the condition, here 1. A missing entry would
        // make Find return null.
        EXPECT_EQ(*Current()->Data.Progress().GradualLaunchShownValues.Find(1), c.Count);

        Module->PopUps->ShowPopUp_Internal(PopUpType::NoInternet);  // being covered is not being closed
        Wait();
        // The first back key closes the popup on top and leaves the callback alone. The second one
        // closes the locked popup, and that is reported as "ok".
        Press("");
        EXPECT_EQ(Closings, 0);
        Press("");
        // Reads and resets the count in one step, so each case starts from zero.
        EXPECT_EQ(std::exchange(Closings, 0), 1);
        EXPECT_THAT(Reports(), ElementsAre("g_locked_popup", "g_locked_popup ok"));
    }
}

TEST_F(TournamentsPopupsTest, AConditionWithoutATextIsReportedAndThePopupStillOpens) {
    // There is no text for condition 5. The popup opens with an empty line, and the report names
    // the key and the number of arguments that a text for it would take.
    Lock->Condition.ConditionId = 5;
    BeginLocked(Calibrating(3));
    Screen().OnBannerClicked();
    EXPECT_TRUE(ShowParked());
    EXPECT_EQ(Read("TournamentLocked/Content/Text"), "");
    EXPECT_THAT(Sent.Take("game_handled_exception"),
                ElementsAre(testing::HasSubstr("key tournaments_gradual_5_popup_text, args needed 1")));
}

// ---- Windows for other hosts ----

TEST_F(TournamentsPopupsTest, TheMedalsWindowHasAPageForEachAtEveryOpening) {
    Begin(Standings(99));
    const auto open = [&](std::vector<uint32_t> medals) {
        OpenWindow<TournamentsFinishedWithMedals>(TournamentMedalsPopUpSettings{
            {Current(), "test", Count(Closings)}, std::move(medals), Screen().Bundle()->AwardPageTemplate});
    };
    // Three equal medals give three pages here, while the popup at the end of a tournament merges
    // equal awards into one.
    open({GoldAward, GoldAward, GoldAward});
    Look("medals");
    const float withDots = Player.Find("TournamentMedals/Panel")->GetRectangle()->Size().y;
    for (const char* button : {"Next", "Next", "Collect"}) Press(button);
    EXPECT_THAT(Reports(), ElementsAre("tr_event_reward", "tr_event_reward1 continue", "tr_event_reward2 continue",
                                       "tr_event_reward collect"));

    // The second opening must not keep the pages of the first. A single page needs no dots, and
    // the panel becomes 28 lower.
    open({GoldAward});
    EXPECT_EQ(Player.Find("TournamentMedals/Panel")->GetRectangle()->Size().y, withDots - 28);
    Press("Collect");
    EXPECT_EQ(Closings, 2);
}

TEST_F(TournamentsPopupsTest, TheStandAloneMessagesShowTheirContentAndCallBack) {
    Begin(Standings(99));
    // Both windows get a copy of these settings and so share the counter, which therefore ends at
    // 2.
    const TournamentsPopupSettings common{Current(), "test", Count(Closings)};
    OpenWindow<TournamentsNextTimePopUpVc>(
        TournamentsNextTimePopupSettings{common, Screen().Resources().GetNextTimePopupScriptable()->TournamentEnded});
    Look("ended-alone");
    EXPECT_EQ(Read("Content/Title"), "The tournament is over");
    // The back key closes this message and is reported like its "OK" button.
    Press("");

    OpenWindow<TournamentsCalibrationFinishedPopUpVc>(common);
    Look("calibrated-alone");
    EXPECT_THAT(Read("Content/Description"), testing::StartsWith("We found your group."));
    Press("OK");
    EXPECT_EQ(Closings, 2);
    EXPECT_THAT(Reports(), ElementsAre("tr_event_next_time", "tr_event_next_time ok", "tr_event_calibration",
                                       "tr_event_calibration ok"));
}

TEST_F(TournamentsPopupsTest, TheStandAloneTutorialTakesTheHostsTexts) {
    Begin(Standings(99));
    const auto slides = std::make_shared<ui::SlidedPages>();
    for (const auto& page : Screen().Bundle()->TutorialPages) {
        // The size is read before the page is added, so the pages are numbered from 0 in the order
        // of the bundle.
        slides->Pages.push_back({static_cast<int>(slides->Pages.size()), page});
    }
    OpenWindow<TournamentsTutorialPopUpVc>(TournamentWithStepsSettings{{slides}, Current(), "test"});
    Look("tutorial-alone");
    EXPECT_THAT(Read("Play/Text"), testing::StartsWith("Finish new pictures."));
    for (const char* button : {"Next", "Next", "OK"}) Press(button);
    EXPECT_EQ(Reports().back(), "tr_onboarding3 ok");
    EXPECT_EQ(Top(), Gallery);
}

}  // namespace
}  // namespace vellicor::tournaments
