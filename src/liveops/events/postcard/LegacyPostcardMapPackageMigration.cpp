/*
 * Turns the records of the older live events into those of the postcard event. DoMigration first
 * rebuilds the progress file of the running event from its old levels, then places the running and
 * the finished events in the ledger, and finally calls apply. Ledger entries that exist already
 * are left alone, while the progress is written anew. One try block spans all steps: an exception
 * skips the rest and is reported with the name of the step it came from, but what was saved before
 * it stays saved.
 */
#include "liveops/events/postcard/LegacyPostcardMapPackageMigration.h"

#include "core/extensions/DateTimeExtensions.h"
#include "core/extensions/ParseWhole.h"
#include "liveops/events/postcard/PostcardController.h"

namespace vellicor::postcard {

namespace {

using engagement::LiveOpsEventProgress;
using engagement::LiveOpsEventState;
using LedgerList = events::EventLedger::List;

// The length, counted from now, that an event gets when its finish time can't be read.
constexpr int DaysOfUndatedEvent = 7;

// Old ids are text. For one that isn't a number, DoEventMigration quietly does nothing, while
// CacheCurrentEvent throws and so ends the migration.
std::optional<uint32_t> LegacyEventId(const LiveOpsEventProgress& event) {
    uint32_t id = 0;
    return ParseWhole(event.EventId, id) ? std::optional(id) : std::nullopt;
}

// An unreadable time becomes now plus the given days, so the result is always a usable date.
uint32_t LegacyTime(int64_t time, int daysFromNowIfUnreadable = 0) {
    DateTime date;
    const bool isRead = engagement::LiveOpsTimeManager::TryFromLiveopsLong(time, date);
    return ToUnixTimestamp(isRead ? date : DateTime::Now().AddDays(daysFromNowIfUnreadable));
}

events::StageLevelProgress MigrateLevel(const engagement::LiveOpsLevel& level) {
    using enum engagement::LiveOpsLevelState;
    // The state is carried over by its number below, so both enums must keep the same order. A
    // value outside the range throws, which leaves DoEventMigration before it saves the file.
    if (level.State < Locked || level.State > Complete) throw std::out_of_range("A level has an unknown state");
    return {.StageIndex = static_cast<uint32_t>(level.Stage),
            .LevelId = level.LevelId,
            .LevelProgress = level.Progress,
            .Difficulty = static_cast<uint32_t>(level.Difficulty),
            .State = static_cast<events::StageLevelState>(level.State)};
}

void DoEventMigration(PostcardController& controller, const LiveOpsEventProgress& event,
                      const std::vector<engagement::LiveOpsLevel>& levels) {
    const std::optional<uint32_t> id = LegacyEventId(event);
    if (!id) return;
    const events::EventRecordFile<PostcardEventData> file(controller,
                                                          events::RecordPlace::Progress(controller.Info().Id, *id));
    PostcardEventProgressData& progress = file->ProgressData;
    progress.IsCompleted = event.State == LiveOpsEventState::Won;
    progress.CurrentStageIndex = static_cast<uint32_t>(std::max(event.EventStage, 0));
    progress.HasUnwatchedStep = false;
    // The counters and the list start empty because the loop below rebuilds them; otherwise a
    // second run would count each level twice.
    progress.CompletedLevelGlobalCounter = progress.CurrentStageCompletedCounter = progress.LevelsTotalCached = 0;
    progress.LevelsProgress.clear();
    for (const engagement::LiveOpsLevel& level : levels) {
        progress.AddLevel(MigrateLevel(level));
        // A level counts as completed by its progress, not by its state. With an EventStage of 2
        // and levels of stage 1 at 1, stage 2 at 1 and stage 2 at 0.5, the global counter ends at
        // 2 and that of the current stage at 1.
        if (level.Progress < 1) continue;
        ++progress.CompletedLevelGlobalCounter;
        if (level.Stage == event.EventStage) ++progress.CurrentStageCompletedCounter;
    }
    file.Save();
    PostcardAnalytics::OnEventMigration(
        *id, {progress.CurrentStageCompletedCounter, progress.CurrentStageIndex, static_cast<uint8_t>(event.Segment)});
}

void CacheCurrentEvent(events::EventLedger& ledger, const LiveOpsEventProgress& event) {
    const std::optional<uint32_t> id = LegacyEventId(event);
    if (!id) throw std::invalid_argument("The event's id is not a number: " + event.EventId);
    if (ledger.Find(LedgerList::Cached, *id)) return;
    const auto meta = std::make_shared<PostcardEventMetaData>();
    meta->EventId = *id;
    meta->Segment = static_cast<uint8_t>(event.Segment);
    meta->GeneralState =
        event.State == LiveOpsEventState::Won ? events::GeneralState::Finished : events::GeneralState::Active;
    meta->StartDate = LegacyTime(event.StartTimeLong);
    // The finish is raised to the start if it lies before it, since the unsigned difference would
    // wrap around: a start of 1000 and a finish of 900 give a duration of 0.
    meta->Duration = std::max(LegacyTime(event.FinishTimeLong, DaysOfUndatedEvent), meta->StartDate) - meta->StartDate;
    // MigrateFinished comes here only for an event whose segment was chosen, so both of these
    // choices count as made.
    meta->SetFlag(events::EventFlag::ConditionsPassed);
    meta->SetFlag(events::EventFlag::SegmentSelected);
    ledger.Place(meta, LedgerList::Cached);
    ledger.SaveCommon();
}

// States other than won, lost and missed have no counterpart and give None.
events::FinishReason LegacyFinishReason(LiveOpsEventState state) {
    using enum LiveOpsEventState;
    if (state == Won) return events::FinishReason::Complete;
    return state == Lost || state == Missed ? events::FinishReason::Timeout : events::FinishReason::None;
}

void MigrateFinished(events::EventLedger& ledger, const engagement::PostcardMigrationData& data) {
    if (data.TutorialComplete) ledger.CommonFlags() |= PostcardCommonFlags::TutorialShown;
    if (data.EventProgress && data.EventProgress->IsCustomValue(LiveOpsEventProgress::SegmentChosen)) {
        CacheCurrentEvent(ledger, *data.EventProgress);
    }
    for (const engagement::LiveOpsFinishedEvent& finished : data.FinishedEvents) {
        const auto meta = std::make_shared<PostcardEventMetaData>();
        meta->EventId = static_cast<uint32_t>(finished.Id);
        // Also catches an id that occurs twice in the old list, as the first one has been placed
        // by then. Skipped events send no report.
        if (ledger.Find(LedgerList::Finished, meta->EventId)) continue;
        meta->GeneralState = events::GeneralState::Finished;
        meta->FinishReason = LegacyFinishReason(finished.State);
        meta->MarkedFinishedDate = LegacyTime(finished.FinishedTimeLong);
        ledger.Place(meta, LedgerList::Finished);
        PostcardAnalytics::OnFinishedEventMigration(meta->EventId);
    }
    // One save after the loop covers all the events placed in it.
    if (!data.FinishedEvents.empty()) ledger.SaveFinished();
}

}  // namespace

void LegacyPostcardMapPackageMigration::DoMigration(PostcardController& controller,
                                                    const engagement::PostcardMigrationData& data,
                                                    const Action& apply) {
    const char* step = "event progress";
    try {
        if (data.EventProgress && data.PostcardProgress) {
            DoEventMigration(controller, *data.EventProgress, data.PostcardProgress->Levels);
        }
        step = "finished events";
        MigrateFinished(controller.Ledger(), data);
        step = "apply";
        apply();
    } catch (const std::exception& error) {
        controller.Info().ReportFailure("migration", events::ExceptionReason::invalid_value, step, error.what());
    }
}

}  // namespace vellicor::postcard
