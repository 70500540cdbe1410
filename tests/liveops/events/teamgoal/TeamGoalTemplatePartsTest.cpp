/*
 * Drives four team goal interface parts by hand inside the launched game: a banner in a holder, a
 * countdown, a text fixer and an animation length. The fixture first waits for the event to run
 * and then takes the game to the gallery, so a test can count on Running() giving an event. Show
 * places a template under the "Windows" node. The tests add the component in question there or to
 * a child, and read the result, in three of them after moving the game's time on.
 */
#include "engine/Clock.h"
#include "engine/assets/Assets.h"
#include "liveops/events/kit/ui/EventBanner.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/teamgoal/ui/TeamGoalCardParts.h"
#include "liveops/events/teamgoal/ui/TeamGoalEventBanner.h"
#include "liveops/events/ui/banners/HolderBannersController.h"
#include "tests/liveops/events/teamgoal/TeamGoalTest.h"
#include "tests/liveops/events/ui/SampleLock.h"

namespace vellicor::teamgoal {
namespace {

// Parts that the shipped event does without, as a host or another package would use them.
class TeamGoalTemplatePartsTest : public TeamGoalTest {
protected:
    TeamGoalTemplatePartsTest() {
        AwaitEvent();
        Game.Take({"screen=gallery_screen"});
    }
    Node* Show(const char* name) { return App().GetAssets().Get<Template>(name)->Instantiate(Game.Find("Windows")); }
};

TEST_F(TeamGoalTemplatePartsTest, AHoldersBannerShowsNoLockAndTellsItsEventOnlyWhenItHasGone) {
    const auto event = Running();
    const auto lock = std::make_shared<tests::SampleLock>();
    lock->Lock(*event, 4, 6);
    const Ref holder = Show("events/banner-holder")->Get<events::SimpleBannerHolder>();
    auto* view = Type().Ui().BannerView(*event)->Instantiate<events::EventBanner>(holder->ContentParent()->GetNode());
    auto* banner = view->GetNode()->Add<TeamGoalEventBanner>();
    banner->Configure(*holder, event->EventId());
    banner->Show({});
    EXPECT_EQ(view->CurrentState(), ui::banners::BannerState::Active);

    bool isGone = false;
    banner->Hide([&] { isGone = true; });
    // Hide only begins the departure. The event may be terminated once the banner has gone, so
    // neither flag may be set yet.
    EXPECT_FALSE(isGone || event->IsTerminated());
    Game.Seconds(0.6);
    EXPECT_TRUE(isGone && event->IsTerminated());
}

TEST_F(TeamGoalTemplatePartsTest, ACardsTimerIsHiddenOnceTheEventIsOver) {
    const auto event = Running();
    Node* countdown = Show("events/countdown");
    auto* timer = countdown->Add<TeamGoalWinScreenWidgetTimer>();
    timer->Initialize(*event);
    timer->OnShow();
    EXPECT_TRUE(countdown->ActiveSelf());
    // Skipping the event's whole length passes its finish date however much of it had already run.
    Game.Skip(event->FinishDate() - event->StartDate());
    Game.Seconds(1.2);
    EXPECT_FALSE(countdown->ActiveSelf());
    // Showing the card again must not bring the countdown back.
    timer->OnShow();
    EXPECT_FALSE(countdown->ActiveSelf());
}

TEST_F(TeamGoalTemplatePartsTest, ALockedCardsTextKeepsItsHeightAboveTheLowerEdge) {
    Node* text = Show("events/label");
    text->GetRectangle()->SetSize({100, 30});
    text->Add<WidgetLockedTextFixer>()->BottomOffset = 12;
    Game.Frame();
    const Area place = Game.Bounds(text), parent = Game.Bounds(text->Parent());
    EXPECT_NEAR(text->GetRectangle()->Size().y, 30, 1e-3f);
    // Both sides are shares of the text's height, 12 / 30 = 0.4, so the scale between rectangle
    // units and bounds cancels out.
    EXPECT_NEAR((place.y - parent.y) / place.Size().y, 12 / 30.f, 0.01f);
}

TEST_F(TeamGoalTemplatePartsTest, AnAnimationsLengthFollowsTheGamesSpeed) {
    const auto clip = std::make_shared<AnimationClip>();
    clip->SetName("cards/Wave");
    clip->Tracks = {{.Property = "x", .Keys = LinearCurve(0, 0, 3, 1)}};
    auto* animator = Game.Find("Windows")->AddChild()->Add<Animator>();
    animator->SetClips({clip});
    App().GetClock().SetTimeScale(2);
    // The keys span 3 seconds, which double speed cuts to 1.5. "Wave" finds the clip "cards/Wave",
    // so the folder is not needed.
    EXPECT_FLOAT_EQ(AnimationData{"Wave"}.GetAnimationDuration(*animator), 1.5f);
    // No clip answers to "Nod", and the length falls back to a single frame.
    EXPECT_FLOAT_EQ(AnimationData{"Nod"}.GetAnimationDuration(*animator), App().GetClock().DeltaTime());
    App().GetClock().SetTimeScale(1);
}

}  // namespace
}  // namespace vellicor::teamgoal
