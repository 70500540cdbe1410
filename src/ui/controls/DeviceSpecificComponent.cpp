/*
 * Ties a component to the window manager's orientation event for as long as it lives, and applies
 * the first layout when it is created.
 */
#include "ui/controls/DeviceSpecificComponent.h"

#include "core/di/ProjectContext.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::ui {

void DeviceSpecificComponent::OnCreated() {
    // The manager has to be found before the subscription below can use it.
    SetupWindowManager();
    if (_manager) _manager->OrientationChanged.Add(this, &DeviceSpecificComponent::OnOrientationChanged);
    OnAwake();
}

void DeviceSpecificComponent::SetupWindowManager() {
    _manager = ProjectContext::IsProjectContext() ? ProjectContext::GetInstance<WindowsManager>() : nullptr;
}

void DeviceSpecificComponent::OnDestroyed() {
    if (_manager) _manager->OrientationChanged.Remove(this, &DeviceSpecificComponent::OnOrientationChanged);
}

void DeviceSpecificLayoutElementComponent::OnAwake() {
    // The target is fetched first because the handler applies the settings to it. The empty
    // orientation does no harm: the handler ignores its argument.
    _layoutElement = Get<LayoutElement>();
    OnOrientationChanged({});
}

void DeviceSpecificLayoutGroupComponent::OnAwake() {
    _group = Get<LineLayout>();
    OnOrientationChanged({});
}

void DeviceSpecificRectTransformComponent::OnAwake() {
    _rect = GetRectangle();
    OnOrientationChanged({});
}

}  // namespace vellicor::ui
