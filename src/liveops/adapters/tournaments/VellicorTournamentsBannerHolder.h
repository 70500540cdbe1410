#pragma once

#include "liveops/adapters/events/VellicorEventsCoreBannerHolder.h"
#include "liveops/tournaments/TournamentsConstants.h"

namespace vellicor::adapters {

// Holds a tournament's banner in a slider of the game's own, just as that of an event is held.
class VellicorTournamentsBannerHolder : public VellicorEventsCoreBannerHolder {
public:
    static void Describe(auto& fields) {
        fields.template Class<VellicorTournamentsBannerHolder, VellicorEventsCoreBannerHolder>();
    }

    void PreConfigure(float requiredWidth, uint32_t eventId) {
        VellicorEventsCoreBannerHolder::PreConfigure(requiredWidth, tournaments::Constants::SubsystemId, eventId);
    }
};

}  // namespace vellicor::adapters
