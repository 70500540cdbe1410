/*
 * Looks after a staged type's events, which the processor holds, and the common record they share.
 * OpenRecords has to run first: it opens that record, stamps its version and then starts the
 * processor. Until then the cached ids are empty and the finished count is zero. Popups are
 * offered to the events by kind, and the first one that is shown ends the search.
 */
#include "liveops/events/kit/staged/StagedController.h"

#include <fmt/format.h>

namespace vellicor::events {

EventTypeInfo StagedEventType(uint32_t id, std::string name, std::string version, std::string oldestCompatible) {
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

StagedController::StagedController(const StagedTypeInfo& info, KitSetup setup)
    : KitController(info.Type, std::move(setup)),
      _stagedInfo(info),
      _processor(std::make_shared<StagedProcessor>(*this)) {}

RecordPlace StagedController::CommonPlace(std::string typeName) {
    return {.Path = "common_data", .TypeName = std::move(typeName)};
}

// Event 42 has its progress at "events/42" and its packages at "events/event_packages/42", so the
// two records can be saved and removed separately.
RecordPlace StagedController::ProgressPlace(uint32_t eventId, std::string typeName) {
    return {.Path = fmt::format("events/{}", eventId), .TypeName = std::move(typeName)};
}

RecordPlace StagedController::PackagesPlace(uint32_t eventId, std::string typeName) {
    return {.Path = fmt::format("events/event_packages/{}", eventId), .TypeName = std::move(typeName)};
}

bool StagedController::OpenRecords() {
    const EventRecordFile<StagedCommonData>& common = _common.emplace(OpenCommon());
    // Compared before StampVersion is handed the stored version, which it may change. The result
    // decides whether a save is needed.
    const bool isOtherVersion = common->Version != Info().Version;
    const bool isIncompatible = StampVersion(common->Version, common.IsNew());
    if (isOtherVersion) common.Save();
    // The processor starts only once the common record is in place, and learns here whether the
    // old data is incompatible.
    _processor->Initialize(isIncompatible);
    return isIncompatible;
}

std::vector<std::shared_ptr<KitEvent>> StagedController::KitEvents() const {
    const std::vector<std::shared_ptr<StagedEvent>> events = _processor->Events();
    return {events.begin(), events.end()};
}

std::vector<uint32_t> StagedController::GetCachedEvents() {
    std::vector<uint32_t> ids;
    if (!_common) return ids;
    for (const CachedEventModel& cached : Common()->CachedEvents) {
        if (cached.State == StagedState::Active) ids.push_back(cached.EventId);
    }
    return ids;
}

uint32_t StagedController::CountFinishedEvents(bool) const {
    if (!_common) return 0;
    return static_cast<uint32_t>(std::ranges::count_if(Common()->CachedEvents, [](const CachedEventModel& cached) {
        // Relies on the order of the StagedState values: a state placed between these two would
        // count as finished as well. The bool argument makes no difference.
        return cached.State >= StagedState::Completed && cached.State <= StagedState::FullyFinished;
    }));
}

bool StagedController::TryShowPopup(const Action& onPopupClosed) {
    // Events whose time is up are finished first, so that the popup checks below see their new
    // state.
    for (const std::shared_ptr<StagedEvent>& event : _processor->Events()) {
        if (event->IsAutoFinishedByTime()) event->OnAutoFinishTime();
    }
    // The kind of popup goes before the order of events. With events A and B the tries are promo
    // A, promo B, win A, win B, lose A, lose B.
    for (const auto tryShow : {&StagedEvent::TryShowPromoPopupFromStartScreen, &StagedEvent::TryShowWinPopup,
                               &StagedEvent::TryShowLosePopup}) {
        for (const std::shared_ptr<StagedEvent>& event : _processor->Events()) {
            // An event may have been removed by an earlier step and still be in the list.
            if (!event->IsRemoved() && (*event.*tryShow)(onPopupClosed)) return true;
        }
    }
    return false;
}

}  // namespace vellicor::events
