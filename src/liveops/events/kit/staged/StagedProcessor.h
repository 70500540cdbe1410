#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "liveops/events/core/EventTypeProviders.h"
#include "liveops/events/kit/staged/StagedRecords.h"

namespace vellicor::events {

class StagedController;
class StagedEvent;

// Keeps the events of a staged type in step with the configuration. It mirrors each event's state in the type's common
// record, which outlives the event: that keeps a finished event from starting again, and lets the first configuration
// of a run clear away the events that were withdrawn while the game was closed.
class StagedProcessor : public Object, public IEventTypeProviderEventsStates {
public:
    explicit StagedProcessor(StagedController& controller) : _controller(controller) {}

    // With `needClearResources`, the packages on the device are of no use to this version.
    void Initialize(bool needClearResources);
    void SetEvents(std::vector<MasterConfigEvent> configs);

    // Returns a copy, in the order of creation, since an event may end while the caller walks the list.
    std::vector<std::shared_ptr<StagedEvent>> Events() const { return _events; }
    std::shared_ptr<StagedEvent> GetEvent(uint32_t eventId) const;
    std::optional<StagedState> CachedState(uint32_t eventId) const;

    // An event calls this before it acts on its new state.
    void OnStateChanged(StagedEvent& event);
    // Deletes a package and its update, unless another event uses the same file.
    void ReleasePackage(uint32_t eventId, const MasterConfigEventPackage& package) const;

    bool IsLevelsValidated(uint32_t eventId) override;
    std::vector<EventPlayInfo> GetEventsInfos() override;
    uint32_t GetFinishedEventsCount(EventFinishFilter filter) override;

private:
    void ActualizeActiveVariantIndex();
    void SetCachedState(uint32_t eventId, StagedState state);
    void ClearCachedEvents(const std::vector<MasterConfigEvent>& configs);
    void RemoveDisappearedCachedEvent(const CachedEventModel& cached);
    void RemovePackages(uint32_t eventId, bool clearPersistantData);
    void CreateEvent(const MasterConfigEvent& config);

    StagedController& _controller;
    std::vector<std::shared_ptr<StagedEvent>> _events;
    bool _isFirstSetEvents = true, _needClearResources = false;
};

}  // namespace vellicor::events
