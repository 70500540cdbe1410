#pragma once

#include "game/hints/PiecesPerMinuteDataController.h"
#include "game/modifiers/GameplayModifiers.h"

namespace vellicor::game {

// Notes the player's speed in every level that is completed for the first time, save the one that teaches.
class PiecesPerMinuteController : public GameplayModifierBase {
public:
    explicit PiecesPerMinuteController(std::shared_ptr<PiecesPerMinuteDataController> data) : _data(std::move(data)) {}

protected:
    void OnInitialize() override;
    void OnUnInitialize() override;

private:
    void OnAfterLevelComplete(levels::LevelModel* level, bool);

    std::shared_ptr<PiecesPerMinuteDataController> _data;
};

// Who wants to know how fast the player places pieces asks here.
class PiecesPerMinuteWrapper : public Object {
public:
    explicit PiecesPerMinuteWrapper(savedata::SaveDataStorage& storage)
        : _data(std::make_shared<PiecesPerMinuteDataController>(storage)) {}
    void Initialize(GameplayModifiersProvider& gameplayModifiersProvider);
    float GetPiecesPerMinuteValue(int levelsCount) { return _data->GetPiecesPerMinuteValue(levelsCount); }

private:
    std::shared_ptr<PiecesPerMinuteDataController> _data;
};

}  // namespace vellicor::game
