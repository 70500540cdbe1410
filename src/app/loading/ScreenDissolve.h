#pragma once

#include "engine/Component.h"
#include "engine/drawing/RawImage.h"
#include "engine/tween/Tween.h"

namespace vellicor::app {

// Lets one screen dissolve into the next, however suddenly they change: what was seen last stays over everything for a
// moment, and fades.
class ScreenDissolve : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ScreenDissolve, Component>();
        fields("picture", &ScreenDissolve::_picture);
        fields("seconds", &ScreenDissolve::_seconds);
    }

    void Play();  // before the change
    void End();

    void OnCreated() override;
    void OnDestroyed() override { End(); }

private:
    Ref<RawImage> _picture;
    float _seconds = 0.3f;
    std::shared_ptr<Tween> _fade;
};

}  // namespace vellicor::app
