/*
 * Turns the state of the finished and the started postcard events into bytes, and merges such
 * bytes into the local records. SetData checks and reads the copy, then runs Apply inside one
 * joint save. From there each current event takes one of two paths: HotApplySyncData changes a
 * live event object, while ApplyToStoredEvent works on the progress file and the ledger entry.
 * Both paths compare segments through SnapshotOf and IsFurther and join the rest through
 * MergeMeta. The own state has to be captured before the merge, or the comparison would see values
 * that are already mixed.
 */
#include "liveops/events/postcard/PostcardSync.h"

#include <fmt/format.h>

#include "core/time/WrongClock.h"
#include "engine/Log.h"
#include "liveops/events/kit/EventBannersProvider.h"
#include "liveops/events/postcard/PostcardController.h"
#include "storage/local/LocalStorage.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::postcard {

namespace {

using events::EventFlag;
using events::EventLedger;
using events::EventMetaFields;
using events::ExceptionReason;
using events::FinishReason;
using events::GeneralState;

// Call this right after the failure, since it tells where the last exception was thrown.
void ReportSyncFailure(const char* source, ExceptionReason reason, const std::string& message) {
    PostcardType().Type.ReportFailure(source, reason, "", message + TraceOfLastThrow());
}

// Copies the values out, so a snapshot stays as it was while the event is merged. HotApplySyncData
// needs that to tell the old state from the new one.
PostcardCurrentEventSyncData SnapshotOf(const EventMetaFields& meta, const PostcardEventData& data) {
    const PostcardEventProgressData& progress = data.ProgressData;
    PostcardCurrentEventSyncData copy{.EventId = meta.EventId,
                                      .Segment = meta.Segment,
                                      .StartDate = meta.StartDate,
                                      .Duration = meta.Duration,
                                      .GeneralState = meta.GeneralState,
                                      .Flags = meta.Flags,
                                      .FinishReason = meta.FinishReason,
                                      .Onboarding = data.Onboarding,
                                      .IsCompleted = progress.IsCompleted,
                                      .CurrentStageIndex = progress.CurrentStageIndex,
                                      .HasUnwatchedStep = progress.HasUnwatchedStep,
                                      .Currency = progress.Currency,
                                      .LevelsMode = data.LevelsMode};
    for (const auto& level : progress.LevelsProgress) {
        // Levels below Played are left out, so a level that is missing from a copy is one that had
        // not been played there.
        if (level->State >= events::StageLevelState::Played) copy.LevelsProgress.push_back(*level);
    }
    return copy;
}

// By the finished postcards first, and then by the cells of the current one. The segment only decides between equals:
// both devices must keep the same copy.
bool IsFurther(const PostcardCurrentEventSyncData& copy, const PostcardCurrentEventSyncData& other) {
    const auto standingOf = [](const PostcardCurrentEventSyncData& event) {
        uint32_t completed = 0;
        float progress = 0;
        for (const PostcardLevelProgressData& level : event.LevelsProgress) {
            // Levels of other stages add nothing, because the tuple compares the stage index
            // before these sums.
            if (level.StageIndex != event.CurrentStageIndex) continue;
            completed += level.IsComplete() ? 1 : 0;
            progress += level.LevelProgress;
        }
        // Tuples compare from left to right, and false is less than true. A won event therefore
        // beats any that isn't won, and three complete levels beat two on the same stage even if
        // the two have the larger progress sum. If only the segments differ, say 3 and 5, the copy
        // with 5 wins whichever device asks.
        return std::tuple(event.IsCompleted, event.CurrentStageIndex, completed, progress, event.Segment);
    };
    // The comparison is strict: of two equal standings neither is further, and the callers then
    // keep their own.
    return standingOf(copy) > standingOf(other);
}

// Mask gives the bits of one flag, and the loop joins them, so an empty list yields 0 and ignores
// nothing.
uint64_t MaskOf(std::initializer_list<EventFlag> flags) {
    uint64_t mask = 0;
    for (EventFlag flag : flags) mask |= PostcardFlagBits.Mask(flag);
    return mask;
}

// Joins what both devices have seen of the event. Whether a configuration lists it is each device's own affair, and a
// clock that was ahead begins and ends an event before its time.
void MergeMeta(events::EventMeta& meta, const PostcardCurrentEventSyncData& synced) {
    using enum EventFlag;
    // Only the dates, the state and the finish reason go in here. The flags are joined separately
    // below, since some of them must not cross over.
    const EventMetaFields copy{.StartDate = synced.StartDate,
                               .Duration = synced.Duration,
                               .GeneralState = synced.GeneralState,
                               .FinishReason = synced.FinishReason};
    meta.JoinDates(copy);
    const bool isOver = meta.IsEndedBy(copy);
    // An event that is over has begun by definition. Otherwise the start date must be set and
    // believable by the local clock; a zero date means that the event has not begun. This is read
    // after JoinDates, so it judges the joined start date.
    const bool hasBegun = isOver || (meta.StartDate != 0 && IsBelievable(meta.StartDate, events::LocalNowUnix()));

    // These three describe how this device came by the event, so they are never taken from a copy.
    // The callers set the two FromSync flags themselves.
    uint64_t ignored = MaskOf({RemovedFromConfig, AppearedFromSync, ConditionsPassedFromSync});
    if (!hasBegun) ignored |= MaskOf({ConditionsPassed});
    // Flags that belong to an event's end would make a running event look finished, so they are
    // taken only once the copy really ends it.
    if (!isOver) {
        ignored |= MaskOf({Terminated, LastChanceUsed, FinishPopupShown, BannerShownAfterFinish, BannerDisappearShown});
    }
    // Flags are only added here: a flag that is set locally stays, even if the copy lacks it.
    meta.Flags |= synced.Flags & ~ignored;

    // Has to be read before the next line changes the state, because the choice of the finish
    // reason depends on it too.
    const bool wasFinished = meta.GeneralState == GeneralState::Finished;
    if (hasBegun && !wasFinished) meta.GeneralState = isOver ? GeneralState::Finished : GeneralState::Active;
    // A local finish keeps its reason unless the copy was completed. An event that timed out here
    // but was won elsewhere thus becomes Complete, and a timeout in the copy can't replace a local
    // win.
    if (isOver && (!wasFinished || synced.FinishReason == FinishReason::Complete))
        meta.FinishReason = synced.FinishReason;
}

}  // namespace

