#include "game/window/GameViewAnchorsUpdater.h"

#include "game/level/GameField.h"
#include "game/level/LevelPlay.h"
#include "levels/model/LevelModel.h"

namespace vellicor::game {

void GameViewAnchorsUpdater::Init(GameField& gameField, std::shared_ptr<levels::LevelModel> level) {
    _gameField = &gameField;
    _level = std::move(level);
}

Routine GameViewAnchorsUpdater::UpdateAnchors(std::function<void()> onComplete) {
    co_await EndOfFrame();
    MoveGamePlayPlaneToCenter();
    _gameField->Level()->InstantAttachToRectTransform(_levelPreviewTarget.Get());
    UpdateContinueButtonPosition();
    if (onComplete) onComplete();
}

void GameViewAnchorsUpdater::MoveGamePlayPlaneToCenter() {
    _gameField->GetNode()->SetWorldPosition({0, _levelPreviewTarget->GetNode()->WorldPosition().y, 0});
}

void GameViewAnchorsUpdater::UpdateContinueButtonPosition() {}

}  // namespace vellicor::game
