#pragma once

#include <map>
#include <optional>

#include "liveops/tournaments/TournamentsSubControllerBase.h"
#include "liveops/tournaments/ui/PopUpType.h"
#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::tournaments {

class PopUpTypeHandlerBase;
class TournamentEvent;

// Shows each popup of the tournament at its moment. What the player asks for opens at once. A popup that the module
// wants to show by itself is parked until the host has a free moment; a later one replaces it.
class TournamentsPopUps : public TournamentsSubControllerBase {
public:
    explicit TournamentsPopUps(TournamentsController& controller);

    bool ShowPopUp_Internal(PopUpType popupType, Action onClosed = {});  // returns whether something was shown

    // These park a popup, the first two only if one is due. The tournament may be null.
    void TryRequestPopups(const std::shared_ptr<TournamentEvent>& currentTournament);
    void TryRequestPromoPopup(const std::shared_ptr<TournamentEvent>& currentTournament);
    void TryShowGradualLockedPopup();
    bool TryShowPendingPopUp(Action onClosed);

    void ProceedEventFinish(bool isForceShow);  // through the leaderboards, if they are open
    void ShowFinishPopUp();

private:
    void RequestShowPopUp(PopUpType type, TournamentsRequestedPopupType requestedType);
    void CancelParkedPopUp();
    bool HandFinishToLeaderboards(ui::IWindowsManager& manager);

    std::map<PopUpType, std::shared_ptr<PopUpTypeHandlerBase>> _popUpTypeHandlers;
    std::optional<PopUpType> _requestedPopUpType;
};

}  // namespace vellicor::tournaments
