#pragma once

#include "engine/drawing/Drawable.h"
#include "engine/tween/Tween.h"

namespace vellicor::ui {

// Fades a drawable out through its material, some time after it is enabled.
class RendererMaterialFader : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<RendererMaterialFader, Component>();
        fields("renderer", &RendererMaterialFader::_renderer);
        fields("waitBeforeFadeTime", &RendererMaterialFader::_waitBeforeFadeTime);
        fields("fadeTime", &RendererMaterialFader::_fadeTime);
    }

    void RestartFadeAnimation();
    void PauseFadeAnimation();
    void UnPauseFadeAnimation();
    void StopFadeAnimation() { SafeKill(std::exchange(_fadeTween, nullptr)); }

    void OnEnabled() override { RestartFadeAnimation(); }
    void OnDisabled() override { StopFadeAnimation(); }

private:
    Ref<Drawable> _renderer;  // the node's own by default
    float _waitBeforeFadeTime = 4.5f, _fadeTime = 1;
    std::shared_ptr<Tween> _fadeTween;
};

}  // namespace vellicor::ui
