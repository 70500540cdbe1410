/*
 * Plays one level in Arabic and checks that neither the pieces nor the picture are mirrored. A
 * mirrored node has a negative world scale, so the test looks at the sign of both axes, first
 * during play and again on the win screen.
 */
#include <gtest/gtest.h>

#include "app/startup/ScreenManager.h"
#include "engine/Scenes.h"
#include "game/level/GameField.h"
#include "game/pieces/DraggablePiece.h"
#include "tests/support/Game.h"
#include "tests/support/Player.h"
#include "tests/support/Puzzler.h"

namespace vellicor::app {
namespace {

// Screens stand the other way round, but pictures, their pieces and words don't.
TEST(ArabicPlayTest, PicturesAndPiecesStandAsTheyAreDrawn) {
    tests::Player player({.Languages = {"ar"}, .Begin = tests::BeginGame});
    tests::Puzzler puzzler(player);
    auto waitForScreen = [&](const char* id) {
        player.WaitUntil(
            id, [id] { return ScreenManager::ActualScreenId() == id; }, 1200);
    };
    // World scale includes that of the parents, so a flip further up shows here too.
    auto standsUpright = [](const Node* node) { return node->WorldScale().x > 0 && node->WorldScale().y > 0; };
    waitForScreen("game_screen");
    // FindPiece gives null until a piece is there, and its result is dereferenced below.
    player.WaitUntil(
        "a piece", [&] { return puzzler.FindPiece() != nullptr; }, 1200);
    EXPECT_TRUE(standsUpright(puzzler.FindPiece()->GetNode()));
    EXPECT_TRUE(standsUpright(App().GetScenes().Find<game::GameField>()->LevelTransform()));

    puzzler.PlayLevel();
    player.WaitFor("Place/Continue", 1200);
    player.Seconds(1.5);
    player.Tap("Place/Continue");
    waitForScreen("win_screen");
    player.Seconds(1);
    EXPECT_TRUE(standsUpright(player.Find("Content/Title")));
    EXPECT_TRUE(standsUpright(App().GetScenes().Find<game::GameField>()->LevelTransform()));
}

}  // namespace
}  // namespace vellicor::app
