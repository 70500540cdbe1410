/*
 * Ties a tree of nodes to one event and hands out the theme access and timer formatter that go
 * with it. Themes and texts both come from the EventsController instance, looked up by event type
 * and id, so that instance has to exist before these calls.
 */
#include "liveops/events/ui/BindToEvent.h"

#include "liveops/events/core/EventsController.h"
#include "liveops/events/ui/SubControllerLocalization.h"
#include "liveops/events/ui/SubControllerThemes.h"
#include "presentation/localization/LocalizedTmpComponent.h"
#include "ui/controls/CountdownFormatter.h"

namespace vellicor::events {

void BindToEvent(const Node& root, uint32_t eventType, uint32_t eventId) {
    // Called by hand because inactive parts are included, and those have not been through an
    // activation of their own.
    for (auto* font : root.GetAllInChildren<presentation::LocalizedTmpComponent>(true)) font->OnFirstActivated();
    for (IEventBound* part : root.GetAllInChildren<IEventBound>(true)) part->EventInitialize(eventType, eventId);
    presentation::SetColorSourceBelow(root, ThemesOfEvent(eventType, eventId));
}

std::shared_ptr<IFastThemesAccess> ThemesOfEvent(uint32_t eventType, uint32_t eventId) {
    return Ref(EventsController::Instance())->Themes().Access(eventType, eventId);
}

std::shared_ptr<ui::ITimerFormatter> MakeTimerFormatter(uint32_t eventType, uint32_t eventId, TimerKeys keys) {
    const Ref texts = &Ref(EventsController::Instance())->Localization();
    // The formatter outlives this call, so its callback captures the ids and the localization
    // handle by value. Words are looked up when the formatter asks for them.
    return std::make_shared<ui::CountdownFormatter>(ui::CountdownFormatter::Options{
        .Keys = std::move(keys),
        .Translate = [=](const std::string& key) { return texts->GetTranslation(key, eventType, eventId, true, true); },
    });
}

}  // namespace vellicor::events
