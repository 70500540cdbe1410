/*
 * Records which levels belong to which live event and, once an event is over, clears the stored
 * progress of its levels. The record maps an event type to a list of events, each with its level
 * ids; the removing methods drop an event left without levels and a type left without events.
 * Cleaning goes from that record through the shared PlayerData to the level data, then to the
 * callback for each cleared level, and only then strikes out the events.
 */
#include "savedata/player/EventsCleanerDataProvider.h"

#include <algorithm>
#include <set>

#include "core/di/ProjectContext.h"
#include "savedata/player/LevelsDataProvider.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::savedata {

void EventsCleanerDataProvider::AddLevelToEvent(const std::string& eventType, const std::string& eventId, int levelId) {
    if (eventType.empty()) return;  // no reader of the record accepts such a key
    std::vector<EventModel>& events = Events()[eventType];
    auto event = std::ranges::find(events, eventId, &EventModel::EventId);
    // insert returns the place of the new event, so the lines below work the same for a new and a
    // known one.
    if (event == events.end()) event = events.insert(event, EventModel{eventId, {}});
    if (std::ranges::find(event->LevelsIds, levelId) != event->LevelsIds.end()) return;
    event->LevelsIds.push_back(levelId);
    Save();
}

void EventsCleanerDataProvider::RemoveLevelToEvent(const std::string& eventType, const std::string& eventId,
                                                   int levelId) {
    auto found = Events().find(eventType);
    if (found == Events().end()) return;
    std::vector<EventModel>& events = found->second;
    auto event = std::ranges::find(events, eventId, &EventModel::EventId);
    if (event != events.end()) {
        std::erase(event->LevelsIds, levelId);
        // If the type has only event A with levels [5], removing 5 empties A, then the type's
        // list, and both go.
        if (event->LevelsIds.empty()) events.erase(event);
    }
    if (events.empty()) Events().erase(found);
    Save();
}

void EventsCleanerDataProvider::RemoveInactiveEventsWithLevelsData(
    const std::string& eventType, const std::function<bool(const std::string& eventId)>& isEventActive) {
    auto found = Events().find(eventType);
    if (found == Events().end()) return;
    std::vector<EventModel> inactive;
    std::set<int> inUse;  // events may have levels in common
    for (const EventModel& event : found->second) {
        if (isEventActive(event.EventId)) {
            inUse.insert(event.LevelsIds.begin(), event.LevelsIds.end());
        } else {
            // A copy, since the calls below may change the list that event refers to.
            inactive.push_back(event);
        }
    }
    if (inactive.empty()) return;

    // The events stay in the record until their levels are gone: a crash in between leaves nothing behind for good.
    Ref<PlayerData> player = ProjectContext::GetInstance<PlayerData>();
    for (const EventModel& event : inactive) {
        for (int levelId : event.LevelsIds) {
            // Inactive [3, 4] and active [4, 9] clear only 3.
            if (inUse.contains(levelId)) continue;
            player->LevelsData().ClearLevelData(levelId);
            if (_onRemoveLevel) _onRemoveLevel(levelId);
        }
    }
    found = Events().find(eventType);  // whoever was called may have changed the record
    if (found != Events().end()) {
        std::erase_if(found->second, [&](const EventModel& event) {
            return std::ranges::find(inactive, event.EventId, &EventModel::EventId) != inactive.end();
        });
        if (found->second.empty()) Events().erase(found);
    }
    Save();
}

}  // namespace vellicor::savedata