PostcardSync::PostcardSync(PostcardController& controller) : _controller(&controller) {}

bool PostcardSync::SyncsLevelsInProgress() const {
    return _controller->InitializationData().IsSyncLevelsInProgress;
}

storage::Bytes PostcardSync::GetData() const {
    PostcardSyncData data{.TutorialShown = _controller->HasCommonFlag(PostcardCommonFlags::TutorialShown)};
    for (const events::EventMetaFields& finished : _controller->GetFinishedEventsData()) {
        // FinishedEvents holds a type derived from EventMetaFields. The cast assigns the base part
        // of the new element and leaves the rest at its defaults.
        static_cast<events::EventMetaFields&>(data.FinishedEvents.emplace_back()) = finished;
    }
    for (const auto& event : _controller->Events()) {
        // Events that haven't started are skipped, so the other device learns nothing of them from
        // this copy.
        if (event->HasStarted()) data.CurrentEvents.push_back(SnapshotOf(event->Meta(), event->Data()));
    }
    storage::Bytes bytes;
    std::string error;
    // A failure is reported and gives empty bytes, which SetData refuses with a text of its own.
    if (storage::JexoSerializer::TrySerialize(data, bytes, &error)) return bytes;
    ReportSyncFailure("sync.getdata", ExceptionReason::parse_error, error);
    return {};
}

std::string PostcardSync::SetData(storage::ByteView bytes, int16_t dataVersion) const {
    if (bytes.empty()) return "bytes is null or empty";
    // The version is compared before any byte is read, so a copy of another version changes
    // nothing here. Both older and newer ones are refused.
    if (dataVersion != DataVersion) {
        return fmt::format("unsupported data version: {}. Current data version: {}", dataVersion, DataVersion);
    }
    // Tells the catch block how far the work got: parse_error until the bytes are read,
    // invalid_value from then on.
    ExceptionReason reason = ExceptionReason::parse_error;
    try {
        const auto data = *storage::JexoSerializer::Deserialize<PostcardSyncData>(bytes);
        reason = ExceptionReason::invalid_value;
        std::string errors;
        // An event's segment and its progress lie in two files.
        _controller->Setup().LocalStorage->SaveTogether([&] { errors = Apply(data); });
        return errors;
    } catch (const std::exception& error) {
        ReportSyncFailure("sync.setData", reason, error.what());
        return error.what();
    }
}

