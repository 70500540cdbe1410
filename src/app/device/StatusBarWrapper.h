#pragma once

#include "platform/utils/IJexoUtils.h"

namespace vellicor::app {

using platform::StatusBarStyle;

// The system's status bar, as the game shows and colours it.
class StatusBarWrapper : public Object {
public:
    void Init(platform::IJexoUtils* utils) { _utils = utils; }

    void Set(StatusBarStyle style) { _utils->SetStatusBar(style); }
    void Set(bool isActive) { isActive ? _utils->ShowStatusBar() : _utils->HideStatusBar(); }
    // A bar that is hidden keeps its style.
    void Set(bool isActive, StatusBarStyle style) {
        if (isActive) Set(style);
        Set(isActive);
    }

private:
    Ref<platform::IJexoUtils> _utils;
};

}  // namespace vellicor::app
