/*
 * Opens the calendar in two stages. OpenCalendar settles the selected month and ties the window's
 * callbacks to the host, then OpenCalendarWindow notes the placement, opens the window and reports
 * it to the analytics.
 */
#include "liveops/daily/DailyChallengeUiController.h"

#include "liveops/daily/DailyChallengeAnalytics.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/data/DailyChallengeCalendarDataController.h"
#include "liveops/daily/ui/calendar/DailyChallengeCalendarWindow.h"

namespace vellicor::daily {

// _ui is taken from the member _controller, as the parameter has been moved from by then. This
// relies on _controller being declared before _ui.
DailyChallengeUiController::DailyChallengeUiController(Ref<DailyChallengeController> controller,
                                                       Ref<DailyChallengeCalendarDataController> calendarDataController)
    : _controller(std::move(controller)),
      _calendarDataController(std::move(calendarDataController)),
      _ui(_controller->AdapterUi()) {}

ui::IWindowController* DailyChallengeUiController::OpenCalendar(ShowCalendarPlacement placement,
                                                                const OpenCalendarOptions& options) {
    if (!_isInitialized) return nullptr;
    // The reset comes first, so that OpenMonth wins if both are given.
    if (options.ResetSelectedMonth) _calendarDataController->ResetCalendarSelectedMonth();
    if (options.OpenMonth) _calendarDataController->SetCalendarSelectedMonth(*options.OpenMonth);
    return OpenCalendarWindow({.OnTabBarClick = WhileAlive(this, &DailyChallengeUiController::OnNavigationBarClick),
                               .OnBackEscape = WhileAlive(_ui, &IDailyChallengeAdapterUi::OnBackEscape),
                               .StarCorners = options.StarCorners,
                               .AutoClickPlay = options.AutoClickPlay},
                              placement);
}

// Unlike OpenCalendar, this neither looks at _isInitialized nor touches the selected month.
ui::IWindowController* DailyChallengeUiController::OpenCalendarWindow(DailyChallengeCalendarWindowSettings settings,
                                                                      ShowCalendarPlacement placement) {
    // Set before the window opens, so that code which runs during the opening already reads the
    // new placement.
    _actualPlacement = placement;
    ui::IWindowController* window =
        _ui->GetWindowsManager()->Open<DailyChallengeCalendarWindow>(std::move(settings), false);
    DailyChallengeAnalytics::DailyChallengeCalendarShow(placement, _controller->GetPackLoadingState());
    return window;
}

std::shared_ptr<Template> DailyChallengeUiController::GetTabBarPrefab() const {
    return _isInitialized ? _controller->InitializationData().TabBarPrefab : nullptr;
}

}  // namespace vellicor::daily
