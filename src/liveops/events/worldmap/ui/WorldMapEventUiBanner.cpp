/*
 * Switches on TicketsEarnedEver, not on the count, so a player who has spent every ticket still
 * sees the count, then 0, not the _beforeTickets nodes.
 */
#include "liveops/events/worldmap/ui/WorldMapEventUiBanner.h"

#include "liveops/events/worldmap/WorldMapEvent.h"

namespace vellicor::worldmap {

void WorldMapEventUiBanner::FillActive() {
    const WorldMapEventDataModel& data = _event->As<WorldMapEvent>().Data();
    for (const Ref<Node>& part : _beforeTickets) part->SetActive(!data.TicketsEarnedEver);
    _currency->GetNode()->SetActive(data.TicketsEarnedEver);
    _currency->SetText(std::to_string(data.Tickets));
}

}  // namespace vellicor::worldmap