std::string PostcardSync::Apply(const PostcardSyncData& data) const {
    // The flag only ever goes from unset to set; a copy without it doesn't bring the tutorial
    // back.
    if (data.TutorialShown && !_controller->HasCommonFlag(PostcardCommonFlags::TutorialShown)) {
        _controller->SetCommonFlag(PostcardCommonFlags::TutorialShown);
    }
    // Comes before the current events, since those are checked against the ledger's finished
    // state.
    _controller->ApplyFinishedEventsData({data.FinishedEvents.begin(), data.FinishedEvents.end()});
    return ApplyCurrentEventsData(data.CurrentEvents);
}

// ---- Current events ----

std::string PostcardSync::ApplyCurrentEventsData(const std::vector<PostcardCurrentEventSyncData>& current) const {
    std::string errors;
    for (const PostcardCurrentEventSyncData& synced : current) {
        // One that was withdrawn before it began here may still come.
        if (_controller->Ledger().GetStoredState(synced.EventId) == events::StoredEventState::FullyFinished) continue;
        const std::shared_ptr<PostcardEvent> event = _controller->GetEvent(synced.EventId);
        // Each event has its own try block, so one that fails adds its text to the result and the
        // loop goes on with the next. The exception doesn't reach SetData, and the events merged
        // before it are kept.
        try {
            event ? HotApplySyncData(*event, synced) : ApplyToStoredEvent(synced);
        } catch (const std::exception& error) {
            const std::string trace = TraceOfLastThrow();
            ReportSyncFailure("sync.setData", ExceptionReason::invalid_value, error.what());
            errors += fmt::format("[{}] HotApplySyncData exception: {} {} ", synced.EventId, error.what(), trace);
        }
    }
    return errors;
}

// The event isn't running here, so its records wait for a configuration that lists it. It may have run before, and then
// what was done here must not be lost.
void PostcardSync::ApplyToStoredEvent(const PostcardCurrentEventSyncData& synced) const {
    EventLedger& ledger = _controller->Ledger();
    // May be null when the ledger doesn't know the event. In that case hadSegment is false, and
    // the copy is taken whole.
    EventLedger::MetaPointer meta = ledger.FindAnywhere(synced.EventId);
    const events::EventRecordFile<PostcardEventData> file(
        *_controller, events::RecordPlace::Progress(_controller->Info().Id, synced.EventId));
    const bool hadSegment = meta && meta->HasFlag(EventFlag::SegmentSelected);
    const bool isSameSegment = hadSegment && meta->Segment == synced.Segment;
    // The order of the conditions matters: the snapshot dereferences meta, which is certain to
    // exist only when hadSegment is true. It also has to come before the currency is raised below.
    const bool isTaken = !hadSegment || isSameSegment || IsFurther(synced, SnapshotOf(*meta, *file));
    // The larger balance is kept whichever segment wins. With 40 here and 55 in the copy the file
    // gets 55, even when the rest of the copy is refused.
    file->ProgressData.Currency = std::max(file->ProgressData.Currency, synced.Currency);
    // The own segment is further, so only the currency is saved, and the ledger entry stays
    // untouched.
    if (!isTaken) return file.Save();

    (isSameSegment ? MergeProgress : ReplaceProgress)(file->ProgressData, synced, SyncsLevelsInProgress());
    file->ProgressData.IsCompleted |= synced.IsCompleted;
    // Reset after a merge as well as after a replacement, since both may change the levels.
    // LevelsMode and StagesCount change only when the segment does.
    file->ProgressData.LevelsTotalCached = 0;
    if (!isSameSegment) {
        file->LevelsMode = synced.LevelsMode;
        file->StagesCount = 0;
    }
    file.Save();

    if (!meta) {
        // The assignment inside the call also fills the local pointer, so meta is not null from
        // here on.
        ledger.Place(meta = std::make_shared<PostcardEventMetaData>(), EventLedger::List::Cached);
        meta->EventId = synced.EventId;
    }
    // Looks at the segment, not at the entry: an entry that existed without a selected segment
    // counts as having come from sync too.
    if (!hadSegment) meta->SetFlag(EventFlag::AppearedFromSync);
    meta->Segment = synced.Segment;
    MergeMeta(*meta, synced);
    ledger.Save(*meta);
    // Counts the complete levels of every stage in the copy, unlike IsFurther, which looks at the
    // current stage alone.
    const auto completed = std::ranges::count_if(synced.LevelsProgress, &events::StageLevelProgress::IsComplete);
    PostcardAnalytics::OnSyncCurrent(synced.EventId, synced.GeneralState,
                                     {static_cast<uint32_t>(completed), synced.CurrentStageIndex, synced.Segment}, {});
}

