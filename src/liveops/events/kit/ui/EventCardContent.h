#pragma once

#include "ui/cards/UnlockableContent.h"

namespace vellicor::events {

class KitEvent;

struct EventCardContentData : ui::cards::JexoAbstractWidgetContentData {
    EventCardContentData(const JexoId& id, std::shared_ptr<KitEvent> event)
        : JexoAbstractWidgetContentData(id), Ev(std::move(event)) {}

    std::shared_ptr<KitEvent> Ev;
    // These two are null unless the event is locked, or is about to unlock.
    std::shared_ptr<Template> LockedStateContentTemplate;
    std::shared_ptr<ui::cards::JexoPromoWidgetContentData> LockedStateContentData;
};

// The base of a type's progress card on the win screen. It shows the event's texts, colours and art, lies under the
// lock while there is one, and takes the card away when the event goes. A type fills in its progress.
class EventCardContent : public ui::cards::UnlockableContent {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventCardContent, ui::cards::UnlockableContent>();
        fields("contentHeight", &EventCardContent::_contentHeight);
        fields("picture", &EventCardContent::_picture);
        fields("background", &EventCardContent::_background);
    }

    bool OnInit(std::shared_ptr<ui::cards::JexoAbstractWidgetContentData> data) override;
    void ShowLogic() override;
    void HideLogic() override;

protected:
    virtual void UpdateState(KitEvent& event) = 0;
    float MeasureFace() override { return _contentHeight; }

private:
    void OnEventTerminated();

    float _contentHeight = 66;
    Ref<Image> _picture, _background;  // may be null; a background outside the face stays in sight under the lock
    std::shared_ptr<KitEvent> _event;
};

}  // namespace vellicor::events
