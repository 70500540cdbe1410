#pragma once

#include <memory>
#include <string>

#include "liveops/events/core/EventsCoreAnalytics.h"
#include "liveops/events/preparation/screen/EventPreparationScreenAnimation.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::preparation {

// The screen of one event: its scene above the row of steps. Whenever the screen takes input, which is also after each
// popup, it shows whatever progress is new.
class EventPreparationScreenController : public ui::AbstractWindowController<EventPreparationScreenView>,
                                         public ui::IOpen<EventPreparationScreenSettings> {
public:
    std::string ScreenId() const override { return "ge_screen"; }
    void Open(EventPreparationScreenSettings settings) override;

protected:
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void OnHide(bool playAnimation, Action onComplete) override;
    void OnUnload() override;

private:
    PreparationEvent& Ev() const { return *_settings.Event; }

    void ShowEvent();
    void StopShowingEvent();
    void ShowBadge();
    void OnStateChanged();

    Routine TakeInput();
    void StartAnimation();
    void OnAnimationFinished();
    bool TryOpenTutorialPop();
    void TryOpenFinishWinPopup();
    void OfferHandAt(uint32_t progress);

    void ClickAndReport(const events::AnalyticsWord& action);
    void OnInfoButton();
    void OnBackButton();
    void OnPlayButton();
    void OnMainButton();

    EventPreparationScreenSettings _settings;  // it is empty once the window is unloaded
    bool _isCompletedState = false;            // it is decided when the screen opens
    std::unique_ptr<EventPreparationScreenAnimation> _animation;
    bool _isAnimationFresh = false;  // it has not been started yet
    RoutineHandle _takingInput;
};

}  // namespace vellicor::preparation
