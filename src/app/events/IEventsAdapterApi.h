#pragma once

#include <vector>

#include "core/time/JexoId.h"
#include "engine/Event.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "liveops/events/core/EventPlayRequest.h"
#include "liveops/events/core/OpenPlacement.h"
#include "liveops/events/core/records/EventRecords.h"

namespace vellicor::ui::cards {
struct JexoWalletDataPair;
struct JexoWidgetDataPair;
}  // namespace vellicor::ui::cards

namespace vellicor::app {

// The way from the game to the live events. Without them there is none.
class IEventsAdapterApi : public Object {
public:
    using Boosters = std::map<std::string, std::string>;  // the names of the used ones, and how often
    static constexpr uint32_t WorldMapEventType = 122;

    // The event level being played; none outside events.
    virtual const events::EventPlayRequest* CurrentRequest() { return nullptr; }
    virtual void ResetCurrentEventPlayRequest() {}
    virtual std::shared_ptr<events::EventWinScreenData> GetWinScreenData() { return nullptr; }
    // The level pack of the request's event, which is a regular catalogue; empty if the event has none.
    virtual std::vector<uint8_t> GetBytesFromLevelPack(const events::EventPlayRequest&) { return {}; }
    // False when there is nothing to open.
    virtual bool OpenEventScreen(const events::EventPlayRequest&, events::OpenPlacement) { return false; }

    // What the running events show on the win screen of a level, by the number of its type.
    virtual std::vector<std::shared_ptr<ui::cards::JexoWidgetDataPair>> GetWinScreenWidgets(int levelType) {
        return {};
    }
    virtual std::vector<std::shared_ptr<ui::cards::JexoWalletDataPair>> GetWinScreenWallets(int levelType) {
        return {};
    }
    Event<const JexoId&> TerminateWidgetRequest;  // an event wants its card or wallet removed

    virtual std::vector<events::EventPlayInfo> GetAvailableEvents() { return {}; }
    virtual bool IsOverForGood(uint32_t eventId) { return false; }  // it will never be played again
    // Returns how many levels of their own the events offer now.
    int GetAvailableUniqueLevelsCount() {
        int count = 0;
        for (const events::EventPlayInfo& event : GetAvailableEvents()) {
            if (event.LevelsMode == events::EventLevelMode::Self) count += static_cast<int>(event.AvailableLevels);
        }
        return count;
    }

    // Levels of the main game, by their catalogue id in decimal and the number of their type.
    virtual void AnyLevelStarted(const std::string& id, int levelType) {}
    virtual void AnyLevelCompleted(const std::string& id, int levelType, const events::AnyLevelResult& result) {}
    virtual void OnTotalCompletedLevelsCountChanged() {}
    virtual void ClientTutorialCompleted() {}

    // The current request's level.
    virtual void EventLevelProgressChanged(float progress) {}
    virtual void EventLevelCompleted(int timeSec, const Boosters& boosters) {}
};

}  // namespace vellicor::app
