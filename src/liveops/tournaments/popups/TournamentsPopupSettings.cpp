/*
 * Builds the screen report of a tournament popup and delays its close action by one frame.
 */
#include "liveops/tournaments/popups/TournamentsPopupSettings.h"

#include "core/extensions/ComponentExtensions.h"
#include "core/threading/RoutineManager.h"
#include "liveops/tournaments/model/TournamentEvent.h"

namespace vellicor::tournaments {

std::optional<ScreenReport> TournamentsPopupSettings::ReportAs(ScreenReport::PopupType screen) const {
    if (!Tournament) return std::nullopt;
    return ScreenReport{Tournament->Name, screen, Placement};
}

void TournamentsPopupSettings::CloseLater() {
    RoutineManager* routines = RoutineManager::Instance();
    // The exchange empties OnClose before the delay starts, so a second call finds nothing to run.
    // Without a RoutineManager, OnClose stays set and does not run.
    if (routines && OnClose) DelayFrames(routines, std::exchange(OnClose, {}), 1);
}

}  // namespace vellicor::tournaments
