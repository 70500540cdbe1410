#pragma once

#include <set>

#include "liveops/events/core/common/CommonEventTerminator.h"
#include "liveops/events/core/common/StartConditions.h"
#include "liveops/events/kit/EventMeta.h"
#include "liveops/events/kit/EventTypeInfo.h"
#include "liveops/events/kit/IEventScreens.h"

namespace vellicor::events {

class TimedEvent;

// Leads a timed event through its life:
//
//     Idle       it waits for its start conditions, which fix its dates, and then for its packages
//     Active     from the launch, until it is completed or its time runs out
//     Finished   until the player has seen how it ended, at most for two days
//
// Then it retires: everything of it is withdrawn, once. The state is stored at each change, and each start of the game
// resumes from it. Any step may retire the event, so each checks again after it has called out.
class EventLifecycle : public Object {
public:
    static constexpr uint32_t TerminationAfterSeconds = 2 * 24 * 3600;

    explicit EventLifecycle(TimedEvent& event);

    void Start();
    void OnConditionsReached();
    void OnConfigChanged(bool hasNewDuration);
    // Arms the timers for the stored dates and lets the packages be checked, or ends an event whose time is over.
    void Resume(bool isAtStart);

    // ---- The launch. A type with an order of its own puts these steps together itself. ----
    void TryLaunch();
    void ReportWait() const;
    void ReportState() const;  // "active", or how it finished
    bool Activate();           // returns false if it had started before
    void WatchCompletion();
    void AnnounceLaunch() const;
    void AllowBanner() { _isBannerAllowed = true; }
    void AllowFullUi();
    void CheckGradual();
    void OfferBanner() const;  // and the popups, unless the gradual launch still hides the event

    // ---- The end ----
    void OnCompleted();      // the player has done everything
    void TurnLossIntoWin();  // for a type that can be won before it is complete
    void Terminate();        // now, as if the two days were over
    // Another device's copy has changed the dates, the state or the progress of an event that was active.
    void RestartFinishChecks();
    void Retire();
    void RetireQuietly();  // without a popup

    // ---- What the player sees ----
    void OnBannerShown();
    void OnBannerHide();
    void OnFinishPopupOpen();
    void OnFinishPopupClosed(bool isOnStartScreen);
    void SetOpen(EventWindow window, bool isOpen);
    bool IsOpen(EventWindow window) const { return _openWindows.contains(window); }

    bool IsBannerAllowed() const { return _isBannerAllowed; }
    bool IsFullUiAllowed() const { return _isFullUiAllowed; }
    bool IsTerminated() const { return _isRetired || _terminator->IsTerminated(); }

private:
    EventMeta& Meta() const;
    void WaitForDateAgain();
    bool IsFrozen() const;
    void StartIdle();
    void StartFinished();
    bool IsTimeOver() const;
    void ArmTimeout();
    void FinishFoundOver(bool isAtStart);
    void OnTimeout();
    void OnFinishReached(FinishReason reason);
    bool WasSeen(FinishReason reason) const;
    void StoreFinish(FinishReason reason);
    void Take(RetireStep step);
    bool CloseIfOpen(EventWindow window);
    void NotifyFinished();

    TimedEvent& _event;
    const LifecycleRules& _rules;
    std::shared_ptr<CommonEventStartConditions> _conditions;
    std::shared_ptr<CommonEventTerminator> _terminator =
        std::make_shared<CommonEventTerminator>(TerminationAfterSeconds);
    EventsTimerBehaviour::Timer _timeout;
    std::set<EventWindow> _openWindows;
    bool _isBannerAllowed = false, _isFullUiAllowed = false;
    bool _watchesCompletion = false, _isRetired = false, _isFinishNotified = false;
};

}  // namespace vellicor::events
