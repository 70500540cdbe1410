/*
 * Ties one scene's windows to the services of the whole project. InitContainer fetches those
 * services and subscribes to window openings, after which an opened window sets the active screen
 * and, if it wants one, the status bar. OnUpdate sends a press of the back key to the loading
 * window if that is shown, otherwise to the scene's windows. Before the scene unloads, its windows
 * are closed and unloaded.
 */
#include "app/startup/BaseSceneContext.h"

#include "app/startup/SceneHelper.h"
#include "app/startup/ScreenManager.h"
#include "app/startup/StatusBarWrapper.h"
#include "core/di/ProjectContext.h"
#include "engine/input/Input.h"
#include "engine/tween/Tween.h"
#include "platform/utils/JexoUtils.h"
#include "screens/common/LoadingWindow.h"

namespace vellicor::app {

namespace {

// Kept with the application and not in a scene, so a block outlasts a change of scene.
struct Escape {
    bool IsActive = true;
    Event<> Pressed;
};

}  // namespace

bool BaseSceneContext::IsEscapeActive() {
    return App().Shared<Escape>().IsActive;
}

void BaseSceneContext::SetIsEscapeActive(bool isActive) {
    App().Shared<Escape>().IsActive = isActive;
}

Event<>& BaseSceneContext::OnEscape() {
    return App().Shared<Escape>().Pressed;
}

void BaseSceneContext::BlockEscapeOnTime(float delay) {
    SetIsEscapeActive(false);
    // Unscaled, so a paused or slowed game doesn't lengthen the block.
    Tween::Call(delay, [] { SetIsEscapeActive(true); })->SetUnscaled();
}

void BaseSceneContext::InitContainer() {
    _jexoUtils = ProjectContext::GetInstance<platform::JexoUtils>();
    _loadingWindow = ProjectContext::GetInstance<screens::LoadingWindow>();
    _statusBarWrapper = ProjectContext::GetInstance<StatusBarWrapper>();
    _windowsManager->Initialize(ProjectContext::GetInstance<ILocalizationListener>().Get());
    _windowsManager->OpenWindow.Add(this, &BaseSceneContext::OnWindowOpened);
    Bind<ui::WindowsManager>(_windowsManager.Get());
    SceneHelper::BeforeSceneUnloaded().Add(this, &BaseSceneContext::OnBeforeSceneUnloaded);
}

void BaseSceneContext::OnWindowOpened(ui::IWindowController* controller) {
    if (!controller) return;
    _jexoUtils->SetActiveScreenToModule(controller->ScreenId(), true);
    ScreenManager::SetActualScreenId(controller->ScreenId());
    if (controller->IsStatusBar()) _statusBarWrapper->Set(true, controller->StatusBar());
}

void BaseSceneContext::OnUpdate() {
    if (!App().GetInput().BackWentDown()) return;
    if (IsEscapeActive()) {
        if (_loadingWindow->IsShow()) {
            _loadingWindow->Back();
        } else {
            ui::Action escape = _windowsManager->OnEscape();  // it may set another
            ui::Call(escape);
        }
    }
    // Raised after the window's own action, and also while the key is blocked.
    OnEscape()();
}

void BaseSceneContext::OnBeforeSceneUnloaded() {
    OnUnload();
    // SceneHelper's event isn't tied to this scene, so a handler left in it would be called at the
    // next unload too.
    SceneHelper::BeforeSceneUnloaded().Remove(this, &BaseSceneContext::OnBeforeSceneUnloaded);
}

void BaseSceneContext::OnUnload() {
    _windowsManager->CloseAll();
    _windowsManager->Unload();
}

}  // namespace vellicor::app
