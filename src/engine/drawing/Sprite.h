#pragma once

#include "engine/drawing/Texture.h"

namespace vellicor::engine {

// A picture, or a part of one, as it is shown. Clear margins may have been cut off: `Frame` is what the texture holds
// of it, and stands at an offset in the whole picture. Sizes, pivot and border always mean the whole.
class Sprite : public Asset {
public:
    static constexpr float DefaultPixelsPerUnit = 1;

    static void Describe(auto& fields) { fields.template Class<Sprite, Asset>(); }

    // The frame is in pixels from the texture's lower left corner; the pivot is a fraction of the picture; the border
    // (left, bottom, right, top, in pixels) is what sliced images keep unstretched.
    static std::shared_ptr<Sprite> Make(std::shared_ptr<Texture> texture, Area frame, Vec2 pivot = {0.5f, 0.5f},
                                        float pixelsPerUnit = DefaultPixelsPerUnit, Vec4 border = {});
    static std::shared_ptr<Sprite> Make(std::shared_ptr<Texture> texture);  // all of it
    static std::shared_ptr<Sprite> MakeTrimmed(std::shared_ptr<Texture> texture, Area frame, Vec2 offset, Vec2 size,
                                               Vec2 pivot, float pixelsPerUnit, Vec4 border = {});

    const std::shared_ptr<Texture>& GetTexture() const { return _texture; }
    Area Frame() const { return _frame; }  // the texture rectangle, in pixels
    Area FrameInTexture() const;           // the same as fractions of the texture
    Vec2 Offset() const { return _offset; }
    Vec2 PixelSize() const { return _size; }
    Vec2 Pivot() const { return _pivot; }
    float PixelsPerUnit() const { return _pixelsPerUnit; }
    Vec4 Border() const { return _border; }
    Area Bounds() const;       // in units, around the pivot
    Area FrameBounds() const;  // of what is drawn
    // Returns the opacity at a point of the bounds, or 1 if the texture is not readable.
    float AlphaAt(Vec2 point) const;

    void DestroyWithTexture();

private:
    std::shared_ptr<Texture> _texture;
    Area _frame;
    Vec2 _offset, _size;
    Vec2 _pivot{0.5f, 0.5f};
    float _pixelsPerUnit = DefaultPixelsPerUnit;
    Vec4 _border;
};

}  // namespace vellicor::engine
