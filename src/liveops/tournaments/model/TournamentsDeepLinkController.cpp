/*
 * Checks a link's target and the state of the screens, then opens the tournament's info screen and
 * reports the outcome.
 */
#include "liveops/tournaments/model/TournamentsDeepLinkController.h"

#include "liveops/events/core/common/EventDeeplink.h"
#include "liveops/tournaments/TournamentsAnalytics.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"

namespace vellicor::tournaments {

bool TournamentsDeepLinkController::OpenTournamentsScreenFromDeeplink(const std::string& deeplink) {
    const events::EventDeeplink link(deeplink);
    if ((link.Target != "tournaments" && link.Target != "universal") || !Data.UiAdapter->GetWindowsManager())
        return false;
    TournamentsUiController& screens = *Controller.UiController;
    // The player is already there, so the link counts as handled, but nothing is opened or
    // reported.
    if (screens.IsOnTournamentsScreen()) return true;
    if (!screens.CanOpenLeaderboardFromDeeplink()) return false;

    const bool isOpened = screens.OpenCurrentTournamentInfoScreen({}, "deeplink", true, false);
    // A failed opening is reported too; the refusals above are not.
    TournamentsAnalytics::Deeplink(link.Target, isOpened);
    return isOpened;
}

}  // namespace vellicor::tournaments
