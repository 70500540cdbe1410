/*
 * Checks how layouts keep clear of the screen's unsafe edges: content that shrinks to the safe
 * area, border bars that fill the strip beside it, and an element placed at a share of the height.
 * The expected numbers come from ScreenUtils in pixels and are divided by the canvas scale before
 * they are compared with rectangles. Layouts are applied by running frames, except in the last
 * test, which applies them by hand to count the attempts.
 */
#include "core/screen/DeviceScreen.h"
#include "tests/ui/windows/WindowsFixture.h"
#include "ui/windows/layout/PercentOfParentHeight.h"

namespace vellicor::ui {

using SafeAreaTest = WindowsTest;

TEST_F(SafeAreaTest, FitsContentAndBorders) {
    Area safe = ScreenUtils::SafeArea();
    float unit = Screen()->Get<Canvas>()->ScaleFactor(), height = Screen()->GetRectangle()->Size().y;
    // The safe area is measured in pixels from the bottom, so safe.y is the lower inset and what
    // lies above MaxY is the upper one.
    float bottom = safe.y / unit, top = height - safe.MaxY() / unit;
    // With insets near zero the four cases below would expect the same sizes and prove nothing.
    ASSERT_TRUE(bottom > 10 && top > 40);
    struct Case {
        bool IgnoreTop, IgnoreBottom;
        float Inset, Height;
    } cases[] = {
        {false, false, bottom, height - top - bottom},
        {true, false, bottom, height - bottom},
        {false, true, 0, height - top},
        {true, true, 0, height},
    };
    for (const Case& c : cases) {
        Node* node = Screen()->AddChild();
        node->Add<Rectangle>()->Stretch();
        auto* content = node->Add<SafeAreaContent>();
        tests::SetField(content, "ignoreTop", c.IgnoreTop);
        tests::SetField(content, "ignoreBottom", c.IgnoreBottom);
        Frame();
        EXPECT_TRUE(content->IsApplied());
        EXPECT_NEAR(node->GetRectangle()->Size().y, c.Height, 0.01f);
        // The left side is the node's lower edge, measured from the middle of the screen. On a
        // screen 800 high with an inset of 30 it would be 30 - 400 = -370.
        EXPECT_NEAR(node->GetRectangle()->Local().y + node->Position().y, c.Inset - height / 2, 0.01f);
        EXPECT_NEAR(content->TopSafeAreaSize(), top, 0.01f);
    }
    Node* node = Screen()->AddChild();
    auto* borders = node->Add<SafeAreaBorders>();
    auto* bar = AddBox(Screen(), {}, {375, 1})->GetRectangle();
    tests::SetField(borders, "bottom", bar);
    Frame();
    // Borders have nothing to measure against until they are given the full-screen rectangle, so
    // the first frame leaves them unapplied.
    EXPECT_FALSE(borders->IsApplied());
    borders->SetFullScreen(Screen()->GetRectangle());
    Frame();
    EXPECT_NEAR(bar->Size().y, bottom, 0.01f);

    Node* placed = AddBox(Screen(), {}, {10, 10});
    auto* percent = placed->Add<PercentOfParentHeight>();
    tests::SetField(percent, "safeArea", borders);
    percent->SetPercent(25);
    // The share is taken of the whole height and the lower inset is added to it. Adding height / 2
    // turns a position counted from the middle into one counted from the bottom edge.
    EXPECT_NEAR(placed->GetRectangle()->AnchoredPosition().y + height / 2, height / 4 + bottom, 0.01f);
}

TEST_F(SafeAreaTest, FollowsTheWindow) {
    Node* node = Screen()->AddChild();
    node->Add<Rectangle>()->Stretch();
    auto* content = node->Add<SafeAreaContent>();
    Frame();
    // One turn to landscape, one back to a shorter portrait, and one change of height alone, so
    // that following doesn't depend on the orientation changing.
    for (auto [width, height] : {std::pair(2532, 1170), std::pair(1170, 2000), std::pair(1170, 2532)}) {
        app->GetWindow().Resize(width, height);
        Frames(3);
        Area safe = ScreenUtils::SafeAreaForce();
        float unit = Screen()->Get<Canvas>()->ScaleFactor();
        EXPECT_NEAR(node->GetRectangle()->Size().y, safe.height / unit, 0.5f) << width;
        EXPECT_NEAR(content->BottomSafeAreaSize(), safe.y / unit, 0.5f) << width;
    }
}

// A layout that isn't there yet is square.
TEST_F(SafeAreaTest, WaitsForTheLayoutTwice) {
    Node* parent = AddBox(Screen(), {}, {100, 100});
    Node* node = parent->AddChild();
    node->Add<Rectangle>()->Stretch();
    auto* content = node->Add<SafeAreaContent>();
    std::string applied;
    for (int i = 0; i < 3; ++i) {
        // No frame runs in between, so the square parent stays square: two attempts are put off
        // and the third accepts the shape as real.
        content->ApplyForce();
        applied += content->IsApplied() ? '1' : '0';
    }
    EXPECT_EQ(applied, "001");
}

}  // namespace vellicor::ui
