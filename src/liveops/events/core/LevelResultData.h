#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "engine/Object.h"

namespace vellicor::events {

// What a completed level of the main game brings to the live events, by the id of their type. Each type gets its own
// entry only.
using LevelResultData = std::map<uint32_t, std::shared_ptr<Object>>;

enum class RoundLogic { CeilToInt = 0, FloorToInt = 1, RoundToInt = 2 };

// How much of a level's income counts.
class IncomeLevelData : public Object {
public:
    IncomeLevelData(float rewardCoefficient, RoundLogic round, bool forceRoundToOne)
        : RewardCoefficient(rewardCoefficient), Round(round), ForceRoundToOne(forceRoundToOne) {}
    const float RewardCoefficient;
    const RoundLogic Round;
    const bool ForceRoundToOne;
};
class WaterSortEventLevelData : public IncomeLevelData {
public:
    static constexpr uint32_t EventType = 111;
    using IncomeLevelData::IncomeLevelData;
};
class TeamGoalEventLevelData : public IncomeLevelData {
public:
    static constexpr uint32_t EventType = 113;
    using IncomeLevelData::IncomeLevelData;
};

class EventPreparationLevelAdditionalData : public Object {
public:
    static constexpr uint32_t EventType = 101;
    EventPreparationLevelAdditionalData(int timeSec, std::map<std::string, std::string> boosters, int score)
        : TimeSec(timeSec), Boosters(std::move(boosters)), Score(score) {}
    const int TimeSec;
    const std::map<std::string, std::string> Boosters;  // how often each was used
    const int Score;
};

}  // namespace vellicor::events
