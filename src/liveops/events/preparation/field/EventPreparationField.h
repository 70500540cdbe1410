#pragma once

#include <memory>

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/drawing/Image.h"
#include "liveops/events/preparation/field/FieldSettings.h"

namespace vellicor::preparation {

// The background of the scene. It covers its own rectangle, and whatever is too wide or too high lies outside of it.
class EventPreparationField : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventPreparationField, Component>();
        fields("center", &EventPreparationField::_centerImage);
        fields("leftSide", &EventPreparationField::_leftSideImage);
        fields("rightSide", &EventPreparationField::_rightSideImage);
    }

    Event<> LaidOut;

    // Only a tablet has the sides; otherwise they are null.
    void Init(const EventPreparationFieldSettings& field, const EventPreparationFieldTabletSettings* sides);
    void SetMaterial(const std::shared_ptr<Material>& material);

    float BgScaleFactor() const { return _bgScaleFactor; }  // units of the layout for one design unit
    Vec2 SizeOf(SizeType type) const;                       // of an item that has no size of its own

    void OnResized() override { ConfigureFieldLayout(); }

private:
    void ConfigureFieldLayout();
    void PlaceSide(Image& side, float direction) const;

    Ref<Image> _centerImage;
    Ref<Image> _leftSideImage, _rightSideImage;  // their pivots lie on their inner edges
    Vec2 _landscapeSize;
    float _bgScaleFactor = 1;
};

}  // namespace vellicor::preparation
