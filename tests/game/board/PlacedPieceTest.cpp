/*
 * Kills the game right after the first save that a matched piece causes, and expects the piece to
 * be there when the game runs again.
 */
#include <gtest/gtest.h>

#include "core/di/ProjectContext.h"
#include "game/board/LevelPlay.h"
#include "game/window/GameWindowController.h"
#include "levels/model/MainModel.h"
#include "tests/support/Game.h"
#include "tests/support/Kill.h"
#include "tests/support/Puzzler.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::game {
namespace {

// Before any feature saves what it has counted.
TEST(PlacedPieceTest, IsTheFirstThingOnTheDisk) {
    tests::GamePlayer player;  // a new player begins in the first picture
    const auto waitForPieces = [&] {
        player.WaitForScreen("game_screen");
        player.WaitUntil("a piece", [&] { return tests::Puzzler(player).FindPiece() != nullptr; });
    };
    waitForPieces();
    // Saves are counted from here, after the game has started and shows a piece, so that the first
    // one belongs to the match.
    ASSERT_TRUE(tests::KillAfterSaves(player, 1, [&] {
        auto* window = dynamic_cast<GameWindowController*>(ProjectContext::GetInstance<ui::WindowsManager>()->GetTop());
        window->GetLevel().MatchPiece(*tests::Puzzler(player).FindPiece());
    }));
    waitForPieces();
    const auto level = ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel;
    EXPECT_EQ(level->Data->IdsOfMatchedPieces().size(), 1u);
}

}  // namespace
}  // namespace vellicor::game
