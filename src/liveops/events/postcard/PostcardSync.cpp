#include "liveops/events/postcard/PostcardSync.h"

#include <fmt/format.h>

#include "engine/Log.h"
#include "liveops/events/kit/EventBannersProvider.h"
#include "liveops/events/postcard/PostcardController.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::postcard {

namespace {

using events::EventFlag;
using events::EventLedger;
using events::ExceptionReason;
using events::FinishReason;
using events::GeneralState;

// Call this right after the failure, since it tells where the last exception was thrown.
void ReportSyncFailure(const char* source, ExceptionReason reason, const std::string& message) {
    PostcardType().Type.ReportFailure(source, reason, "", message + TraceOfLastThrow());
}

PostcardCurrentEventSyncData SnapshotOf(const PostcardEvent& event) {
    const events::EventMeta& meta = event.Meta();
    const PostcardEventProgressData& progress = event.Data().ProgressData;
    PostcardCurrentEventSyncData copy{.EventId = meta.EventId,
                                      .Segment = meta.Segment,
                                      .StartDate = meta.StartDate,
                                      .Duration = meta.Duration,
                                      .GeneralState = meta.GeneralState,
                                      .Flags = meta.Flags,
                                      .FinishReason = meta.FinishReason,
                                      .Onboarding = event.Data().Onboarding,
                                      .IsCompleted = progress.IsCompleted,
                                      .CurrentStageIndex = progress.CurrentStageIndex,
                                      .HasUnwatchedStep = progress.HasUnwatchedStep,
                                      .Currency = progress.Currency,
                                      .LevelsMode = event.Data().LevelsMode};
    for (const auto& level : progress.LevelsProgress) {
        if (level->State >= events::StageLevelState::Played) copy.LevelsProgress.push_back(*level);
    }
    return copy;
}

void TakeSmallerIfSet(uint32_t& own, uint32_t synced) {
    if (own == 0 || (synced != 0 && synced < own)) own = synced;
}

// The copy's flags and state replace the event's own, except for what can't be undone: its unlocking and its end.
void MergeMeta(events::EventMeta& meta, const PostcardCurrentEventSyncData& synced) {
    using enum EventFlag;
    const bool wasFinished = meta.GeneralState == GeneralState::Finished;
    const bool passesBySync = synced.HasFlag(ConditionsPassed) && !meta.HasFlag(ConditionsPassed);
    std::vector kept = {GradualConditionsPassed, GradualAnimationShown, GradualBannerAnimationShown};
    if (wasFinished) kept.insert(kept.end(), {BannerShownAfterFinish, BannerDisappearShown, FinishPopupShown});
    std::erase_if(kept, [&](EventFlag flag) { return !meta.HasFlag(flag); });

    meta.Flags = synced.Flags;
    for (EventFlag flag : kept) meta.SetFlag(flag);
    if (passesBySync) meta.SetFlag(ConditionsPassedFromSync);
    if (!wasFinished) meta.GeneralState = synced.GeneralState;
    if (!wasFinished || synced.FinishReason == FinishReason::Complete) meta.FinishReason = synced.FinishReason;
    TakeSmallerIfSet(meta.StartDate, synced.StartDate);
    TakeSmallerIfSet(meta.Duration, synced.Duration);
}

}  // namespace

PostcardSync::PostcardSync(PostcardController& controller) : _controller(&controller) {}

bool PostcardSync::SyncsLevelsInProgress() const {
    return _controller->InitializationData().IsSyncLevelsInProgress;
}

storage::Bytes PostcardSync::GetData() const {
    PostcardSyncData data{.TutorialShown = _controller->HasCommonFlag(PostcardCommonFlags::TutorialShown)};
    for (const events::EventMetaFields& finished : _controller->GetFinishedEventsData()) {
        static_cast<events::EventMetaFields&>(data.FinishedEvents.emplace_back()) = finished;
    }
    for (const auto& event : _controller->Events()) {
        if (event->HasStarted()) data.CurrentEvents.push_back(SnapshotOf(*event));
    }
    storage::Bytes bytes;
    std::string error;
    if (storage::JexoSerializer::TrySerialize(data, bytes, &error)) return bytes;
    ReportSyncFailure("sync.getdata", ExceptionReason::parse_error, error);
    return {};
}

std::string PostcardSync::SetData(storage::ByteView bytes, int16_t dataVersion) const {
    if (bytes.empty()) return "bytes is null or empty";
    if (dataVersion != DataVersion) {
        return fmt::format("unsupported data version: {}. Current data version: {}", dataVersion, DataVersion);
    }
    ExceptionReason reason = ExceptionReason::parse_error;
    try {
        const auto data = *storage::JexoSerializer::Deserialize<PostcardSyncData>(bytes);
        reason = ExceptionReason::invalid_value;
        if (data.TutorialShown && !_controller->HasCommonFlag(PostcardCommonFlags::TutorialShown)) {
            _controller->SetCommonFlag(PostcardCommonFlags::TutorialShown);
        }
        _controller->ApplyFinishedEventsData({data.FinishedEvents.begin(), data.FinishedEvents.end()});
        return ApplyCurrentEventsData(data.CurrentEvents);
    } catch (const std::exception& error) {
        ReportSyncFailure("sync.setData", reason, error.what());
        return error.what();
    }
}

