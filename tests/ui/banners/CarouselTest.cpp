/*
 * Plays a whole carousel in a simulated player and checks which banners stand on the screen after
 * given stretches of time. The Carousel helper builds a screen, a provider and the controller; a
 * test fills the provider, calls Begin, and then sends show and hide requests through the
 * provider's events. The controller queues them and animates while the player's time runs, so the
 * checks depend on seconds chosen to fall between the phases of a move. Slots tells whether a
 * banner that is out of sight has also been removed.
 */
#include <gtest/gtest.h>

#include "core/time/ETime.h"
#include "engine/assets/Assets.h"
#include "engine/drawing/Renderer.h"
#include "tests/support/AllocationWatch.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Fields.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "ui/banners/ClientBannersController.h"
#include "ui/banners/JexoBannerHolder.h"
#include "ui/banners/TimerJexoBannerView.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::ui::banners {
namespace {

struct CountingBanner : JexoBannerViewBase {
    static void Describe(auto& fields) { fields.template Class<CountingBanner, JexoBannerViewBase>(); }

    int Clicks = 0;
    bool IsFirstShow() const override { return false; }
    void OnClick() override { ++Clicks; }
};

// Banners are known by a number; the higher it is, the further right they stand.
struct NumberedBanners : Object, IBannersProvider {
    std::vector<BannerCreationData> Visible;
    std::vector<BannerCreationData> GetVisibleBanners() override { return Visible; }

    // Later starts stand further left, so the start date falls as the number rises: banner 1
    // starts at 999, banner 5 at 995. Numbers above 1000 would wrap round, as the subtraction is
    // unsigned.
    static BannerCreationData Request(uint32_t number, bool wasShownBefore = false) {
        return {std::make_shared<BannerData>(wasShownBefore, JexoId(1, 1, number), 1000 - number), [] {
                    // The view is added to a detached copy, which then serves as the prefab, so
                    // the shared template keeps its own components.
                    std::shared_ptr<Node> node =
                        App().GetAssets().Get<Template>("ui/banners/banner")->InstantiateDetached();
                    auto* view = node->Add<CountingBanner>();
                    for (const char* field : {"button", "bannerButton"}) {
                        tests::SetField(view, field, node->Get<JexoBannerButton>());
                    }
                    return std::make_shared<Template>(node);
                }};
    }
    void Show(uint32_t number) { OnBannerShowRequest(Request(number)); }
    void Hide(uint32_t number) { RequestHide(JexoBannerId{1, 1, number}); }
};

using Numbers = std::vector<uint32_t>;

struct Carousel {
    tests::Player player;
    Node* screen = tests::AddWindows("ui/Popup")->GetNode()->AddChild("Screen");
    std::shared_ptr<NumberedBanners> provider = std::make_shared<NumberedBanners>();
    ClientBannersController* carousel = nullptr;

    explicit Carousel(const char* device = "phone")
        : player({.Device = device, .Scale = 0.5f, .UtcOffset = TimeSpan::FromHours(3), .Begin = [] {
                      tests::BeginPresentation();
                  }}) {
        screen->Add<Rectangle>()->Stretch();
        player.Frames(2);
        carousel = App().GetAssets().Get<Template>("ui/banners/carousel")->Instantiate<ClientBannersController>(screen);
        carousel->GetRectangle()->SetAnchoredPosition({0, -200});
        auto holders = std::make_shared<BannerHolderFactory>(App().GetAssets().Get<Template>("ui/banners/holder"));
        carousel->Initialize({.Providers = {provider}, .BannerHolderFactory = holders});
    }
    // Adds the known banners to whatever the test has already put into Visible; their order there
    // is free, because the start dates decide the row. The calls then follow a screen's life:
    // shown, banners shown, subscribed. Clicks count only after the last one.
    void Begin(const Numbers& seenBefore, const BannersShowData& show = {}) {
        for (uint32_t number : seenBefore) provider->Visible.push_back(NumberedBanners::Request(number, true));
        carousel->OnScreenShown();
        carousel->ShowBanners(show);
        carousel->OnSubscribe();
    }
    // Gives null for a number that is not active; View and X dereference the result, so they may
    // be asked only about banners that exist.
    IBannerHolder* Holder(uint32_t number) const {
        for (const auto& holder : carousel->ActiveBanners()) {
            if (holder->CreationData.BannerData->JexoId.ItemId == number) return holder.get();
        }
        return nullptr;
    }
    CountingBanner& View(uint32_t number) const { return dynamic_cast<CountingBanner&>(*Holder(number)->BannerView()); }
    float X(uint32_t number) const { return Holder(number)->SelfRt()->GetNode()->Position().x; }
    size_t Slots() const { return screen->GetAllInChildren<JexoBannerHolder>(true).size(); }

