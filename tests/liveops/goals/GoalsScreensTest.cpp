/*
 * Runs the shipped game and looks at what the goals put on its screens: the gallery widget, the
 * banners of a level and the reward popup. Tests advance time through Player, find elements by
 * path and compare their texts, while goal events go straight to the data provider instead of
 * being earned by play. The banner and popup tests first put a fake host in place of the game's
 * adapters, then read the requests it recorded and answer them by hand. What the game reported is
 * read from Sent. Timing matters throughout, as many checks fall between two steps of an
 * animation.
 */
#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "liveops/goals/TodaysGoalsContext.h"
#include "liveops/goals/TodaysGoalsController.h"
#include "liveops/goals/TodaysGoalsParametersProvider.h"
#include "liveops/goals/ui/TodaysGoalsWidgetController.h"
#include "liveops/goals/ui/banners/TodaysGoalsGameBannerContainer.h"
#include "liveops/goals/ui/popups/TodaysGoalsRewardPopupController.h"
#include "tests/liveops/goals/FakeGoalsHost.h"
#include "tests/support/Game.h"
#include "tests/support/SentEvents.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::goals {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// The shipped game in its gallery. The goals stand at 52/60 pieces, 1/2 gallery pictures and 0/1 without hints.
class GoalsScreensTest : public testing::Test {
protected:
    // The two seconds let the gallery settle. Events reported up to then are thrown away, so a
    // test finds just those it caused.
    void SetUp() override {
        Player.WaitForScreen("gallery_screen");
        Player.Seconds(2);
        Sent.Take();
    }

    // Looked up again on each call, so no reference is kept across a restart of the game.
    static TodaysGoalsUiDataProvider& Ui() { return *TodaysGoalsContext::GetInstance<TodaysGoalsUiDataProvider>(); }
    static void Count(const char* goal, int amount) { Ui().OnAppStateSenderEventHandled(goal, amount); }
    static void ReachGoals() {
        // Adds the full target to whatever has been counted already, so a goal at 52 of 60
        // overshoots. The widget shows such a goal as 60/60.
        for (const auto& goal : Ui().Data()->Goals) Count(goal->Id.c_str(), goal->Goal);
    }
    std::string Reading(const char* path) { return Player.Find(path)->Get<Text>()->GetText(); }

    // The game's own adapters stay idle, so this one takes their place.
    void PlayTheHost() {
        // Each role is unbound before the fake takes it over. The same object serves both, so
        // requests for banners and for credits land in one list.
        TodaysGoalsContext::Unbind<ITodaysGoalsUiAdapter>();
        TodaysGoalsContext::Bind<ITodaysGoalsUiAdapter>(Host);
        TodaysGoalsContext::Unbind<ITodaysGoalsRewardsAdapter>();
        TodaysGoalsContext::Bind<ITodaysGoalsRewardsAdapter>(Host);
    }

    std::shared_ptr<FakeGoalsHost> Host = std::make_shared<FakeGoalsHost>();
    // Must stay above Sent, which is built from it: members are initialised in the order of their
    // declaration.
    tests::GamePlayer Player{{.Scenario = "todays-goals"}};
    tests::SentEvents Sent{Player};
};

// ---- The widget ----

TEST_F(GoalsScreensTest, AReachedGoalCountsUpIsCheckedAndThenFillsTheBar) {
    // 52/60, 1/2 and 0/1 add up to 1.367, and a third of that is 45.6 percent. The label drops the
    // fraction.
    EXPECT_EQ(Reading("Progress/Percent"), "45%");
    // The steps that follow are separate: after 0.3 seconds the old count still stands, after 0.8
    // the count is full but unchecked, after 1.55 the goal is checked and struck through, and
    // after 2.55 the bar has moved. With the first goal full, it stands at (1 + 1/2 + 0) / 3,
    // which is 50 percent.
    Count("tg_puzzle_pcs", 30);
    Player.Seconds(0.3);
    EXPECT_EQ(Reading("First/Counter"), "52/60");
    Player.Seconds(0.5);
    EXPECT_EQ(Reading("First/Counter"), "60/60");
    EXPECT_FALSE(Player.TryFind("First/Check/Mark"));
    Player.Seconds(0.75);
    EXPECT_TRUE(Player.TryFind("First/Check/Mark"));
    EXPECT_EQ(Reading("First/Name"), "<s>Place pieces</s>");
    EXPECT_EQ(Reading("Progress/Percent"), "45%");
    Player.Seconds(1);
    EXPECT_EQ(Reading("Progress/Percent"), "50%");

    Player.Restart();  // nothing is animated a second time
    Player.WaitFor("Progress/Percent");
    EXPECT_EQ(Reading("Progress/Percent"), "50%");
    EXPECT_TRUE(Player.TryFind("First/Check/Mark"));
}

