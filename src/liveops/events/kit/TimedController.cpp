/*
 * Keeps the events of one timed type and their stored records in step. KitProcessor answers the
 * questions of the shared event processing out of the controller's ledger, and creates events from
 * configs and metadata. OpenRecords must run before the methods that use the ledger. Events that
 * are over go through Clear, whether they come from the processor, from the PreRemoved list or
 * from a sync, and it files them and frees their packages and progress.
 */
#include "liveops/events/kit/TimedController.h"

#include <fmt/format.h>

#include "liveops/events/core/delivery/SubControllerPackages.h"

namespace vellicor::events {

namespace {

void ReportSyncedFinishes(const EventTypeInfo& type, std::vector<uint32_t> ids) {
    constexpr size_t MostListed = 20;
    if (ids.empty()) return;
    // The message lists the first 20 ids at most: of 25 synced events, the last five are left out.
    ids.resize(std::min(ids.size(), MostListed));
    platform::TalvenorAnalytics::Create("lo_synced")
        .AddParam("lo_type", type.Name)
        .AddParam("state", EnumName(GeneralState::Finished))
        .AddParam("module_ver", type.Version)
        .AddParam("message", fmt::format("{}", fmt::join(ids, ", ")))
        .Send();
}

}  // namespace

// Being nested, it can reach the controller's private members, such as the count of valid configs.
// It keeps a plain reference, so it must not be used after the controller is gone.
class TimedController::KitProcessor final : public EventsProcessor {
public:
    explicit KitProcessor(TimedController& controller)
        : EventsProcessor(controller.Info().Id), _controller(controller) {}

    uint32_t GetFinishedEventsCount(EventFinishFilter filter) override {
        return _controller.GetFinishedEventsCount(filter);
    }
    bool IsOverForGood(uint32_t eventId) override {
        const EventLedger::MetaPointer finished = _controller.Ledger().Find(EventLedger::List::Finished, eventId);
        // An event that isn't in the Finished list, or that may still come back, is not over for
        // good.
        return finished && !finished->MayComeBack();
    }

private:
    std::optional<EventPlayInfo> GetEventInfo(TimedEvent& event) override {
        if (!event.IsActive() || !event.IsCanShowFullUi()) return {};
        return EventPlayInfo{EventTypeId(), event.EventId(), event.FinishDate(), event.AvailableLevels()};
    }

    void MarkEventsFinishedAsRemoved(const std::vector<MasterConfigEvent>& presentedConfigs) override {
        for (const auto& meta : _controller.Ledger().SetRemoved(presentedConfigs)) {
            EventsCoreAnalytics::EventStateChanged(_controller.Info().AnalyticsMeta(meta->EventId), meta->Segment,
                                                   EventState::disappeared, {}, _controller.Info().StateAdditions());
        }
    }

    // The count covers one round of configs: it is reset here, and IsConfigValid then adds each
    // config that passes.
    void OnBeforeSetEvents() override { _controller._lastValidConfigsCount = 0; }
    bool IsConfigValid(const MasterConfigEvent& config) override {
        const bool isValid = _controller.Info().Config.Check(_controller.Info(), config);
        if (isValid) ++_controller._lastValidConfigsCount;
        return isValid;
    }
    StoredEventState GetStoredState(const MasterConfigEvent& config) override {
        return _controller.Ledger().GetStoredState(config.Id());
    }
    void RestoreRemovedEvent(const MasterConfigEvent& config) override {
        _controller.Ledger().RestoreRemoved(config.Id());
    }

    std::shared_ptr<TimedEvent> CreateEventInstance(const MasterConfigEvent& config) override {
        bool isNew = false;
        // GetMetaData sets isNew, so the flag can be read only after this line. The report needs
        // the finished event, because it is sent through the event's own reporter.
        auto event = _controller.CreateEvent(config, _controller.Ledger().GetMetaData(config, isNew));
        if (isNew) event->Report().State(NewEventState);
        return event;
    }

    void MoveEventToFullyFinished(TimedEvent& event) override { _controller.Clear({event.MetaPointer()}); }

