/*
 * Turns the balance into a dated list of moves for each team-mate. Each one gets a difficulty, a
 * random pace and a random habit; a first sitting, counted from the event's start, and one sitting
 * per session then fill its list. Everything random goes through Draw, whose upper bound is
 * excluded.
 */
#include "liveops/events/teamgoal/bots/TeamGoalBotsCreator.h"

#include <cmath>

namespace vellicor::teamgoal {

namespace {

constexpr int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

uint32_t RoundHalfToEven(float value) {
    return static_cast<uint32_t>(std::nearbyint(value));
}

}  // namespace

std::vector<TeamGoalBotDataModel> TeamGoalBotsCreator::CreateBots(const TeamGoalBalanceDataModel& balance) {
    std::vector<TeamGoalBotDataModel> bots;
    for (uint8_t index = 0; index < BotsCount; ++index) bots.push_back(CreateBotsData(index, balance));
    return bots;
}

TeamGoalBotDataModel TeamGoalBotsCreator::CreateBotsData(uint8_t index, const TeamGoalBalanceDataModel& balance) {
    const auto own = std::ranges::find(balance.Bots, index, &TeamGoalBotBalanceDataModel::Id);
    const TeamGoalBotDifficulty& difficulty = own != balance.Bots.end() ? *own : balance.Bots.front();
    const auto& pace = balance.PatternsMoves[Draw(0, std::ssize(balance.PatternsMoves))];
    const auto& habit = balance.PatternsSession[Draw(0, std::ssize(balance.PatternsSession))];
    TeamGoalBotDataModel bot{difficulty, pace.PatternId, habit.PatternId, GetTotalMoves(difficulty.MovesPercent)};
    bot.Id = index;

    const Dates sessions = GetSessionsStarts(habit);
    // The added 1 makes StartMovesTo itself a possible result, and 64 bits keep the sum from
    // wrapping.
    const int64_t firstMinute = Draw(bot.StartMovesFrom, int64_t{bot.StartMovesTo} + 1);
    AddSitting(bot.Moves, _start + firstMinute * Minute, bot.StartMoves, pace);
    uint32_t movesLeft = bot.TotalMoves;
    for (size_t sessionsLeft = sessions.size(); uint32_t session : sessions) {
        // Dividing the moves left by the sessions left makes the shares add up exactly: 10 moves
        // over 4 sessions give 2, 3, 2 and 3. The start moves come on top of these.
        const uint32_t share = RoundHalfToEven(static_cast<float>(movesLeft) / static_cast<float>(sessionsLeft--));
        AddSitting(bot.Moves, session, share, pace);
        movesLeft -= share;
    }
    // A long sitting can run past the start of the next session, so the dates aren't in order yet.
    std::ranges::sort(bot.Moves);
    return bot;
}

uint32_t TeamGoalBotsCreator::GetTotalMoves(uint8_t movesPercent) const {
    const float moves = static_cast<float>(movesPercent) / 100 * static_cast<float>(_totalFieldSize);
    return std::min(RoundHalfToEven(moves), MostSessionMoves);
}

// A period that the event's start or finish cuts has no session.
TeamGoalBotsCreator::Dates TeamGoalBotsCreator::GetSessionsStarts(const TeamGoalBotPatternSession& pattern) {
    Dates starts;
    for (int64_t midnight = _start - _start % Day; midnight <= _finish; midnight += Day) {
        for (const auto& [fromHour, toHour] : pattern.Sessions) {
            // A period from 9 to 12 draws its start from 09:00 up to, but not including, 11:59.
            const int64_t begin = midnight + fromHour * Hour, end = midnight + toHour * Hour - Minute;
            if (begin >= _start && end < _finish) starts.push_back(static_cast<uint32_t>(Draw(begin, end)));
        }
    }
    return starts;
}

void TeamGoalBotsCreator::AddSitting(Dates& moves, int64_t firstDate, uint32_t count,
                                     const TeamGoalBotPatternMoves& pace) {
    for (int64_t date = firstDate; count > 0; --count, date += Draw(pace.DelayFrom, pace.DelayTo)) {
        // Stops at the largest date that fits; a wrapped one would sort to the front.
        moves.push_back(static_cast<uint32_t>(std::min<int64_t>(date, UINT32_MAX)));
    }
}

int64_t TeamGoalBotsCreator::Draw(int64_t from, int64_t below) {
    // An empty or reversed range gives its lower end, which also avoids a remainder by zero.
    return below > from ? from + static_cast<int64_t>(_random.Next() % static_cast<uint64_t>(below - from)) : from;
}

}  // namespace vellicor::teamgoal
