#pragma once

#include "liveops/tournaments/popups/PopUpTypeHandlerBase.h"
#include "liveops/tournaments/ui/ScreenReport.h"

namespace vellicor::tournaments {

// What each of the module's own popup windows is opened with.
struct TournamentsPopupSettings {
    std::shared_ptr<TournamentEvent> Tournament;
    std::string Placement = {};  // the screen over which it opens
    Action OnClose = {};
    WindowSorting Sorting = {};

    std::optional<ScreenReport> ReportAs(ScreenReport::PopupType screen) const;  // nullopt without a tournament
    // Runs OnClose once, after the window system has finished with the window that closed.
    void CloseLater();
};

}  // namespace vellicor::tournaments
