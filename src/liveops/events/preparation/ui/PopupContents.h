#pragma once

#include "liveops/events/preparation/field/EventPreparationItemsContainer.h"
#include "liveops/events/ui/BindToEvent.h"
#include "liveops/events/ui/components/AwardPicture.h"

// What the templates of an event put into the common popups and the pages of its tutorial.
namespace vellicor::preparation {

// Shows the event's award in the AwardPicture on its node.
class EventPreparationAwardsPopupContent : public Component, public events::IEventBound {
public:
    static void Describe(auto& fields) { fields.template Class<EventPreparationAwardsPopupContent, Component>(); }

    void EventInitialize(uint32_t eventType, uint32_t eventId) override;
};

// Shows the event's currency in the Image on its node.
class EventPreparationCurrencyIconSetter : public Component, public events::IEventBound {
public:
    static void Describe(auto& fields) { fields.template Class<EventPreparationCurrencyIconSetter, Component>(); }

    void EventInitialize(uint32_t eventType, uint32_t eventId) override;
};

// Shows the event's scene at some point of its progress, so that no event needs pictures of its own for its popups.
class EventPreparationScenePicture : public Component, public events::IEventBound {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventPreparationScenePicture, Component>();
        fields("field", &EventPreparationScenePicture::_field);
        fields("items", &EventPreparationScenePicture::_items);
        fields("progress", &EventPreparationScenePicture::_progress);
    }

    void EventInitialize(uint32_t eventType, uint32_t eventId) override;

private:
    Ref<EventPreparationField> _field;
    Ref<EventPreparationItemsContainer> _items;
    float _progress = 1;  // from 0 to 1; if it is negative, the player's own
};

}  // namespace vellicor::preparation
