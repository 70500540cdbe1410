#pragma once

#include "liveops/events/kit/ui/EventBanner.h"

namespace vellicor::worldmap {

// The world map's banner. It shows the time that is left until the first ticket is earned, and the tickets from then on.
class WorldMapEventUiBanner : public events::EventBanner {
public:
    static void Describe(auto& fields) {
        fields.template Class<WorldMapEventUiBanner, EventBanner>();
        fields("beforeTickets", &WorldMapEventUiBanner::_beforeTickets);
    }

private:
    void FillActive() override;

    std::vector<Ref<Node>> _beforeTickets;
};

}  // namespace vellicor::worldmap
