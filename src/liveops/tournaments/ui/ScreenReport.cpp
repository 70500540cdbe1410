/*
 * Turns the fields of a report and the arguments of a call into analytics events. Opening events
 * carry the placement, while action events leave it out.
 */
#include "liveops/tournaments/ui/ScreenReport.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"

namespace vellicor::tournaments {

namespace {

bool IsMaintenanceNow() {
    return TournamentsController::Instance()->MaintenanceController->IsOnMaintenance();
}

}  // namespace

void ScreenReport::Opened(int number) const {
    TournamentsAnalytics::TournamentScreen(TournamentName, Screen, Placement, IsMaintenanceNow(), number);
}

void ScreenReport::Pressed(CloseAction action) const {
    TournamentsAnalytics::TournamentScreenAction(TournamentName, Screen, action, IsMaintenanceNow());
}

void ScreenReport::OpenedStep(int step) const {
    TournamentsAnalytics::TournamentScreenWithStep(TournamentName, Screen, Placement, step, IsMaintenanceNow());
}

void ScreenReport::PressedOnStep(CloseAction action, int step) const {
    TournamentsAnalytics::TournamentScreenActionWithStep(TournamentName, Screen, action, step, IsMaintenanceNow());
}

// A page change is sent as two events, first for the page that is left. From 2 to 3 gives
// continue_ on step 2, then an opening of 3; from 3 to 2 gives back on step 3, then an opening of
// 2.
void ScreenReport::MovedToStep(int step, int fromStep) const {
    if (step == fromStep) return;
    PressedOnStep(fromStep < step ? CloseAction::continue_ : CloseAction::back, fromStep);
    OpenedStep(step);
}

void RequestClickSound() {
    // The adapter may be absent, and then no sound is requested.
    const Ref sounds = TournamentsController::Instance()->Data.SoundsAdapter;
    if (sounds) sounds->SoundRequested(TournamnetsSoundPlacement::click);
}

}  // namespace vellicor::tournaments
