/*
 * Plays a level through the window's input and looks at what becomes of the piece, the deck and
 * the saved data. Piece finds one that can be placed now, Carry pulls it out of the deck and takes
 * it near its place, and each test then ends the drag in its own way. A piece held by touch is
 * shown 1.5 units above the finger, so the finger's goals lie that much below the place; under a
 * mouse there is no such lift.
 */
#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Particles.h"
#include "engine/platform/Window.h"
#include "game/board/LevelPlay.h"
#include "game/deck/StandardDeck.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/model/MainModel.h"
#include "tests/support/BoardScene.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

using tests::BoardScene;

// A shipped level, played with a finger.
struct PlacingTest : ::testing::Test {
    // The level is asked for here, but its pieces aren't there at once, so SetUp waits for them.
    tests::Player player{{.Begin = [] { BoardScene::ShowShipped(1); }}};

    void SetUp() override {
        player.WaitUntil("the pieces are there", [] { return BoardScene::Current().IsReady(); });
    }
    DraggablePiece& Piece() {
        // Visible pieces may include some that can't be placed yet. If none can, the exception
        // fails the test instead of letting it go on with the wrong piece.
        for (const Ref<DraggablePiece>& piece : BoardScene::Current().GetDeck().GetVisiblePieces()) {
            if (piece->CanPlaceNow()) return *piece;
        }
        throw std::runtime_error("no piece can be placed");
    }
    static Vec2 Pixel(Vec3 world) { return Camera::Main()->WorldToScreen(world); }
    // Out of the deck, and carried to a distance from its place (in units of the world).
    void Carry(DraggablePiece& piece, Vec2 distance) {
        const Vec2 start = Pixel(piece.GetNode()->WorldPosition());
        player.Press(start);
        // Straight up first, to pull the piece out of the deck; only then does it travel to the
        // board.
        player.MoveTo(start + Vec2{0, 200});
        ASSERT_TRUE(piece.IsDragged());
        // For a distance of {0.3, 0} the finger ends 0.3 to the right of the place and 1.5 below
        // it.
        player.MoveTo(Pixel(piece.OriginalPiece()->Position() + Vec3(distance) - Vec3(0, 1.5f)), 15);
    }
};

TEST_F(PlacingTest, ThePieceFollowsInTheFrameOfTheTouch) {
    DraggablePiece& piece = Piece();
    Carry(piece, {1, 1});
    // Lets the piece catch up with the finger, so that the next move starts from rest.
    player.Seconds(0.5);
    const Vec3 before = piece.GetNode()->WorldPosition();
    // The finger jumps 0.6 to the right in a single step, and the piece must make 0.25 of it
    // within that same frame.
    player.MoveTo(Pixel(before + Vec3(0.6f, -1.5f)), 1);
    // 25 shares a second, of which a frame has a sixtieth.
    EXPECT_NEAR(piece.GetNode()->WorldPosition().x - before.x, 0.6f * 25 / 60, 0.01f);
}

TEST_F(PlacingTest, ItSnapsInAndIsSaved) {
    DraggablePiece& piece = Piece();
    const std::string id = piece.PieceId();
    Carry(piece, {0.3f, 0});
    // At 0.3 units from its place the piece is still too far away to snap in.
    EXPECT_TRUE(piece.IsDragged());
    player.MoveTo(Pixel(piece.OriginalPiece()->Position() - Vec3(0, 1.5f)), 5);
    // It is applied while the finger is still down; letting go comes later and isn't needed for
    // the match.
    EXPECT_EQ(piece.State, DraggablePieceState::Applied);
    EXPECT_LT(Distance(piece.GetNode()->WorldPosition(), piece.OriginalPiece()->Position()), 1e-5f);
    auto& level = *ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel->Data;
    EXPECT_THAT(level.IdsOfMatchedPieces(), testing::ElementsAre(id));
    player.Release();
    player.Seconds(0.8);
    EXPECT_FALSE(BoardScene::Current().GetLevel().LevelTransform()->GetAllInChildren<Particles>().empty());
    player.Seconds(1.8);
    // When the effects are over, the dragged piece is switched off and the place itself shows the
    // picture.
    EXPECT_FALSE(piece.GetNode()->Active());
    EXPECT_TRUE(piece.OriginalPiece()->GetNode()->Active());
}

// While the machine is busy, a whole drag may fall into one frame.
TEST_F(PlacingTest, ItSnapsInHoweverQuicklyItIsLetGo) {
    DraggablePiece& piece = Piece();
    player.Press(Pixel(piece.GetNode()->WorldPosition()));
    const Vec2 finger = Pixel(piece.OriginalPiece()->Position() - Vec3(0, 1.5f));
    // Posted straight into the window without a move before it, so the match has to be tried at
    // the point where the finger lifts.
    App().GetWindow().Post({.What = WindowEvent::Kind::TouchUp, .X = finger.x, .Y = finger.y});
    player.Frame();
    EXPECT_EQ(piece.State, DraggablePieceState::Applied);
    EXPECT_FALSE(BoardScene::Current().GetDeck().IsLocked());
}

TEST_F(PlacingTest, UnderAMouseItStaysWhereThePointerIs) {
    constexpr int Mouse = WindowEvent::MouseFinger;
    DraggablePiece& piece = Piece();
    const Vec2 start = Pixel(piece.GetNode()->WorldPosition()), place = Pixel(piece.OriginalPiece()->Position());
    player.Press(start, Mouse);
    player.MoveTo(start + Vec2{0, 200}, 10, Mouse);
    player.Seconds(0.5);
    // Within two pixels of the pointer, with no lift taken off.
    EXPECT_LT(Distance(Pixel(piece.GetNode()->WorldPosition()), start + Vec2{0, 200}), 2);
    player.MoveTo(place, 15, Mouse);
    EXPECT_EQ(piece.State, DraggablePieceState::Applied);
    player.Release(Mouse);
}

TEST_F(PlacingTest, ALostFocusPutsItBack) {
    DraggablePiece& piece = Piece();
    Carry(piece, {0.5f, 0});
    // No release is ever sent; losing the focus alone has to end the drag.
    player.SetFocus(false);
    player.Seconds(0.7);
    EXPECT_EQ(piece.State, DraggablePieceState::InDeck);
    EXPECT_EQ(piece.Renderer()->SortingOrder(), DraggablePiece::PieceOrderInDeck);
}

}  // namespace
}  // namespace vellicor::game
