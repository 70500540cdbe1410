/*
 * Gives a sprite the colour and blend mode that belong to a level's stage. Initialize puts the
 * starting look in place at once, TryApply fades to the look of a later stage, and FinishState
 * returns the sprite to plain white. All of them go through ApplyBlendMode, which picks one of two
 * materials. SetMaterials has to come before TryApply, which refuses to work without both.
 */
#include "game/effects/StateEffects.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/Log.h"
#include "engine/tween/Tween.h"
#include "game/board/ShaderConstants.h"

namespace vellicor::game {

void ColorStateEffect::Initialize(int currentStage) {
    if (!_spriteRenderer) _spriteRenderer = GetNode()->Get<SpriteRenderer>();
    ColorState state;
    // Walks down to the nearest stage that has a state. With states for 1 and 4, stage 3 finds
    // nothing at 3 and 2 and takes 1. If none fits, the default state stays.
    for (int stage = currentStage; stage > 0; --stage) {
        auto found = std::ranges::find(_states, stage, &ColorState::StageToApply);
        if (found == _states.end()) continue;
        state = *found;
        break;
    }
    // Forced, because _blendMode starts as Multiply: a Multiply state would otherwise look
    // unchanged and its material would not be set.
    ApplyBlendMode(state, true);
    _spriteRenderer->SetColor(state.ColorWithoutAlpha());
}

bool ColorStateEffect::TryApply(int stage) {
    auto state = std::ranges::find(_states, stage, &ColorState::StageToApply);
    if (state == _states.end() || !HasMaterials()) return false;
    SafeKill(_tween, true);
    ApplyBlendMode(*state, false);
    _tween = Tween::ColorTo(_spriteRenderer, state->ColorWithoutAlpha(), TweenDuration)
                 ->SetEase(Ease::Linear)
                 ->SetLink(GetNode())
                 ->OnComplete(this, [this] { _tween = nullptr; });
    return true;
}

void ColorStateEffect::FinishState() {
    // Called only for its log line; the reset goes on either way.
    HasMaterials();
    ApplyBlendMode({}, false);
    _spriteRenderer->SetColor(White);
}

void ColorStateEffect::SetMaterials(std::shared_ptr<Material> multiply, std::shared_ptr<Material> overlay) {
    _multiplyMaterial = std::move(multiply);
    _overlayMaterial = std::move(overlay);
}

bool ColorStateEffect::HasMaterials() const {
    if (_multiplyMaterial && _overlayMaterial) return true;
    LogError("Can't apply color state effect. Materials are not set. Call SetMaterials method first.");
    return false;
}

void ColorStateEffect::ApplyBlendMode(const ColorState& state, bool forced) {
    if (state.BlendMode == _blendMode && !forced) return;
    // Has to be set before MaterialOf, which writes it into the overlay material.
    _overlayIntensity = state.Tint.a;
    _spriteRenderer->SetSharedMaterial(MaterialOf(state.BlendMode));
    _blendMode = state.BlendMode;
}

const std::shared_ptr<Material>& ColorStateEffect::MaterialOf(ColorStateBlendMode mode) {
    if (mode == ColorStateBlendMode::Overlay) {
        if (_overlayMaterial) _overlayMaterial->SetFloat(ShaderConstants::OverlayIntensity, _overlayIntensity);
        return _overlayMaterial;
    }
    if (mode != ColorStateBlendMode::Multiply) {
        LogError(fmt::format(
            "Can't change blend mode for sprite {}. {} is not supported. Using multiply as default.",
            _spriteRenderer && _spriteRenderer->GetSprite() ? _spriteRenderer->GetSprite()->Name() : GetNode()->Name(),
            static_cast<int>(mode)));
    }
    return _multiplyMaterial;
}

void ColorStateEffect::OnDestroyed() {
    SafeKill(_tween);
}

}  // namespace vellicor::game
