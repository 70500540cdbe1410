#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "liveops/events/core/EventTypeProviders.h"
#include "liveops/events/kit/lasting/LastingRecords.h"

namespace vellicor::events {

class LastingController;
class LastingEvent;

// Keeps the events of a lasting type in step with the configuration. It mirrors each event's state in the type's common
// record, which outlives the event: that keeps a finished event from starting again, and lets the first configuration
// of a run clear away the events that were withdrawn while the game was closed.
class LastingProcessor : public Object, public IEventTypeProviderEventsStates {
public:
    explicit LastingProcessor(LastingController& controller) : _controller(controller) {}

    // With `needClearResources`, the packages on the device are of no use to this version.
    void Initialize(bool needClearResources);
    void SetEvents(std::vector<MasterConfigEvent> configs);

    // Returns a copy, in the order of creation, since an event may end while the caller walks the list.
    std::vector<std::shared_ptr<LastingEvent>> Events() const { return _events; }
    std::shared_ptr<LastingEvent> GetEvent(uint32_t eventId) const;
    std::optional<LastingState> CachedState(uint32_t eventId) const;

    // An event calls this before it acts on its new state.
    void OnStateChanged(LastingEvent& event);
    // Deletes a package and its update, unless another event uses the same file.
    void ReleasePackage(uint32_t eventId, const MasterConfigEventPackage& package) const;

    bool IsLevelsValidated(uint32_t eventId) override;
    std::vector<EventPlayInfo> GetEventsInfos() override;
    uint32_t GetFinishedEventsCount(EventFinishFilter filter) override;
    bool IsOverForGood(uint32_t eventId) override;

private:
    void ActualizeActiveVariantIndex();
    void SetCachedState(uint32_t eventId, LastingState state);
    void ClearCachedEvents(const std::vector<MasterConfigEvent>& configs);
    void RemoveDisappearedCachedEvent(const CachedEventModel& cached);
    void RemovePackages(uint32_t eventId, bool clearPersistantData);
    void CreateEvent(const MasterConfigEvent& config);

    LastingController& _controller;
    std::vector<std::shared_ptr<LastingEvent>> _events;
    bool _isFirstSetEvents = true, _needClearResources = false;
};

}  // namespace vellicor::events