void PostcardSync::HotApplySyncData(PostcardEvent& event, const PostcardCurrentEventSyncData& synced) const {
    // Without a selected segment the copy has no progress that could be compared or taken, so
    // nothing is merged, not even its flags.
    if (!synced.HasFlag(EventFlag::SegmentSelected)) return;
    // Taken before MergeMeta and the progress change the event. HotApplyProgress and the checks
    // below compare against this state.
    const PostcardCurrentEventSyncData own = SnapshotOf(event.Meta(), event.Data());
    const bool hadSegment = own.HasFlag(EventFlag::SegmentSelected), wasActive = event.IsActive();
    const PostcardAnalytics::Standing before{event.Progress().CurrentLevelIndexGlobal(),
                                             event.Progress().CurrentStageIndex(), event.Segment()};
    // The copy's flags say that a balance has been applied, so none will set the mode here.
    if (!event.HasFlag(EventFlag::BalanceApplied)) event.Data().LevelsMode = synced.LevelsMode;
    // Leaves the segment alone. HotApplyProgress changes it later, and only if the copy's progress
    // is taken.
    MergeMeta(event.Meta(), synced);
    const bool hasPassed = event.HasFlag(EventFlag::ConditionsPassed);
    // Set only when this very merge brought the passed conditions, not when they had been met here
    // before.
    if (hasPassed && !own.HasFlag(EventFlag::ConditionsPassed)) event.SetFlag(EventFlag::ConditionsPassedFromSync);
    event.Data().Onboarding = std::max(event.Data().Onboarding, synced.Onboarding);
    event.Progress().Data().IsCompleted |= synced.IsCompleted;
    HotApplyProgress(event, own, synced);
    event.Progress().Save();
    event.SaveFlags();

    // An event without a segment was still waiting here, so it is resumed, provided that its
    // conditions have passed and the configuration doesn't forbid the launch. One that already had
    // a segment loses its banner if the finish popup has been seen on either device. Otherwise, if
    // it was active, its finish checks start again, as the merge may have changed its dates or its
    // state.
    if (!hadSegment) {
        const bool isForbidden =
            event.Config().Meta->Condition(events::EventConditionType::ImpossibleToLaunch).has_value();
        if (hasPassed && !isForbidden) event.Lifecycle().Resume(false);
    } else if (event.HasFlag(EventFlag::FinishPopupShown)) {
        _controller->Banners().RequestHideBanner(event.EventId());
    } else if (wasActive) {
        event.Lifecycle().RestartFinishChecks();
    }
    PostcardAnalytics::OnSyncCurrent(
        synced.EventId, synced.GeneralState,
        {event.Progress().CurrentLevelIndexGlobal(), synced.CurrentStageIndex, synced.Segment}, before);
}

void PostcardSync::HotApplyProgress(PostcardEvent& event, const PostcardCurrentEventSyncData& own,
                                    const PostcardCurrentEventSyncData& synced) const {
    PostcardEventProgressController& progress = event.Progress();
    const bool hadSegment = own.HasFlag(EventFlag::SegmentSelected);
    // Within one segment the levels match, so the two states can be joined and neither has to win.
    if (hadSegment && synced.Segment == own.Segment) {
        return progress.HotMergeBySyncData(synced, SyncsLevelsInProgress());
    }
    // The own segment stays, and only the keys are raised to the copy's amount, as
    // ApplyToStoredEvent does with the currency.
    if (hadSegment && !IsFurther(synced, own)) return progress.RaiseKeysTo(synced.Currency);

    // Switching from one segment to another needs the new segment's balance. It is read and
    // validated before anything is overwritten, so a failure leaves the segment and the levels as
    // they were. An event without a segment takes the progress with no balance applied here.
    const auto balance = hadSegment ? event.TryReadAndValidateBalances(synced.Segment) : std::nullopt;
    if (hadSegment && !balance) return;
    event.Meta().Segment = synced.Segment;
    progress.HotOverrideBySyncData(synced, SyncsLevelsInProgress());
    if (balance) progress.ApplyBalance(*balance, true);
}

}  // namespace vellicor::postcard
