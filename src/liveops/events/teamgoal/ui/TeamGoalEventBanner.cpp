#include "liveops/events/teamgoal/ui/TeamGoalEventBanner.h"

#include "liveops/events/kit/ui/EventBanner.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/teamgoal/TeamGoalType.h"

namespace vellicor::teamgoal {

void TeamGoalEventBanner::Configure(events::IBannerHolder& bannerHolder, uint32_t eventId) {
    SubSystemId = TeamGoalType().Type.Id;
    Ref(Get<events::EventBanner>())->ShowWithoutLock();
    EventBannerUiAdapter::Configure(bannerHolder, eventId);
}

// A finished event ends when it hears that its banner has gone, so it hears that after the animation.
void TeamGoalEventBanner::Hide(Action onDone) {
    const Action leave = [view = Ref(Get<ui::banners::IBannerView>()), onDone = std::move(onDone)] {
        if (view) view->Hide();
        Call(onDone);
    };
    events::EventTypeUi::FindEvent(SubSystemId, EventId) ? Holder->DoAnimationHide(leave) : leave();
}

}  // namespace vellicor::teamgoal
