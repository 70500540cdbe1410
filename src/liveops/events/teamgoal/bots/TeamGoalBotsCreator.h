#pragma once

#include "engine/Random.h"
#include "liveops/events/teamgoal/records/TeamGoalEventDataModel.h"

namespace vellicor::teamgoal {

// Plans every move that the team-mates will make in one event. Dates are seconds on the device's own clock.
class TeamGoalBotsCreator {
public:
    static constexpr uint32_t MostSessionMoves = 60'000;  // a record can't store a much longer list

    TeamGoalBotsCreator(uint32_t startDate, uint32_t finishDate, uint32_t totalFieldSize, Random& random)
        : _start(startDate), _finish(finishDate), _totalFieldSize(totalFieldSize), _random(random) {}

    // The balance must have passed its validation.
    std::vector<TeamGoalBotDataModel> CreateBots(const TeamGoalBalanceDataModel& balance);

private:
    using Dates = std::vector<uint32_t>;

    TeamGoalBotDataModel CreateBotsData(uint8_t index, const TeamGoalBalanceDataModel& balance);
    uint32_t GetTotalMoves(uint8_t movesPercent) const;
    Dates GetSessionsStarts(const TeamGoalBotPatternSession& pattern);
    void AddSitting(Dates& moves, int64_t firstDate, uint32_t count, const TeamGoalBotPatternMoves& pace);
    int64_t Draw(int64_t from, int64_t below);

    const int64_t _start, _finish;
    const uint32_t _totalFieldSize;
    Random& _random;
};

}  // namespace vellicor::teamgoal
