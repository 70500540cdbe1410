#pragma once

#include "engine/Component.h"
#include "engine/TextForms.h"

namespace vellicor::engine {

class Canvas;

// Scales the canvas on its node to the size that screens are designed for. The reference size is always fully visible,
// and any extra room on the screen is added along one axis. Each kind of device has a default reference.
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

    float ScaleFactor() const;  // returns device pixels per unit

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Apply();

    Vec2 _phone{375, 667}, _tallPhone{375, 812}, _tablet{768, 1024};  // held upright
    Vec2 _set;
};

}  // namespace vellicor::engine
