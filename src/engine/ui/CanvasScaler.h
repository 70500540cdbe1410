#pragma once

#include "engine/Component.h"
#include "engine/TextForms.h"

namespace vellicor::engine {

class Canvas;

// Gives the canvas on its node the size that screens are designed for: the reference is always seen whole, and what the
// screen has beyond its shape is added on one axis. There is a reference for each kind of device, until one is set.
class CanvasScaler : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<CanvasScaler, Component>();
        fields("phone", &CanvasScaler::_phone);
        fields("tallPhone", &CanvasScaler::_tallPhone);
        fields("tablet", &CanvasScaler::_tablet);
    }

    // Width and height in the canvas's units.
    Vec2 ReferenceResolution() const;
    void SetReferenceResolution(Vec2 size);
    void UseDeviceReference();  // takes back the one set

    float ScaleFactor() const;  // device pixels a unit

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Apply();

    Vec2 _phone{375, 667}, _tallPhone{375, 812}, _tablet{768, 1024};  // held upright
    Vec2 _set;
};

}  // namespace vellicor::engine
