#pragma once

#include "liveops/events/kit/EventLedger.h"
#include "liveops/events/kit/KitController.h"
#include "liveops/events/kit/TimedEvent.h"

namespace vellicor::events {

// The controller of a type whose events are TimedEvents. It creates them from the configuration, keeps their records
// in a ledger, and clears away what is left of those that are over. A type says which records and which events.
class TimedController : public KitController {
public:
    using EventsProcessor = CommonEventsProcessorBase<TimedEvent>;

    TimedController(const TimedTypeInfo& info, KitSetup setup);

    const TimedTypeInfo& TimedInfo() const { return _timedInfo; }
    EventsProcessor& Processor() const { return *_processor; }
    uint32_t LastValidConfigsCount() const { return _lastValidConfigsCount; }  // events of the last configuration
    EventLedger& Ledger() const { return *_ledger; }  // there is none unless the type is switched on

    // These are the flags of the type as a whole. Setting one saves it.
    bool HasCommonFlag(uint64_t flag) const { return (_ledger->CommonFlags() & flag) == flag; }
    void SetCommonFlag(uint64_t flag);
    // Files the records of events that don't run as finished, and deletes their packages.
    void Clear(const EventLedger::Metas& metas);
    // Deletes a package and its update, unless another event uses the same file.
    void ReleasePackage(uint32_t eventId, const MasterConfigEventPackage& package) const;
    // Exchanges the events that are over for good with another device. One that still runs here retires. An event that
    // was only withdrawn isn't among them, since each device has its own configuration.
    std::vector<EventMetaFields> GetFinishedEventsData() const;
    void ApplyFinishedEventsData(const std::vector<EventMetaFields>& finished);

    std::vector<std::shared_ptr<KitEvent>> KitEvents() const final;
    IEventTypeProviderEventsStates& ProviderEventsStates() final { return *_processor; }
    void SetEvents(const std::vector<MasterConfigEvent>& events) final { _processor->SetEvents(events); }
    std::vector<uint32_t> GetCachedEvents() final;

protected:
    virtual std::unique_ptr<EventLedger> OpenLedger() = 0;
    virtual std::shared_ptr<TimedEvent> CreateEvent(const MasterConfigEvent& config,
                                                    std::shared_ptr<EventMeta> meta) = 0;
    // The event is over, and its packages are gone. It may not have run since the game started.
    virtual void OnCleared(const EventMeta& meta) {}

private:
    class KitProcessor;

    bool OpenRecords() final;
    void ClearOldEvents() final;
    uint32_t CountFinishedEvents(bool onlyWon) const final { return _ledger->GetFinishedCount(onlyWon); }

    const TimedTypeInfo& _timedInfo;
    std::unique_ptr<EventLedger> _ledger;
    const std::shared_ptr<EventsProcessor> _processor;
    uint32_t _lastValidConfigsCount = 0;
};

// The same, and it gives the events out under the class that the type has for them.
template <std::derived_from<TimedEvent> OwnEvent>
class TimedControllerOf : public TimedController {
public:
    using TimedController::TimedController;

    std::shared_ptr<OwnEvent> GetEvent(uint32_t eventId) const {  // may return null
        return std::static_pointer_cast<OwnEvent>(Processor().GetEvent(eventId));
    }
    std::vector<std::shared_ptr<OwnEvent>> Events() const {
        std::vector<std::shared_ptr<OwnEvent>> own;
        for (const auto& event : Processor().Events()) own.push_back(std::static_pointer_cast<OwnEvent>(event));
        return own;
    }
};

}  // namespace vellicor::events
