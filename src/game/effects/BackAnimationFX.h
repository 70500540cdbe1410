#pragma once

#include "game/board/GameMaterials.h"
#include "game/board/TextureScale.h"
#include "game/effects/StateEffects.h"

namespace vellicor::engine {
class Sequence;
}

namespace vellicor::game {

// On every background sprite of a level on the board: it comes up out of the dark when the level opens.
class BackAnimationFX : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<BackAnimationFX, Component>(); }

    void SetMaterials(std::shared_ptr<GameMaterials> materials) { _materials = std::move(materials); }
    void PlayReveal();
    void ShowInstantly();

    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

protected:
    virtual std::shared_ptr<Material> GetActiveMaterial() { return _materials->BackgroundActiveMultiply(); }
    virtual std::shared_ptr<Material> GetPassiveMaterial() { return _materials->PassiveMultiply(); }

    std::shared_ptr<GameMaterials> _materials;
    Ref<ColorStateEffect> _colorStateEffect;

private:
    void ShowPassive();

    Ref<SpriteRenderer> _spriteRenderer;
    Ref<TextureScale> _textureScale;
    std::shared_ptr<Sequence> _sequence;
};

}  // namespace vellicor::game
