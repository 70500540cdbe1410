/*
 * Connects the preparation event type to the common controller for lasting events: it supplies the
 * settings, screens, event objects and record files. Construction registers the controller for
 * Instance and sets the screens, on which Start then relies. The Open methods pair a common record
 * type with the preparation's own record class, and casts elsewhere depend on these pairs. The
 * configuration of each event is kept in a record of its own, written by OnConfigured and deleted
 * by OnGone.
 */
#include "liveops/events/preparation/EventPreparationController.h"

#include <fmt/format.h>

#include "liveops/ModuleContext.h"
#include "liveops/events/preparation/ui/PreparationEventFeatureWinScreenWidgets.h"
#include "liveops/events/preparation/ui/PreparationUi.h"

namespace vellicor::preparation {

using events::EventRecordFile;

namespace {

using PreparationContext = liveops::ModuleContext<EventPreparationController>;

events::KitSetup WithClickOf(const EventPreparationSettings& settings, events::KitSetup setup) {
    setup.ClickSoundId = settings.IsOverrideClickSoundId ? settings.OverrideClickSoundId : PreparationSounds::Click;
    // The banner part goes only with the default click; an override keeps whatever part the setup
    // came with.
    if (!settings.IsOverrideClickSoundId) setup.ClickSoundPart = PreparationSounds::BannerPart;
    return setup;
}

template <class Record>
std::string ReportedNameOf() {
    // The type name follows the record's class name, so renaming the class changes the name passed
    // for its records.
    return "Talvenor.Event.Preparation." + ClassOf<Record>().name;
}

events::RecordPlace ConfigPlace(uint32_t eventId) {
    // Event 12 gets the path "events/event_configs/12".
    return {.Path = fmt::format("events/event_configs/{}", eventId), .TypeName = ReportedNameOf<EventConfigData>()};
}

}  // namespace

EventPreparationController::EventPreparationController(std::shared_ptr<EventPreparationSettings> settings,
                                                       events::KitSetup setup)
    : LastingController(PreparationType(), WithClickOf(*settings, std::move(setup))), _settings(settings) {
    // An earlier controller's binding is dropped first, so Instance finds the newest one.
    PreparationContext::Unbind<EventPreparationController>();
    PreparationContext::Bind<EventPreparationController>(this);
    SetScreens(std::make_shared<PreparationUi>(*this));
}

void EventPreparationController::Start() {
    AddFeature<events::IEventTypeFeatureWinScreenWidgets>(
        std::make_shared<PreparationEventFeatureWinScreenWidgets>(static_cast<PreparationUi&>(Screens())));
}

EventPreparationController* EventPreparationController::Instance() {
    return PreparationContext::GetInstance<EventPreparationController>().Get();
}

std::shared_ptr<PreparationEvent> EventPreparationController::GetEvent(uint32_t eventId) const {
    // The unchecked cast relies on CreateEvent, which makes nothing but PreparationEvent objects.
    // A null pointer stays null.
    return std::static_pointer_cast<PreparationEvent>(Processor().GetEvent(eventId));
}

std::shared_ptr<events::LastingEvent> EventPreparationController::CreateEvent(const events::MasterConfigEvent& config) {
    return std::make_shared<PreparationEvent>(*this, config);
}

// ---- Records ----

EventRecordFile<events::LastingCommonData> EventPreparationController::OpenCommon() {
    using Record = EventsPersistantData;
    // Data() casts the common record to EventsPersistantData without a check, so this class must
    // stay the one opened here.
    return EventRecordFile<events::LastingCommonData>::Of<Record>(*this, CommonPlace(ReportedNameOf<Record>()));
}

EventRecordFile<events::LastingProgressData> EventPreparationController::OpenProgress(uint32_t eventId) {
    using Record = EventPersistantData;
    return EventRecordFile<events::LastingProgressData>::Of<Record>(*this,
                                                                    ProgressPlace(eventId, ReportedNameOf<Record>()));
}

EventRecordFile<events::LastingPackagesData> EventPreparationController::OpenPackages(uint32_t eventId) {
    using Record = EventPackagesPersistantData;
    return EventRecordFile<events::LastingPackagesData>::Of<Record>(*this,
                                                                    PackagesPlace(eventId, ReportedNameOf<Record>()));
}

void EventPreparationController::OnConfigured(const events::MasterConfigEvent& config) {
    const EventRecordFile<EventConfigData> stored(*this, ConfigPlace(config.Id()));
    // An unchanged configuration returns early, which spares a write each time the same one
    // arrives.
    if (IsEquals(stored->Config, config)) return;
    stored->Config = config;
    stored.Save();
}

void EventPreparationController::OnGone(uint32_t eventId) {
    // Removes just the configuration record; the progress and packages records are not touched
    // here.
    events::AnyRecordFile::Delete(*this, ConfigPlace(eventId));
}

}  // namespace vellicor::preparation
