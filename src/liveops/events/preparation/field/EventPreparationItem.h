#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/Component.h"
#include "engine/drawing/Image.h"
#include "liveops/events/preparation/field/EventPreparationField.h"
#include "liveops/events/preparation/field/ItemAnimations.h"

namespace vellicor::preparation {

// One thing in the scene. Its animations work on the picture, a child that fills the item and turns about its middle.
class EventPreparationItem : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventPreparationItem, Component>();
        fields("image", &EventPreparationItem::Picture);
    }

    Ref<Image> Picture;

    void Init(const EventPreparationItemSettings& settings, EventPreparationField& field,
              std::shared_ptr<Sprite> sprite);

    const EventPreparationItemSettings& Settings() const { return _settings; }
    const EventPreparationItemAnimationBase& Animation() const;
    bool IsLighting() const { return _settings.AnimationType == AnimationType::Lighting; }
    Color ColorClear() const { return _settings.Color.WithAlpha(0); }

    void CalculateSizeDelta();
    void ResetLook();  // undoes what an animation has left behind, except for the material

    // Returns the scales at which the shorter side is 8 units longer, and 3 units shorter.
    std::pair<Vec3, Vec3> GetScalesForAnimations() const;

private:
    EventPreparationItemSettings _settings;
    Ref<EventPreparationField> _field;
    std::shared_ptr<EventPreparationItemAnimationBase> _animation;
};

using FieldItems = std::vector<Ref<EventPreparationItem>>;

}  // namespace vellicor::preparation
