#pragma once

#include "core/di/ProjectContext.h"
#include "game/window/GamePlayController.h"
#include "levels/model/MainModel.h"

namespace vellicor::screens {

// Opens a completed level at its finished picture. It is called like the command that launches a level, so that a
// caller can choose either.
class OpenWinCommand : public Object {
public:
    void Execute(std::shared_ptr<levels::LevelModel> level, int /*indexInScroll*/, const std::string& sourceScreenId,
                 Action onLevelLoaded = {}, std::function<void(const levels::LevelFailure&)> onLevelLoadFailed = {}) {
        _mainModel->CurrentLevelModel = level;
        _gamePlayController->OpenWin(std::move(level), sourceScreenId,
                                     {std::move(onLevelLoaded), std::move(onLevelLoadFailed), {}});
    }

private:
    Ref<levels::MainModel> _mainModel = ProjectContext::GetInstance<levels::MainModel>();
    Ref<game::GamePlayController> _gamePlayController = ProjectContext::GetInstance<game::GamePlayController>();
};

}  // namespace vellicor::screens
