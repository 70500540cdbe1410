/*
 * Checks three kinds of tooltip on the empty menu stage: groups shown by the shared controller,
 * targeted ones that choose a side of their target, and a simple one that rises and sinks. Each
 * test lets a measured time pass and then reads positions, opacity or the number of callbacks. The
 * waits are chosen to fall on either side of an animation's end, so changing a duration means
 * going through them again.
 */
#include "core/di/ProjectContext.h"
#include "screens/common/Tooltip.h"
#include "screens/main/tooltips/TooltipTargeted.h"
#include "screens/main/tooltips/TooltipsController.h"
#include "tests/screens/main/MenuStage.h"

namespace vellicor::screens {

namespace {

using TooltipsTest = MenuStage;

TEST_F(TooltipsTest, OfOneRequestSlideInFromBehindTheirPlacesAndCloseTogether) {
    auto entryAt = [&](Vec2 place, TooltipAnchor anchor) {
        // A place without size makes the tooltip's final position a single point that can be
        // compared directly.
        return TooltipSettings{anchor, Add<TooltipParent>(place, {0, 0}), "common_ok"};
    };
    TooltipSettings above = entryAt({0, 100}, TooltipAnchor::LowerCenter),
                    beside = entryAt({}, TooltipAnchor::MiddleLeft);
    // Makes this one fade out more slowly than the other, so the test can tell whether the closing
    // callback waits for both.
    beside.AnimationsSettings.HideOpacityAnimationDuration = 1;
    auto& controller = *ProjectContext::GetInstance<TooltipsController>();
    int closed = 0;
    controller.Show({above.Parent, {above, beside}}, [&] { ++closed; });
    const Ref<Rectangle> first = above.Parent->GetNode()->Child(0)->GetRectangle();
    const Ref<Rectangle> second = beside.Parent->GetNode()->Child(0)->GetRectangle();
    // Read before any frame has run: each starts 10 units from its place, along the axis of its
    // own anchor, and then slides to zero.
    EXPECT_EQ(first->AnchoredPosition(), Vec2(0, 10));
    EXPECT_EQ(second->AnchoredPosition(), Vec2(10, 0));
    player.Seconds(0.6);
    EXPECT_EQ(first->AnchoredPosition(), Vec2());
    EXPECT_NEAR(player.Bounds(second->GetNode()).x, player.Place(beside.Parent->GetNode()).x, 0.01);
    // The arrow sticks out to the left of the box, towards the place.
    EXPECT_LT(player.Place(second->GetNode()->Find("Arrow")).x, player.Bounds(second->GetNode()).x);

    controller.Hide();
    player.Seconds(0.3);
    EXPECT_FALSE(first);
    // After 0.3 seconds the quick one is already destroyed, but the request is not closed until
    // the slow one has gone too. By 1.1 seconds the callback has run, once for both.
    EXPECT_EQ(closed, 0);
    player.Seconds(0.8);
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(controller.IsAnyTooltipVisible());
}

TEST_F(TooltipsTest, TheirLayerGoesWithTheLastPlace) {
    const Ref<TooltipParent> place = Add<TooltipParent>();
    auto& controller = *ProjectContext::GetInstance<TooltipsController>();
    int closed = 0;
    controller.Show({stage->Get<Rectangle>(), {{TooltipAnchor::LowerCenter, place, "common_ok"}}}, [&] { ++closed; });
    player.Seconds(0.1);
    EXPECT_TRUE(controller.IsAnyTooltipVisible());
    // Nobody calls Hide here. Losing the place must end the request by itself and still run the
    // callback once.
    place->GetNode()->Destroy();
    player.Frames(2);
    EXPECT_FALSE(controller.IsAnyTooltipVisible());
    EXPECT_EQ(closed, 1);
}

TEST_F(TooltipsTest, ATargetedOneTakesTheFirstSideWithRoomAndKeepsPointing) {
    struct Case {
        // Side is the direction from the target to the tooltip: {0, 1} is above, {1, 0} to the
        // right.
        Vec2 Area, Target, Side;
    };
    // Above is tried first. In an area 600 high the top is at 300, so a 20 high target at 265
    // leaves only 25 above it, and the tooltip goes right, or left if the target is near the right
    // edge. In the narrow area neither side has room, so it goes below. In the last area, 60 high,
    // it is above again.
    const Case cases[] = {
        {{360, 600}, {0, 0}, {0, 1}},      {{360, 600}, {-140, 0}, {0, 1}},  {{360, 600}, {-140, 265}, {1, 0}},
        {{360, 600}, {140, 265}, {-1, 0}}, {{240, 600}, {60, 280}, {0, -1}}, {{240, 60}, {30, 0}, {0, 1}},
    };
    for (const auto& [size, place, side] : cases) {
        Rectangle* area = Add<Rectangle>({}, size);
        Node* target = Add<Rectangle>(place, {20, 20})->GetNode();
        auto* tooltip = Make<TooltipTargeted>("main/tooltips/Targeted", area->GetNode());
        TooltipTargeted::Settings settings;
        settings.Clear();
        tooltip->Initialize(settings, {20, 20}, target, area);
        tooltip->Show();
        player.Frames(2);
        const Area box = player.Bounds(tooltip->GetNode()->Find("Tooltip")), within = player.Bounds(area->GetNode());
        const Vec2 toArrow = player.Place(tooltip->GetNode()->Find("Tooltip/Arrow")) - player.Place(target);
        const std::string which = PrintNumbers(&place.x, 2);
        // Across the chosen side the arrow must stay level with the target, even where the box has
        // been shifted to fit.
        EXPECT_NEAR(side.x != 0 ? toArrow.y : toArrow.x, 0, 0.05) << which;
        // A positive product means the arrow lies on the expected side: for {-1, 0} its x must be
        // less than the target's.
        EXPECT_GT(toArrow.x * side.x + toArrow.y * side.y, 0) << which;
        EXPECT_FALSE(box.Overlaps(player.Bounds(target))) << which;
        // Only the left and right edges are held to the area.
        EXPECT_TRUE(box.x > within.x - 0.05f && box.MaxX() < within.MaxX() + 0.05f) << which;
    }
}

TEST_F(TooltipsTest, ATargetedOneAsksToBeClosedAtATapOrAfterItsTime) {
    auto* tooltip = Make<TooltipTargeted>("main/tooltips/Targeted");
    int requests = 0;
    tooltip->CloseRequested.AddCall(tooltip, [&] { ++requests; });
    for (bool closeOnClick : {true, false}) {
        TooltipTargeted::Settings settings;
        settings.CloseOnClick = closeOnClick;
        tooltip->Initialize(settings, {}, stage, stage->GetRectangle());
        tooltip->Show();
        player.Frames(2);
        player.Tap(Vec2{10, 10});
        // Reading the count also resets it, so the tap and the timeout are counted apart.
        EXPECT_EQ(std::exchange(requests, 0), closeOnClick ? 1 : 0);
        player.Seconds(1.9);
        // The tooltip only asks to be closed and stays until Hide, so the timeout asks once more
        // even after a tap has done so.
        EXPECT_EQ(std::exchange(requests, 0), 1);
        tooltip->Hide();
        player.Seconds(0.3);
        EXPECT_FALSE(tooltip->GetNode()->Active());
    }
}

TEST_F(TooltipsTest, ASimpleOneRisesAndSinksUnlessItIsForced) {
    auto* tooltip = Make<Tooltip>("ui/tooltip");
    const CanvasGroup& box = *tooltip->GetInChildren<CanvasGroup>();
    tooltip->ShowTooltip("common_ok");
    // Each wait adds to the last. At 1.9 seconds it is still hidden, at 2.5 fully up, at 3.8 still
    // up, and at 4.4 it has sunk again.
    for (const auto [seconds, alpha, y] : {std::tuple(1.9, 0, -45), {0.6, 1, 0}, {1.3, 1, 0}, {0.6, 0, -45}}) {
        player.Seconds(seconds);
        EXPECT_EQ(box.Alpha(), alpha);
        EXPECT_NEAR(box.GetNode()->Position().y, y, 0.01);
    }
    tooltip->ShowTooltip();
    tooltip->ForceShow();
    tooltip->HideTooltip();
    // Longer than the 4.4 seconds after which an unforced one is gone. Neither that timing nor
    // HideTooltip may hide a forced one.
    player.Seconds(5);
    EXPECT_EQ(box.Alpha(), 1);
}

}  // namespace

}  // namespace vellicor::screens
