/*
 * Shows the tooltip when the saved count of showings meets a saved target, then sets the next
 * target further away.
 */
#include "screens/win/WinScreenTooltipController.h"

namespace vellicor::screens {

namespace {
constexpr int ShowsBetweenTooltips = 10;
}

void WinScreenTooltipController::TryToShowTooltip() {
    if (_data.WinScreenShowCount() != _data.NextTooltipShowAt()) return;
    _tooltip->ShowTooltip();
    _data.SetTooltipShowCount(_data.TooltipShowCount() + 1);
    Reschedule();
}

void WinScreenTooltipController::RegisterShowPreview() {
    // Counts afresh from the current showing: enlarging at showing 7 moves a target of 12 to 17.
    if (_data.TooltipShowCount() == 1) Reschedule();
}

void WinScreenTooltipController::Reschedule() {
    // After the first tooltip at showing 2 the target is 2 + 1 * 10 = 12, and after the second it
    // is 12 + 2 * 10 = 32.
    _data.SetNextTooltipShowAt(_data.WinScreenShowCount() + _data.TooltipShowCount() * ShowsBetweenTooltips);
}

}  // namespace vellicor::screens
