#include "game/window/GameViewAnchorsUpdater.h"

#include "game/board/GameField.h"
#include "game/board/LevelPlay.h"

namespace vellicor::game {

void GameViewAnchorsUpdater::Init(GameField& gameField) {
    _gameField = &gameField;
}

// On the board, until the finished picture has gone elsewhere.
Rectangle& GameViewAnchorsUpdater::PicturePlace() const {
    Rectangle* docked = _gameField->Level()->LevelRect();
    return docked ? *docked : *_levelPreviewTarget;
}

Routine GameViewAnchorsUpdater::UpdateAnchors(Action onComplete) {
    co_await EndOfFrame();
    MoveGamePlayPlaneToCenter();
    _gameField->Level()->InstantAttachToRectTransform(&PicturePlace());
    Call(onComplete);
}

void GameViewAnchorsUpdater::MoveGamePlayPlaneToCenter() {
    _gameField->GetNode()->SetWorldPosition({0, PicturePlace().GetNode()->WorldPosition().y, 0});
}

}  // namespace vellicor::game
