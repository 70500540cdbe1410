#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/LayoutElement.h"

namespace vellicor::engine {

class SpriteMesh;

enum class ImageType { Simple, Sliced, Tiled, Filled };
enum class FillMethod { Horizontal, Vertical, Radial90, Radial180, Radial360 };

// A sprite in the interface, stretched over the rectangle or cut by a fill amount.
class Image : public Graphic, public ILayoutElement {
public:
    // The origins of a fill, one enumeration for each fill method. Radial90 starts in a corner.
    enum class LineOrigin { Left = 0, Right = 1, Bottom = 0, Top = 1 };
    enum class RadialOrigin { Bottom = 0, Right = 1, Top = 2, Left = 3 };
    enum class CornerOrigin { BottomLeft = 0, TopLeft = 1, TopRight = 2, BottomRight = 3 };

    static void Describe(auto& fields) {
        fields.template Class<Image, Graphic>();
        fields("sprite", &Image::_sprite);
        fields("type", &Image::_type);
        fields("preserveAspect", &Image::_preserveAspect);
        fields("fillCenter", &Image::_fillCenter);
        fields("pixelsPerUnitMultiplier", &Image::_pixelsPerUnitMultiplier);
        fields("fillMethod", &Image::_fillMethod);
        fields("fillOrigin", &Image::_fillOrigin);
        fields("fillAmount", &Image::_fillAmount);
        fields("fillClockwise", &Image::_fillClockwise);
        fields("hitAlpha", &Image::_hitAlpha);
    }

    const std::shared_ptr<Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(std::shared_ptr<Sprite> sprite);
    ImageType GetType() const { return _type; }
    void SetType(ImageType type);
    bool PreservesAspect() const { return _preserveAspect; }
    void SetPreserveAspect(bool preserve);
    void SetFillCenter(bool fill);
    // Makes the border of a sliced image and the tiles of a tiled one smaller.
    float PixelsPerUnitMultiplier() const { return _pixelsPerUnitMultiplier; }
    void SetPixelsPerUnitMultiplier(float multiplier);

    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount);
    void SetFillMethod(FillMethod method);
    int FillOrigin() const { return _fillOrigin; }
    void SetFillOrigin(int origin);
    bool FillClockwise() const { return _fillClockwise; }
    void SetFillClockwise(bool clockwise);

    // Touches hit only where the sprite's opacity reaches this, if its texture is readable; 0 hits everywhere.
    void SetHitAlpha(float alpha) { _hitAlpha = alpha; }
    bool IsHitAt(Vec2 localPoint) const override;

    // Gives the rectangle the sprite's own size.
    void SetNativeSize();
    float PreferredWidth() const override;
    float PreferredHeight() const override;
    LayoutSize GetLayoutSize(Axis axis) const override;

protected:
    void BuildGeometry(Mesh& mesh) override;
    Texture* MainTexture() const override;

private:
    Area DrawnArea() const;  // the rectangle, or what a kept aspect leaves of it
    void AddFilled(SpriteMesh& pieces, Area area, Vec2 size) const;

    std::shared_ptr<Sprite> _sprite;
    ImageType _type = ImageType::Simple;
    bool _preserveAspect = false;
    bool _fillCenter = true;
    float _pixelsPerUnitMultiplier = 1;
    FillMethod _fillMethod = FillMethod::Radial360;
    int _fillOrigin = 0;
    float _fillAmount = 1;
    bool _fillClockwise = true;
    float _hitAlpha = 0;
};

}  // namespace vellicor::engine
