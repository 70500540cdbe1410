#pragma once

#include <optional>

#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::ui {
class WindowsManager;
}  // namespace vellicor::ui

namespace vellicor::app {

class LoadingWindowViewController;
class ScreenDissolve;

// The story of a level, shown while it loads.
struct LoadingTextData {
    std::string Title, Description;
};

struct LoadingWindowSettings {
    bool IsNeedBackButton = false;
    Action OnBack;
    Action OnReady;  // once there is nothing more to show: the loading may begin
    std::optional<LoadingTextData> TextData;
};

// The full-screen window that stands while the game changes scenes or loads a level; bound in the application's
// container.
class LoadingWindow : public Object {
public:
    // With a dissolve the window doesn't come and go suddenly.
    void Init(ui::WindowsManager* windowsManager, ScreenDissolve* dissolve = nullptr);

    Event<> OnShow;
    Event<> OnHide;

    bool IsShow() const;
    // While it is open, a further call plays its texts and leaves the back button as it is.
    void Show(bool showBackButton = false, Action onReady = {}, std::optional<LoadingTextData> textData = {});
    void Hide();
    void Back();  // as the back button, if there is one
    void Fade(float fromAlpha, float toAlpha, float duration, Action endCallback);

private:
    LoadingWindowViewController* Controller() const;

    void Dissolve();

    Ref<ui::WindowsManager> _windowsManager;
    Ref<ScreenDissolve> _dissolve;
};

}  // namespace vellicor::app
