#pragma once

#include "liveops/events/bookstory/BookStoryEvent.h"
#include "liveops/events/kit/lasting/LastingController.h"

namespace vellicor::bookstory {

const events::LastingTypeInfo& BookStoryType();

struct EventsBookStoryInitializationData {
    std::shared_ptr<EventsBookStorySettings> Settings;
    events::KitSetup Setup;                              // its click sound is taken from the settings
    LevelsMode DefaultLevelsMode = LevelsMode::Default;  // for a book that was begun before modes were stored
};

// The story book event type: each chapter has a picture of five pieces, which open as the player wins levels, scores
// points or pays for them, and a page of a story.
class EventsBookStoryController : public events::LastingController {
public:
    explicit EventsBookStoryController(EventsBookStoryInitializationData data);

    // Returns the controller of this run, or null. Components that templates create find their event through it.
    static EventsBookStoryController* Instance();

    const EventsBookStorySettings& Settings() const override { return *_settings; }
    LevelsMode DefaultLevelsMode() const { return _defaultLevelsMode; }
    std::shared_ptr<BookStoryEvent> GetEvent(uint32_t eventId) const;

    events::EventRecordFile<events::LastingProgressData> OpenProgress(uint32_t eventId) override;

private:
    void Start() override;
    events::EventRecordFile<events::LastingCommonData> OpenCommon() override;
    events::EventRecordFile<events::LastingPackagesData> OpenPackages(uint32_t eventId) override;
    std::shared_ptr<events::LastingEvent> CreateEvent(const events::MasterConfigEvent& config) override;

    const std::shared_ptr<EventsBookStorySettings> _settings;
    const LevelsMode _defaultLevelsMode;
};

}  // namespace vellicor::bookstory
