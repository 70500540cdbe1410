#pragma once

#include <map>

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// The levels that the player has started in one live event.
struct EventModel {
    std::string EventId;
    std::vector<int> LevelsIds;  // each once

    static void Describe(auto& fields) {
        fields.template Class<EventModel>(ClassId(4));
        fields("EventId", &EventModel::EventId, At(1));
        fields("LevelsIds", &EventModel::LevelsIds, At(2));
    }
};

struct EventLevelsIdsContainer {
    std::map<std::string, std::vector<EventModel>> Events;  // by the names of EventType

    static void Describe(auto& fields) {
        fields.template Class<EventLevelsIdsContainer>(ClassId(3), ContainerId(2));
        fields("Events", &EventLevelsIdsContainer::Events, At(1));
    }
};

class EventLevelsIdsWrapper final : public SaveFile<EventLevelsIdsWrapper, EventLevelsIdsContainer> {
public:
    static constexpr const char* FileName = "event_levels_ids";
};

}  // namespace vellicor::savedata
