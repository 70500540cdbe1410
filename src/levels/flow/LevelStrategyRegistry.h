/*
 * Maps level types to their strategies and serves as the navigation's way out of a level, so that
 * callers needn't know the type.
 */
#pragma once

#include "app/navigation/ILevelExits.h"
#include "levels/flow/ILevelStrategy.h"

namespace vellicor::levels {

// The strategy of each type of level.
class LevelStrategyRegistry : public app::ILevelExits {
public:
    using Strategies = std::map<LevelType, std::shared_ptr<ILevelStrategy>>;

    explicit LevelStrategyRegistry(Strategies strategies) : _strategies(std::move(strategies)) {}
    // Runs once the strategies' services can be resolved, since construction does not initialise
    // them.
    void Init() {
        for (const auto& [type, strategy] : _strategies) strategy->Init();
    }
    // A type without one is treated as progression.
    ILevelStrategy& Get(LevelType type) const {
        // The fallback uses at, which throws std::out_of_range if the map has no progression
        // entry.
        auto found = _strategies.find(type);
        return found == _strategies.end() ? *_strategies.at(LevelType::Progression) : *found->second;
    }

    void BackFromGame(LevelModel& level, Action onComplete) override;
    void BackFromWin(LevelModelData& level, Action onComplete) override;

private:
    Strategies _strategies;
};

}  // namespace vellicor::levels
