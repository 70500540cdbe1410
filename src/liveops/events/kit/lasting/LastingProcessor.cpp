/*
 * Turns a list of configurations into live events: it filters the list, tells the events that are
 * missing from it, updates or creates the rest, and then starts downloads. States flow back
 * through OnStateChanged, which copies them into the type's common record and drops an ended event
 * from the live list. That record decides whether an id may start again, and which other events
 * are asked before a package file is deleted. Initialize has to run before the first SetEvents,
 * which uses the flag it stores.
 */
#include "liveops/events/kit/lasting/LastingProcessor.h"

#include "liveops/events/core/HostServices.h"
#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "liveops/events/kit/lasting/LastingController.h"

namespace vellicor::events {

namespace {

bool IsEventIdInConfig(const std::vector<MasterConfigEvent>& configs, uint32_t eventId) {
    return std::ranges::count(configs, eventId, &MasterConfigEvent::Id) > 0;
}

}  // namespace

void LastingProcessor::Initialize(bool needClearResources) {
    _needClearResources = needClearResources;
    _controller.Core().Client->ActiveVariantChanged.Add(this, &LastingProcessor::ActualizeActiveVariantIndex);
}

void LastingProcessor::ActualizeActiveVariantIndex() {
    for (const auto& event : Events()) event->UpdateVariantIndex();
}

// ---- A configuration ----

void LastingProcessor::SetEvents(std::vector<MasterConfigEvent> configs) {
    const EventTypeInfo& type = _controller.Info();
    // What is dropped here counts as absent below, so a live event whose new configuration fails
    // the check gets OnLeftConfig. An id cached as DisappearedFromConfig passes, which lets a
    // withdrawn event return.
    std::erase_if(configs, [&](const MasterConfigEvent& config) {
        return !type.Config.Check(type, config) || CachedState(config.Id()) == LastingState::FullyFinished;
    });
    // This runs once, before any event is created, so it works on the stored records alone.
    if (std::exchange(_isFirstSetEvents, false)) ClearCachedEvents(configs);

    // The snapshot is also what tells old events from new ones below. It keeps the old ones alive,
    // so comparing pointers with it stays reliable even if some end meanwhile.
    const std::vector<std::shared_ptr<LastingEvent>> known = Events();
    for (const auto& event : known) {
        if (!IsEventIdInConfig(configs, event->EventId())) event->OnLeftConfig();
    }
    for (const MasterConfigEvent& config : configs) {
        if (CachedState(config.Id()) == LastingState::FullyFinished) continue;  // listed twice, and has just ended
        _controller.OnConfigured(config);
        const std::shared_ptr<LastingEvent> event = GetEvent(config.Id());
        event ? event->UpdateConfig(config) : CreateEvent(config);
    }

    const bool restartsAll = _controller.LastingInfo().Chain.RestartsWithEachConfig;
    // The list is fetched again to take in the events just created and leave out those that have
    // ended.
    for (const auto& event : Events()) {
        if (restartsAll || std::ranges::count(known, event) == 0) event->Packages().DownloadBanner();
    }
    for (const auto& event : Events()) event->Packages().DownloadUpdates();
}

void LastingProcessor::CreateEvent(const MasterConfigEvent& config) {
    // A withdrawn event that comes back starts anew.
    const bool isStale = _controller.OpenProgress(config.Id())->State == LastingState::DisappearedFromConfig;
    if (isStale) {
        RemovePackages(config.Id(), true);
        _controller.OpenProgress(config.Id()).Remove();
    }
    // The event is listed before it is initialized, because Initialize may carry it through
    // several states and OnStateChanged must find it to remove it. The local pointer keeps it
    // alive if that happens.
    const std::shared_ptr<LastingEvent> event = _events.emplace_back(_controller.CreateEvent(config));
    event->Initialize();
}

// ---- What is left of earlier runs ----

void LastingProcessor::ClearCachedEvents(const std::vector<MasterConfigEvent>& configs) {
    // The loop walks a copy, since the calls inside it write to the same cached list.
    for (const CachedEventModel& cached : std::vector(_controller.Common()->CachedEvents)) {
        if (IsTerminal(cached.State)) continue;
        if (!IsEventIdInConfig(configs, cached.EventId)) {
            RemoveDisappearedCachedEvent(cached);
        } else if (_needClearResources) {
            // Progress stays and only the package lists are emptied, so the event can go on and
            // download them again.
            RemovePackages(cached.EventId, false);
        }
    }
}

void LastingProcessor::RemoveDisappearedCachedEvent(const CachedEventModel& cached) {
    const EventRecordFile<LastingProgressData> progress = _controller.OpenProgress(cached.EventId);
    // A Finished event had only its ending left to show, so it becomes FullyFinished and SetEvents
    // will drop its id from then on. An Active one is reported as disappeared, and may start anew
    // if its id comes back.
    const bool wasFinished = cached.State == LastingState::Finished;
    if (!wasFinished) {
        EventsCoreAnalytics::EventStateChanged(_controller.Info().AnalyticsMeta(cached.EventId),
                                               progress->ContentSegment, EventState::disappeared);
    }
    SetCachedState(cached.EventId, wasFinished ? LastingState::FullyFinished : LastingState::DisappearedFromConfig);
    RemovePackages(cached.EventId, true);
    progress.Remove();
    _controller.OnGone(cached.EventId);
}

void LastingProcessor::RemovePackages(uint32_t eventId, bool clearPersistantData) {
    const EventRecordFile<LastingPackagesData> stored = _controller.OpenPackages(eventId);
    for (EventPackageList* list : {&stored->PackagesCurrent, &stored->PackagesUpdate}) {
        // Each list is emptied as its packages are released. Once that is saved, this event no
        // longer counts as a user of the files: if events 1 and 2 share one, clearing 1 keeps it
        // for 2, and clearing 2 then deletes it.
        for (const MasterConfigEventPackage& package : std::exchange(*list, {})) ReleasePackage(eventId, package);
    }
    clearPersistantData ? stored.Remove() : stored.Save();
}

void LastingProcessor::ReleasePackage(uint32_t eventId, const MasterConfigEventPackage& package) const {
    const bool isShared = std::ranges::any_of(_controller.Common()->CachedEvents, [&](const CachedEventModel& other) {
        // An ended event doesn't hold on to a file, whatever its record still lists.
        if (other.EventId == eventId || IsTerminal(other.State)) return false;
        // While the game starts, some of the others are known only from their records.
        const std::shared_ptr<LastingEvent> event = GetEvent(other.EventId);
        const auto used = event ? event->Packages().Record() : _controller.OpenPackages(other.EventId);
        return HasFileOf(used->PackagesCurrent, package) || HasFileOf(used->PackagesUpdate, package);
    });
    if (!isShared) _controller.Core().Packages->RemovePackageUpdate(package);
}

// ---- States ----

std::optional<LastingState> LastingProcessor::CachedState(uint32_t eventId) const {
    const std::vector<CachedEventModel>& cache = _controller.Common()->CachedEvents;
    const auto found = std::ranges::find(cache, eventId, &CachedEventModel::EventId);
    return found == cache.end() ? std::nullopt : std::optional(found->State);
}

void LastingProcessor::SetCachedState(uint32_t eventId, LastingState state) {
    // An unchanged state costs no save. An id not met before has no cached state, so it passes
    // this test and is appended.
    if (CachedState(eventId) == state) return;
    std::vector<CachedEventModel>& cache = _controller.Common()->CachedEvents;
    const auto found = std::ranges::find(cache, eventId, &CachedEventModel::EventId);
    (found == cache.end() ? cache.emplace_back() : *found) = {eventId, state};
    _controller.Common().Save();
}

void LastingProcessor::OnStateChanged(LastingEvent& event) {
    // The state is cached before the event leaves the list, so its id stays known once the object
    // is gone.
    SetCachedState(event.EventId(), event.State());
    if (!IsTerminal(event.State())) return;
    // Loops over Events() hold their own copy and aren't disturbed by this.
    std::erase(_events, Shared(&event));
    _controller.OnGone(event.EventId());
    // OnGone is told of both ways to end, but the game hears only of a full finish, not of a
    // withdrawal.
    if (event.State() != LastingState::FullyFinished || !event.IsEndAnnounced()) return;
    EventFinished(event.Info().Id, event.EventId(), event.Segment());
}

// ---- For the game ----

std::shared_ptr<LastingEvent> LastingProcessor::GetEvent(uint32_t eventId) const {
    const auto found = std::ranges::find(_events, eventId, &LastingEvent::EventId);
    return found == _events.end() ? nullptr : *found;
}

bool LastingProcessor::IsLevelsValidated(uint32_t eventId) {
    const std::shared_ptr<LastingEvent> event = GetEvent(eventId);
    return event && event->IsLevelsValid();
}

std::vector<EventPlayInfo> LastingProcessor::GetEventsInfos() {
    const bool needsAllPackages = _controller.LastingInfo().Life.IsListedOnlyWhenLoaded;
    std::vector<EventPlayInfo> infos;
    for (const auto& event : _events) {
        // A Completed event is left out too: it still runs, but has no more levels to offer.
        if (!event->IsActive() || !event->IsLevelsValid()) continue;
        if (needsAllPackages && !event->Packages().IsAllPackagesLoaded()) continue;
        infos.push_back({event->Info().Id, event->EventId(), event->FinishDate(), event->AvailableLevels(),
                         ToEventLevelMode(event->Mode())});
    }
    return infos;
}

uint32_t LastingProcessor::GetFinishedEventsCount(EventFinishFilter filter) {
    return _controller.GetFinishedEventsCount(filter);
}

bool LastingProcessor::IsOverForGood(uint32_t eventId) {
    // The cache also answers for events of earlier runs, which have no live object. An unknown id
    // gives false; a withdrawn one gives true until it comes back and a new state is cached.
    const std::optional<LastingState> state = CachedState(eventId);
    return state && IsTerminal(*state);
}

}  // namespace vellicor::events
