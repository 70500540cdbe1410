#pragma once

#include "engine/tween/Tween.h"
#include "liveops/events/core/common/CommonEventScreenOpener.h"

namespace vellicor::events {

class LastingEvent;

// Answers a tap on the banner of a lasting event. It opens the event's screen, or first downloads what is missing
// behind the loading screen, or says in an alert why it can't.
class BannerTapOpener : public Object {
public:
    static constexpr double MinLoadingSeconds = 1;  // so that the loading screen doesn't flash

    explicit BannerTapOpener(LastingEvent& event) : _event(event) {}

    bool TryOpen(CommonEventScreenOpener::Screens screens);  // returns whether anything opened
    void OnTerminated();                                     // a player who waits is taken to the start screen

private:
    const std::string& Placement() const;
    bool ShowAlert(EventsAlertPopupType type) const;
    bool StopWaiting();  // returns whether it was waiting
    void OnResourcesLoaded(PackageCallbackReason reason);
    void LeaveLoadingScreen(PackageCallbackReason reason);

    LastingEvent& _event;
    CommonEventScreenOpener::Screens _screens;
    DateTime _startLoadingTime;
    Tween::Pointer _delay;
    bool _isWaiting = false;
};

}  // namespace vellicor::events
