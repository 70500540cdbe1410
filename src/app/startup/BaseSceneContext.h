#pragma once

#include "core/di/MonoContextBase.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::platform {
class JexoUtils;
}
namespace vellicor::screens {
class LoadingWindow;
}

namespace vellicor::app {

class StatusBarWrapper;

// The services of one scene. Whoever asks for the WindowsManager gets that of the scene on stage; the shown window's
// screen id and status bar are passed on to the device, and its back key to the window.
class BaseSceneContext : public SceneContext {
public:
    static void Describe(auto& fields) {
        fields.template Class<BaseSceneContext, SceneContext>();
        fields("windowsManager", &BaseSceneContext::_windowsManager);
    }

    // Off, the back key reaches no window. It holds for all scenes.
    static bool IsEscapeActive();
    static void SetIsEscapeActive(bool isActive);
    static void BlockEscapeOnTime(float delay);  // off for so many real seconds
    static Event<>& OnEscape();                  // every press of the back key

    void InitContainer() override;
    virtual void OnUnload();
    void OnUpdate() override;

protected:
    Ref<ui::WindowsManager> WindowsManager() const { return _windowsManager; }
    Ref<platform::JexoUtils> _jexoUtils;
    Ref<screens::LoadingWindow> _loadingWindow;
    Ref<StatusBarWrapper> _statusBarWrapper;

private:
    void OnWindowOpened(ui::IWindowController* controller);
    void OnBeforeSceneUnloaded();

    Ref<ui::WindowsManager> _windowsManager;
};

}  // namespace vellicor::app
