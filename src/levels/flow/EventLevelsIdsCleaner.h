#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/Event.h"
#include "engine/Namespaces.h"

namespace vellicor::savedata {
class EventsCleanerDataProvider;
class SaveDataStorage;
}  // namespace vellicor::savedata

namespace vellicor::levels {

class AssetsManager;
class LevelEvents;
class LevelModel;
class LevelStrategyRegistry;

// Remembers which levels were begun for a live event or for one day's goals. Once that is over, it deletes the progress
// of those that were never completed, and gives up their bundles.
class EventLevelsIdsCleaner : public Object {
public:
    static std::string CurrentTodaysGoalsEventId();  // "14.3.2026"

    Event<int> LevelRemoved;

    // Also clears the goals of earlier days.
    void Init(LevelEvents& gameEvents, Ref<LevelStrategyRegistry> strategies, Ref<AssetsManager> assetsManager,
              savedata::SaveDataStorage& storage);

    // Call it when any event has finished. It clears every event that is over for good, in the next frame.
    void AttemptRemoveInactiveCoreEventsWithLevelData(uint32_t eventType, uint32_t eventId, uint32_t segment);

private:
    void OnLevelStarted(LevelModel* level);
    void OnLevelComplete(LevelModel* level, bool wasUsedHint);
    void RemoveInactiveCoreEvents();
    void OnLevelRemoved(int levelId);

    Ref<LevelStrategyRegistry> _strategies;
    Ref<AssetsManager> _assetsManager;
    std::shared_ptr<savedata::EventsCleanerDataProvider> _data;
};

}  // namespace vellicor::levels
