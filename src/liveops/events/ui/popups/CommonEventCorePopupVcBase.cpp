/*
 * Two helpers for popups of events: one asks the events' UI whether to animate an opening, the
 * other prepares a label's font before it sets the text.
 */
#include "liveops/events/ui/popups/CommonEventCorePopupVcBase.h"

#include "liveops/events/core/EventsController.h"
#include "liveops/events/ui/SubControllerUi.h"
#include "ui/controls/TextPill.h"

namespace vellicor::events {

bool TakeIsAnimatedOpen() {
    return Ref(EventsController::Instance())->Ui().IsAnimatedOpen();
}

void ShowEventText(Text& label, std::string text) {
    ui::PrepareFont(label);
    label.SetText(std::move(text));
}

}  // namespace vellicor::events
