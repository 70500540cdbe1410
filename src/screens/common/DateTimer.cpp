/*
 * Rewrites a text once a second with the time left until a stored end. Init and OnEnabled may come
 * in either order, since the routine starts only when both an end and an active component are
 * present.
 */
#include "screens/common/DateTimer.h"

#include "core/di/ProjectContext.h"
#include "core/extensions/TextMask.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::screens {

void DateTimer::Init(DateTime end) {
    _end = end;
    if (IsActive()) OnEnabled();
}

void DateTimer::OnEnabled() {
    // A second Init would otherwise leave two routines writing the same text.
    StopRoutines();
    if (_end) StartRoutine(Count());
}

Routine DateTimer::Count() {
    auto texts = ProjectContext::GetInstance<presentation::LocalizationController>();
    const std::string daysAndHours = texts->GetValueByKey("collections_screen_remaining_time");
    const std::string minutesAndSeconds = texts->GetValueByKey("collections_screen_remaining_time_2");
    while (true) {
        // Past the end this stays at zero while the routine goes on.
        const TimeSpan left = std::max(*_end - DateTime::Now(), TimeSpan());
        _timer->SetText(left.TotalHours() < 1 ? FillMask(minutesAndSeconds, left.Minutes(), left.Seconds())
                                              : FillMask(daysAndHours, left.Days(), left.Hours()));
        co_await Wait(1);
    }
}

}  // namespace vellicor::screens
