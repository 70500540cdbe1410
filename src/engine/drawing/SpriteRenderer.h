#pragma once

#include "engine/drawing/Drawable.h"
#include "engine/drawing/Sprite.h"

namespace vellicor::engine {

enum class SpriteDrawMode { Simple, Sliced, Tiled };

// A sprite in the world, at its own size around its pivot.
class SpriteRenderer : public SortedDrawable {
public:
    static void Describe(auto& fields) {
        fields.template Class<SpriteRenderer, SortedDrawable>();
        fields("sprite", &SpriteRenderer::_sprite);
        fields("color", &SpriteRenderer::_color);
        fields("flipX", &SpriteRenderer::_flipX);
        fields("flipY", &SpriteRenderer::_flipY);
        fields("drawMode", &SpriteRenderer::_drawMode);
        fields("size", &SpriteRenderer::_size);
    }

    const std::shared_ptr<Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(std::shared_ptr<Sprite> sprite);
    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color);
    float Alpha() const { return _color.a; }
    void SetAlpha(float alpha) { SetColor(_color.WithAlpha(alpha)); }
    bool FlipX() const { return _flipX; }
    void SetFlipX(bool flip);
    bool FlipY() const { return _flipY; }
    void SetFlipY(bool flip);
    SpriteDrawMode DrawMode() const { return _drawMode; }
    void SetDrawMode(SpriteDrawMode mode);
    Vec2 Size() const;  // in units: the sprite's own, unless sliced or tiled
    void SetSize(Vec2 size);

    Area LocalBounds() const;
    // Gives the node a rectangle over just what the sprite covers, with the sprite's pivot.
    void FitRectangle();
    Area WorldBounds() const;

protected:
    void BuildGeometry(Mesh& mesh) override;
    Texture* MainTexture() const override;

private:
    std::shared_ptr<Sprite> _sprite;
    Color _color;
    bool _flipX = false, _flipY = false;
    SpriteDrawMode _drawMode = SpriteDrawMode::Simple;
    Vec2 _size;
};

}  // namespace vellicor::engine