    // Those that stand whole and opaque on the screen, from the left. The others must not be in focus.
    Numbers OnScreen() const {
        // Keyed by the place in the row, so the numbers come out in order even if the nodes do
        // not.
        std::map<int, uint32_t> seen;
        Area view = screen->GetRectangle()->WorldBounds();
        for (auto* holder : screen->GetAllInChildren<JexoBannerHolder>()) {
            Area area = holder->SelfRt()->WorldBounds();
            // Both corners must lie inside and the alpha must be exactly 1, so a banner cut off at
            // the edge or still growing in does not count.
            bool isSeen =
                view.Contains(area.Min()) && view.Contains(area.Max()) && holder->GetCanvasGroup()->Alpha() == 1;
            if (isSeen) seen[holder->Index] = holder->ItemId;
            if (holder->CurrentState == BannerViewState::Shown) EXPECT_EQ(holder->BannerView()->IsFocus(), isSeen);
        }
        Numbers numbers;
        for (const auto& [index, number] : seen) numbers.push_back(number);
        return numbers;
    }
    void Swipe(float share) {
        Vec2 from = player.Place(carousel->GetNode());
        player.Drag(from, from + Vec2{player.ScreenSize().x * share, 0}, 6);
        player.Seconds(0.7);
    }
};

TEST(CarouselTest, PlacesKnownBannersAtOnceAndBringsNewOnesOneByOne) {
    Carousel c;
    // The empty entry has no data and must be passed over.
    c.provider->Visible = {NumberedBanners::Request(2), NumberedBanners::Request(5), {}};
    c.Begin({3, 1});
    EXPECT_EQ(c.OnScreen(), (Numbers{1, 3}));

    // It scrolls for 0.6 s, the neighbours part for 0.3 s, and then it grows in.
    c.player.Seconds(0.85);
    // At 0.85 s the parting, due to end at 0.6 + 0.3 = 0.9 s, still runs, and banner 5 waits its
    // turn behind banner 2. At 1.05 s banner 2 is growing in.
    EXPECT_EQ(c.Holder(2)->GetCanvasGroup()->Alpha(), 0);
    EXPECT_EQ(c.Holder(5)->CurrentState, BannerViewState::Undefined);
    c.player.Seconds(0.2);
    EXPECT_GT(c.Holder(2)->GetCanvasGroup()->Alpha(), 0);
    c.player.Seconds(3);
    EXPECT_EQ(c.OnScreen(), (Numbers{3, 5}));
    // The row is now 1 2 3 5, so both pairs are neighbours, and an uneven gap would show.
    EXPECT_FLOAT_EQ(c.X(2) - c.X(1), c.X(5) - c.X(3));
}

TEST(CarouselTest, ASecondBannerSlidesInOnAPhoneAndGrowsInOnATablet) {
    for (const char* device : {"phone", "tablet"}) {
        Carousel c(device);
        c.Begin({1});
        EXPECT_NEAR(c.X(1), c.screen->GetRectangle()->Size().x / 2, 0.01f);
        c.provider->Show(2);
        c.player.Frames(1);
        float x = c.X(2), scale = c.Holder(2)->SelfRt()->GetNode()->Scale().x;
        c.player.Seconds(2);
        bool slides = device == std::string("phone");
        // After one frame the phone's banner stands 197 to the right of its final place at full
        // size, while the tablet's is already in place at scale 0.75.
        EXPECT_NEAR(x - c.X(2), slides ? 197 : 0, 0.01f) << device;
        EXPECT_EQ(scale, slides ? 1 : 0.75f) << device;
        EXPECT_EQ(c.OnScreen(), (Numbers{1, 2}));
    }
}

TEST(CarouselTest, KnownBannersOfAnAnimatedBatchGrowInTogether) {
    Carousel c("tablet");
    c.Begin({2});
    BannerAnimator& animator = *c.carousel->Data().Animator;
    animator.StopAnimating();
    // Show would mark the banners as new; known ones are what the batch brings in together.
    for (uint32_t number : {1, 3}) c.provider->OnBannerShowRequest(NumberedBanners::Request(number, true));
    animator.StartProcessingAnimations(true, true);
    EXPECT_EQ(c.OnScreen(), Numbers{2});
    c.player.Seconds(0.5);
    EXPECT_EQ(c.OnScreen(), (Numbers{1, 2, 3}));
    EXPECT_LT(c.X(1), c.X(2));
}

// The batch cuts a move short, and somebody hides a banner of the batch when that move ends.
TEST(CarouselTest, ABannerCanBeHiddenWhileItsBatchBegins) {
    Carousel c("tablet");
    c.Begin({2});
    BannerAnimator& animator = *c.carousel->Data().Animator;
    animator.StopAnimating();
    for (uint32_t number : {1, 3}) c.provider->OnBannerShowRequest(NumberedBanners::Request(number, true));
    animator.OnOrientationChanged();
    // The handler runs inside the start below, when the cut move reports its end, so the batch
    // loses a banner while it is being set up.
    animator.BannerMoved.AddCall(c.provider.get(), [&] { c.provider->Hide(3); });
    animator.StartProcessingAnimations(true, true);
    c.player.Seconds(1);
    EXPECT_EQ(c.OnScreen(), (Numbers{1, 2}));
    EXPECT_EQ(c.Slots(), 2u);
}

TEST(CarouselTest, ScrollsToTheFirstBannerThatDoesNotFitBeforeItAppears) {
    Carousel c;
    c.Begin({1, 2});
    c.Swipe(-0.3f);
    EXPECT_EQ(c.OnScreen(), (Numbers{1, 2}));
    c.provider->Show(3);
    c.player.Seconds(0.8);
    // The 0.6 s scroll has moved banner 1 out, and banner 3 is not yet opaque at 0.8 s, which
    // leaves 2 alone.
    EXPECT_EQ(c.OnScreen(), Numbers{2});
}

TEST(CarouselTest, SnapsToBannersInBothDirectionsOfReading) {
    for (float mirror : {1.0f, -1.0f}) {
        SCOPED_TRACE(mirror);
        Carousel c;
        c.screen->SetScale({mirror, 1, 1});
        c.Begin({1, 2, 3, 4, 5}, {{{.Index = 2, .Instant = true}}});
        EXPECT_EQ(c.OnScreen(), (Numbers{2, 3}));
        struct Step {
            float swipe;
            Numbers seen;
        };
        // A short swipe steps by one banner; a long one goes as far as it was dragged.
        for (const Step& step : {Step{-0.15f, {3, 4}},
                                 {0.15f, {2, 3}},
                                 {0.15f, {1, 2}},
                                 {0.15f, {1, 2}},
                                 {-0.9f, {3, 4}},
                                 {-0.9f, {4, 5}}}) {
            // A mirrored screen reads the other way, so the finger has to move the other way for
            // the same step.
            c.Swipe(step.swipe * mirror);
            EXPECT_EQ(c.OnScreen(), step.seen);
            // The snap index is that of the right banner of the two: with 3 and 4 in view it is 4
            // - 1 = 3.
            EXPECT_EQ(c.carousel->ScrollController->SnapIndex(), static_cast<int>(step.seen[1]) - 1);
        }
    }
}

TEST(CarouselTest, LeavesUprightDragsToTheListAroundIt) {
    for (const Numbers& banners : {Numbers{1}, Numbers{1, 2, 3}}) {
        Carousel c;
        auto* list = c.screen->Parent()->AddChild("List")->Add<Rectangle>()->GetNode()->Add<ScrollView>();
        list->GetRectangle()->Stretch();
        c.screen->SetParent(list->GetNode());
        list->SetContent(c.screen->GetRectangle());
        list->SetDirections(false, true);
        // Without limits the list can follow the finger even though its content just fills it.
        list->SetMovement(ScrollMovement::Unrestricted);
        c.Begin(banners);
        Vec2 from = c.player.Place(c.carousel->GetNode());
        // The drag leans 50 sideways but goes 120 down, so it belongs to the list and the
        // carousel's content must stay at 0.
        c.player.Drag(from, from + Vec2{-50, -120});
        EXPECT_LT(c.screen->GetRectangle()->AnchoredPosition().y, -50);
        EXPECT_EQ(c.carousel->ScrollController->Content()->AnchoredPosition().x, 0);
    }
}

TEST(CarouselTest, ClosesTheGapOfABannerThatLeaves) {
    Carousel c;
    c.Begin({1, 2, 3});
    Numbers left;
    c.carousel->BeforeHolderDestroy.AddCall(c.provider.get(), [&](IBannerHolder* holder) {
        left.push_back(holder->CreationData.BannerData->JexoId.ItemId);
    });
    c.provider->Hide(1);
    c.provider->Hide(7);
    c.player.Seconds(0.95);
    EXPECT_EQ(left, Numbers{});
    c.player.Seconds(0.7);
    EXPECT_EQ(c.OnScreen(), (Numbers{2, 3}));
    EXPECT_FALSE(c.carousel->ScrollController->IsScrollEnabled());

    // One whose view destroys itself, and one that is taken back before its turn.
    c.View(2).GetNode()->Destroy();
    c.provider->Show(4);
    c.provider->Hide(4);
    c.player.Seconds(1);
    // Banner 4 was withdrawn before its turn and leaves ahead of 2, although the view of 2 was
    // destroyed first.
    EXPECT_EQ(left, (Numbers{1, 4, 2}));
    EXPECT_EQ(c.OnScreen(), Numbers{3});
    EXPECT_EQ(c.Slots(), 1u);
}

TEST(CarouselTest, ABannerThatReturnsWhileItLeavesCanBeHiddenAgain) {
    Carousel c;
    c.Begin({1, 2});
    c.provider->Hide(2);
    // The banner is still leaving at this moment, so the new request meets a removal under way.
    c.player.Seconds(0.2);
    c.provider->Show(2);
    c.player.Seconds(3);
    EXPECT_EQ(c.OnScreen(), (Numbers{1, 2}));
    c.provider->Hide(2);
    c.player.Seconds(2);
    EXPECT_EQ(c.OnScreen(), Numbers{1});
    EXPECT_EQ(c.Slots(), 1u);
}

TEST(CarouselTest, WaitsWhileItsScreenIsHidden) {
    Carousel c;
    c.Begin({1});
    c.provider->Show(2);
    c.player.Seconds(0.1);
    c.carousel->OnScreenHidden();
    // Only 0.1 s has passed, so hiding the screen must bring the running animation to its end at
    // once.
    EXPECT_EQ(c.Holder(2)->CurrentState, BannerViewState::Shown);
    EXPECT_FALSE(c.View(2).IsScreenActive() || c.View(2).IsFocus());

    BannerCreationData later = NumberedBanners::Request(3);
    for (uint32_t number : {3, 4}) c.provider->Show(number);
    c.provider->OnBannerShowRequest(later);
    c.provider->Hide(4);
    c.provider->Hide(1);
    c.player.Seconds(2);
    // Two slots show that none of the waiting requests was carried out: 1 has not left and 3 has
    // not come.
    EXPECT_EQ(c.Slots(), 2u);

    c.carousel->OnScreenShown();
    c.carousel->ShowBanners();
    c.player.Seconds(3);
    EXPECT_EQ(c.OnScreen(), (Numbers{2, 3}));
    // Banner 3 was requested twice while the screen was away, and the last request supplies the
    // data.
    EXPECT_EQ(c.View(3).GetBannerData(), later.BannerData);
    EXPECT_EQ(c.provider->OnBannerShowRequest.Count(), 1);

    // Switching the node off pauses the queue too.
    c.provider->Hide(2);
    c.screen->SetActive(false);
    c.player.Seconds(2);
    c.screen->SetActive(true);
    c.player.Seconds(2);
    EXPECT_EQ(c.OnScreen(), Numbers{3});
}

TEST(CarouselTest, ABannerGivesWayUnderTheFingerAndIsClickedOnlyWhileSubscribed) {
    Carousel c;
    c.Begin({1, 2, 3});
    Node* content = c.Holder(1)->ContentRt()->GetNode();
    Vec2 place = c.player.Place(content);
    c.player.Press(place);
    c.player.Seconds(0.2);
    EXPECT_FLOAT_EQ(content->Scale().x, 0.9f);
    EXPECT_FLOAT_EQ(c.Holder(1)->GetCanvasGroup()->Alpha(), 0.8f);
    c.player.Release();
    EXPECT_EQ(c.View(1).Clicks, 1);

    // A popup opens while the finger is down.
    c.player.Press(place);
    c.player.Seconds(0.2);
    c.carousel->OnUnsubscribe();
    // A press begun before the unsubscribe must not click, yet the banner must return to full
    // size.
    c.player.Release();
    c.player.Seconds(0.2);
    EXPECT_EQ(c.View(1).Clicks, 1);
    EXPECT_EQ(content->Scale().x, 1);

    // Banners that wait unseen for their turn take no touches.
    c.carousel->OnSubscribe();
    for (uint32_t number : {4, 5}) c.provider->Show(number);
    // Still on banner 1, a little to the left. Holders 4 and 5 could swallow this tap if they took
    // touches while unseen.
    c.player.Tap(place - Vec2{c.player.ScreenSize().x * 0.1f, 0});
    EXPECT_EQ(c.View(1).Clicks, 2);
}

TEST(CarouselTest, FollowsATurnOfTheTablet) {
    Carousel c("tablet");
    c.Begin({1, 2, 3, 4});
    EXPECT_EQ(c.OnScreen(), (Numbers{1, 2, 3}));
    Vec2 size = c.player.ScreenSize();
    c.player.Resize(static_cast<int>(size.y), static_cast<int>(size.x));
    c.player.Seconds(1);
    EXPECT_EQ(c.OnScreen(), (Numbers{1, 2, 3, 4}));
    EXPECT_FALSE(c.carousel->ScrollController->IsScrollEnabled());
}

TEST(CarouselTest, OneBrokenBannerLeavesTheOthersAlone) {
    Carousel c;
    BannerCreationData broken = NumberedBanners::Request(2), withheld = NumberedBanners::Request(4);
    broken.ViewPrefabGetter = [] { return App().GetAssets().Get<Template>("ui/card"); };
    withheld.ViewPrefabGetter = [] { return nullptr; };
    c.provider->Visible = {broken, withheld};
    ExpectLogged("IBannerView");
    c.Begin({1, 3});
    EXPECT_EQ(c.OnScreen(), (Numbers{1, 3}));
    // Neither the template without a banner view nor the missing one may leave an empty slot.
    EXPECT_EQ(c.Slots(), 2u);
}

TEST(CarouselTest, EndsInTheMiddleOfItsAnimations) {
    for (bool isDestroyed : {false, true}) {
        Carousel c;
        c.Begin({1, 2, 3});
        c.provider->Hide(1);
        c.provider->Hide(2);
        c.provider->Show(4);
        c.player.Seconds(0.2);
        // One removal is running now while another and banner 4 wait. Both ways of ending must
        // drop all of them and the handler on the provider.
        isDestroyed ? c.carousel->GetNode()->Destroy() : c.carousel->Dispose();
        c.player.Seconds(1);
        c.provider->Show(5);
        EXPECT_EQ(c.Slots(), 0u);
        EXPECT_TRUE(c.provider->OnBannerShowRequest.Empty());
    }
}

TEST(CarouselTest, ScrollsWithoutAllocating) {
    Carousel c;
    c.Begin({1, 2, 3, 4, 5, 6, 7, 8, 9, 10});
    c.player.DrawEveryFrame();
    // A first run to the far end lets one-time work happen before the watch starts; the return is
    // watched from its third frame on.
    c.carousel->ScrollController->SnapRightTo(9, false);
    c.player.Seconds(1);
    c.carousel->ScrollController->SnapLeftTo(0, false);
    c.player.Frames(2);
    tests::AllocationWatch watch;
    c.player.Frames(25);
    EXPECT_EQ(watch.Callers(), "");
}

// The player's clock is three hours ahead of UTC.
TEST(CarouselTest, TheTimerBannerCountsDownToItsUnixTime) {
    Carousel c;
    // The end is 2 h 15 min 30 s ahead in UTC. The spare 30 s keep the text at 2h 15m while the
    // first frames pass, and a countdown taken from the local clock, 3 h ahead, would already be
    // over.
    auto end = static_cast<uint32_t>(ETime::UtcNow().UnixSeconds() + 2 * 3600 + 15 * 60 + 30);
    c.provider->Visible = {{std::make_shared<JexoBannerTimerData>(true, JexoId(1), 0, end),
                            [] { return App().GetAssets().Get<Template>("ui/banners/timer"); }}};
    c.Begin({});
    EXPECT_TRUE(c.player.TryFind("2h 15m"));
    c.player.SetDate(ETime::Now() + TimeSpan::FromHours(3));
    c.player.Seconds(1.1);
    EXPECT_FALSE(c.player.TryFind("Countdown"));
}

}  // namespace
}  // namespace vellicor::ui::banners
