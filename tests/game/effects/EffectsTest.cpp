/*
 * Runs three visual effects in a live scene and samples nodes, images, the camera and particles at
 * chosen moments. The test player moves time forward, so the expected values depend on the sum of
 * the waits so far. SetUp installs the effect classes before a template is instantiated or a
 * component added.
 */
#include <gtest/gtest.h>

#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "game/effects/GameplayCameraAnimationsController.h"
#include "game/effects/InstallEffects.h"
#include "game/effects/ParticleAnimationExtension.h"
#include "game/effects/RewardAnimationFlashFX.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

struct EffectsTest : ::testing::Test {
    tests::Player player;
    void SetUp() override { InstallEffectClasses(); }
};

TEST_F(EffectsTest, TheFlashComesAndGoes) {
    auto* flash = App().GetAssets().Get<Template>("win/RewardFlash")->Instantiate<RewardAnimationFlashFX>();
    auto* image = flash->GetNode()->GetInChildren<Image>(true);
    auto* particles = flash->GetNode()->GetInChildren<Particles>(true);
    flash->Initialize({1024, 700});
    flash->PlayFlashFxAnimation();
    player.Seconds(0.7);
    EXPECT_EQ(particles->GetNode()->Scale().x, 7.75f);
    EXPECT_TRUE(image->Enabled());
    // At 0.7 s the image is already switched on but still fully transparent, and the particles
    // have grown to their scale without having begun.
    EXPECT_EQ(image->Alpha(), 0);
    EXPECT_FALSE(particles->IsPlaying());
    player.Seconds(1.1);
    EXPECT_TRUE(particles->IsPlaying());
    EXPECT_NEAR(image->Alpha(), 0.2f, 0.01f);
    player.Seconds(1.1);
    EXPECT_FALSE(image->Enabled());
}

TEST_F(EffectsTest, TheCameraMakesOneMoveAtATime) {
    Node* node = App().GetScenes().Root()->AddChild("Camera");
    auto* camera = node->Add<Camera>();
    auto* controller = node->Add<GameplayCameraAnimationsController>();
    EXPECT_EQ(GameplayCameraAnimationsController::Instance(), controller);
    controller->MoveYPositionOffset(2, 0.5f);
    controller->ScaleSizeFactor(0.5f, 0.5f);
    player.Seconds(0.2);
    // These calls come 0.2 s into moves of 0.5 s and are dropped, not queued: y ends at 2, not at
    // 10 or 12.
    controller->MoveYPositionOffset(10, 0.5f);
    controller->ScaleSizeFactor(0.1f, 0.5f);
    player.Seconds(0.5);
    EXPECT_EQ(controller->CameraYPosition(), 2);
    EXPECT_EQ(camera->Size(), 2.5f);
    // The offset counts from where the camera now stands: 2 - 1 = 1.
    controller->MoveYPositionOffset(-1, 0.5f);
    player.Seconds(0.6);
    EXPECT_EQ(controller->CameraYPosition(), 1);
}

TEST_F(EffectsTest, TheRadiusFollowsTheParticlesCycle) {
    Node* node = App().GetScenes().Root()->AddChild();
    auto* particles = node->Add<Particles>();
    particles->Duration = 2;
    auto* extension = node->Add<ParticleAnimationExtension>();
    extension->Radius = ParticleValue(LinearCurve(0, 0, 1, 1), 8);
    player.Frame();
    particles->SetPlaybackTime(0.5f);
    player.Frame();
    // A quarter of the 2 s cycle gives 0.25 on the curve, times 8 is 2; the tolerance covers the
    // frame that passes.
    EXPECT_NEAR(particles->ShapeRadius, 2, 0.2f);
    particles->Stop();
    particles->SetPlaybackTime(1.5f);
    player.Frame();
    // At 1.5 s the curve would give 6, but stopped particles keep their last radius.
    EXPECT_NEAR(particles->ShapeRadius, 2, 0.2f);
}

}  // namespace
}  // namespace vellicor::game
