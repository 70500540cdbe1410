/*
 * Brings in a level's background, from its active material to its passive one. If a provider of
 * start animations is registered, its current animation decides how; otherwise the background
 * plays its own reveal. PlayReveal and ShowInstantly first end a running sequence, and both arrive
 * at ShowPassive.
 */
#include "game/effects/BackAnimationFX.h"

#include "core/di/ProjectContext.h"
#include "engine/tween/Sequence.h"
#include "game/board/ShaderConstants.h"
#include "game/effects/LevelAnimations.h"

namespace vellicor::game {

namespace {
constexpr float RevealDuration = 6;
}

void BackAnimationFX::OnCreated() {
    _spriteRenderer = Get<SpriteRenderer>();
    _textureScale = GetNode()->GetOrAdd<TextureScale>();
    _colorStateEffect = Get<ColorStateEffect>();
}

void BackAnimationFX::OnStarted() {
    _spriteRenderer->SetSharedMaterial(GetActiveMaterial());
    _textureScale->UpdateScale();
    if (auto provider = ProjectContext::TryGetInstance<LevelStartFieldAnimationProvider>()) {
        provider->Current().ShowBackground(*this);
    } else {
        PlayReveal();
    }
}

void BackAnimationFX::PlayReveal() {
    SafeKill(_sequence);
    // The intensity is changed on the renderer's own material, because others may use the shared
    // one.
    std::shared_ptr<Material> material = _spriteRenderer->OwnMaterial();
    material->SetFloat(ShaderConstants::Intensity, 0);
    _sequence = Sequence::Make()
                    ->Append(Tween::MaterialTo(material, ShaderConstants::IntensityPropertyName, 1.0f, RevealDuration))
                    ->SetId(GetNode())
                    ->SetLink(GetNode())
                    ->OnComplete(this, &BackAnimationFX::ShowPassive);
}

void BackAnimationFX::ShowInstantly() {
    // Left running, the reveal would go on and call ShowPassive a second time.
    SafeKill(_sequence);
    ShowPassive();
}

void BackAnimationFX::ShowPassive() {
    _spriteRenderer->SetSharedMaterial(GetPassiveMaterial());
}

void BackAnimationFX::OnDestroyed() {
    SafeKill(_sequence);
}

}  // namespace vellicor::game
