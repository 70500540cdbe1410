/*
 * Lays out the background picture, with two side pictures if they are given, so that it covers the
 * component's rectangle. Init and OnResized run the same layout: it finds the scale factor, sizes
 * the pictures by it and then raises LaidOut. Listeners can thus read BgScaleFactor and SizeOf
 * with their new values.
 */
#include "liveops/events/preparation/field/EventPreparationField.h"

#include <algorithm>

#include "engine/Node.h"
#include "engine/Rectangle.h"
#include "engine/drawing/Canvas.h"

namespace vellicor::preparation {

void EventPreparationField::Init(const EventPreparationFieldSettings& field,
                                 const EventPreparationFieldTabletSettings* sides) {
    _centerImage->SetSprite(field.Background);
    _leftSideImage->SetSprite(sides ? sides->LeftSide : nullptr);
    _rightSideImage->SetSprite(sides ? sides->RightSide : nullptr);
    for (const auto& side : {_leftSideImage, _rightSideImage}) side->GetNode()->SetActive(sides != nullptr);
    _landscapeSize = field.LandscapeSize;
    ConfigureFieldLayout();
}

void EventPreparationField::SetMaterial(const std::shared_ptr<Material>& material) {
    for (const auto& image : {_centerImage, _leftSideImage, _rightSideImage}) image->SetSharedMaterial(material);
}

Vec2 EventPreparationField::SizeOf(SizeType type) const {
    if (type == SizeType::FullFieldLandscape) return _landscapeSize * _bgScaleFactor;
    return type == SizeType::FullScreen ? GetRectangle()->Size() : _centerImage->GetRectangle()->Size();
}

void EventPreparationField::ConfigureFieldLayout() {
    // A resize that comes before Init finds no sprite to measure. The factor then keeps its value
    // and LaidOut is not raised.
    if (!_centerImage->GetSprite()) return;
    const bool hasSides = _leftSideImage->GetSprite() && _rightSideImage->GetSprite();
    const Vec2 area = GetRectangle()->Size(), center = _centerImage->GetSprite()->Bounds().Size();
    const Vec2 design = hasSides ? _landscapeSize : center;
    // The larger ratio covers both axes and spills over on one. An area of 2000x1000 and a design
    // of 1000x1000 give 2 and 1, so the factor is 2. The lower bound of 1 prevents a division by
    // zero.
    _bgScaleFactor = std::max(area.x / std::max(design.x, 1.f), area.y / std::max(design.y, 1.f));

    _centerImage->GetRectangle()->SetSize(Vec2(center.x, _landscapeSize.y) * _bgScaleFactor);
    if (hasSides) {
        // The centre must have its size by now, because PlaceSide reads it to find the edge.
        PlaceSide(*_leftSideImage, -1);
        PlaceSide(*_rightSideImage, 1);
    }
    LaidOut();
}

// A side reaches half a pixel under the centre, so that no seam shows. It is wider by as much, or the screen's edge would
// stay bare.
void EventPreparationField::PlaceSide(Image& side, float direction) const {
    const Canvas* canvas = GetInParents<Canvas>();
    const float halfPixel = 0.5f / (canvas ? canvas->ScaleFactor() : 1);
    Rectangle& place = *side.GetRectangle();
    const Vec2 size = Vec2(side.GetSprite()->Bounds().Size().x, _landscapeSize.y) * _bgScaleFactor;
    place.SetSize({size.x + halfPixel, size.y});
    // With a canvas scale of 2, halfPixel is 0.25. Beside a centre 1000 units wide, the sides then
    // sit at -499.75 and 499.75.
    place.SetAnchoredPosition({direction * (_centerImage->GetRectangle()->Size().x / 2 - halfPixel), 0});
}

}  // namespace vellicor::preparation
