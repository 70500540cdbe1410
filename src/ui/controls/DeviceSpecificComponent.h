/*
 * Applies device-dependent settings to a node's layout part, once on creation and again on each
 * OrientationChanged. The base class owns the subscription; a derived class fetches its target in
 * OnAwake and applies its Value in OnOrientationChanged. The orientation passed in isn't used by
 * the classes here, since the settings ask ScreenUtils themselves.
 */
#pragma once

#include "ui/controls/DeviceSpecificValue.h"
#include "ui/windows/core/JexoScreenOrientation.h"

namespace vellicor::ui {

class WindowsManager;

// Base of the components that lay their node out by the kind of device, at first and whenever the screen is turned.
class DeviceSpecificComponent : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<DeviceSpecificComponent, Component>(); }

    virtual void OnOrientationChanged(JexoScreenOrientation) {}

    void OnCreated() override;
    // An override has to call this one, or the handler stays subscribed.
    void OnDestroyed() override;

protected:
    // Called last in OnCreated, when the subscription stands. The place to fetch the target and
    // apply the first layout.
    virtual void OnAwake() {}
    // Runs before the subscription, so an override can choose another manager, or leave it null to
    // follow no turns.
    virtual void SetupWindowManager();

    Ref<WindowsManager> _manager;  // the application's; none where nothing turns
};

class DeviceSpecificLayoutElementComponent : public DeviceSpecificComponent {
public:
    static void Describe(auto& fields) {
        fields.template Class<DeviceSpecificLayoutElementComponent, DeviceSpecificComponent>();
        fields("value", &DeviceSpecificLayoutElementComponent::Value);
    }

    std::shared_ptr<DeviceSpecificLayoutElementSettings> Value;

    void OnOrientationChanged(JexoScreenOrientation) override {
        // Without settings the element keeps the layout it has.
        if (Value) Value->Apply(_layoutElement.Get());
    }

protected:
    void OnAwake() override;

private:
    // Set in OnAwake, so it is empty until the component has been created.
    Ref<LayoutElement> _layoutElement;
};

class DeviceSpecificLayoutGroupComponent : public DeviceSpecificComponent {
public:
    static void Describe(auto& fields) {
        fields.template Class<DeviceSpecificLayoutGroupComponent, DeviceSpecificComponent>();
        fields("value", &DeviceSpecificLayoutGroupComponent::Value);
    }

    std::shared_ptr<DeviceSpecificLayoutGroupSettings> Value;

    void OnOrientationChanged(JexoScreenOrientation) override {
        if (Value) Value->Apply(_group.Get());
    }

protected:
    void OnAwake() override;

private:
    // A LineLayout on the same node, which receives the chosen group settings.
    Ref<LineLayout> _group;
};

class DeviceSpecificRectTransformComponent : public DeviceSpecificComponent {
public:
    static void Describe(auto& fields) {
        fields.template Class<DeviceSpecificRectTransformComponent, DeviceSpecificComponent>();
        fields("value", &DeviceSpecificRectTransformComponent::Value);
    }

    // Shared settings: the asset holds no target of its own, so several components can use the
    // same one.
    std::shared_ptr<DeviceSpecificRectTransform> Value;

    void OnOrientationChanged(JexoScreenOrientation) override {
        if (Value) Value->Apply(_rect.Get());
    }

protected:
    void OnAwake() override;

private:
    Ref<Rectangle> _rect;
};

}  // namespace vellicor::ui
