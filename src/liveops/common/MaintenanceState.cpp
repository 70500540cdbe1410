/*
 * Keeps the maintenance flags in step with request results, and saves only when a flag really
 * changes.
 */
#include "liveops/common/MaintenanceState.h"

namespace vellicor::liveops {

void MaintenanceState::SetMaintenanceState(bool state) {
    if (std::exchange(_flags().IsOnMaintenance, state) == state) return;
    if (!state) _flags().WasMaintenancePopupShown = false;
    // Saved before the event, so listeners find the new state already stored.
    _save();
    MaintenanceStateChanged();
}

void MaintenanceState::OnRequestFailed(int64_t statusCode) {
    // 503 begins the maintenance, 404 ends it, and 0 leaves it as it was.
    if (statusCode > 0) SetMaintenanceState(statusCode >= 500 && statusCode <= 599);
}

void MaintenanceState::SetPopupShown() {
    if (!std::exchange(_flags().WasMaintenancePopupShown, true)) _save();
}

}  // namespace vellicor::liveops
