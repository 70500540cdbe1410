/*
 * Plays a level in Arabic, where whole screens are mirrored, and checks that the piece, the
 * picture and a button's label still stand the right way round, both during play and on the win
 * screen.
 */
#include <gtest/gtest.h>

#include "engine/Scenes.h"
#include "game/board/GameField.h"
#include "game/pieces/DraggablePiece.h"
#include "tests/support/Game.h"
#include "tests/support/Puzzler.h"

namespace vellicor::start {
namespace {

using namespace app;

// Screens stand the other way round, but pictures, their pieces and words don't.
TEST(ArabicPlayTest, PicturesAndPiecesStandAsTheyAreDrawn) {
    tests::GamePlayer player({.Languages = {"ar"}});
    tests::Puzzler puzzler(player);
    // World scale includes all parents, so a node within a mirrored screen passes only if it is
    // mirrored back: -1 times -1 is 1.
    auto standsUpright = [](const Node* node) { return node->WorldScale().x > 0 && node->WorldScale().y > 0; };
    player.WaitForScreen("game_screen");
    player.WaitUntil(
        "a piece", [&] { return puzzler.FindPiece() != nullptr; }, 1200);
    EXPECT_TRUE(standsUpright(puzzler.FindPiece()->GetNode()));
    EXPECT_TRUE(standsUpright(App().GetScenes().Find<game::GameField>()->LevelTransform()));

    puzzler.PlayLevel();
    player.TapOnceStill("Place/Continue");
    player.WaitForScreen("win_screen");
    player.Seconds(1);
    EXPECT_TRUE(standsUpright(player.Find("Button/Label")));
    EXPECT_TRUE(standsUpright(App().GetScenes().Find<game::GameField>()->LevelTransform()));
}

}  // namespace
}  // namespace vellicor::start
