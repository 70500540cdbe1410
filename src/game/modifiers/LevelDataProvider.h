#pragma once

#include "game/modifiers/GameplayModifiers.h"

namespace vellicor::game {

// Tells a feature which level is being played. Both answers are null between levels.
class LevelDataProvider : public GameplayModifierBase {
public:
    const Ref<game::LevelData>& CurrentLevelData() const { return LevelData; }
    const std::shared_ptr<levels::LevelModel>& CurrentLevelModel() const { return LevelModel; }

protected:
    void OnInitialize() override {}
    void OnUnInitialize() override {}
};

}  // namespace vellicor::game
