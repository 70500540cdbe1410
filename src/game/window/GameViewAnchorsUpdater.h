#pragma once

#include "engine/Rectangle.h"
#include "engine/Routine.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::game {

class GameField;

// Puts board and picture where the screen's layout wants them, once that stands.
class GameViewAnchorsUpdater : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GameViewAnchorsUpdater, Component>();
        fields("continueButtonContainer", &GameViewAnchorsUpdater::_continueButtonContainer);
        fields("levelPreviewTarget", &GameViewAnchorsUpdater::_levelPreviewTarget);
    }

    void Init(GameField& gameField, std::shared_ptr<levels::LevelModel> level);
    Routine UpdateAnchors(std::function<void()> onComplete);
    void UpdateBoard() { StartRoutine(UpdateAnchors({})); }
    void MoveGamePlayPlaneToCenter();

private:
    void UpdateContinueButtonPosition();

    Ref<Rectangle> _continueButtonContainer, _levelPreviewTarget;
    Ref<GameField> _gameField;
    std::shared_ptr<levels::LevelModel> _level;
};

}  // namespace vellicor::game
