/*
 * Records speed through a gameplay modifier whose condition is set to true. The controller and the
 * wrapper share one data controller, so a record added after a level is there for the next
 * question put to the wrapper.
 */
#include "game/hints/PiecesPerMinuteWrapper.h"

#include "game/events/VellicorGameEvents.h"
#include "levels/model/LevelModel.h"

namespace vellicor::game {

void PiecesPerMinuteController::OnInitialize() {
    GameEvents->OnAfterLevelComplete.Add(this, &PiecesPerMinuteController::OnAfterLevelComplete);
}

void PiecesPerMinuteController::OnUnInitialize() {
    GameEvents->OnAfterLevelComplete.Remove(this, &PiecesPerMinuteController::OnAfterLevelComplete);
}

void PiecesPerMinuteController::OnAfterLevelComplete(levels::LevelModel* level, bool) {
    if (!level) return;
    levels::LevelModelData& data = *level->Data;
    // HasRecord keeps a level from being counted twice.
    if (data.IsTutorial() || !data.IsFirstComplete || _data->HasRecord(data.OrvilId)) return;
    // The count is narrowed to 16 bits, so it must not go over 32767.
    _data->AddRecord(data.OrvilId, static_cast<int16_t>(data.IdsOfMatchedPieces().size()),
                     data.TimeSpentPerLevelInSeconds());
}

void PiecesPerMinuteWrapper::Initialize(GameplayModifiersProvider& gameplayModifiersProvider) {
    gameplayModifiersProvider.AddModifier(std::make_shared<PredefinedCondition>(true),
                                          std::make_shared<PiecesPerMinuteController>(_data));
}

}  // namespace vellicor::game
