#pragma once

#include "liveops/tournaments/popups/PopUpTypeHandlerBase.h"

namespace vellicor::tournaments {

// Leads the player through the end of a tournament: its trophies and then its avatars, or a word of comfort. However
// that goes, the event controller ends the tournament exactly once, and the prizes are paid before anything can end it.
class EventFinishedPopUpHandler : public PopUpTypeHandlerBase {
public:
    using PopUpTypeHandlerBase::PopUpTypeHandlerBase;
    bool ProceedPopUp(const std::shared_ptr<TournamentEvent>& currentEvent, Action onClosed) override;

private:
    using Tournament = std::shared_ptr<TournamentEvent>;

    bool TryShow(const Tournament& tournament, const Action& onClosed);
    bool NeedShowNextTimePopUp(const TournamentEvent& tournament) const;
    bool ShowRewardsPopup(const Tournament& tournament, const Action& onClosed);
    void OnMedalsPopupClosed(const Tournament& tournament, const Action& onClosed);
    bool ShowAvatars(const Tournament& tournament, Action onClose);
};

struct TournamentsPopupHelper {
    // These keep the order of the result, and skip the id 0 and repetitions.
    static std::vector<uint32_t> GetMedalsIds(const TournamentEvent& currentEvent);
    static std::vector<uint32_t> GetAvatarsIds(const TournamentEvent& currentEvent);
};

}  // namespace vellicor::tournaments
