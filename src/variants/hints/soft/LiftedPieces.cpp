/*
 * Raises the sorting orders of a piece's renderers by a fixed step and remembers the old ones for
 * Lower. Lower skips renderers that are gone or whose order was changed meanwhile.
 */
#include "variants/hints/soft/LiftedPieces.h"

#include <algorithm>

#include "game/pieces/DraggablePiece.h"

namespace vellicor::variants {

namespace {
constexpr int LiftedBy = 1001;
}

void LiftedPieces::Lift(game::DraggablePiece& piece) {
    for (SortedDrawable* renderer : piece.GetNode()->GetAllInChildren<SortedDrawable>(true)) {
        const int order = renderer->SortingOrder();
        const auto known = std::ranges::find(_lifted, Ref(renderer), &Lifted::Renderer);
        if (known != _lifted.end()) {
            // An order of 5 becomes 1006; a second Lift finds 1006 and leaves it, where adding
            // again would give 2007.
            if (order == known->Order + LiftedBy) continue;
            _lifted.erase(known);  // the board has given it another order since
        }
        _lifted.push_back({renderer, order});
        renderer->SetSortingOrder(order + LiftedBy);
    }
}

void LiftedPieces::Lower() {
    for (const auto& [renderer, order] : std::exchange(_lifted, {})) {
        if (renderer && renderer->SortingOrder() == order + LiftedBy) renderer->SetSortingOrder(order);
    }
}

}  // namespace vellicor::variants
