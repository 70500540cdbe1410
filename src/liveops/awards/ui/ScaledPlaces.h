#pragma once

#include <map>

#include "engine/Rectangle.h"

namespace vellicor::awards {

// Scales the positions and sizes of rectangles from what they were at the first call, so that factors never add up.
class ScaledPlaces {
public:
    void ApplyScale(Rectangle& rectangle, float factor) {
        const auto& [position, size] =
            _originals.try_emplace(&rectangle, rectangle.AnchoredPosition(), rectangle.SizeDelta()).first->second;
        rectangle.SetAnchoredPosition(position * factor);
        rectangle.SetSizeDelta(size * factor);
    }

private:
    std::map<const Rectangle*, std::pair<Vec2, Vec2>> _originals;
};

}  // namespace vellicor::awards
