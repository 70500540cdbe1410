#pragma once

#include "liveops/events/kit/lasting/LastingController.h"
#include "liveops/events/preparation/PreparationEvent.h"

namespace vellicor::preparation {

const events::LastingTypeInfo& PreparationType();

// The preparation event type: the player's progress fills a row of steps, and each step adds items to a scene until it
// is ready for a feast.
class EventPreparationController : public events::LastingController {
public:
    // The setup's click sound is taken from the settings.
    EventPreparationController(std::shared_ptr<EventPreparationSettings> settings, events::KitSetup setup);

    // Returns the controller of this run, or null. Components that templates create find their event through it.
    static EventPreparationController* Instance();

    const EventPreparationSettings& Settings() const override { return *_settings; }
    EventsPersistantData& Data() const { return static_cast<EventsPersistantData&>(*Common()); }
    std::shared_ptr<PreparationEvent> GetEvent(uint32_t eventId) const;

    events::EventRecordFile<events::LastingProgressData> OpenProgress(uint32_t eventId) override;

private:
    void Start() override;
    events::EventRecordFile<events::LastingCommonData> OpenCommon() override;
    events::EventRecordFile<events::LastingPackagesData> OpenPackages(uint32_t eventId) override;
    std::shared_ptr<events::LastingEvent> CreateEvent(const events::MasterConfigEvent& config) override;
    void OnConfigured(const events::MasterConfigEvent& config) override;
    void OnGone(uint32_t eventId) override;

    const std::shared_ptr<EventPreparationSettings> _settings;
};

}  // namespace vellicor::preparation
