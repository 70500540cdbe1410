/*
 * Keeps the event types in the order they were given and splits each incoming configuration among
 * them. Initialize has to run first: it fills the list and the two restriction sets, then
 * subscribes to the configuration source. From then on a configuration passes through
 * OnConfigReceived, is cut down by EventsOf to one type's events and ends in that type's
 * SetEvents. The restriction sets work differently: one changes the events a type is handed, the
 * other hides the type from VisibleSubs and leaves its events alone.
 */
#include "liveops/events/core/SubControllerEventsProcessor.h"

#include <algorithm>
#include <exception>
#include <iterator>
#include <stdexcept>

#include "engine/Log.h"
#include "liveops/events/core/EventsCoreAnalytics.h"
#include "liveops/events/core/delivery/SubControllerMasterConfig.h"

namespace vellicor::events {

namespace {

// An Id() of 0 covers both a zero id and a null Meta, hence the two messages. The events are just
// reported here; EventsOf is what leaves them out.
void ReportInvalidEvents(const MasterConfig& config) {
    for (const MasterConfigEvent& event : config.Content) {
        if (event.Id() != 0) continue;
        EventsCoreAnalytics::GameHandledExceptionInternal("config", ExceptionReason::invalid_value,
                                                          event.Meta ? "0" : "",
                                                          event.Meta ? "event's id is 0" : "event's meta is null");
    }
}

}  // namespace

SubControllerEventsProcessor::SubControllerEventsProcessor(Ref<SubControllerMasterConfig> masterConfig)
    : _masterConfig(std::move(masterConfig)) {}

void SubControllerEventsProcessor::Initialize(Types subs, const std::vector<uint32_t>& disabledNewEventsSubs,
                                              const std::vector<uint32_t>& temporarilyDisabledSubs) {
    for (std::shared_ptr<IEventTypeController>& sub : subs) {
        if (!sub) continue;
        // GetSub searches the types added so far, so the check has to come before the push. With
        // ids 5, 8, 5 the third one throws.
        if (GetSub(sub->EventTypeId())) {
            throw std::invalid_argument("Two event types have the id " + std::to_string(sub->EventTypeId()));
        }
        _subs.push_back(std::move(sub));
    }
    _disabledNewEvents = {disabledNewEventsSubs.begin(), disabledNewEventsSubs.end()};
    _temporarilyDisabled = {temporarilyDisabledSubs.begin(), temporarilyDisabledSubs.end()};
    // Subscribing comes last, so that a configuration finds the types and both restriction sets
    // already filled.
    _masterConfig->MasterConfigReceived.Add(this, &SubControllerEventsProcessor::OnConfigReceived);
}

// Built anew on each call, so a type that switches on or off shows up in the next list. The copied
// pointers share ownership with the registry.
SubControllerEventsProcessor::Types SubControllerEventsProcessor::EnabledSubs() const {
    Types enabled;
    std::ranges::copy_if(_subs, std::back_inserter(enabled), &IEventTypeController::IsEnabled);
    return enabled;
}

SubControllerEventsProcessor::Types SubControllerEventsProcessor::VisibleSubs() const {
    Types visible = EnabledSubs();
    std::erase_if(visible, [this](const auto& sub) { return IsTemporarilyDisabled(sub->EventTypeId()); });
    return visible;
}

// The pointer is not an owner; the type belongs to _subs. Ids are unique after Initialize, so the
// first match is the sole one.
IEventTypeController* SubControllerEventsProcessor::GetSub(uint32_t eventType) const {
    const auto found = std::ranges::find(_subs, eventType, &IEventTypeController::EventTypeId);
    return found == _subs.end() ? nullptr : found->get();
}

// Disabled and hidden types are told as well.
void SubControllerEventsProcessor::OnSessionStateChanged(platform::JexoSessionState state) {
    for (const auto& sub : _subs) sub->OnSessionStateChanged(state);
}

// ---- The configuration ----

void SubControllerEventsProcessor::OnConfigReceived(const MasterConfig& config, bool, bool) {
    // Without types nobody would use the events, so invalid ones are not reported either.
    if (_subs.empty()) return;
    ReportInvalidEvents(config);
    // A type that fails must not cost the types behind it their events. The first failure is for the caller.
    std::exception_ptr failure;
    for (const auto& sub : _subs) {
        try {
            // A type that takes events but has none in this configuration still gets the call,
            // with an empty list.
            if (TakesEvents(*sub)) sub->SetEvents(EventsOf(config, sub->EventTypeId()));
        } catch (...) {
            // The first exception is kept for the rethrow below; later ones are logged, since just
            // one can be thrown.
            failure ? LogCurrentException() : void(failure = std::current_exception());
        }
    }
    if (failure) std::rethrow_exception(failure);
}

// A type for which this is false gets no SetEvents call at all, which differs from being handed an
// empty list.
bool SubControllerEventsProcessor::TakesEvents(const IEventTypeController& sub) const {
    return sub.IsEnabled() && !_masterConfig->IsPruned(sub.EventTypeId());
}

std::vector<MasterConfigEvent> SubControllerEventsProcessor::EventsOf(const MasterConfig& config,
                                                                      uint32_t eventType) const {
    std::vector<MasterConfigEvent> events;
    for (const MasterConfigEvent& event : config.Content) {
        // The id test must stay first: an event with a null Meta has id 0, so it is skipped before
        // Meta is dereferenced.
        if (event.Id() == 0 || event.Meta->EventType != eventType) continue;
        EventConditions& conditions = events.emplace_back(event).Meta->StartConditions;
        // The condition is looked up per call, so after the restriction is lifted the next list is
        // built without adding it.
        if (_disabledNewEvents.contains(eventType)) conditions[uint32_t(EventConditionType::ImpossibleToLaunch)] = 0;
    }
    return events;
}

// ---- Restrictions ----

void SubControllerEventsProcessor::SetSubDisabledNewEventsState(uint32_t eventTypeId, bool isEnabled) {
    // The set is updated before EventsOf runs below, because EventsOf reads it to decide on the
    // extra condition.
    IEventTypeController* sub = ChangeAvailabilityRestriction(_disabledNewEvents, eventTypeId, isEnabled);
    const std::shared_ptr<const MasterConfig> config = _masterConfig->CurrentMasterConfig();
    // Repeating the current state gives a null type and ends here. Before the first configuration
    // there is nothing to resend, but the set keeps the change for when one arrives.
    if (!sub || !config || !TakesEvents(*sub)) return;
    if (const auto events = EventsOf(*config, eventTypeId); !events.empty()) sub->SetEvents(events);
}

// No events are resent, because VisibleSubs consults the set on every call.
void SubControllerEventsProcessor::SetSubTemporarilyDisabledState(uint32_t eventTypeId, bool isEnabled) {
    ChangeAvailabilityRestriction(_temporarilyDisabled, eventTypeId, isEnabled);
}

// Returns the type if it is registered and its restriction has changed.
IEventTypeController* SubControllerEventsProcessor::ChangeAvailabilityRestriction(std::set<uint32_t>& restricted,
                                                                                  uint32_t id, bool isEnabled) {
    // Erase and insert both tell whether the set really changed. Disabling id 7 twice inserts it
    // once; the second call yields false, so no analytics are sent.
    const bool isChanged = isEnabled ? restricted.erase(id) > 0 : restricted.insert(id).second;
    IEventTypeController* sub = isChanged ? GetSub(id) : nullptr;
    if (sub) SendAvailability(*sub);
    return sub;
}

void SubControllerEventsProcessor::SendAnalyticsInitialAvailability() const {
    for (const auto& sub : _subs) SendAvailability(*sub);
}

// The last flag is negated: it says that new events are allowed, while the one before it says that
// the type is hidden.
void SubControllerEventsProcessor::SendAvailability(const IEventTypeController& sub) const {
    EventsCoreAnalytics::AvailabilityChanged({.EventTypeName = sub.EventTypeName(), .ModuleVersion = sub.Version()},
                                             sub.IsEnabled(), IsTemporarilyDisabled(sub.EventTypeId()),
                                             !_disabledNewEvents.contains(sub.EventTypeId()));
}

}  // namespace vellicor::events
