#pragma once

#include "liveops/events/core/EventTypeProviders.h"

namespace vellicor::events {

class KitController;
class KitEvent;

// Asks the game for levels on behalf of a type's events, and hands what the game reports of them to the right event.
class EventLevelsProvider : public IEventTypeProviderLevels {
public:
    explicit EventLevelsProvider(KitController& controller) : _controller(controller) {}

    // Fills in the type, the event and, for a level of the event's own, the segment.
    void RequestLevel(const KitEvent& event, EventPlayRequest request) const;

    storage::Bytes GetBytesFromLevelPack(uint32_t eventId, uint32_t fileHash) override;
    void EventLevelStarted(const EventPlayRequest& request) override;
    void EventLevelProgressChanged(const EventPlayRequest& request, float progress) override;
    void EventLevelCompleted(const EventPlayRequest& request, const EventLevelResult& result) override;
    void EventLevelLose(const EventPlayRequest& request, const EventLevelResult& result) override;
    void ClearEventsLevelsProgress(bool onlyLevelsInProgress) override;

private:
    KitController& _controller;
};

}  // namespace vellicor::events
