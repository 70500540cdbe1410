#pragma once

#include <any>

#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::ui {
class ToastController;
}  // namespace vellicor::ui

namespace vellicor::app {

// The window of the awards, as ScreenManager needs it. Without awards there is none.
class IAwardsScreen : public Object {
public:
    virtual bool IsOnTop(const ui::IWindowsManager& windows) { return false; }
    // Opens it as a popup with a close button and no closing transition. Returns false if there is nothing to open.
    virtual bool Open(ui::IWindowsManager& windows, ui::IWindowsManager::Transition transition) { return false; }
    // Closes it and reopens the previous window.
    virtual void Close(ui::IWindowsManager& windows) {}
    // Returns what the awards' page inside the profile window is initialised with.
    virtual std::any ContentData(ui::ToastController* toast) { return {}; }
};

}  // namespace vellicor::app
