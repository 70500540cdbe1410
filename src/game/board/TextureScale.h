#pragma once

#include "engine/drawing/SpriteRenderer.h"

namespace vellicor::game {

// Lets a shader address a sprite's own part of an atlas as if it were a whole texture: u × _Scale + _Offset runs from 0
// to 1 across the sprite.
class TextureScale : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<TextureScale, Component>(); }

    void OnCreated() override { _renderer = Get<SpriteRenderer>(); }
    // After the sprite or the material has changed.
    void UpdateScale();

private:
    Ref<SpriteRenderer> _renderer;
};

}  // namespace vellicor::game
