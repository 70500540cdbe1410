#pragma once

#include <cstdint>

namespace vellicor::ui {

// The orientation of the screen, or the orientations that a view supports.
enum class JexoScreenOrientation : int32_t { Nothing = 0, Portrait = 1, Landscape = 2, Everything = 3 };

constexpr bool SharesBit(JexoScreenOrientation a, JexoScreenOrientation b) {
    return (static_cast<int32_t>(a) & static_cast<int32_t>(b)) != 0;
}

}  // namespace vellicor::ui
