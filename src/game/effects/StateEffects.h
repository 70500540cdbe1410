/*
 * Defines how a part of a level follows the stages, a version of it that recolours a sprite, and a
 * component that holds lists of such effects. A driver calls Initialize for the stage a level
 * starts at, TryApply for a stage reached later and FinishState at the end. ColorState holds the
 * look of one stage, and Describe names the fields that make up each type's data.
 */
#pragma once

#include "engine/drawing/SpriteRenderer.h"

namespace vellicor::engine {
class Tween;
}

namespace vellicor::game {

// Something of a level that changes with the stage.
class StateEffect : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<StateEffect, Component>(); }

    virtual void Initialize(int stage) = 0;
    // The colour effect returns false when it has no state for exactly this stage, or lacks a
    // material; nothing changes then.
    virtual bool TryApply(int stage) = 0;
    virtual void FinishState() = 0;
};

enum class ColorStateBlendMode { Multiply = 0, Overlay = 1 };

struct ColorState {
    Color Tint;
    ColorStateBlendMode BlendMode = ColorStateBlendMode::Multiply;
    int StageToApply = 0;

    // Alpha isn't used as opacity. A Tint with alpha 0.4 colours the sprite with alpha 1, and the
    // 0.4 becomes the overlay's intensity.
    Color ColorWithoutAlpha() const { return Tint.WithAlpha(1); }

    static void Describe(auto& fields) {
        fields.template Class<ColorState>();
        fields("color", &ColorState::Tint);
        fields("blendMode", &ColorState::BlendMode);
        fields("stageToApply", &ColorState::StageToApply);
    }
};

// A sprite whose colour and way of blending change with the stage.
class ColorStateEffect : public StateEffect {
public:
    static constexpr float TweenDuration = 1;

    static void Describe(auto& fields) {
        fields.template Class<ColorStateEffect, StateEffect>();
        fields("states", &ColorStateEffect::_states);
        fields("spriteRenderer", &ColorStateEffect::_spriteRenderer);
    }

    // Takes the latest state up to this stage.
    void Initialize(int currentStage) override;
    bool TryApply(int stage) override;
    void FinishState() override;
    void SetMaterials(std::shared_ptr<Material> multiply, std::shared_ptr<Material> overlay);
    void SetRenderer(SpriteRenderer* renderer) { _spriteRenderer = renderer; }

    // More than a getter: in Overlay mode it writes the intensity into the material again. Null
    // until SetMaterials has supplied the material.
    const std::shared_ptr<Material>& CurrentMaterial() { return MaterialOf(_blendMode); }
    ColorStateBlendMode BlendMode() const { return _blendMode; }
    float OverlayIntensity() const { return _overlayIntensity; }

    void OnDestroyed() override;

private:
    bool HasMaterials() const;
    void ApplyBlendMode(const ColorState& state, bool forced);
    const std::shared_ptr<Material>& MaterialOf(ColorStateBlendMode mode);

    // The 1 is a count, since a ColorState can't be made from an int. It gives one default state
    // for stage 0, which Initialize passes over because its search ends at stage 1.
    std::vector<ColorState> _states{1};
    Ref<SpriteRenderer> _spriteRenderer;
    std::shared_ptr<Material> _multiplyMaterial, _overlayMaterial;
    ColorStateBlendMode _blendMode = ColorStateBlendMode::Multiply;
    float _overlayIntensity = 0;
    std::shared_ptr<Tween> _tween;
};

// The state effects of a level, for whoever drives them.
class EffectsCollection : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<EffectsCollection, Component>();
        fields("stateEffects", &EffectsCollection::StateEffects);
        fields("colorStateEffects", &EffectsCollection::ColorStateEffects);
    }

    std::vector<Ref<StateEffect>> StateEffects;
    std::vector<Ref<ColorStateEffect>> ColorStateEffects;

    bool IsEmpty() const { return StateEffectsEmpty() && ColorEffectsEmpty(); }
    bool StateEffectsEmpty() const { return StateEffects.empty(); }
    bool ColorEffectsEmpty() const { return ColorStateEffects.empty(); }
};

}  // namespace vellicor::game
