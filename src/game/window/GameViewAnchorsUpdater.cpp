/*
 * Moves the board to the height of the picture's place and attaches the picture there, then has
 * the continue button placed. Init must come before any of the moves, since the place is looked up
 * through the board's level.
 */
#include "game/window/GameViewAnchorsUpdater.h"

#include "app/common/OptionalService.h"
#include "engine/Log.h"
#include "game/board/GameField.h"
#include "game/board/LevelPlay.h"
#include "game/window/IContinueButtonPlace.h"
#include "levels/model/MainModel.h"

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
    // The layout has settled only by the end of the frame; positions read earlier could still be
    // the old ones.
    co_await EndOfFrame();
    MoveGamePlayPlaneToCenter();
    _gameField->Level()->InstantAttachToRectTransform(&PicturePlace());
    UpdateContinueButtonPosition();
    Call(onComplete);
}

void GameViewAnchorsUpdater::UpdateContinueButtonPosition() {
    const auto level = ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel;
    if (!_continueButtonContainer || !level) return;
    Contain([&] { app::OptionalService<IContinueButtonPlace>().Apply(*level->Data, *_continueButtonContainer); });
}

void GameViewAnchorsUpdater::MoveGamePlayPlaneToCenter() {
    // Only the height follows the picture's place; x and z go to 0.
    _gameField->GetNode()->SetWorldPosition({0, PicturePlace().GetNode()->WorldPosition().y, 0});
}

}  // namespace vellicor::game
