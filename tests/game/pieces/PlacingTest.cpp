#include "tests/game/pieces/LevelOnBoard.h"

namespace vellicor::game {
namespace {

struct PlacingTest : LevelOnBoard {};

TEST_F(PlacingTest, APieceIsTakenCarriedAndPlaced) {
    Open(1);
    FillDeck(3);
    Show("deck");
    auto group = play->GetLevelData()->Groups()->CurrentLevelGroup();
    DraggablePiece& piece = *group->DraggablePieces[0];
    const Vec2 place = piece.OriginalPiece()->Position().XY();
    const Vec2 offset{0, 5 * 0.3f};
    piece.OnDragStarted(MaskInteraction::None);
    for (int i = 0; i < 40; ++i) {
        piece.OnDragMoved(place - offset + Vec2{0.5f, -0.6f}, true);
        player.Frame();
    }
    EXPECT_TRUE(piece.IsDragged());
    Show("in hand");
    const size_t before = group->DraggablePieces.size();
    piece.OnDragMoved(place - offset, true);
    EXPECT_EQ(piece.State, DraggablePieceState::Applied);
    EXPECT_EQ(group->DraggablePieces.size(), before - 1);
    EXPECT_EQ(mainModel->CurrentLevelModel->Data->IdsOfMatchedPieces().size(), 1u);
    for (int step = 1; step <= 6; ++step) {
        player.Seconds(0.2);
        Show("match " + std::to_string(step));
    }
    player.Seconds(1.5);
    Show("in place");
    EXPECT_FALSE(piece.GetNode()->Active());
    EXPECT_TRUE(piece.OriginalPiece()->GetNode()->Active());
}

}  // namespace
}  // namespace vellicor::game
