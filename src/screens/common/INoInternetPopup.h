#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/Object.h"

namespace vellicor::screens {

enum class NoInternetPopupType : int32_t { General = 0, DC = 1 };

struct NoInternetPopupConfig {
    NoInternetPopupType PopupType = NoInternetPopupType::General;
    std::string Placement;  // the screen that it covers
    std::function<void()> OnOkClick;
    std::string ScreenIdOverride;  // its own name in reports, if it isn't the usual one
};

// Tells the player that something needs a connection. Without it the player has agreed at once.
class INoInternetPopup : public Object {
public:
    virtual void Open(const NoInternetPopupConfig& config) {
        if (config.OnOkClick) config.OnOkClick();
    }
};

}  // namespace vellicor::screens
