#pragma once

#include <cstdint>

namespace vellicor::ui {

// How the screen is held, or for which ways of holding it something is made.
enum class JexoScreenOrientation : int32_t { Nothing = 0, Portrait = 1, Landscape = 2, Everything = 3 };

constexpr bool SharesBit(JexoScreenOrientation a, JexoScreenOrientation b) {
    return (static_cast<int32_t>(a) & static_cast<int32_t>(b)) != 0;
}

}  // namespace vellicor::ui
