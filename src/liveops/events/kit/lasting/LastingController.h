#pragma once

#include <optional>

#include "liveops/events/kit/KitController.h"
#include "liveops/events/kit/lasting/LastingEvent.h"
#include "liveops/events/kit/lasting/LastingProcessor.h"
#include "liveops/events/kit/lasting/LastingSettings.h"

namespace vellicor::events {

// The controller of a type whose events are LastingEvents. A type says which records and which events.
class LastingController : public KitController {
public:
    LastingController(const LastingTypeInfo& info, KitSetup setup);

    const LastingTypeInfo& LastingInfo() const { return _lastingInfo; }
    LastingProcessor& Processor() const { return *_processor; }
    const EventRecordFile<LastingCommonData>& Common() const { return _common.value(); }  // if the type is switched on

    // Opens the first popup that is due over the start screen: a promo, else a win, else an end. The screens call this
    // when none of their own windows is on top.
    bool TryShowPopup(const Action& onPopupClosed);

    std::vector<std::shared_ptr<KitEvent>> KitEvents() const final;
    IEventTypeProviderEventsStates& ProviderEventsStates() final { return *_processor; }
    void SetEvents(const std::vector<MasterConfigEvent>& events) final { _processor->SetEvents(events); }
    std::vector<uint32_t> GetCachedEvents() final;

    // ---- Hooks ----
    virtual const LastingSettings& Settings() const = 0;
    virtual EventRecordFile<LastingProgressData> OpenProgress(uint32_t eventId) = 0;
    virtual EventRecordFile<LastingPackagesData> OpenPackages(uint32_t eventId) = 0;
    virtual std::shared_ptr<LastingEvent> CreateEvent(const MasterConfigEvent& config) = 0;
    virtual void OnConfigured(const MasterConfigEvent& config) {}  // with each configuration, before the event sees it
    virtual void OnGone(uint32_t eventId) {}                       // it may not have run since the game started

protected:
    virtual EventRecordFile<LastingCommonData> OpenCommon() = 0;

    static RecordPlace CommonPlace(std::string typeName = {});
    static RecordPlace ProgressPlace(uint32_t eventId, std::string typeName = {});
    static RecordPlace PackagesPlace(uint32_t eventId, std::string typeName = {});

private:
    bool OpenRecords() final;
    uint32_t CountFinishedEvents(bool onlyWon) const final;

    const LastingTypeInfo& _lastingInfo;
    std::optional<EventRecordFile<LastingCommonData>> _common;
    const std::shared_ptr<LastingProcessor> _processor;
};

}  // namespace vellicor::events
