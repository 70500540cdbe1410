#pragma once

#include <algorithm>

#include "core/screen/ScreenUtils.h"

namespace vellicor::app {

// The height of the bottom banner, in canvas units. On a phone it grows with the screen's width.
struct BannerHeightProvider {
    static constexpr float PhoneMinHeight = 50, TabletMinHeight = 90;
    static constexpr float Ratio = 6.4f;

    static bool IsAdaptive() { return !ScreenUtils::IsTablet(); }
    static float MinHeight() { return IsAdaptive() ? PhoneMinHeight : TabletMinHeight; }
    static float GetHeight(float screenWidth) {
        return IsAdaptive() ? std::max(MinHeight(), screenWidth / Ratio) : MinHeight();
    }
};

}  // namespace vellicor::app
