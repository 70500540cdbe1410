#include "game/window/GameTimeTracker.h"

#include "engine/Application.h"
#include "game/events/VellicorGameEvents.h"
#include "levels/model/MainModel.h"

namespace vellicor::game {

void GameTimeTracker::OnCreated() {
    App().FocusChanged.Add(this, &GameTimeTracker::OnFocusChanged);
    App().Quitting.Add(this, &GameTimeTracker::StopTracking);
}

void GameTimeTracker::Initialize(levels::MainModel& mainModel, VellicorGameEvents& gameEvents) {
    _mainModel = &mainModel;
    _timeSpentInCurrentGame = 0;
    gameEvents.OnLevelComplete.Add(this, &GameTimeTracker::OnLevelComplete);
}

void GameTimeTracker::StartTracking() {
    if (_isLevelCompleted || _isInProgress || !_mainModel) return;
    if (!App().HasFocus()) return;  // a popup may close beneath an advert, and the board takes input again
    _seconds = 0;
    _isInProgress = true;
    // Not the component's own: the screen may be switched off for a while, and the player is still there.
    _ticking = App().GetRoutines().Start(Tick());
}

void GameTimeTracker::StopTracking() {
    if (_isLevelCompleted || !_isInProgress) return;
    levels::LevelModelData& level = *_mainModel->CurrentLevelModel->Data;
    _ticking.Stop();
    _isInProgress = false;
    const float seconds = std::exchange(_seconds, 0);
    _timeSpentInCurrentGame += seconds;
    level.SetTimeSpentPerLevelInSeconds(level.TimeSpentPerLevelInSeconds() + static_cast<int>(seconds));
}

Routine GameTimeTracker::Tick() {
    while (true) {
        co_await WaitReal(TimeStep);
        _seconds += TimeStep;
        OnTick(TimeStep);
    }
}

void GameTimeTracker::OnLevelComplete(levels::LevelModel*, bool) {
    StopTracking();
    _isLevelCompleted = true;
}

}  // namespace vellicor::game
