#pragma once

#include "engine/Math.h"

namespace vellicor::game {

// Sizes and distances of the deck's cells, for the device as it is held now.
class IDeckLayoutProvider {
public:
    virtual ~IDeckLayoutProvider() = default;
    virtual float GetPadding() = 0;
    virtual float GetSpacingX() = 0;
    virtual float GetSpacingY() = 0;
    virtual float GetCellHorizontalSize() = 0;
    virtual float GetCellVerticalSize() = 0;
    virtual Vec2 GetCellSize() { return {GetCellHorizontalSize(), GetCellVerticalSize()}; }
};

}  // namespace vellicor::game
