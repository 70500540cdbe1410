#pragma once

#include "app/navigation/ICurrentLevel.h"
#include "levels/model/Levels.h"

namespace vellicor::levels {

// Tells reminders how the last play ended.
class ILastLaunchedLevelCompletedProvider {
public:
    virtual ~ILastLaunchedLevelCompletedProvider() = default;
    virtual bool IsLastLaunchedLevelCompleted() const = 0;
};

// Where the player is: the gallery's levels, the level being played and the one before, and what has happened in the
// current play. Nothing of it is saved.
class MainModel : public app::ICurrentLevel, public ILastLaunchedLevelCompletedProvider {
public:
    // Before the first level is opened.
    void Init();
    bool IsInited() const { return _isInited; }
    levels::Levels& GetLevels() { return *_levels; }  // once initialised

    std::shared_ptr<LevelModel> CurrentLevelModel;  // being opened or played
    std::shared_ptr<LevelModel> LastLevelModel;     // whose screen was shown last
    std::optional<app::CurrentLevelInfo> GetCurrentLevelInfo() const override;
    void UpdateLastLevel() { LastLevelModel = CurrentLevelModel; }
    int NextLevelIndex() const;  // in the gallery, of the next level to play

    // ---- The current play ----
    void Clear();  // another begins
    int MatchSuccessCount = 0, MatchFailedCount = 0;
    bool IsDeckSwiped = false, IsDeckSwipeActionSent = false;
    int GroupsStartedCount = 0, GroupsFinishedCount = 0;
    float LevelStartTime = 0;  // seconds of real time since the application's start
    int Time1S() const;        // whole seconds since then

    bool FirstLevelWasStarted = false;  // the tutorial was opened in this run

    bool IsLastLaunchedLevelCompleted() const override { return _isLastLaunchedLevelCompleted; }
    void SetIsLastLaunchedLevelCompleted(bool isCompleted) { _isLastLaunchedLevelCompleted = isCompleted; }

private:
    std::shared_ptr<levels::Levels> _levels;
    Ref<savedata::PlayerData> _playerData;
    bool _isInited = false;
    bool _isLastLaunchedLevelCompleted = false;
};

}  // namespace vellicor::levels
