#pragma once

#include <cstdint>
#include <map>
#include <memory>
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

// How a level was played, for the types that report it themselves.
class PlayedLevelData : public Object {
public:
    PlayedLevelData(int timeSec, std::map<std::string, std::string> boosters, int score,
                    std::shared_ptr<IncomeLevelData> currencyLevelData = nullptr)
        : TimeSec(timeSec),
          Boosters(std::move(boosters)),
          Score(score),
          CurrencyLevelData(std::move(currencyLevelData)) {}
    const int TimeSec;
    const std::map<std::string, std::string> Boosters;  // how often each was used
    const int Score;
    const std::shared_ptr<IncomeLevelData> CurrencyLevelData;  // if it is null, the level pays the plain amount
};
class EventPreparationLevelAdditionalData : public PlayedLevelData {
public:
    static constexpr uint32_t EventType = 101;
    using PlayedLevelData::PlayedLevelData;
};
class EventsBookStoryLevelAdditionalData : public PlayedLevelData {
public:
    static constexpr uint32_t EventType = 103;
    using PlayedLevelData::PlayedLevelData;
};

}  // namespace vellicor::events
