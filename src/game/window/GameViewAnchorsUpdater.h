#pragma once

#include "engine/Rectangle.h"
#include "engine/Routine.h"

namespace vellicor::game {

class GameField;

// Puts board and picture where the screen's layout wants them, once that stands.
class GameViewAnchorsUpdater : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GameViewAnchorsUpdater, Component>();
        fields("levelPreviewTarget", &GameViewAnchorsUpdater::_levelPreviewTarget);
        fields("continueButtonContainer", &GameViewAnchorsUpdater::_continueButtonContainer);
    }

    void Init(GameField& gameField);
    Routine UpdateAnchors(Action onComplete);
    void UpdateBoard() { StartRoutine(UpdateAnchors({})); }
    void MoveGamePlayPlaneToCenter();
    void UpdateContinueButtonPosition();

private:
    Rectangle& PicturePlace() const;

    Ref<Rectangle> _levelPreviewTarget;
    Ref<Rectangle> _continueButtonContainer;  // may be null
    Ref<GameField> _gameField;
};

}  // namespace vellicor::game
