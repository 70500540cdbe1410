/*
 * Tweens the alpha value of a frame's own material, one fade at a time.
 */
#include "game/window/GameBorderMaterialChanger.h"

#include "engine/tween/Tween.h"

namespace vellicor::game {

namespace {
const PropertyName Alpha("_Alpha");
}

void GameBorderMaterialChanger::ChangeAlpha(float targetAlpha, float duration) {
    // The old fade must stop first, or both would write the same value. The new one starts from
    // what the material shows now, so an interrupted fade goes on without a jump.
    SafeKill(_alphaTween);
    const float start = _renderer->OwnMaterial()->GetFloat(Alpha);
    _alphaTween = Tween::Value(start, targetAlpha, duration, WhileAlive(this, &GameBorderMaterialChanger::SetAlpha));
    _alphaTween->SetEase(_ease)->OnComplete(this, [this] { _alphaTween = nullptr; });
}

void GameBorderMaterialChanger::SetAlpha(float alpha) {
    _renderer->OwnMaterial()->SetFloat(Alpha, alpha);
}

void GameBorderMaterialChanger::OnDestroyed() {
    SafeKill(_alphaTween);
}

}  // namespace vellicor::game
