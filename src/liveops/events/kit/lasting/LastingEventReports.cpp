// The analytics of LastingEvent, and the requests for levels that they describe.

#include "liveops/events/kit/lasting/LastingController.h"
#include "liveops/events/kit/lasting/LastingEvent.h"

namespace vellicor::events {

// The reported state is not always the stored one: an Active event still goes out as waiting while
// some of its packages are missing.
void LastingEvent::ReportState(bool isAutoFinishedByTime) const {
    const auto reportWait = [this] {
        using enum EventPackageType;
        const auto has = [this](EventPackageType type) { return _packages->IsPackageDownloaded(type); };
        // The first argument tells a wait for the start conditions from a wait for downloads: it
        // is true in Wait, and false when an Active event gets here.
        Report().State(EventState::wait, EventReporter::MissingDownloadsMessage(
                                             State() == LastingState::Wait, has(Banner), has(Resources), has(Levels)));
    };
    switch (State()) {
        case LastingState::New:
            return Report().State(NewEventState);
        case LastingState::Wait:
            return reportWait();
        case LastingState::Active:
            // An event whose time was over when it started sends nothing as active; its Finished
            // report carries "skipped" instead.
            if (_isSkipped) return;
            return _packages->IsAllPackagesLoaded() ? Report().State(EventState::active) : reportWait();
        case LastingState::Completed:
            return Report().State(EventState::completed);
        case LastingState::FullyFinished:
            // Without the flag nothing is sent. With it, the case falls through and sends the same
            // word as Finished.
            if (!isAutoFinishedByTime) return;
            [[fallthrough]];
        case LastingState::Finished:
            return Report().State(FinishedStateWord(), _isSkipped ? "skipped" : "");
        case LastingState::DisappearedFromConfig:
            return Report().State(EventState::disappeared);
    }
}

std::string LastingEvent::WidgetStateWord() const {
    // The win is tested first, so a won event whose time has run out stays "completed" and doesn't
    // become "time_out". An event in New or Wait that isn't won gets an empty word.
    return IsWon() ? "completed" : IsActive() ? "active" : IsFinished() ? "time_out" : "";
}

std::string LastingEvent::ProgressSourceWord() const {
    if (Mode() == LevelsMode::Default) return "unique_levels";
    // AnyLevel and Currency share "cross_levels".
    return Mode() == LevelsMode::ScorePoints ? "cross_levels_score" : "cross_levels";
}

// ---- Levels ----

EventPlayRequest LastingEvent::NewRequest(EventLevelMode mode) const {
    // The level's id and difficulty are left for the caller; ReportCountedLevel fills them in from
    // the level.
    return {.EventType = Info().Id, .EventId = EventId(), .Segment = Segment(), .LevelMode = mode};
}

void LastingEvent::ReportLevel(LevelMoment moment, const EventPlayRequest& request, const EventLevelResult& result,
                               uint32_t stage, const platform::EventArgs& additions) const {
    const AnalyticsEventMeta& meta = Report().Meta();
    // A start has no outcome yet, so `result` is ignored here.
    if (moment == LevelMoment::Started)
        return EventsCoreAnalytics::LevelStart(request, meta, Segment(), stage, additions);
    // Any moment other than Started and Won is sent as a loss.
    const auto send = moment == LevelMoment::Won ? EventsCoreAnalytics::LevelFinish : EventsCoreAnalytics::LevelLose;
    send(request, meta, Segment(), stage, result.Boosters, result.TimeSec, additions);
}

void LastingEvent::ReportCountedLevel(const MainLevel& level, EventPlayRequest request, uint32_t stage,
                                      bool withScore) const {
    if (!Controller().Settings().HasAdditionalAnalytics(Mode())) return;
    // The request came by value, so filling it in leaves the caller's own unchanged.
    request.LevelId = level.Id;
    request.Difficulty = static_cast<uint32_t>(level.Difficulty);
    platform::EventArgs additions = Additions(ReportKind::Level);
    if (withScore) additions.emplace_back("score_earned", level.Result.Score);
    const EventLevelResult result{static_cast<uint32_t>(level.Result.TimeSec), level.Result.Boosters};
    ReportLevel(level.Moment, request, result, stage, additions);
}

}  // namespace vellicor::events
