/*
 * Ties a card to its event for as long as the event lives. OnInit turns down data of another kind
 * or an event that is gone, then sets up art, progress and lock. ShowLogic and HideLogic add and
 * remove the listener that takes the card away on termination.
 */
#include "liveops/events/kit/ui/EventCardContent.h"

#include "liveops/events/kit/ui/EventTypeUi.h"
#include "ui/cards/JexoBaseWidgetController.h"

namespace vellicor::events {

bool EventCardContent::OnInit(std::shared_ptr<ui::cards::JexoAbstractWidgetContentData> data) {
    const auto own = std::dynamic_pointer_cast<EventCardContentData>(data);
    if (!own || !own->Ev || own->Ev->IsTerminated()) {
        OnHide();
        return false;
    }
    _event = own->Ev;

    BindToEvent(*GetNode(), _event->Info().Id, _event->EventId());
    if (const auto art =
            EventTypeUi::Of(*_event).Resource<EventArtScriptableData>(*_event, &EventUiPaths::ProgressArt)) {
        ShowArt(_picture, art->Picture);
        ShowArt(_background, art->Background);
    }
    UpdateState(*_event);

    LockedStatePrefab = own->LockedStateContentTemplate;
    // A background outside the face stays visible, so the lock is laid over it; otherwise the lock
    // brings its own.
    const bool keepsBackground = _background && !_background->GetNode()->IsInside(Face->GetNode());
    CreateLockedContent(own->LockedStateContentData, keepsBackground ? LockedLook::Overlay : LockedLook::OwnBackground);
    UpdateContentSize();
    WidgetController->UpdateLayout();
    return _isInitialized = true;
}

void EventCardContent::ShowLogic() {
    if (!_event || _event->IsTerminated()) return OnEventTerminated();
    // Removing first leaves a single listener if ShowLogic runs twice without HideLogic in
    // between.
    _event->EventTerminated.RemoveAll(this);
    _event->EventTerminated.Add(this, &EventCardContent::OnEventTerminated);
    UpdateState(*_event);
}

void EventCardContent::HideLogic() {
    if (_event) _event->EventTerminated.RemoveAll(this);
    UnlockableContent::HideLogic();
}

void EventCardContent::OnEventTerminated() {
    HideLogic();
    GetNode()->SetActive(false);
    OnHide();
}

}  // namespace vellicor::events
