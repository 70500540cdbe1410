#pragma once

#include <functional>

#include "savedata/records/EventLevelsIdsContainer.h"

namespace vellicor::savedata {

// Kinds of live events; records name them. The first is in those of older versions only.
enum class EventType : int32_t { LiveOps = 0, TodaysGoals = 1, EventCore = 2 };

// Which levels the player has started in which live event, so that their progress can go when the event is over.
class EventsCleanerDataProvider : public Object {
public:
    EventsCleanerDataProvider(std::function<void(int levelId)> onRemoveLevel, SaveDataStorage& storage)
        : _wrapper(EventLevelsIdsWrapper::Create(storage)), _onRemoveLevel(std::move(onRemoveLevel)) {}

    std::map<std::string, std::vector<EventModel>>& Events() { return _wrapper->Data()->Events; }

    void AddLevelToEvent(const std::string& eventType, const std::string& eventId, int levelId);
    void RemoveLevelToEvent(const std::string& eventType, const std::string& eventId, int levelId);
    // Spares the levels that the player has also begun in an active event.
    void RemoveInactiveEventsWithLevelsData(const std::string& eventType,
                                            const std::function<bool(const std::string& eventId)>& isEventActive);
    void Save() { _wrapper->Write(); }

private:
    std::shared_ptr<EventLevelsIdsWrapper> _wrapper;
    std::function<void(int levelId)> _onRemoveLevel;
};

}  // namespace vellicor::savedata
