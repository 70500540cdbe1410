// The analytics of StagedEvent, and the requests for levels that they describe.

#include "liveops/events/kit/staged/StagedController.h"
#include "liveops/events/kit/staged/StagedEvent.h"

namespace vellicor::events {

// Reports the current state, which isn't always the word sent: an active event with missing
// packages is reported as waiting. The argument matters only for FullyFinished.
void StagedEvent::ReportState(bool isAutoFinishedByTime) const {
    const auto reportWait = [this] {
        using enum EventPackageType;
        const auto has = [this](EventPackageType type) { return _packages->IsPackageDownloaded(type); };
        Report().State(EventState::wait, EventReporter::MissingDownloadsMessage(
                                             State() == StagedState::Wait, has(Banner), has(Resources), has(Levels)));
    };
    switch (State()) {
        case StagedState::New:
            return Report().State(NewEventState);
        case StagedState::Wait:
            return reportWait();
        case StagedState::Active:
            // A skipped event was over before it began, so it isn't reported as active; its finish
            // report carries the word "skipped" instead.
            if (_isSkipped) return;
            return _packages->IsAllPackagesLoaded() ? Report().State(EventState::active) : reportWait();
        case StagedState::Completed:
            return Report().State(EventState::completed);
        case StagedState::FullyFinished:
            // Falls through to the report of Finished only when time closed the event; closing it
            // in another way adds no report here.
            if (!isAutoFinishedByTime) return;
            [[fallthrough]];
        case StagedState::Finished:
            return Report().State(FinishedStateWord(), _isSkipped ? "skipped" : "");
        case StagedState::DisappearedFromConfig:
            return Report().State(EventState::disappeared);
    }
}

std::string StagedEvent::WidgetStateWord() const {
    // The win is tested first, so an event that was won and then ran out is still "completed". One
    // that hasn't started gets an empty word.
    return IsWon() ? "completed" : IsActive() ? "active" : IsFinished() ? "time_out" : "";
}

std::string StagedEvent::ProgressSourceWord() const {
    if (Mode() == LevelsMode::Default) return "unique_levels";
    // Every mode other than Default and ScorePoints, Currency included, counts as "cross_levels".
    return Mode() == LevelsMode::ScorePoints ? "cross_levels_score" : "cross_levels";
}

// ---- Levels ----

EventPlayRequest StagedEvent::NewRequest(EventLevelMode mode) const {
    // The level's id and difficulty stay unset here; ReportCountedLevel fills them in from the
    // level played.
    return {.EventType = Info().Id, .EventId = EventId(), .Segment = Segment(), .LevelMode = mode};
}

void StagedEvent::ReportLevel(LevelMoment moment, const EventPlayRequest& request, const EventLevelResult& result,
                              uint32_t stage, const platform::EventArgs& additions) const {
    const AnalyticsEventMeta& meta = Report().Meta();
    if (moment == LevelMoment::Started)
        return EventsCoreAnalytics::LevelStart(request, meta, Segment(), stage, additions);
    // Started has returned above without using the result, so any moment other than Won is sent as
    // a loss.
    const auto send = moment == LevelMoment::Won ? EventsCoreAnalytics::LevelFinish : EventsCoreAnalytics::LevelLose;
    send(request, meta, Segment(), stage, result.Boosters, result.TimeSec, additions);
}

void StagedEvent::ReportCountedLevel(const MainLevel& level, EventPlayRequest request, uint32_t stage,
                                     bool withScore) const {
    const auto* played = dynamic_cast<const PlayedLevelData*>(level.Data.get());
    // A level that starts has no outcome yet and may lack played data, but a win or a loss can't
    // be reported without it.
    if (!Staged().Settings().HasAdditionalAnalytics(Mode()) || (level.Moment != LevelMoment::Started && !played))
        return;
    request.LevelId = level.Id;
    request.Difficulty = static_cast<uint32_t>(level.Difficulty);
    platform::EventArgs additions = Additions(ReportKind::Level);
    // The score goes along only if the caller wants it and there is played data to take it from.
    if (played && withScore) additions.emplace_back("score_earned", played->Score);
    const EventLevelResult result =
        played ? EventLevelResult{static_cast<uint32_t>(played->TimeSec), played->Boosters} : EventLevelResult{};
    ReportLevel(level.Moment, request, result, stage, additions);
}

const IncomeLevelData* StagedEvent::IncomeOf(const MainLevel& level) {
    const auto* played = dynamic_cast<const PlayedLevelData*>(level.Data.get());
    // Null if the level has no played data or brought no currency. The level's data owns the
    // result, so the pointer must not outlive it.
    return played ? played->CurrencyLevelData.get() : nullptr;
}

}  // namespace vellicor::events
