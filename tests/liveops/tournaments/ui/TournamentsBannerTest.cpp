// The banner, on a screen that keeps it in a holder of its own.

#include "liveops/tournaments/banner/ClientTournamentsBannersController.h"
#include "liveops/tournaments/banner/TournamentUiBannerView.h"
#include "tests/liveops/tournaments/ui/TournamentsUiTest.h"

namespace vellicor::tournaments {
namespace {

using ui::banners::BannerState;

// Plays the part of a screen: ShowScreen hands the controller a factory, and that factory fills
// Holder once a banner is asked for. State() goes through Holder, so it needs a tournament that
// has begun and a screen that is shown.
struct TournamentsBannerTest : TournamentsUiTest {
    void ShowScreen() {
        Banners = Show(*App().GetAssets().Get<Template>("events/label"))->Add<ClientTournamentsBannersController>();
        Banners->Initialize([this](const events::BannerRequestMeta&) {
            Holder = Show(*App().GetAssets().Get<Template>("events/banner-holder"))->Get<SimpleBannerHolder>();
            Holder->PreConfigure(168);
            Holder->GetRectangle()->SetWidth(168);
            return Holder.Get();
        });
        // Hooked up before OnShow and OnSubscribe, so that a showing caused by either of them is
        // counted too.
        Banners->OnBannerShown.AddCall(Ui.get(),
                                       [this](const events::BannerRequestMeta&, IBannerHolder*) { ++Showings; });
        Banners->OnShow(false);
        Banners->OnSubscribe();
        Wait();
    }
    BannerState State() const { return Ref(Holder->GetInChildren<TournamentUiBannerView>())->CurrentState(); }
    bool HasFlag(TournamentFlags flag) const { return Current()->Data.Progress().HasFlag(flag); }

