#pragma once

#include <string>

#include "engine/Object.h"

namespace vellicor::levels {
class LevelModel;
}
namespace vellicor::ui {
class IWindowsManager;
}

namespace vellicor::economy {

// What the window before a level is opened with.
struct FocusModeOpenGameWindowSettings {
    std::string Placeholder;  // the screen beneath
    std::shared_ptr<levels::LevelModel> LevelModel;
    int FocusPassCount = 0;
    std::string Title;    // Arabic is shaped already, since events hand their titles over so
    Action OnPlayClick;   // goes on opening the level
    Action OnCloseClick;  // the level will not open
    bool ShowTutorial = false;
};

// What the announcement of focus mode is opened with.
struct FocusModeUnlockedSettings {
    std::string Placeholder;
    Action OnTryClick, OnClaimClick;
    Action OnClose;  // after the window has hidden
};

// These return false if the bundle lacks the window.
bool OpenFocusWindow(ui::IWindowsManager& windowsManager, FocusModeOpenGameWindowSettings settings);
bool OpenFocusWindow(ui::IWindowsManager& windowsManager, FocusModeUnlockedSettings settings);

}  // namespace vellicor::economy
