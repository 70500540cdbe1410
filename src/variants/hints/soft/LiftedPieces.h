#pragma once

#include <vector>

#include "engine/drawing/Drawable.h"

namespace vellicor::game {
class DraggablePiece;
}

namespace vellicor::variants {

// Draws pieces above the dimmed screen, and later where they were.
class LiftedPieces {
public:
    void Lift(game::DraggablePiece& piece);
    void Lower();
    bool Empty() const { return _lifted.empty(); }

private:
    struct Lifted {
        Ref<SortedDrawable> Renderer;
        int Order;  // before it was lifted
    };
    std::vector<Lifted> _lifted;
};

}  // namespace vellicor::variants
