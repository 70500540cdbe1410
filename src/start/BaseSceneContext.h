#pragma once

#include "core/di/MonoContextBase.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::app {
class StatusBarWrapper;
}
namespace vellicor::platform {
class JexoUtils;
}
namespace vellicor::app {
class LoadingWindow;
}  // namespace vellicor::app

namespace vellicor::start {

// The services of one scene. Whoever asks for the WindowsManager gets that of the scene on stage; the shown window's
// screen id and status bar are passed on to the device, and its back key to the window.
class BaseSceneContext : public SceneContext {
public:
    static void Describe(auto& fields) {
        fields.template Class<BaseSceneContext, SceneContext>();
        fields("windowsManager", &BaseSceneContext::_windowsManager);
    }

    void InitContainer() override;
    virtual void OnUnload();
    void OnUpdate() override;

protected:
    Ref<ui::WindowsManager> WindowsManager() const { return _windowsManager; }
    Ref<platform::JexoUtils> _jexoUtils;
    Ref<app::LoadingWindow> _loadingWindow;
    Ref<app::StatusBarWrapper> _statusBarWrapper;

private:
    void OnWindowOpened(ui::IWindowController* controller);
    void OnWindowClosed(ui::IWindowController* controller);
    void OnBeforeSceneUnloaded();

    Ref<ui::WindowsManager> _windowsManager;
};

}  // namespace vellicor::start
