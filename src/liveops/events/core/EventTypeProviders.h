#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/Event.h"
#include "liveops/events/core/records/EventRecords.h"
#include "storage/Bytes.h"

// The parts that every event type supplies. The providers of banners stand beside the banners, in ui/.

namespace vellicor::events {

class IEventTypeProviderEventsStates {
public:
    virtual ~IEventTypeProviderEventsStates() = default;

    EventInfoEvent EventLaunched;
    EventInfoEvent EventFinished;
    EventInfoEvent EventLevelsValidated;

    virtual bool IsLevelsValidated(uint32_t eventId) = 0;
    virtual std::vector<EventPlayInfo> GetEventsInfos() = 0;
    virtual uint32_t GetFinishedEventsCount(EventFinishFilter filter) { return 0; }
    // False for an event that can't be played now but may go on later, and for one that the type doesn't know.
    virtual bool IsOverForGood(uint32_t eventId) = 0;
};

// The levels of a type's events that are played on the game's board. A type without such levels uses this class as is.
class IEventTypeProviderLevels {
public:
    virtual ~IEventTypeProviderLevels() = default;

    Event<const EventPlayRequest&> RequestLevelStart;

    // Returns a file of the event's levels package, or no bytes.
    virtual storage::Bytes GetBytesFromLevelPack(uint32_t eventId, uint32_t fileHash) { return {}; }
    virtual void EventLevelStarted(const EventPlayRequest& request) {}
    virtual void EventLevelProgressChanged(const EventPlayRequest& request, float progress) {}
    virtual void EventLevelCompleted(const EventPlayRequest& request, const EventLevelResult& result) {}
    virtual void EventLevelPreLose(const EventPlayRequest& request, const EventLevelResult& result) {}
    virtual void EventLevelLose(const EventPlayRequest& request, const EventLevelResult& result) {}
    virtual void ClearEventsLevelsProgress(bool onlyLevelsInProgress) {}
};

class IEventTypeProviderUi {
public:
    virtual ~IEventTypeProviderUi() = default;

    virtual std::string GetEventTitle(uint32_t eventId) = 0;
    virtual std::shared_ptr<EventWinScreenData> GetWinScreenData(uint32_t eventId) = 0;
    virtual std::shared_ptr<EventActionSheetData> GetActionSheetData(uint32_t eventId) = 0;

    // These return true if a popup opened. The type then owes one call of onPopupClosed, however the popup goes away:
    // the game shows no other popup until then.
    virtual bool TryShowPopup(Action onPopupClosed) = 0;
    virtual bool TryShowPopupOnWinScreen(Action onPopupClosed) { return false; }

    virtual bool OpenEventScreen(uint32_t eventId, const std::string& placement, bool isBackToWinScreen) = 0;
};

}  // namespace vellicor::events
