#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "ui/windows/core/JexoScreenOrientation.h"

namespace vellicor::ui {

class ISafeArea {
public:
    virtual ~ISafeArea() = default;
    Event<> Applied;  // after each application
    virtual bool IsApplied() const = 0;
    virtual void Apply() = 0;
};

// Fits a layout to the part of the screen that no notch, rounded corner or system bar covers.
class SafeAreaBase : public Component, public ISafeArea {
public:
    static void Describe(auto& fields) { fields.template Class<SafeAreaBase, Component>(); }

    virtual void ApplyForce() { Apply(); }  // with a fresh measurement of the screen
    virtual void OnRotate(JexoScreenOrientation newOrientation) = 0;
};

}  // namespace vellicor::ui
