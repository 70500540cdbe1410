/*
 * Runs the fade as a single tween on the material's colour; once it is stopped, pausing and
 * unpausing do nothing.
 */
#include "ui/effects/RendererMaterialFader.h"

namespace vellicor::ui {

void RendererMaterialFader::RestartFadeAnimation() {
    // Ends the earlier tween first, so that two never write the same colour.
    StopFadeAnimation();
    if (!_renderer) _renderer = Get<Drawable>();
    const std::shared_ptr<Material>& material = _renderer->OwnMaterial();
    // An earlier fade may have left the alpha below 1.
    Color opaque = material->GetColor("_Color").WithAlpha(1);
    material->SetColor("_Color", opaque);
    _fadeTween = Tween::MaterialTo(material, "_Color", opaque.WithAlpha(0), _fadeTime);
    _fadeTween->SetDelay(_waitBeforeFadeTime)->SetLink(this);
}

void RendererMaterialFader::PauseFadeAnimation() {
    if (_fadeTween && _fadeTween->IsPlaying()) _fadeTween->Pause();
}

void RendererMaterialFader::UnPauseFadeAnimation() {
    if (_fadeTween && _fadeTween->IsActive()) _fadeTween->Play();
}

}  // namespace vellicor::ui
