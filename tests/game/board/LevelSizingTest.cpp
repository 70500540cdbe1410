/*
 * Checks the arithmetic that fits a level to the screen: the size of the picture, the camera that
 * shows it whole, and the corrections that particles and tied objects need once the scale changes.
 * The tests build small scenes, mostly from sprites of a chosen size, and compare the results with
 * numbers worked out by hand. Some repeat a call or feed it unusable sizes, because corrections
 * must not pile up and a result must not get lost.
 */
#include <gtest/gtest.h>

#include <limits>

#include "engine/ParentConstraint.h"
#include "engine/Scenes.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/board/LevelSizing.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

Node* Scene() {
    return App().GetScenes().Root();
}

Ref<Node> Picture(Vec2 middle, Vec2 size) {
    Node* node = Scene()->AddChild("Picture");
    node->SetPosition({middle.x, middle.y, 0});
    auto* renderer = node->Add<SpriteRenderer>();
    renderer->SetDrawMode(SpriteDrawMode::Sliced);
    renderer->SetSize(size);
    return node;
}

TEST(LevelSizingTest, APictureReachesFromTheOriginOverItsBackground) {
    tests::Player player;
    EXPECT_EQ(LevelSizeCalculator::Compute({}), Vec2(0, 0));
    // The origin counts as part of the picture: from 0 to 20 + 10 / 2 makes 25. Below, x runs from
    // -15 to 8 and y from -2 to 15, which makes 23 by 17; the node without a renderer adds
    // nothing.
    EXPECT_EQ(LevelSizeCalculator::Compute({Picture({20, 20}, {10, 10})}), Vec2(25, 25));
    EXPECT_EQ(
        LevelSizeCalculator::Compute({Picture({-5, 0}, {20, 4}), Picture({3, 10}, {10, 10}), Scene()->AddChild()}),
        Vec2(23, 17));
}

TEST(LevelSizingTest, ALevelWithoutABackgroundHasRoomForItsPieces) {
    tests::Player player;
    EXPECT_EQ(LevelSizeCalculator::ComputeOfLevel({}, *Scene()), Vec2(1, 1));
    const Ref<Node> piece = Picture({20, 20}, {10, 10}), wall = Picture({0, 0}, {8, 6});
    // Without a background the bounds of both sprites count: -4 to 25 is 29 wide, -3 to 25 is 28
    // high.
    EXPECT_EQ(LevelSizeCalculator::ComputeOfLevel({}, *Scene()), Vec2(29, 28));
    EXPECT_EQ(LevelSizeCalculator::ComputeOfLevel({wall}, *Scene()), Vec2(8, 6));
}

TEST(LevelSizingTest, ThePictureIsSeenWhole) {
    struct Case {
        const char* device;
        int width, height;
        Vec2 level;
        float camera;
    };
    for (const Case& c : {Case{"phone", 1000, 2000, {1000, 1000}, 1110},   // the width decides
                          Case{"phone", 1000, 2000, {1000, 3000}, 2680},   // the height does, up to the deck
                          Case{"tablet", 1536, 2048, {1000, 1000}, 1010},  // its width is never asked
                          Case{"tablet", 2048, 1536, {1000, 1000}, 1010}}) {
        SCOPED_TRACE(std::string(c.device) + " " + std::to_string(c.level.y));
        tests::Player player({.Device = c.device});
        player.Resize(c.width, c.height);
        player.Frame();
        Node* level = Scene()->AddChild("Level");
        level->SetPosition({3, 4, 5});
        EXPECT_NEAR(CalculateSizeCommand(level).Execute(c.level), c.camera, 0.01f);
        // The level goes down by half its height, so 3000 gives y = -1500, and keeps its x and z.
        EXPECT_EQ(level->Position(), Vec3(3, -c.level.y / 2, 5));
    }
}

TEST(LevelSizingTest, APictureOfAnImpossibleSizeHoldsNothingUp) {
    tests::Player player;
    CalculateSizeCommand fit(Scene()->AddChild("Level"));
    EXPECT_GE(fit.Execute({1e9f, 1e9f}), 1e9f);
    // Nothing is expected of these two results; what counts is that the calls return.
    fit.Execute({std::numeric_limits<float>::infinity(), 1000});
    fit.Execute({1000, std::numeric_limits<float>::quiet_NaN()});
}

TEST(LevelSizingTest, AMinimisedWindowChangesNothing) {
    tests::Player player;
    CalculateSizeCommand fit(Scene()->AddChild("Level"));
    const float camera = fit.Execute({1000, 1000});
    player.Resize(0, 0);
    player.Frame();
    EXPECT_EQ(fit.Execute({1000, 1000}), camera);
}

TEST(LevelSizingTest, ParticlesAreFittedOnce) {
    tests::Player player;
    auto* particles = Scene()->AddChild()->Add<Particles>();
    particles->Gravity = 2.0f;
    particles->RateOverDistance = ParticleValue(4, 8);
    particles->NoiseStrength = 6.0f;
    ParticlesSizeFixer fixer;
    // Gravity is multiplied by 0.5 and the rate over distance divided by it, so 4 to 8 becomes 8
    // to 16. The second call must leave the numbers alone, or gravity would end at 0.5. The null
    // entry is skipped.
    fixer.Fix({nullptr, particles}, 0.5f);
    fixer.Fix({particles}, 0.5f);
    EXPECT_EQ(particles->Gravity, ParticleValue(1.0f));
    EXPECT_EQ(particles->RateOverDistance, ParticleValue(8, 16));
    EXPECT_EQ(particles->NoiseStrength, ParticleValue(6.0f));  // it moves with the level
    EXPECT_EQ(particles->Scaling, ParticleScaling::Hierarchy);
}

TEST(LevelSizingTest, TiedThingsKeepTheirPlaceInThePicture) {
    tests::Player player;
    Node* level = Scene()->AddChild("Level");
    level->SetScale(2);
    Node* lamp = level->AddChild("Lamp");
    lamp->SetPosition({10, 0, 0});
    auto* moth = level->AddChild("Moth")->Add<ParentConstraint>();
    moth->Sources = {lamp};
    moth->TranslationOffsets = {{4, 6, 1}};
    player.Frame();
    EXPECT_EQ(moth->GetNode()->Position(), Vec3(12, 3, 0.5f));

    // The corrector has to get the old scale before it changes. Growing from 2 to 4 doubles x and
    // y of the offset, so that 10 + 8 / 4 is still 12, while z stays 1. The second Correct finds
    // nothing left to do.
    LevelResizeCorrector corrector(level, level->WorldScale());
    level->SetScale(4);
    corrector.Correct();
    corrector.Correct();
    EXPECT_EQ(moth->TranslationOffsets[0], Vec3(8, 12, 1));
    player.Frame();
    EXPECT_EQ(moth->GetNode()->Position(), Vec3(12, 3, 0.25f));
}

}  // namespace
}  // namespace vellicor::game
