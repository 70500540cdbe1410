/*
 * Hands the sprite's place in its texture to the renderer's own material as a scale and an offset,
 * and does nothing without a sprite or texture.
 */
#include "game/board/TextureScale.h"

namespace vellicor::game {

void TextureScale::UpdateScale() {
    static const PropertyName scaleName("_Scale"), offsetName("_Offset");
    if (!_renderer) _renderer = GetNode()->Get<SpriteRenderer>();
    const std::shared_ptr<Sprite> sprite = _renderer ? _renderer->GetSprite() : nullptr;
    if (!sprite || !sprite->GetTexture()) return;
    Vec2 texture = sprite->GetTexture()->Size();
    Area frame = sprite->Frame();
    // For a frame from 256 to 512 in a texture 1024 wide, the scale is 4 and the offset 4 × -0.25
    // = -1: u = 0.25 gives 0, u = 0.5 gives 1.
    Vec2 scale = texture / frame.Size();
    Vec2 offset = scale * (-frame.Min() / texture);
    const std::shared_ptr<Material>& material = _renderer->OwnMaterial();
    material->SetVector(scaleName, {scale.x, scale.y});
    material->SetVector(offsetName, {offset.x, offset.y});
}

}  // namespace vellicor::game