    Ref<ClientTournamentsBannersController> Banners;
    Ref<SimpleBannerHolder> Holder;
    int Showings = 0;
};

TEST_F(TournamentsBannerTest, ItFollowsTheTournamentFromTheCalibrationToItsEnd) {
    DeviceLead = 5 * Hour;
    // Of the 24 hours, 1 h 30 min 20 s are gone, which leaves 22 h 29 min 40 s; the banner drops
    // the seconds. A countdown taken from the device's clock would be five hours off.
    Start = ServerNow() - Hour - 30 * Minute - 20;
    Begin(Calibrating(2));
    ShowScreen();
    EXPECT_EQ(Read("TournamentBanner/Countdown"), "22h 29m");
    Win(3);
    Update(Calibrating(1));
    EXPECT_EQ(Read("Active/Score"), "3");

    Update(Standings(20));
    // The visit makes 20 the result the player has seen, so the jump to 1234 is news and brings up
    // the badge.
    Current()->Data.SetVisitedLeaderboards(true);
    Current()->OnLeaderboardVisited(0);
    Update(Standings(1234));
    EXPECT_EQ(Read("Active/Score"), "1,234");
    EXPECT_TRUE(Shows("Active/Badge"));
    Look("banner");
    Current()->OnLeaderboardVisited(0);
    Module->RequestSeenLeaderboardsUpdate();
    EXPECT_FALSE(Shows("Active/Badge"));
    // The calibration, the standings and the new score all went into the same banner; a rebuilt
    // one would have raised the count.
    EXPECT_EQ(Showings, 1);

    Pass(Day);
    Wait();
    EXPECT_EQ(State(), BannerState::Completed);
    EXPECT_EQ(Read("Completed/Score"), "1,234");
    EXPECT_FALSE(Shows("TournamentBanner/Countdown"));
    Look("banner-completed");

    Module->EventController->FinishEventAndClearFinishData();
    Wait();
    // Nothing in the fixture resets Holder. The reference turns empty because the object behind it
    // was destroyed along with the banner.
    EXPECT_FALSE(Holder);
}

TEST_F(TournamentsBannerTest, InItsLastSecondsATournamentLooksCompleted) {
    Begin(Standings(20));
    // Stops three seconds before the end. The tournament itself still says Active, so the
    // completed look comes from the banner's own reading of the time left.
    Pass(Current()->FinishDate - ServerNow() - 3);
    ShowScreen();
    EXPECT_EQ(Current()->State, TournamentState::Active);
    EXPECT_EQ(State(), BannerState::Completed);
    EXPECT_FALSE(Shows("TournamentBanner/Countdown"));
}

TEST_F(TournamentsBannerTest, ItCatchesUpWithWhatHappenedWhileItsScreenWasHidden) {
    Begin(Standings(20));
    ShowScreen();
    Banners->OnHide();
    Update(Standings(25));
    // Coming back has to fetch the 25 by itself, since no further answer arrives before the check.
    // The 26 then proves that updates get through again.
    Banners->OnShow(true);
    EXPECT_EQ(Read("Active/Score"), "25");
    Update(Standings(26));
    EXPECT_EQ(Read("Active/Score"), "26");
}

TEST_F(TournamentsBannerTest, ThePlaceIsShownOnAMedalOrAPillIfTheConfigurationAsksForIt) {
    Begin(Standings(99));
    ShowScreen();
    EXPECT_TRUE(Shows("Active/Picture"));
    Config->Set("tournaments_rank_on_banner_enabled", 1);
    // The same standings once more: the changed setting is picked up with an update. First place
    // gets the medal, third place the plain pill.
    Update(Standings(99));
    EXPECT_EQ(Read("Rank/Medal"), "1");
    EXPECT_FALSE(Shows("Active/Picture"));
    Look("banner-medal");
    Update(Standings(20));
    EXPECT_EQ(Read("Rank/Plain"), "3");
    EXPECT_FALSE(Shows("Rank/Medal"));
    Look("banner-place");

    // Without the player's own row there is no place to show, so the picture returns although the
    // setting is still on.
    const Record withoutPlayer = Standings(0);
    withoutPlayer->Scores.pop_back();
    Current()->UpdateWithResponse(*withoutPlayer, true);
    EXPECT_TRUE(Shows("Active/Picture"));
    EXPECT_FALSE(Shows("Active/Rank"));
}

TEST_F(TournamentsBannerTest, TheLockCountsUpInFocusOpensOnceAndThenOffersThePromo) {
    Host.PromoPopupShowMode = TournamentPromoPopupShowMode::EveryEvent;
    BeginLocked(Standings(20));
    ShowScreen();
    EXPECT_EQ(Read("Locked/Title"), "Finish pictures to unlock");
    EXPECT_EQ(Read("Locked/Progress"), "0/10");
    Holder->SetFocus(true);
    Look("banner-locked");
    EXPECT_EQ(Read("Locked/Progress"), "4/10");
    Press("TournamentBanner");
    // Taking the popup out empties the slot, so the promo found there at the end can't be a
    // leftover.
    EXPECT_EQ(std::exchange(Ui->Parked, std::nullopt), TournamentsRequestedPopupType::GradualLaunchLocked);
    EXPECT_THAT(Sent.Take("tournaments_banner_click"), testing::ElementsAre(testing::HasSubstr("\"locked\"")));

    // Without focus the finished lock stays closed, even after an answer. With focus the opening
    // runs, and the 21 that arrives meanwhile has to wait for its end.
    Holder->SetFocus(false);
    Lock->Reach(10);
    Update(Standings(20));
    EXPECT_EQ(State(), BannerState::Locked);
    Holder->SetFocus(true);
    Update(Standings(21));
    EXPECT_EQ(State(), BannerState::Locked);
    Player.Seconds(2);
    EXPECT_EQ(Read("Active/Score"), "21");
    EXPECT_TRUE(HasFlag(TournamentFlags::GradualBannerAnimationShown) &&
                HasFlag(TournamentFlags::GradualAnimationShown));
    EXPECT_EQ(Ui->Parked, TournamentsRequestedPopupType::Promo);
}

}  // namespace
}  // namespace vellicor::tournaments
