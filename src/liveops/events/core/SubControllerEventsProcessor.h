#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <vector>

#include "liveops/events/core/IEventTypeController.h"

namespace vellicor::events {

class SubControllerMasterConfig;

// The registry of the event types. It hands each of them its share of every configuration.
class SubControllerEventsProcessor : public Object {
public:
    using Types = std::vector<std::shared_ptr<IEventTypeController>>;

    explicit SubControllerEventsProcessor(Ref<SubControllerMasterConfig> masterConfig);

    // Throws std::invalid_argument if two types have one id.
    void Initialize(Types subs, const std::vector<uint32_t>& disabledNewEventsSubs,
                    const std::vector<uint32_t>& temporarilyDisabledSubs);

    // These lists keep the game's order, and are empty while the framework is off.
    const Types& Subs() const { return _subs; }
    Types EnabledSubs() const;
    Types VisibleSubs() const;                               // enabled, and not hidden for the time being
    IEventTypeController* GetSub(uint32_t eventType) const;  // null for an unknown id
    bool IsTemporarilyDisabled(uint32_t eventType) const { return _temporarilyDisabled.contains(eventType); }

    // `isEnabled` lifts the restriction. Neither stops an event that is running, and neither outlasts the run.
    void SetSubDisabledNewEventsState(uint32_t eventTypeId, bool isEnabled);
    void SetSubTemporarilyDisabledState(uint32_t eventTypeId, bool isEnabled);

    void SendAnalyticsInitialAvailability() const;
    void OnSessionStateChanged(platform::JexoSessionState state);

private:
    void OnConfigReceived(const MasterConfig& config, bool isFromCache, bool isChanged);
    std::vector<MasterConfigEvent> EventsOf(const MasterConfig& config, uint32_t eventType) const;
    bool TakesEvents(const IEventTypeController& sub) const;
    IEventTypeController* ChangeAvailabilityRestriction(std::set<uint32_t>& restricted, uint32_t id, bool isEnabled);
    void SendAvailability(const IEventTypeController& sub) const;

    Ref<SubControllerMasterConfig> _masterConfig;
    Types _subs;
    std::set<uint32_t> _disabledNewEvents, _temporarilyDisabled;
};

}  // namespace vellicor::events
