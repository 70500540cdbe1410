/*
 * Keeps the record of levels begun for events in step with play. A start or a completion goes to
 * the strategy of the level's type, which decides whether to call the data provider and for which
 * event. When events are cleared, the provider reports the levels it drops to OnLevelRemoved,
 * which passes them to the assets manager and then to the listeners. Init must come first, because
 * it makes the provider and subscribes to the level events.
 */
#include "levels/flow/EventLevelsIdsCleaner.h"

#include <fmt/format.h>

#include <functional>

#include "app/common/OptionalService.h"
#include "app/events/IEventsAdapterApi.h"
#include "core/extensions/ParseWhole.h"
#include "core/time/ETime.h"
#include "engine/MainThread.h"
#include "levels/assets/AssetsManager.h"
#include "levels/flow/LevelEvents.h"
#include "levels/flow/LevelStrategyRegistry.h"
#include "levels/model/LevelModel.h"
#include "savedata/player/EventsCleanerDataProvider.h"

namespace vellicor::levels {

using savedata::EventsCleanerDataProvider;

// The cleaner compares this text with the recorded ids, so days must be recorded in exactly this
// form, or today's goals would count as past.
std::string EventLevelsIdsCleaner::CurrentTodaysGoalsEventId() {
    const DateTime today = ETime::Now();
    return fmt::format("{}.{}.{}", today.Day(), today.Month(), today.Year());
}

void EventLevelsIdsCleaner::Init(LevelEvents& gameEvents, Ref<LevelStrategyRegistry> strategies,
                                 Ref<AssetsManager> assetsManager, savedata::SaveDataStorage& storage) {
    _strategies = std::move(strategies);
    _assetsManager = std::move(assetsManager);
    _data =
        std::make_shared<EventsCleanerDataProvider>(WhileAlive(this, &EventLevelsIdsCleaner::OnLevelRemoved), storage);
    gameEvents.OnLevelStartRequested.Add(this, &EventLevelsIdsCleaner::OnLevelStarted);
    gameEvents.OnLevelComplete.Add(this, &EventLevelsIdsCleaner::OnLevelComplete);
    // The predicate returns true for what is to be kept. This comes last because a removed level
    // needs the assets manager and the provider to be in place.
    _data->RemoveInactiveEventsWithLevelsData(
        "TodaysGoals", [](const std::string& day) { return day == CurrentTodaysGoalsEventId(); });
}

void EventLevelsIdsCleaner::OnLevelStarted(LevelModel* level) {
    _strategies->Get(level->Data->Type)
        .HandleLevelStartedForCleaner(*level, std::bind_front(&EventsCleanerDataProvider::AddLevelToEvent, _data));
}

void EventLevelsIdsCleaner::OnLevelComplete(LevelModel* level, bool) {
    // Once it is off the record, the level is no longer among those whose progress is lost when
    // the event ends.
    _strategies->Get(level->Data->Type)
        .HandleLevelCompletedForCleaner(*level, std::bind_front(&EventsCleanerDataProvider::RemoveLevelToEvent, _data));
}

// An event tells of its end before it is filed as over.
void EventLevelsIdsCleaner::AttemptRemoveInactiveCoreEventsWithLevelData(uint32_t, uint32_t, uint32_t) {
    // Asked at once, the adapter could still say that the event isn't over, and its levels would
    // stay. The arguments aren't needed, since every recorded event is checked.
    App().GetMainThread().Post(WhileAlive(this, &EventLevelsIdsCleaner::RemoveInactiveCoreEvents));
}

void EventLevelsIdsCleaner::RemoveInactiveCoreEvents() {
    _data->RemoveInactiveEventsWithLevelsData("EventCore", [](const std::string& eventId) {
        uint32_t id = 0;
        // True keeps the event. An id that can't be parsed as a number counts as over, so its
        // levels are cleared too.
        return ParseWhole(eventId, id) && !app::OptionalService<app::IEventsAdapterApi>().IsOverForGood(id);
    });
}

void EventLevelsIdsCleaner::OnLevelRemoved(int levelId) {
    _assetsManager->AddLevelIdToRemove(levelId);
    LevelRemoved(levelId);
}

}  // namespace vellicor::levels