TEST_F(GoalsScreensTest, ANewStateEndsTheAnimationOfTheOneBefore) {
    ReachGoals();
    Player.Seconds(0.5);
    EXPECT_TRUE(Player.TryFind("Card/Open"));
    Player.SetDate({2026, 3, 14, 11});  // a full hour rebuilds the goals, without anything to animate
    Player.WaitFor("Offer/Play");
    // Looks at every frame, because a leftover animation might fade the button for a few of them
    // and be missed by a single check at the end.
    for (int frame = 0; frame < 300; ++frame) {
        Player.Frame();
        ASSERT_EQ(CanvasGroup::AlphaOf(Player.Find("Offer/Play")), 1);
    }
    EXPECT_FALSE(Player.TryFind("Card/Open"));
}

TEST_F(GoalsScreensTest, MidnightBringsNewGoalsAndANewCountdown) {
    Player.SetDate({2026, 3, 14, 23, 59, 55});
    Player.Seconds(1.5);
    // About 3.5 seconds are left, so the label is in its last single digits. The check leaves the
    // exact second open.
    EXPECT_THAT(Reading("Top/Countdown/Label"), HasSubstr("0m 0"));
    Player.Seconds(8);
    EXPECT_EQ(Reading("Top/Countdown/Label"), "23h 59m");
    EXPECT_EQ(Reading("Progress/Percent"), "0%");
    // The new goal's target is not fixed here, so the check stops at the slash.
    EXPECT_THAT(Reading("First/Counter"), testing::StartsWith("0/"));
}

TEST_F(GoalsScreensTest, ThePopOverClosesByATapAnywhereOrByItself) {
    Player.Tap("Progress/Gift");
    Player.Seconds(0.3);
    EXPECT_TRUE(Player.TryFind("PopOver/Title"));
    Player.Tap("Progress/Gift");
    Player.Seconds(0.3);
    EXPECT_FALSE(Player.TryFind("PopOver/Title"));
    // The two taps, one to open and one to close, give a single event. Its status is the 45.6
    // percent rounded to 46, where the label shows 45.
    EXPECT_THAT(Sent.Take("tdg_banner_action"), ElementsAre(HasSubstr(R"("number":1,"status":46)")));

    const Vec2 bar = Player.Place(Player.Find("Progress/Line"));
    // A drag that starts on the bar opens the pop-over too, but reports no action. It is still
    // there after 4 seconds and gone after 5.5.
    Player.Drag(bar, bar + Vec2{60, 0});
    Player.Seconds(4);
    EXPECT_TRUE(Player.TryFind("PopOver/Title"));
    Player.Seconds(1.5);
    EXPECT_FALSE(Player.TryFind("PopOver/Title"));
    EXPECT_THAT(Sent.Take("tdg_banner_action"), IsEmpty());
}

TEST_F(GoalsScreensTest, ThePicturesMoveUpWhenTheWidgetGoes) {
    // Held by reference, so the later reads see the new size, while withWidget keeps a copy of the
    // old one.
    const Rectangle& banners = *Player.Find("Outer/Banners")->GetRectangle();
    const float withWidget = banners.Size().y, widget = Player.Find("Banners/Goals")->GetRectangle()->Size().y;
    // The goal event has to follow the flag: the card is gone right after it, with no frame played
    // in between.
    TodaysGoalsContext::GetInstance<TodaysGoalsParametersProvider>()->IsSilentMode = true;
    Count("tg_puzzle_pcs", 1);
    EXPECT_FALSE(Player.TryFind("Goals/Card"));
    EXPECT_LE(banners.Size().y, withWidget - widget);
    EXPECT_FLOAT_EQ(Player.Find("Outer/List")->GetRectangle()->AnchoredPosition().y, -banners.Size().y);
}

