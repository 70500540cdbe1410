#pragma once

#include "liveops/events/bookstory/BookStoryEvent.h"
#include "liveops/events/kit/staged/StagedController.h"

namespace vellicor::bookstory {

const events::StagedTypeInfo& BookStoryType();

struct EventsBookStoryInitializationData {
    std::shared_ptr<EventsBookStorySettings> Settings;
    events::KitSetup Setup;                              // its click sound is taken from the settings
    LevelsMode DefaultLevelsMode = LevelsMode::Default;  // for a book that was begun before modes were stored
};

// The story book event type: each chapter has a picture of five pieces, which open as the player wins levels, scores
// points or pays for them, and a page of a story.
class EventsBookStoryController : public events::StagedController {
public:
    explicit EventsBookStoryController(EventsBookStoryInitializationData data);

    // Returns the controller of this run, or null. Components that templates create find their event through it.
    static EventsBookStoryController* Instance();

    const EventsBookStorySettings& Settings() const override { return *_settings; }
    LevelsMode DefaultLevelsMode() const { return _defaultLevelsMode; }
    std::shared_ptr<BookStoryEvent> GetEvent(uint32_t eventId) const;

    events::EventRecordFile<events::StagedProgressData> OpenProgress(uint32_t eventId) override;

private:
    void Start() override;
    events::EventRecordFile<events::StagedCommonData> OpenCommon() override;
    events::EventRecordFile<events::StagedPackagesData> OpenPackages(uint32_t eventId) override;
    std::shared_ptr<events::StagedEvent> CreateEvent(const events::MasterConfigEvent& config) override;

    const std::shared_ptr<EventsBookStorySettings> _settings;
    const LevelsMode _defaultLevelsMode;
};

}  // namespace vellicor::bookstory
