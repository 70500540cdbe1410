/*
 * Defines a step that drops a puzzle piece where it doesn't belong, so that a tour can show what
 * the game does then. It waits for a piece in the deck, then drags it with a finger to the left
 * part of the board.
 */
#include <algorithm>

#include "engine/Scenes.h"
#include "game/pieces/DraggablePiece.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

void MisplacePiece(Tour& tour, StepValue) {
    Vec2 finger;
    // The condition also stores the place of the piece it looks at. any_of stops at the first that
    // fits, so finger is that piece's place when the wait ends.
    tour.Expect("a piece in reach", [&] {
        return std::ranges::any_of(App().GetScenes().FindAll<game::DraggablePiece>(), [&](game::DraggablePiece* piece) {
            finger = tour.Place(piece->GetNode());
            // A piece that the deck is still scrolling or that lies off the screen can't be picked
            // up reliably.
            return piece->State == game::DraggablePieceState::InDeck && !piece->IsMovedInScroll() &&
                   Area::Of({}, tour.ScreenSize()).Contains(finger);
        });
    });
    const Area board = tour.Bounds(tour.Find("Column/Board"));
    tour.Press(finger);
    tour.MoveTo({finger.x, finger.y + 0.12f * tour.ScreenSize().y});
    // For a board of 400 by 500 with its lower left corner at (30, 300), the piece is dropped at
    // (78, 500).
    tour.MoveTo(board.Min() + board.Size() * Vec2{0.12f, 0.4f}, 20);
    tour.Release();
}

const Steps AnimationSteps("Animations of the game screen",
                           {{"misplace", "drops a piece near the board's left edge, where it doesn't belong",
                             MisplacePiece}});

}  // namespace
}  // namespace vellicor::tests