TEST_F(GoalsScreensTest, AHostWithSeveralSecretLevelsGetsARingAndItsTickets) {
    // Offers three secret levels a day with one already completed, which gives the ring its 1/3.
    // Tickets can be changed while the widget is on screen.
    struct GenerousHost : FakeGoalsHost {
        int Tickets = 0;
        int SecretLevelsPerDayCount() override { return 3; }
        int CompletedSecretLevelsCountForToday(float) override { return 1; }
        int GetSecretLevelTicketsCount() override { return Tickets; }
    };
    const auto host = std::make_shared<GenerousHost>();
    // Parts() hands out a constant view, so the cast is needed to replace the sender in the
    // running game. The game's own sender is kept and put back as the last step.
    auto& sender = const_cast<TodaysGoalsParts&>(TodaysGoalsController::Instance()->Parts()).Host.AppStateSender;
    ReachGoals();
    const auto gamesOwn = std::exchange(sender, host);
    Player.WaitFor("Offer/Play");
    EXPECT_EQ(Reading("Offer/Title"), "Secret pictures");
    EXPECT_EQ(Reading("Ring/Count"), "1/3");
    EXPECT_FALSE(Player.TryFind("Picture/Veiled"));
    EXPECT_FALSE(Player.TryFind("Play/Tickets"));

    host->Tickets = 12;
    // The widget has to be told: changing the host's number alone sends it nothing.
    Ui().TicketsCountChanged();
    EXPECT_EQ(Reading("Tickets/Count"), "+12");
    Player.Seconds(60.7);
    EXPECT_TRUE(Player.TryFind("Tap/Hand"));
    Player.Keep("goals-tickets");
    sender = gamesOwn;
}

TEST(GoalsInTheShippedGame, TheWidgetAppearsWithoutAnyScenariosHelp) {
    tests::GamePlayer player({.Scenario = "thirty-pictures"});
    player.GetScenario().Configuration.Remove("tdg_silent");
    // The restart lets the game start with the entry removed from its configuration.
    player.Restart();
    player.WaitFor("Goals/Card");
}

TEST(GoalsInTheShippedGame, TheIntroductionComesOnceAndTheBackKeyClosesIt) {
    tests::GamePlayer player({.Scenario = "todays-goals-introduced"});
    player.WaitForScreen("tg_whats_new");
    player.Seconds(1.5);
    player.Back();
    player.WaitForScreen("gallery_screen");
    // The game is killed rather than left in order, so the fact that the introduction was seen
    // must have been stored by then.
    player.KillAndRestart();
    player.WaitFor("Goals/Card");
    player.Seconds(1);
    EXPECT_FALSE(player.TryFind("WhatsNew/Panel"));
}

// ---- The banners of a level ----

class GoalsBannerTest : public GoalsScreensTest {
protected:
    // The order matters: the fake host goes in and the kind of banner is set before the container
    // is initialised and subscribed, so it comes up with both. The container is placed into the
    // gallery, and no level has to be opened.
    void Install(TodaysGoalsGameBannerType type) {
        PlayTheHost();
        App().GetScenes().Find<TodaysGoalsWidgetController>()->Hide();  // it would show the changes first
        TodaysGoalsContext::GetInstance<TodaysGoalsParametersProvider>()->GameBannerTypeDebug = type;
        Container = App()
                        .GetAssets()
                        .Get<Template>("goals/GameBanners")
                        ->Instantiate<TodaysGoalsGameBannerContainer>(Player.Find("Gallery"));
        Container->Initialize();
        Container->Subscribe();
    }
    // Answers the container's request as a host would, then waits out its delay and a little more
    // for the banner to come in.
    void LetItShow() {
        Host->ShowPendingGameBanner();
        Player.Seconds(TodaysGoalsGameBannerContainer::ShowBannerTimeout + 0.4);
    }
    bool IsBannerShown() const { return Container->GetInChildren<TodaysGoalsGameBanner>()->IsVisible(); }
    void WaitUntilItHasGone() {
        Player.WaitUntil(
            "the banner's end", [this] { return !IsBannerShown(); }, 1200);
    }

    Ref<TodaysGoalsGameBannerContainer> Container;
};

TEST_F(GoalsBannerTest, WithoutAKindNothingIsAsked) {
    Install(TodaysGoalsGameBannerType::Disabled);
    ReachGoals();
    EXPECT_THAT(Host->Asked, IsEmpty());
}

