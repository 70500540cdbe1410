/*
 * Sets up one item of the scene, sizes it and supplies the scales for its animations. Init must
 * come first, as the other methods rely on what it stores. Sizes depend on the field, so
 * CalculateSizeDelta has to run again after each new layout.
 */
#include "liveops/events/preparation/field/EventPreparationItem.h"

#include <algorithm>

#include "engine/Node.h"
#include "engine/Rectangle.h"

namespace vellicor::preparation {

void EventPreparationItem::Init(const EventPreparationItemSettings& settings, EventPreparationField& field,
                                std::shared_ptr<Sprite> sprite) {
    _settings = settings;
    _field = &field;
    Picture->SetEnabled(sprite != nullptr);  // an image without a sprite would be a white box
    Picture->SetSprite(std::move(sprite));
    // The animation receives this item by reference, so it is made last, when settings and picture
    // are in place.
    if (IsLighting()) {
        _animation = std::make_shared<EventPreparationItemAnimationLighting>(*this);
    } else {
        _animation = std::make_shared<EventPreparationItemAnimationObject>(*this);
    }
}

const EventPreparationItemAnimationBase& EventPreparationItem::Animation() const {
    return *_animation;
}

void EventPreparationItem::CalculateSizeDelta() {
    Rectangle& place = *GetRectangle();
    // Only the size is set here; anchors, pivot and position stay as they are.
    if (_settings.SizeType != SizeType::Original) return place.SetSize(_field->SizeOf(_settings.SizeType));

    const Vec2 given = _settings.OriginalSize;
    // A given size shorter than 0.00001 counts as zero. Without a sprite, it is used as it stands.
    const bool takesSpriteSize = given.x * given.x + given.y * given.y < 1e-10f && Picture->GetSprite();
    place.SetAnchors({}, {});
    place.SetPivot({});
    place.SetSize((takesSpriteSize ? Picture->GetSprite()->Bounds().Size() : given) * _field->BgScaleFactor());
    place.SetAnchoredPosition(_settings.Position * _field->BgScaleFactor());
}

void EventPreparationItem::ResetLook() {
    Picture->SetColor(_settings.Color);
    Picture->GetNode()->SetScale(1);
}

std::pair<Vec3, Vec3> EventPreparationItem::GetScalesForAnimations() const {
    constexpr float Growth = 8, Shrinkage = 3;
    const Vec2 size = GetRectangle()->Size();
    // The lower bound of 3 keeps the smaller scale from falling below 0. A shorter side of 100
    // gives 1.08 and 0.97.
    const float shorter = std::max(std::min(size.x, size.y), Shrinkage);
    const float up = 1 + Growth / shorter, down = 1 - Shrinkage / shorter;
    return {{up, up, 1}, {down, down, 1}};
}

}  // namespace vellicor::preparation
