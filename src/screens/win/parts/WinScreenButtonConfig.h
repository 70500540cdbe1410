#pragma once

#include <string>

#include "engine/Math.h"
#include "engine/Object.h"

namespace vellicor::screens {

// What a press does. An action that leaves the screen calls `unsubscribe` first, which turns off all its input.
using WinScreenButtonAction = std::function<void(bool playAnimation, const Action& unsubscribe)>;

struct WinScreenButtonConfig {
    Color BackgroundColor, TextColor, ShadowColor;
    std::string TextLocKey;
    bool ShadowEnabled = false;
    WinScreenButtonAction Action = {};
    std::string AnalyticsActionName = {};
    bool IsDefaultCall = false;  // the back key does the same
    bool HasRewardedIcon = false;

    static WinScreenButtonConfig DefaultWhite() {
        return {White, {139 / 255.0f, 63 / 255.0f, 80 / 255.0f, 1}, {0, 0, 0, 217 / 255.0f}, "win_screen_next", true};
    }
    static WinScreenButtonConfig DefaultEmpty() { return {{0, 0, 0, 0}, White, {0, 0, 0, 0}, "gallery_screen_title"}; }
};

}  // namespace vellicor::screens
