/*
 * Checks how nested scroll strips share a drag and how the banner slider settles on pages, on the
 * empty menu stage. AddScroll builds plain scrolls whose content follows the finger and nothing
 * else, so positions can be compared directly. The slider test wires a slider by hand, swipes it
 * through its pages, then builds a second one to see what is remembered.
 */
#include "engine/ui/TouchArea.h"
#include "liveops/adapters/tournaments/VellicorTournamentsBannerHolder.h"
#include "screens/common/MultipleNestedHorizontalScrollRect.h"
#include "screens/main/banners/ScrollSnapSlider.h"
#include "tests/screens/main/MenuStage.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Fields.h"

namespace vellicor::screens {

namespace {

struct StripsTest : MenuStage {
    template <class T>
    T* AddScroll(Node* parent, bool isHorizontal) {
        T* scroll = Add<T>({}, {300, 300}, parent);
        scroll->GetNode()->template Add<TouchArea>();
        scroll->SetContent(Add<Rectangle>({}, {300, 300}, scroll->GetNode()));
        scroll->SetDirections(isHorizontal, !isHorizontal);
        // Without limits or inertia the content moves by the drag alone and stays where it is
        // released.
        scroll->SetMovement(ScrollMovement::Unrestricted);
        scroll->SetInertia(false);
        return scroll;
    }
    Vec2 Middle() const { return player.ScreenSize() * 0.5f; }
};

TEST_F(StripsTest, ADragAcrossANestedStripStaysWithAllListsAroundIt) {
    auto* outer = AddScroll<ScrollView>(stage, false);
    auto* inner = AddScroll<ScrollView>(outer->Content()->GetNode(), false);
    auto* strip = AddScroll<MultipleNestedHorizontalScrollRect>(inner->Content()->GetNode(), true);
    player.Frames(2);
    player.Press(Middle());
    // The first movement decides who owns the drag. It is vertical here, so both lists take it,
    // and the later 100 pixels sideways must not move the strip.
    player.MoveTo(Middle() + Vec2{0, 40});
    EXPECT_TRUE(outer->IsDragging() && inner->IsDragging());
    player.MoveTo(Middle() + Vec2{100, 40});
    player.Release();
    EXPECT_EQ(strip->Content()->AnchoredPosition(), Vec2());
    const float scrolled = outer->Content()->AnchoredPosition().y;
    EXPECT_GT(scrolled, 10);
    EXPECT_FALSE(outer->IsDragging());

    // A new drag is decided afresh: 60 across against 10 down gives it to the strip, and the lists
    // do not move even by those 10.
    player.Drag(Middle(), Middle() + Vec2{60, 10});
    EXPECT_GT(strip->Content()->AnchoredPosition().x, 10);
    EXPECT_EQ(outer->Content()->AnchoredPosition().y, scrolled);
}

TEST_F(StripsTest, ANestedStripWithoutAListRemovesItself) {
    // Announced before the strip exists, since the message comes while the frames below run.
    ExpectLogged("No parent's scrolls found");
    const Ref<ScrollView> strip = AddScroll<MultipleNestedHorizontalScrollRect>(stage, true);
    player.Frames(2);
    EXPECT_FALSE(strip);
}

TEST_F(StripsTest, TheSliderSnapsToPagesOfTwoAndRemembersThePlayers) {
    using Holder = adapters::VellicorTournamentsBannerHolder;
    // The distance between neighbouring pages: content at x = -154 is page 1.
    constexpr float Step = 154;
    auto makeSlider = [&] {
        auto* scroll = AddScroll<ScrollView>(stage, true);
        auto* slider = scroll->GetNode()->Add<ScrollSnapSlider>();
        // The fields and the banners have to be in place before Subscribe and UpdateSize use them.
        tests::SetField(slider, "topBanners", scroll->GetRectangle());
        tests::SetField(slider, "scrollRect", scroll);
        tests::SetField(slider, "dragListener", scroll->GetNode()->Add<ui::DragListener>());
        for (int i = 0; i < 4; ++i) {
            Node* banner = Add<Holder>({}, {}, scroll->Content()->GetNode())->GetNode();
            slider->AddBannerToList(banner->Add<LayoutElement>());
        }
        slider->Subscribe();
        slider->UpdateSize(100);
        return slider;
    };
    ScrollSnapSlider* slider = makeSlider();
    auto page = [&] { return -slider->Get<ScrollView>()->Content()->AnchoredPosition().x / Step; };
    player.Seconds(0.6);
    // Swipe length, positive to the right, and the page it should end on. Four banners shown two
    // at a time give pages 0 to 2, so a swipe beyond either end stays there. Even 160 pixels, more
    // than one step, only goes from page 1 to 0.
    const std::pair<float, float> swipes[] = {{40, 0}, {-40, 1}, {-40, 2}, {-40, 2}, {40, 1}, {160, 0}, {-40, 1}};
    for (const auto [pixels, expected] : swipes) {
        player.Drag(Middle() - Vec2{pixels / 2, 0}, Middle() + Vec2{pixels / 2, 0});
        player.Seconds(0.5);
        EXPECT_FLOAT_EQ(page(), expected) << pixels;
    }
    std::string focus;
    for (auto* banner : slider->GetNode()->GetAllInChildren<Holder>()) focus += banner->IsFocus() ? '+' : '-';
    // On page 1 the two middle banners are in view, and only they have focus.
    EXPECT_EQ(focus, "-++-");

    slider->GetNode()->Destroy();
    slider = makeSlider();
    // Read without waiting: the new slider starts on the page of the destroyed one, so the page is
    // kept outside the slider.
    EXPECT_FLOAT_EQ(page(), 1);
}

}  // namespace

}  // namespace vellicor::screens
