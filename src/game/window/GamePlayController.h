#pragma once

#include "levels/flow/ILevelOpener.h"
#include "levels/flow/LoadLevelCommand.h"

namespace vellicor::game {

// Who wants to know how the opening of a level goes; all may be empty.
struct LevelOpeningCallbacks {
    Action OnLevelLoaded;  // before the scene changes
    std::function<void(const levels::LevelFailure&)> OnLevelLoadFailed;
    Action OnLoadFailedPopupClick;
    Action OnStartClick;  // it goes ahead: before the loading window; for playing only
};

// The one way by which the game opens a level, to be played or to be looked at once more.
class GamePlayController : public levels::ILevelOpener {
public:
    void OpenGame(std::shared_ptr<levels::LevelModel> level, const std::string& placement) override {
        OpenGame(std::move(level), false, placement, {});
    }
    void OpenGame(std::shared_ptr<levels::LevelModel> level, bool isRestart, const std::string& placement,
                  LevelOpeningCallbacks callbacks);
    void OpenWin(std::shared_ptr<levels::LevelModel> level, const std::string& placement) override {
        OpenWin(std::move(level), placement, {});
    }
    void OpenWin(std::shared_ptr<levels::LevelModel> level, const std::string& placement,
                 LevelOpeningCallbacks callbacks);

private:
    using LoadCallbacks = levels::LoadLevelCommand::Callbacks;

    void OpenGameInternal(std::shared_ptr<levels::LevelModel> level, bool isRestart, const std::string& placement,
                          LevelOpeningCallbacks callbacks);
    void LoadLevel(std::shared_ptr<levels::LevelModel> level, LevelOpeningCallbacks callbacks,
                   void (GamePlayController::*onComplete)(const levels::LevelLoadedData&, const LoadCallbacks&));
    void RestartGame(const levels::LevelLoadedData& data, const LoadCallbacks& callbacks);
    void LoadGame(const levels::LevelLoadedData& data, const LoadCallbacks& callbacks);
    void LoadWin(const levels::LevelLoadedData& data, const LoadCallbacks& callbacks);
    void OnGameSceneLoaded(const levels::LevelLoadedData& data, const LoadCallbacks& callbacks);
    bool OpenGameWindow(const levels::LevelLoadedData& data, const LoadCallbacks& callbacks);
    void SendGameScreenDisplay();

    std::shared_ptr<levels::LoadLevelCommand> _loadLevelCommand = std::make_shared<levels::LoadLevelCommand>();
    std::string _gameScreenPlacement;  // until it is reported
};

}  // namespace vellicor::game
