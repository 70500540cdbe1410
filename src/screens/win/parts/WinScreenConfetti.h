#pragma once

#include "engine/Rectangle.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Particles.h"

namespace vellicor::screens {

class WinScreenView;

// The templates of the win screen's confetti ("win/Confetti"). Each has a ParticleSystemScaleSetter.
class UiElementsParticleProvider : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<UiElementsParticleProvider, Asset>();
        fields("portraitConfetti", &UiElementsParticleProvider::_portraitConfettiTemplate);
        fields("landscapeConfetti", &UiElementsParticleProvider::_landscapeConfettiTemplate);
        fields("boomParticle", &UiElementsParticleProvider::_boomParticleTemplate);
    }

    const Template& FallConfettiTemplate() const;  // for the screen as it is held now
    const Template& BoomConfettiTemplate() const { return *Ref<Template>(_boomParticleTemplate); }

private:
    std::shared_ptr<Template> _portraitConfettiTemplate, _landscapeConfettiTemplate, _boomParticleTemplate;
};

// The base of effects that stand in the win screen's template, inactive until a binding of the template plays them.
class WinScreenConfettiBase : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<WinScreenConfettiBase, Component>();
        fields("particles", &WinScreenConfettiBase::_particles);
    }

    virtual void Play();
    void OnCreated() override;

protected:
    Ref<Particles> _particles;

private:
    bool _isPlaying = false;
};

// Keeps its emitter as wide as a rectangle, also after a turn of the screen.
class WinScreenConfetti : public WinScreenConfettiBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<WinScreenConfetti, WinScreenConfettiBase>();
        fields("reference", &WinScreenConfetti::_reference);
    }

    void Play() override;

private:
    void UpdateShape();

    Ref<Rectangle> _reference;
};

// Scales its effect from the size for which it was drawn.
class WinScreenConfettiStars : public WinScreenConfettiBase {
public:
    static constexpr float ParticlesReferenceLossyScale = 1720.2f;

    static void Describe(auto& fields) { fields.template Class<WinScreenConfettiStars, WinScreenConfettiBase>(); }

    void OnCreated() override;
};

}  // namespace vellicor::screens
