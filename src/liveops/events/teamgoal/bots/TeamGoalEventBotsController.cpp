/*
 * Makes the bots' planned moves and waits for the next one. Launch starts a cycle in which
 * OnTimeToMove makes what is due, asks NextCheck for a date and sets a timer that calls it again.
 * The cycle ends when NextCheck has no date, and Stop breaks it off.
 */
#include "liveops/events/teamgoal/bots/TeamGoalEventBotsController.h"

#include "liveops/events/teamgoal/TeamGoalEvent.h"

namespace vellicor::teamgoal {

using events::EventsTimerBehaviour;

void TeamGoalEventBotsController::Launch() {
    _isLaunched = true;
    OnTimeToMove();
}

// Clearing the flag also ends a MakeDueMoves loop that is under way, and keeps OnTimeToMove from
// setting a new timer.
void TeamGoalEventBotsController::Stop() {
    _isLaunched = false;
    EventsTimerBehaviour::StopTimer(_timer);
}

bool TeamGoalEventBotsController::IsRunning() const {
    return _isLaunched && !_event.Progress().IsOver();
}

void TeamGoalEventBotsController::OnTimeToMove() {
    const auto held = Shared(&_event);
    MakeDueMoves(false);
    const std::optional<DateTime> next = NextCheck();
    if (!next) return;
    // A date that has just passed calls back at once, and that call sets the timer.
    if (auto timer = EventsTimerBehaviour::SetupTimer(*next, this, &TeamGoalEventBotsController::OnTimeToMove)) {
        _timer = std::move(timer);
    }
}

void TeamGoalEventBotsController::MakeDueMoves(bool force) {
    const auto held = Shared(&_event);
    bool hasMoved = false;
    while (IsRunning() && (force || !_event.UiDataProvider().IsScreenBusy())) {
        TeamGoalBotDataModel* bot = FindDueBot();
        if (!bot) break;
        // The move leaves the plan before it is made, so a nested call can't find it again.
        bot->Moves.erase(bot->Moves.begin());
        _event.Progress().OnBotsMakesMove(bot->Id, force);
        hasMoved = true;
    }
    if (hasMoved) _event.SaveProgress();
}

// A device that sleeps past the finish must not make the moves that were planned for afterwards.
TeamGoalBotDataModel* TeamGoalEventBotsController::FindDueBot() const {
    // With a finish at 1000 and a clock at 1500, a move at 990 is due and one at 1100 isn't.
    const uint32_t now = std::min(events::LocalNowUnix(), _event.FinishDate());
    for (TeamGoalBotDataModel& bot : _event.Data().Bots) {
        if (!bot.Moves.empty() && bot.Moves.front() <= now) return &bot;
    }
    return nullptr;
}

std::optional<DateTime> TeamGoalEventBotsController::NextCheck() const {
    constexpr double BusyScreenSeconds = 0.5;
    if (!IsRunning()) return std::nullopt;
    // A move left due by a busy screen is tried again in half a second.
    if (FindDueBot()) return DateTime::Now() + TimeSpan::FromSeconds(BusyScreenSeconds);
    uint32_t earliest = _event.FinishDate();
    for (const TeamGoalBotDataModel& bot : _event.Data().Bots) {
        if (!bot.Moves.empty()) earliest = std::min(earliest, bot.Moves.front());
    }
    return earliest < _event.FinishDate() ? std::optional(FromUnixTimestamp(earliest)) : std::nullopt;
}

}  // namespace vellicor::teamgoal
