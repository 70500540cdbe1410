/*
 * Connects the story book to the controller that lasting events share. The constructor passes on
 * the type's description and the setup, makes the controller reachable through Instance, and sets
 * the screens; Start then adds the win screen widgets and the sound settings. The remaining
 * overrides tell the base which event and record classes belong to a book.
 */
#include "liveops/events/bookstory/EventsBookStoryController.h"

#include "liveops/ModuleContext.h"
#include "liveops/events/bookstory/ui/BookStoryUi.h"
#include "presentation/sound/PlaybackController.h"

namespace vellicor::bookstory {

using events::EventRecordFile;

namespace {

using BookStoryContext = liveops::ModuleContext<EventsBookStoryController>;

events::KitSetup SetupOf(const EventsBookStoryInitializationData& data) {
    events::KitSetup setup = data.Setup;
    setup.ClickSoundId = data.Settings->IsOverrideClickSoundId ? data.Settings->OverrideClickSoundId
                                                               : EnumName(EventsBookStorySounds::EventsBookStoryClick);
    return setup;
}

}  // namespace

// The base is initialised before the members, so SetupOf still finds the settings in data; the
// move that empties them comes after it.
EventsBookStoryController::EventsBookStoryController(EventsBookStoryInitializationData data)
    : LastingController(BookStoryType(), SetupOf(data)),
      _settings(std::move(data.Settings)),
      _defaultLevelsMode(data.DefaultLevelsMode) {
    // An earlier binding is dropped first, so that Instance finds this controller.
    BookStoryContext::Unbind<EventsBookStoryController>();
    BookStoryContext::Bind<EventsBookStoryController>(this);
    // The screens receive a controller that is still being constructed, so their constructor must
    // not count on anything that Start sets up.
    SetScreens(std::make_shared<BookStoryUi>(*this));
}

EventsBookStoryController* EventsBookStoryController::Instance() {
    return BookStoryContext::GetInstance<EventsBookStoryController>().Get();
}

void EventsBookStoryController::Start() {
    // Screens of another type are left alone, and the book then runs without its win screen
    // widgets.
    if (auto* screens = dynamic_cast<events::EventTypeUi*>(&Screens())) {
        AddFeature<events::IEventTypeFeatureWinScreenWidgets>(
            std::make_shared<EventsBookStoryFeatureWinScreenWidgets>(*screens));
    }
    if (_settings->EngineSettingsScriptable) {
        presentation::PlaybackController::AddSettings(_settings->EngineSettingsScriptable);
    }
}

std::shared_ptr<BookStoryEvent> EventsBookStoryController::GetEvent(uint32_t eventId) const {
    // The cast is unchecked. It holds because CreateEvent makes nothing but BookStoryEvent; a null
    // pointer stays null.
    return std::static_pointer_cast<BookStoryEvent>(Processor().GetEvent(eventId));
}

std::shared_ptr<events::LastingEvent> EventsBookStoryController::CreateEvent(const events::MasterConfigEvent& config) {
    return std::make_shared<BookStoryEvent>(*this, config);
}

// This file and the two below are typed by the kit's base records, while Of names the book's own
// model that is really stored in them.
EventRecordFile<events::LastingCommonData> EventsBookStoryController::OpenCommon() {
    return EventRecordFile<events::LastingCommonData>::Of<CommonModuleModel>(*this, CommonPlace());
}

EventRecordFile<events::LastingProgressData> EventsBookStoryController::OpenProgress(uint32_t eventId) {
    return EventRecordFile<events::LastingProgressData>::Of<EventProgressModel>(*this, ProgressPlace(eventId));
}

EventRecordFile<events::LastingPackagesData> EventsBookStoryController::OpenPackages(uint32_t eventId) {
    return EventRecordFile<events::LastingPackagesData>::Of<EventPackagesModel>(*this, PackagesPlace(eventId));
}

}  // namespace vellicor::bookstory
