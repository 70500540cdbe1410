/*
 * Checks small visual components: pulsing and confetti particles, a rectangle fitted to its parent
 * in device pixels, a dropping object, the splash emblem and a day label. Each test makes its
 * player before it touches App(), builds or opens what it needs, and compares sizes, places or
 * texts after a set amount of played time. Where a component takes private fields, SetField writes
 * them first, and some values are read without a frame in between to show that they apply at once.
 */
#include <gtest/gtest.h>

#include "core/di/ProjectContext.h"
#include "engine/Clock.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/ui/LineLayout.h"
#include "screens/common/MenuEffects.h"
#include "screens/common/MovingObject.h"
#include "screens/common/PixelPerfectParentFitter.h"
#include "screens/common/SplashWindow.h"
#include "screens/common/TodayDate.h"
#include "tests/support/Fields.h"
#include "tests/support/Game.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::screens {
namespace {

// Hands the caller's share of the node to the persistent root and returns a plain pointer to it. A
// test that goes on using its own handle passes a copy, as with the star.
Node* AddOnStage(std::shared_ptr<Node> node) {
    return App().GetScenes().PersistentRoot()->Adopt(std::move(node));
}

TEST(DecorationsTest, ADecorationPulsesThereAndBackAndGoesOn) {
    tests::Player player;
    auto star = Node::Make("Star");
    auto* settings = star->Add<ParticleAnimationSettings>();
    settings->ScaleSettings = {
        .IsEnabled = true, .Interval = {0.5f, 2}, .Period = 2, .DelayBeforeStart = 1, .DelayBeforeReverse = 1};
    settings->RotationSettings = {.IsEnabled = false, .Interval = {0, 90}, .Period = 2};
    auto* animation = star->Add<ParticlesAnimation>();
    // The star is still off stage here, so the animation has all its fields before the node joins
    // the scene and Play runs.
    tests::SetField(animation, "animationsSettings", std::vector<Ref<ParticleAnimationSettings>>{settings});
    tests::SetField(animation, "mainSequenceEasing", Ease::Linear);
    tests::SetField(animation, "timeMultiplier", 2.0f);
    AddOnStage(star);
    animation->Play();
    // Each pair is a wait and the scale expected after it. The waits add up, so the samples fall
    // at 0.25, 1.25, 2, 2.75, 3.75 and 5.25 seconds. The first lies within the start delay even if
    // the multiplier of 2 shortens it from 1 second to 0.5, so the scale is still 1.
    const std::pair<double, float> steps[] = {{0.25, 1}, {1, 2}, {0.75, 0.5f}, {0.75, 2}, {1, 1}, {1.5, 2}};
    for (auto [seconds, scale] : steps) {
        player.Seconds(seconds);
        EXPECT_NEAR(star->Scale().x, scale, 0.05f);
    }
    EXPECT_EQ(star->Euler().z, 0);
}

TEST(DecorationsTest, ConfettiTakesItsSizeFromTheCanvasAndTheLastFallsHarder) {
    tests::Player player;
    auto root = Node::Make();
    root->SetScale(3);
    std::vector<Ref<Particles>> systems = {root->AddChild()->Add<Particles>(), root->AddChild()->Add<Particles>()};
    systems[0]->GetNode()->SetScale(2);
    auto* confetti = root->Add<CollectionsConfettiStars>();
    tests::SetField(confetti, "particleSystems", systems);
    tests::SetField(confetti, "particlesReferenceLossyScale", 24.0f);
    AddOnStage(root);
    // No frame has passed since the node was staged, so sizes and gravity must be set as it joins.
    // The last system in the list gets twice the gravity of the one before it.
    EXPECT_FLOAT_EQ(systems[1]->GetNode()->Scale().y, 0.5f);
    EXPECT_EQ(systems[0]->Gravity, ParticleValue(0.5f));
    EXPECT_EQ(systems[1]->Gravity, ParticleValue(1));
}

TEST(PixelPerfectParentFitterTest, RoundsUpToDevicePixelsOnceThereIsACanvas) {
    tests::Player player;
    // With a scale factor of 2 the parent's 101 units are 202 pixels. That is already a multiple
    // of 2, so the width stays 101; for a step of 3 it goes up to 204 pixels, which is 102 units.
    for (auto [step, width] : {std::pair(2, 101.0f), std::pair(3, 102.0f)}) {
        Node* root = AddOnStage(Node::Make());
        root->Add<Rectangle>();
        Node* parent = root->AddChild();
        parent->Add<Rectangle>()->SetSize({101, 40});
        parent->GetRectangle()->SetAnchoredPosition({-0.4f, -0.4f});
        Node* child = parent->AddChild();
        child->Add<Rectangle>();
        tests::SetField(child->Add<PixelPerfectParentFitter>(), "roundToPixels", step);
        // Without a canvas there is no scale to round by, so the child keeps its width of 100 and
        // does not take the parent's 101.
        EXPECT_EQ(child->GetRectangle()->Size().x, 100);

        auto* canvas = root->Add<Canvas>();
        canvas->SetMode(CanvasMode::Overlay);
        canvas->SetScaleFactor(2);
        canvas->Fit();
        player.Frames(2);
        EXPECT_NEAR(child->GetRectangle()->Size().x, width, 1e-3f);
        const Vec3 place = root->ToLocal(child->WorldPosition());
        EXPECT_NEAR(place.x, -0.4f, 1e-3f);  // by default only the height snaps
        EXPECT_NEAR(place.y, 0, 1e-3f);
    }
}

TEST(PixelPerfectParentFitterTest, LeavesItsRectangleToTheLayoutWhileItIsDisabled) {
    tests::Player player;
    Node* root = AddOnStage(Node::Make());
    root->Add<Rectangle>();
    root->Add<Canvas>()->SetMode(CanvasMode::Overlay);
    Node* column = root->AddChild();
    column->Add<Rectangle>()->SetSize({200, 100});
    column->Add<VerticalLayout>();
    Node* child = column->AddChild();
    child->Add<Rectangle>();
    child->Add<LayoutElement>()->SetPreferredHeight(30);
    player.Frames(2);
    auto* fitter = child->Add<PixelPerfectParentFitter>();
    // The fitter takes over as soon as it is added, without a frame: the child gets the column's
    // height of 100 instead of its preferred 30.
    EXPECT_NEAR(child->GetRectangle()->Size().y, 100, 1);
    fitter->SetEnabled(false);
    player.Frame();
    EXPECT_EQ(child->GetRectangle()->Size().y, 30);
}

TEST(MovingObjectTest, DropsIntoPlaceThoughTheGameStandsStill) {
    tests::Player player;
    // A time scale of 0 stops game time, so the drop can only finish if it runs on unscaled time.
    App().GetClock().SetTimeScale(0);
    Node* node = App().GetScenes().Root()->AddChild();
    node->SetPosition({5, 10, 0});
    node->Add<MovingObject>();
    player.Seconds(0.25);
    // The object waits 300 units above its authored place, 10 + 300 = 310, before it falls. It has
    // left that height by 0.75 seconds and is back at exactly 10 by 1.45.
    EXPECT_EQ(node->Position(), (Vec3{5, 310, 0}));
    player.Seconds(0.5);
    EXPECT_LT(node->Position().y, 300);
    player.Seconds(0.7);
    EXPECT_EQ(node->Position(), (Vec3{5, 10, 0}));
}

TEST(SplashAndDateTest, TheSignGrowsAndTheDayHasNoLeadingZero) {
    tests::GamePlayer player({.Scenario = "five-pictures", .Date = {2026, 4, 5, 12}});
    player.WaitForScreen("gallery_screen");
    player.Seconds(1);
    auto windows = ProjectContext::GetInstance<ui::WindowsManager>();
    // The splash window's settings must be registered with the manager before Open can be asked
    // for its controller.
    windows->AddUiSceneSettings(App().GetAssets().Get<ui::UiSceneSettingsBase>("scenes/BootstrapWindows"));
    windows->Open<SplashWindowController>(false);
    player.Seconds(6);
    Node* emblem = player.Find("Splash/Emblem");
    EXPECT_FLOAT_EQ(emblem->Scale().x, 1.1f);

    // The label is filled in as the component is added. The scenario's day is 5, so a two-digit
    // format would show here as 05.
    emblem->Find("Name")->Add<TodayDate>();
    EXPECT_EQ(emblem->Find("Name")->Get<Text>()->GetText(), "5");
}

}  // namespace
}  // namespace vellicor::screens