    TimedController& _controller;
};

// The processor receives a controller that is still being built and reads its Info() at once, so
// its constructor must not touch the ledger, which OpenRecords creates later.
TimedController::TimedController(const TimedTypeInfo& info, KitSetup setup)
    : KitController(info.Type, std::move(setup)), _timedInfo(info), _processor(std::make_shared<KitProcessor>(*this)) {}

void TimedController::SetCommonFlag(uint64_t flag) {
    // Flags are only added here, and those already set are kept.
    _ledger->CommonFlags() |= flag;
    _ledger->SaveCommon();
}

std::vector<std::shared_ptr<KitEvent>> TimedController::KitEvents() const {
    const std::vector<std::shared_ptr<TimedEvent>> events = _processor->Events();
    // The list shares ownership, so an event that ends while a caller goes through it stays alive
    // until the list is dropped.
    return {events.begin(), events.end()};
}

std::vector<uint32_t> TimedController::GetCachedEvents() {
    std::vector<uint32_t> ids = KitController::GetCachedEvents();
    // This may be asked before OpenRecords, when there is no ledger yet; then just the base
    // class's ids are returned.
    for (const auto& meta : _ledger ? _ledger->Items(EventLedger::List::Cached) : EventLedger::Metas{}) {
        const bool isListed = std::ranges::count(ids, meta->EventId) > 0;
        if (meta->HasFlag(EventFlag::AppearedFromSync) && !isListed) ids.push_back(meta->EventId);
    }
    return ids;
}

bool TimedController::OpenRecords() {
    _ledger = OpenLedger();
    // With an unchanged version, nothing is stamped or written and no fresh config is asked for.
    if (_ledger->Version() == Info().Version) return false;
    const bool needsFreshConfig = StampVersion(_ledger->Version(), _ledger->IsNew());
    _ledger->SaveCommon();
    return needsFreshConfig;
}

void TimedController::ClearOldEvents() {
    Clear(_ledger->Items(EventLedger::List::PreRemoved));
}

void TimedController::Clear(const EventLedger::Metas& metas) {
    // The ledger is updated first because ReleasePackage searches its Cached and PreRemoved lists.
    // An event of this batch that was still listed there would hold on to a package that it shares
    // with another.
    _ledger->Finish(metas);
    for (const auto& meta : metas) {
        for (const EventPackageList* packages : {&meta->Packages().Current, &meta->Packages().Update}) {
            for (const MasterConfigEventPackage& package : *packages) ReleasePackage(meta->EventId, package);
        }
        // Progress is kept for an event that may come back, even if the type deletes it otherwise.
        if (_timedInfo.Lifecycle.DeletesProgress && !meta->MayComeBack()) {
            AnyRecordFile::Delete(*this, RecordPlace::Progress(Info().Id, meta->EventId));
        }
        OnCleared(*meta);
    }
}

void TimedController::ReleasePackage(uint32_t eventId, const MasterConfigEventPackage& package) const {
    const auto isUsedBy = [&](const EventLedger::MetaPointer& other) {
        const EventPackagesData& used = other->Packages();
        // The event's own record doesn't count as a user. If events 7 and 8 use the same file,
        // clearing 7 leaves it in place, and clearing 8 later removes it.
        return other->EventId != eventId && (HasFileOf(used.Current, package) || HasFileOf(used.Update, package));
    };
    using enum EventLedger::List;
    const bool isShared = std::ranges::any_of(_ledger->Items(Cached), isUsedBy) ||
                          std::ranges::any_of(_ledger->Items(PreRemoved), isUsedBy);
    if (!isShared) Core().Packages->RemovePackageUpdate(package);
}

std::vector<EventMetaFields> TimedController::GetFinishedEventsData() const {
    std::vector<EventMetaFields> finished;
    for (const auto& meta : _ledger->Items(EventLedger::List::Finished)) {
        // The record is measured against its own fields, the same test that
        // ApplyFinishedEventsData makes with synced ones. Only its EventMetaFields part is copied
        // out.
        if (meta->IsEndedBy(*meta)) finished.push_back(*meta);
    }
    return finished;
}

void TimedController::ApplyFinishedEventsData(const std::vector<EventMetaFields>& finished) {
    std::vector<uint32_t> syncedIds;
    EventLedger::Metas stored;
    for (const EventMetaFields& synced : finished) {
        const bool isListedTwice = std::ranges::count(syncedIds, synced.EventId) > 0;
        const EventLedger::MetaPointer filed = _ledger->Find(EventLedger::List::Finished, synced.EventId);
        // Skips an id accepted earlier in this call, and an event already filed as Finished. One
        // filed in another state goes on, so that the sync can settle it.
        if (isListedTwice || (filed && filed->GeneralState == GeneralState::Finished)) continue;
        EventLedger::MetaPointer meta = _ledger->FindAnywhere(synced.EventId);
        // A local record decides whether the synced finish ends it. Without one, the synced fields
        // are tested against themselves.
        if (!(meta ? *meta : synced).IsEndedBy(synced)) continue;
        syncedIds.push_back(synced.EventId);
        if (meta) {
            meta->GeneralState = GeneralState::Finished;
            // A local Complete is never replaced by the synced reason.
            if (meta->FinishReason != FinishReason::Complete) meta->FinishReason = synced.FinishReason;
        } else {
            meta = _ledger->NewMeta();
            // Assigns only the shared fields; the rest of the record stays as NewMeta made it.
            static_cast<EventMetaFields&>(*meta) = synced;
        }
        meta->ClearFlag(EventFlag::RemovedFromConfig);  // with it, the event could come back
        // A live event is retired through its own lifecycle and left out of the direct clearing.
        // Records without a live event are gathered and cleared together after the loop.
        if (const auto event = _processor->GetEvent(synced.EventId)) {
            event->Lifecycle().Retire();
        } else {
            stored.push_back(meta);
        }
    }
    Clear(stored);
    // Covers both the retired events and the stored ones, and sends nothing if no finish was
    // accepted.
    ReportSyncedFinishes(Info(), syncedIds);
}

}  // namespace vellicor::events