// ---- Current events ----

std::string PostcardSync::ApplyCurrentEventsData(const std::vector<PostcardCurrentEventSyncData>& current) const {
    std::string errors;
    for (const PostcardCurrentEventSyncData& synced : current) {
        if (_controller->Ledger().Find(EventLedger::List::Finished, synced.EventId)) continue;
        const std::shared_ptr<PostcardEvent> event = _controller->GetEvent(synced.EventId);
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

// The event isn't running here, so its records wait for a configuration that lists it. Its keys follow with the next
// merge. It may have run before, and then what was done here must not be lost.
void PostcardSync::ApplyToStoredEvent(const PostcardCurrentEventSyncData& synced) const {
    EventLedger& ledger = _controller->Ledger();
    EventLedger::MetaPointer meta = ledger.FindAnywhere(synced.EventId);
    const bool hadSegment = meta && meta->HasFlag(EventFlag::SegmentSelected);
    if (hadSegment && meta->Segment != synced.Segment) return;

    const events::EventRecordFile<PostcardEventData> file(
        *_controller, events::RecordPlace::Progress(_controller->Info().Id, synced.EventId));
    (hadSegment ? MergeProgress : ReplaceProgress)(file->ProgressData, synced, SyncsLevelsInProgress());
    file->ProgressData.IsCompleted |= synced.IsCompleted;
    file->ProgressData.LevelsTotalCached = 0;
    if (!meta || !meta->HasFlag(EventFlag::BalanceApplied)) file->LevelsMode = synced.LevelsMode;
    file.Save();

    if (!hadSegment) {
        if (!meta) ledger.Place(meta = std::make_shared<PostcardEventMetaData>(), EventLedger::List::Cached);
        meta->EventId = synced.EventId;
        meta->Segment = synced.Segment;
        meta->GeneralState = synced.GeneralState;
        meta->StartDate = synced.StartDate;
        meta->Duration = synced.Duration;
        meta->Flags = synced.Flags;
        meta->FinishReason = synced.FinishReason;
        meta->SetFlag(EventFlag::AppearedFromSync);
        ledger.SaveCommon();
    }
    const auto completed = std::ranges::count_if(synced.LevelsProgress, &events::StageLevelProgress::IsComplete);
    PostcardAnalytics::OnSyncCurrent(synced.EventId, synced.GeneralState,
                                     {static_cast<uint32_t>(completed), synced.CurrentStageIndex, synced.Segment}, {});
}

void PostcardSync::HotApplySyncData(PostcardEvent& event, const PostcardCurrentEventSyncData& synced) const {
    if (!synced.HasFlag(EventFlag::SegmentSelected)) return;
    const bool hadSegment = event.HasFlag(EventFlag::SegmentSelected), wasActive = event.IsActive();
    const PostcardAnalytics::Standing before{event.Progress().CurrentLevelIndexGlobal(),
                                             event.Progress().CurrentStageIndex(), event.Segment()};
    // The copy's flags say that a balance has been applied, so none will set the mode here.
    if (!event.HasFlag(EventFlag::BalanceApplied)) event.Data().LevelsMode = synced.LevelsMode;
    MergeMeta(event.Meta(), synced);
    event.Data().Onboarding = std::max(event.Data().Onboarding, synced.Onboarding);
    event.Progress().Data().IsCompleted |= synced.IsCompleted;
    HotApplyProgress(event, synced, hadSegment);
    event.Progress().Save();
    event.SaveFlags();

    if (!hadSegment) {
        const bool isForbidden = event.Config().Meta->Condition(events::EventConditionType::ImpossibleToLaunch).has_value();
        if (!isForbidden) event.Lifecycle().Resume(false);
    } else if (event.HasFlag(EventFlag::FinishPopupShown)) {
        _controller->Banners().RequestHideBanner(event.EventId());
    } else if (wasActive) {
        event.Lifecycle().RestartFinishChecks();
    }
    PostcardAnalytics::OnSyncCurrent(
        synced.EventId, synced.GeneralState,
        {event.Progress().CurrentLevelIndexGlobal(), synced.CurrentStageIndex, synced.Segment}, before);
}

void PostcardSync::HotApplyProgress(PostcardEvent& event, const PostcardCurrentEventSyncData& synced,
                                    bool hadSegment) const {
    PostcardEventProgressController& progress = event.Progress();
    if (hadSegment && synced.Segment == event.Segment()) {
        return progress.HotMergeBySyncData(synced, SyncsLevelsInProgress());
    }
    if (hadSegment && synced.Segment < event.Segment()) return progress.RaiseKeysTo(synced.Currency);

    const auto balance = hadSegment ? event.TryReadAndValidateBalances(synced.Segment) : std::nullopt;
    if (hadSegment && !balance) return;
    event.Meta().Segment = synced.Segment;
    progress.HotOverrideBySyncData(synced, SyncsLevelsInProgress());
    if (balance) progress.ApplyBalance(*balance, true);
}

}  // namespace vellicor::postcard