TEST_F(GoalsBannerTest, TheTongueStrikesEachGoalThroughAndEndsWithTheGift) {
    Install(TodaysGoalsGameBannerType::Tongue);
    Count("tg_puzzle_pcs", 1);
    // Progress that completes no goal asks for no banner.
    EXPECT_THAT(Host->TakeAsked(), IsEmpty());
    ReachGoals();
    // Contains is enough here, since reaching the goals may make the host record other requests as
    // well.
    EXPECT_THAT(Host->TakeAsked(), testing::Contains("banner"));
    LetItShow();
    EXPECT_THAT(Sent.Take("tdg_progress_show"), ElementsAre(HasSubstr(R"("reason":"goal","status":100)")));
    EXPECT_EQ(Reading("Open/Goal/Name"), "Win without hints: 1");
    Player.Seconds(1.5);
    EXPECT_EQ(Reading("Open/Goal/Name"), "<s>Win without hints: 1</s>");
    Player.Keep("goals-tongue");
    Player.WaitFor("Place pieces: 60");
    // The gift comes after the goals have been struck through one by one, hence the longer limit.
    // On the second showing a limit of 60 is enough.
    Player.WaitFor("Unlocked!", 900);
    Player.Seconds(0.8);
    Player.Keep("goals-tongue-gift");
    WaitUntilItHasGone();

    LetItShow();  // nothing has changed since, so the gift comes at once
    Player.WaitFor("Unlocked!", 60);
}

TEST_F(GoalsBannerTest, WhatHappensDuringTheToastAsksOnceAfterIt) {
    Install(TodaysGoalsGameBannerType::Toast);
    Host->ShowPendingGameBanner();
    Player.Seconds(1);
    LetItShow();  // the second answer changes nothing
    Player.Keep("goals-toast");
    ReachGoals();
    // The goals were reached while the toast was on screen, so the request is held back. Once the
    // toast has gone, a single one follows for all of them.
    EXPECT_THAT(Host->Asked, IsEmpty());
    Player.Tap("Top/Close");
    WaitUntilItHasGone();
    EXPECT_THAT(Host->TakeAsked(), ElementsAre("banner"));
    EXPECT_EQ(Sent.Take("tdg_progress_show").size(), 1u);

    LetItShow();
    Player.WaitFor("Reward/Title");
    Player.Seconds(0.4);
    EXPECT_EQ(Reading("Reward/Title"), "Secret picture");
    Player.Keep("goals-toast-gift");
    WaitUntilItHasGone();
}

TEST_F(GoalsBannerTest, OnlyASwipeTowardsItsEdgeClosesTheTongue) {
    Install(TodaysGoalsGameBannerType::Tongue);
    LetItShow();
    // The tongue names what is left to do: 60 pieces less the 52 placed.
    EXPECT_EQ(Reading("Open/Goal/Name"), "Place pieces: 8");
    // The swipe that must not close the tongue comes first, because the other one ends it. The
    // middle is measured anew for each.
    for (const auto& [swipe, closes] : {std::pair{Vec2{-40, -90}, false}, {{-60, 80}, true}}) {
        const Vec2 middle = Player.Place(Player.Find("Slip"));
        Player.Drag(middle, middle + swipe, 5);
        Player.Seconds(0.4);
        EXPECT_EQ(IsBannerShown(), !closes);
    }
}

TEST_F(GoalsBannerTest, TheTimersRunOnlyWhileTheScreenIsSubscribed) {
    // Set before Install, so the container starts with the short interval.
    TodaysGoalsController::Instance()->Parts().Host.Settings->UiSettings.GameBannerSettings.ShowInterval = 3;
    Install(TodaysGoalsGameBannerType::Toast);
    Player.Seconds(2);
    Container->Unsubscribe();
    Player.Seconds(2);
    Container->Subscribe();
    EXPECT_THAT(Host->Asked, IsEmpty());
    // Two seconds passed before the break and 1.2 after it, which makes 3.2 against an interval of
    // 3. The request shows that the time before the break is kept and that the two seconds without
    // a subscription are not counted. A timer that began again would stand at 1.2.
    Player.Seconds(1.2);
    EXPECT_THAT(Host->TakeAsked(), ElementsAre("banner"));

    Host->ShowPendingGameBanner();
    Host->RestartGameBannerTimer();  // both timers are in place now
    Container->Unsubscribe();
    Container->Subscribe();
    // 2.2 seconds is less than the interval, so what appears is the banner already pending, not a
    // new request.
    Player.Seconds(2.2);
    EXPECT_TRUE(IsBannerShown());
    EXPECT_THAT(Sent.Take("tdg_progress_show"), ElementsAre(HasSubstr("timeout")));
}

// ---- The reward popup ----

