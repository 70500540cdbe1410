#pragma once

#include "liveops/tournaments/popups/PopUpTypeHandlerBase.h"

namespace vellicor::tournaments {

struct PromoPopupShowConditions {
    // Returns true for a running, unlocked tournament whose screen the player has not seen, if the host's show mode
    // allows another promo. The tournament may be null.
    static bool CanShowPopup(const std::shared_ptr<TournamentEvent>& tournament,
                             const TournamentsController& controller);
};

// Opens the promo popup in the look that the bundle asks for, at most once for a tournament.
class PromoPopUpHandler : public PopUpTypeHandlerBase {
public:
    using PopUpTypeHandlerBase::PopUpTypeHandlerBase;

    bool ProceedPopUp(const std::shared_ptr<TournamentEvent>& currentEvent, Action onClosed) override;
};

}  // namespace vellicor::tournaments
