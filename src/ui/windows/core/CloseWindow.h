#pragma once

#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::ui {

// Closes this very window, even if another one has opened over it. That one keeps its back key.
template <class Controller>
void CloseWindow(IWindowsManager& windows, Controller* window) {
    if (windows.GetTop() == window) {
        windows.Back();
    } else if (windows.IsOpened(window)) {
        Action escape = windows.OnEscape();
        windows.Close<Controller>(true);
        windows.SetOnEscape(std::move(escape));
    }
}

}  // namespace vellicor::ui