class GoalsRewardPopupTest : public GoalsScreensTest {
protected:
    // Opens the popup with a multiplier of 3, while the callback credits x2. The missing share is
    // the x1 that the host is asked for when the goals are reached, as the items tests show. The
    // wait lets the popup finish opening before a button is tapped.
    void Open(std::vector<InGameRewardItem> items) {
        PlayTheHost();
        const auto credit = [this](const std::vector<InGameRewardItem>& earned) { Host->CollectRewards(earned, 2); };
        const auto data = std::make_shared<TodaysGoalsRewardPopupData>(
            TodaysGoalsRewardPopupData{std::move(items), true, Ui().UiSettings().RewardPopupSettings, 3, credit});
        ProjectContext::GetInstance<ui::WindowsManager>()->Open<TodaysGoalsRewardPopupController>(data, true);
        Player.Seconds(1.5);
    }
    std::string Buttons() {
        return Reading("Buttons/Main/Label") +
               (Player.TryFind("Buttons/Other") ? " / " + Reading("Buttons/Other/Label") : "");
    }
    // Asks for the current page each time, since the popup moves on from one item to the next.
    std::string Amount() {
        const auto& page = App().GetScenes().Find<TodaysGoalsRewardPopupView>()->CurrentPage();
        return page.GetInChildren<Text>()->GetText();
    }
    void Choose(const char* button) {
        Player.Tap(button);
        Player.Seconds(1.5);
    }
    // A completed advert is reported first and its closing after that. Closing without completion
    // stands for an advert that was broken off.
    void EndAdvert(bool isCompleted) {
        if (isCompleted) Host->RewardMultiplyAdCompleted();
        Host->RewardMultiplyAdClosed();
        Player.Seconds(3);
    }
};

TEST_F(GoalsRewardPopupTest, OneAdvertMultipliesAllAndTheNextRewardStartsAfresh) {
    Open({{"coins", 50, true}, {"hint", 2, false}, {"coins", 5, true}});
    EXPECT_EQ(Buttons(), "Claim all ×3 / Continue");
    EXPECT_EQ(Amount(), "+50");
    Player.Keep("goals-reward");
    // The back key must not close this popup; the button tapped next is still there.
    Player.Back();
    Choose("Buttons/Main");
    Host->RewardMultiplyAdCompleted();  // a host that reports twice pays once
    EndAdvert(true);
    // One advert pays for the three items, including the hint that is not marked for multiplying,
    // and the double report adds no second set.
    EXPECT_THAT(Host->TakeAsked(),
                ElementsAre("advert for all", "credit 50 coins x2", "credit 2 hint x2", "credit 5 coins x2"));
    EXPECT_EQ(Buttons(), "OK");
    // The last page shows 5 × 3 = 15, although the credit above covers just the further x2.
    EXPECT_EQ(Amount(), "+15");
    Choose("Buttons/Main");
    Player.WaitForScreen("gallery_screen", 1);

    // Nothing carries over from the first popup: the offer to multiply is back, the amount is the
    // plain one, and a single item needs no dots.
    Open({{"hint", 1, true}});
    EXPECT_EQ(Buttons(), "Claim ×3 / Claim");
    EXPECT_EQ(Amount(), "+1");
    EXPECT_FALSE(Player.TryFind("Panel/Dots"));
}

TEST_F(GoalsRewardPopupTest, AnAdvertForAllThatWasBrokenOffDoesNotCountForTheNext) {
    Open({{"coins", 50, true}, {"coins", 7, true}, {"hint", 2, false}});
    Choose("Buttons/Main");
    EndAdvert(false);
    Choose("Buttons/Other");
    EXPECT_EQ(Buttons(), "Claim ×3 / Continue");
    Choose("Buttons/Main");
    Choose("Buttons/Other");  // the buttons wait for the advert
    EndAdvert(true);
    // The broken advert credited nothing, and the second one pays for the 7 coins of its own page,
    // not for the whole list.
    EXPECT_THAT(Host->TakeAsked(), ElementsAre("advert for all", "advert coins", "credit 7 coins x2"));
    // The hint is not marked for multiplying, so its page offers no advert.
    EXPECT_EQ(Buttons(), "Claim");
    EXPECT_EQ(Amount(), "+2");
    Choose("Buttons/Main");
    Player.WaitForScreen("gallery_screen", 1);
    // Four events for five taps: the one made while the advert was running is not reported. The
    // closing quote in the patterns keeps "claim" apart from "claim_x" and "claim_x_all".
    EXPECT_THAT(Sent.Take("tdg_screen_action"), ElementsAre(HasSubstr("claim_x_all"), HasSubstr("claim\""),
                                                            HasSubstr("claim_x\""), HasSubstr("claim\"")));
}

}  // namespace
}  // namespace vellicor::goals
