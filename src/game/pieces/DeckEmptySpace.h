#pragma once

#include "engine/Math.h"

namespace vellicor::game {

// A gap that is held open in the deck.
struct DeckEmptySpace {
    int Index = 0;                // of the cell that it takes
    Vec2 LocalPositionInContent;  // the point that opened it
    int ScrollIndex = 0;          // the row

    bool operator==(const DeckEmptySpace&) const = default;
};

}  // namespace vellicor::game
