/*
 * Checks the gallery's banner for the day: where a tap on it leads, how it follows the date and
 * the stored progress, and how often it reports itself. The calendar's fixture serves under
 * another name, so the tests begin in the gallery with 14 March unsolved.
 */
#include "liveops/daily/ui/banners/DailyChallengeBannerView.h"
#include "tests/liveops/daily/ui/CalendarTest.h"
#include "tests/support/LongCatalog.h"

namespace vellicor::daily {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

using DailyBannersTest = CalendarTest;

TEST_F(DailyBannersTest, ATapStartsTodaysLevelOrOpensTheCalendarOnceItIsSolved) {
    Player.Tap("14 March");
    Player.WaitForScreen("game_screen");
    EXPECT_THAT(Sent.Take("dc_calendar_play"), ElementsAre(HasSubstr(R"("source":"banner")")));

    // With the 14th solved, a tap no longer starts a level, and the calendar falls back to the
    // 13th, the latest day that is left.
    SolveDays({2026, 3, 14}, 14);
    Player.Restart();
    WaitForGallery();
    Player.Tap("14 March");
    Player.WaitForScreen("dc_calendar");
    Player.Seconds(1);
    EXPECT_EQ(Selected(), "03-13");
    EXPECT_THAT(Sent.Take("dc_calendar_show"), ElementsAre(HasSubstr(R"("from":"banner")")));
}

TEST_F(DailyBannersTest, ItFollowsTheDateAndReportsItsContentOnceInASession) {
    OpenAndSettle();
    Player.Back();
    WaitForGallery();
    Player.SetDate({2026, 3, 15});
    Player.Frames(5);
    EXPECT_TRUE(Player.TryFind("15 March"));
    OpenAndSettle();
    // Other banner events may be among those taken, but the ready state must occur exactly once,
    // although the gallery has been shown repeatedly by now. The second Take proves that one more
    // return adds nothing.
    EXPECT_THAT(Sent.Take("dc_banner"), testing::Contains(HasSubstr(R"("state":"ready")")).Times(1));
    Player.Back();
    WaitForGallery();
    EXPECT_THAT(Sent.Take("dc_banner"), IsEmpty());
}

TEST_F(DailyBannersTest, TheModulesOwnBannersShowTodaysProgress) {
    auto& settings = Service<DailyChallengeSettings>();
    // The gallery has to be unloaded and opened again to be built with this banner. The older
    // banner is created by hand beside it, so both kinds go through the same states.
    settings.DcBannerPrefabPhone = App().GetAssets().Get<Template>("daily/banners/Banner");
    tests::UnloadMenuWindows();
    tests::OpenGallery();
    WaitForGallery();
    auto* legacy = App()
                       .GetAssets()
                       .Get<Template>("daily/banners/LegacyBanner")
                       ->Instantiate<DailyChallengeBannerControllerLegacy>(Windows().GetNode());
    legacy->Show();
    legacy->Subscribe();

    const struct {
        float Progress;
        const char* Button;
        float Ring;  // -1 without one
    } states[] = {{0, "Play", 0}, {0.4f, "Continue", 0.4f}, {0.97f, "Continue", 0.95f}, {1, "Completed", -1}};
    for (const auto& state : states) {
        ProgressStore().UpdateProgressForDay({2026, 3, 14}, state.Progress);
        // Announced after the new progress is stored, so that a banner which refreshes on it reads
        // the new value.
        ProgressStore().MigrationCompleted();
        Player.Frames(2);
        Player.Keep(std::string("daily-banner-") + state.Button);
        const auto contents = App().GetScenes().FindAll<DailyChallengeBannerContent>();
        ASSERT_EQ(contents.size(), 2);
        for (const DailyChallengeBannerContent* content : contents) {
            const auto* ring = content->GetInChildren<ui::ProgressRing>();
            const Node& button = *content->GetNode()->Find("Button");
            EXPECT_FLOAT_EQ(ring ? ring->Fill->FillAmount() : -1, state.Ring);
            EXPECT_EQ(button.GetInChildren<Text>()->GetText(), state.Button);
            // The button is at least 72 wide and grows with its label, so that a longer word still
            // fits.
            EXPECT_GE(button.GetRectangle()->Size().x, std::max(72.f, button.GetInChildren<Text>()->PreferredWidth()));
        }
    }

    std::vector<bool> taps;
    // The loop ended with progress 1, so today is solved and the click must report true, for the
    // calendar rather than a level.
    legacy->OnBannerClick().AddCall(legacy, [&](bool opensCalendar) { taps.push_back(opensCalendar); });
    Player.Tap(Player.Place(legacy->GetNode()));
    EXPECT_THAT(taps, ElementsAre(true));
    Player.WaitForScreen("dc_calendar");
}

}  // namespace

}  // namespace vellicor::daily
