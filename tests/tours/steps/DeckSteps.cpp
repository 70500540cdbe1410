/*
 * Defines steps that move pieces between deck and board. The touches themselves are left to
 * Puzzler, which plays through the tour; the code here chooses the piece and the place, and throws
 * when the wanted situation does not come about.
 */
#include <algorithm>

#include "engine/Scenes.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/GameWindowView.h"
#include "tests/support/Puzzler.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {

namespace {

void HoverOverDeck(Tour& tour, StepValue) {
    Puzzler puzzler(tour);
    // Takes the first visible piece, so the deck must show at least one.
    puzzler.PickUp(*Puzzler::Deck().GetVisiblePieces().at(0));
    const Area deck = tour.Bounds(Puzzler::Deck().GetNode());
    // Aims a fifth of the deck's height away from its centre: for a deck 200 high, 40. The piece
    // is not let go here, so it is still held when the step ends.
    tour.MoveTo(deck.Center() - Vec2{0, deck.height / 5}, 20);
    tour.Seconds(1);
}

void PlaceEarlyPiece(Tour& tour, StepValue) {
    const auto& stages = App().GetScenes().FindAll<game::GameWindowView>().at(0)->Level()->GetLevelData()->Groups();
    const game::DraggablePieces pieces = stages->GetAllDraggablePieces();
    // Finds a piece that could be placed now although its group is not the current one; a piece of
    // the current group would not be early.
    const auto early = std::ranges::find_if(pieces, [&](const Ref<game::DraggablePiece>& piece) {
        return piece->CanPlaceNow() && stages->GroupOf(*piece) != stages->CurrentLevelGroup();
    });
    if (early == pieces.end()) throw std::runtime_error("no piece fits before its stage");
    Puzzler puzzler(tour);
    puzzler.BringIntoReach(**early);
    // A piece that doesn't snap in fails the tour here, not in some later step.
    if (!puzzler.TryPlace(**early)) throw std::runtime_error("the piece didn't snap in");
}

const Steps DeckSteps(
    "The deck",
    {
        {"swipe-deck=LENGTHS", "scrolls the deck by so many of its lengths, towards its end",
         [](Tour& tour, StepValue lengths) { Puzzler(tour).SwipeDeck(static_cast<float>(NumberOf(lengths))); }},
        {"drop-on-board", "drops a piece of a later stage on the board, from any deck",
         [](Tour& tour, StepValue) { Puzzler(tour).Misplace(); }},
        {"hover", "takes a piece out and holds it over the middle of the deck, until `release`", HoverOverDeck},
        {"early-piece", "places a piece before its stage", PlaceEarlyPiece},
    });

}  // namespace

}  // namespace vellicor::tests
