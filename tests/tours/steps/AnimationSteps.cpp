#include "game/pieces/DraggablePiece.h"
#include "tests/support/Puzzler.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

void MisplacePiece(Tour& tour, StepValue) {
    tour.Expect("a piece in reach", [&] { return Puzzler(tour).FindPiece() != nullptr; });
    const Vec2 finger = tour.Place(Puzzler(tour).FindPiece()->GetNode());
    const Area board = tour.Bounds(tour.Find("Column/Board"));
    tour.Press(finger);
    tour.MoveTo({finger.x, finger.y + 0.12f * tour.ScreenSize().y});
    tour.MoveTo(board.Min() + board.Size() * Vec2{0.12f, 0.4f}, 20);
    tour.Release();
}

const Steps AnimationSteps("Animations of the game screen",
                           {{"misplace", "drops a piece near the board's left edge, where it doesn't belong", MisplacePiece}});

}  // namespace
}  // namespace vellicor::tests
