/*
 * Ties a scene's windows to the device. InitContainer fetches the shared services, sets up the
 * scene's WindowsManager and subscribes to its events; from then on, opening or closing a window
 * updates the active screen, and OnUpdate hands on the back key. Before the scene unloads, the
 * windows are closed and the manager is unloaded.
 */
#include "start/BaseSceneContext.h"

#include "app/device/StatusBarWrapper.h"
#include "app/loading/LoadingWindow.h"
#include "app/navigation/BackKey.h"
#include "app/navigation/SceneHelper.h"
#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "engine/input/Input.h"
#include "platform/utils/JexoUtils.h"

namespace vellicor::start {

using namespace app;

void BaseSceneContext::InitContainer() {
    // The window handlers use these services without checking them, so they are fetched before the
    // handlers are subscribed.
    _jexoUtils = ProjectContext::GetInstance<platform::JexoUtils>();
    _loadingWindow = ProjectContext::GetInstance<app::LoadingWindow>();
    _statusBarWrapper = ProjectContext::GetInstance<StatusBarWrapper>();
    _windowsManager->Initialize(ProjectContext::GetInstance<ILocalizationListener>().Get());
    _windowsManager->OpenWindow.Add(this, &BaseSceneContext::OnWindowOpened);
    _windowsManager->WindowClosed.Add(this, &BaseSceneContext::OnWindowClosed);
    Bind<ui::WindowsManager>(_windowsManager.Get());
    SceneHelper::BeforeSceneUnloaded().Add(this, &BaseSceneContext::OnBeforeSceneUnloaded);
}

void BaseSceneContext::OnWindowOpened(ui::IWindowController* controller) {
    if (!controller) return;
    _jexoUtils->SetActiveScreenToModule(controller->ScreenId(), true);
    ScreenManager::SetActualScreenId(controller->ScreenId());
    // A window without a status bar of its own leaves the last style in place.
    if (controller->IsStatusBar()) _statusBarWrapper->Set(true, controller->StatusBar());
}

// A window that closes by itself, as that of an event which has ended does, uncovers another without opening it.
void BaseSceneContext::OnWindowClosed(ui::IWindowController*) {
    // The comparison with the actual screen id skips the report when the window on top is the one
    // already announced.
    ui::IWindowController* top = _windowsManager->GetTop();
    if (top && top->ScreenId() != ScreenManager::ActualScreenId()) OnWindowOpened(top);
}

// While escape is active, a visible loading window takes the key ahead of the scene's windows. The
// general OnEscape action runs at each press, whether or not escape is active.
void BaseSceneContext::OnUpdate() {
    if (!App().GetInput().BackWentDown()) return;
    if (BackKey::IsEscapeActive()) {
        if (_loadingWindow->IsShow()) {
            _loadingWindow->Back();
        } else {
            Action escape = _windowsManager->OnEscape();  // it may set another
            Call(escape);
        }
    }
    BackKey::OnEscape()();
}

void BaseSceneContext::OnBeforeSceneUnloaded() {
    OnUnload();
    SceneHelper::BeforeSceneUnloaded().Remove(this, &BaseSceneContext::OnBeforeSceneUnloaded);
}

void BaseSceneContext::OnUnload() {
    _windowsManager->CloseAll();
    _windowsManager->Unload();
}

}  // namespace vellicor::start
