/*
 * Runs the events of one type on top of a common record and a processor. OpenRecords must come
 * first: it opens the common record and then starts the processor, which holds the events. Before
 * that, GetCachedEvents and CountFinishedEvents answer with nothing, while Common() throws because
 * the optional is empty. TryShowPopup first brings the events up to date and then looks for one
 * popup to show.
 */
#include "liveops/events/kit/lasting/LastingController.h"

#include <fmt/format.h>

namespace vellicor::events {

// Builds what the lasting types have in common, so that a type gives only its id, name and
// versions. The designated initializers must keep the order in which EventTypeInfo declares its
// fields.
EventTypeInfo LastingEventType(uint32_t id, std::string name, std::string version, std::string oldestCompatible) {
    using enum LevelMoment;
    return {.Id = id,
            .Name = std::move(name),
            .Version = std::move(version),
            .Compatibility = {std::move(oldestCompatible), false},
            .Cached = CachedIds::Active,
            .Backing = RecordBacking::StorageFromPlain,
            .Gradual = GradualRules{},
            .Levels = {.Hears = {Started, Won, PreLose, Lost, Scored}, .NoModesMeansAll = false},
            .Reminders = {.CountsFromLastReminder = true},
            .Deeplink = {.Placement = "g_event_reminder", .NeedsUnlock = DeeplinkRules::Unlock::Passed},
            .Onboarding = OnboardingTable::SixSteps(),
            .Texts = {.PartsByPackage = true, .LockedWidgetMask = "gradual_popup_criterion_mask"}};
}

// The info is kept by reference and must outlive the controller. The processor gets this object
// before the derived class is constructed, so its constructor must not call the hooks; its work
// begins with Initialize in OpenRecords.
LastingController::LastingController(const LastingTypeInfo& info, KitSetup setup)
    : KitController(info.Type, std::move(setup)),
      _lastingInfo(info),
      _processor(std::make_shared<LastingProcessor>(*this)) {}

RecordPlace LastingController::CommonPlace(std::string typeName) {
    return {.Path = "common_data", .TypeName = std::move(typeName)};
}

// For event 42 the progress lies at "events/42" and its packages at "events/event_packages/42".
RecordPlace LastingController::ProgressPlace(uint32_t eventId, std::string typeName) {
    return {.Path = fmt::format("events/{}", eventId), .TypeName = std::move(typeName)};
}

RecordPlace LastingController::PackagesPlace(uint32_t eventId, std::string typeName) {
    return {.Path = fmt::format("events/event_packages/{}", eventId), .TypeName = std::move(typeName)};
}

bool LastingController::OpenRecords() {
    const EventRecordFile<LastingCommonData>& common = _common.emplace(OpenCommon());
    // Compared before StampVersion, which gets the stored version and may change it. The processor
    // starts last, when the common record is open and stamped.
    const bool isOtherVersion = common->Version != Info().Version;
    const bool isIncompatible = StampVersion(common->Version, common.IsNew());
    if (isOtherVersion) common.Save();
    _processor->Initialize(isIncompatible);
    return isIncompatible;
}

std::vector<std::shared_ptr<KitEvent>> LastingController::KitEvents() const {
    const std::vector<std::shared_ptr<LastingEvent>> events = _processor->Events();
    return {events.begin(), events.end()};
}

// The service lists other events only around their dates, and what it doesn't list is cleared away. An event that waits
// may have begun, too, before the clock was set back.
std::vector<uint32_t> LastingController::GetCachedEvents() {
    std::vector<uint32_t> ids;
    if (!_common) return ids;
    for (const CachedEventModel& cached : Common()->CachedEvents) {
        // Relies on the order of LastingState. The progress record is opened only for an event
        // that is at Wait or before it, where a start time other than 0 shows that it ran once.
        const bool hasBegun = cached.State > LastingState::Wait || OpenProgress(cached.EventId)->StartTime != 0;
        if (hasBegun && !IsTerminal(cached.State)) ids.push_back(cached.EventId);
    }
    return ids;
}

uint32_t LastingController::CountFinishedEvents(bool) const {
    if (!_common) return 0;
    // Goes by the order of LastingState too, so a state inserted between Completed and
    // FullyFinished would be counted.
    return static_cast<uint32_t>(std::ranges::count_if(Common()->CachedEvents, [](const CachedEventModel& cached) {
        return cached.State >= LastingState::Completed && cached.State <= LastingState::FullyFinished;
    }));
}

bool LastingController::TryShowPopup(const Action& onPopupClosed) {
    for (const std::shared_ptr<LastingEvent>& event : _processor->Events()) {
        // What was earned in time may be enough for a win, which has another popup than the end.
        if (event->State() == LastingState::Finished) event->SpendCurrency();
        if (event->IsAutoFinishedByTime()) event->OnAutoFinishTime();
    }
    // The outer loop goes over the kinds of popup, so a promo of the last event comes before a win
    // of the first.
    for (const auto tryShow : {&LastingEvent::TryShowPromoPopupFromStartScreen, &LastingEvent::TryShowWinPopup,
                               &LastingEvent::TryShowLosePopup}) {
        for (const std::shared_ptr<LastingEvent>& event : _processor->Events()) {
            // Bringing the events up to date, or an earlier attempt, may have removed this one.
            if (!event->IsRemoved() && (*event.*tryShow)(onPopupClosed)) return true;
        }
    }
    return false;
}

}  // namespace vellicor::events
