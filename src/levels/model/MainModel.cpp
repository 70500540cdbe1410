/*
 * Holds the state of the current run and play, and measures the play's time. Init has to come
 * first, because the gallery and the player's data are null until then. Clear starts each new
 * play.
 */
#include "levels/model/MainModel.h"

#include "core/di/ProjectContext.h"
#include "engine/Clock.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::levels {

void MainModel::Init() {
    _playerData = ProjectContext::GetInstance<savedata::PlayerData>();
    auto regularLevelsData = ProjectContext::GetInstance<RegularLevelsData>();
    _levels = std::make_shared<levels::Levels>(Shared(&*regularLevelsData), _playerData);
    // If the first level can't be had, the current model is left as it was.
    if (auto first = _levels->TryGetLevelModelByGeneralIndex(0)) CurrentLevelModel = std::move(first);
    _isInited = true;
}

std::optional<app::CurrentLevelInfo> MainModel::GetCurrentLevelInfo() const {
    if (!CurrentLevelModel) return {};
    const LevelModelData& level = *CurrentLevelModel->Data;
    // A level completed just now counts as solved even if its progress reads below 1.
    return app::CurrentLevelInfo{.ContentId = level.ContentId(),
                                 .IsTutorial = level.IsTutorial(),
                                 .IsDaily = level.Type == LevelType::DC,
                                 .IsSolved = level.Progress() >= 1 || level.IsFirstComplete,
                                 .Progress = level.Progress()};
}

int MainModel::NextLevelIndex() const {
    // Places count from 0, so after 5 completed levels the next one is at 5.
    return _playerData->CompletedLevelsCount();
}

// Leaves the current and last models alone, and FirstLevelWasStarted too, which holds for the
// whole run.
void MainModel::Clear() {
    IsDeckSwiped = IsDeckSwipeActionSent = false;
    MatchSuccessCount = MatchFailedCount = 0;
    GroupsStartedCount = 1;  // the first is open as soon as the level is
    GroupsFinishedCount = 0;
    _isLastLaunchedLevelCompleted = false;
    LevelStartTime = static_cast<float>(App().GetClock().RealTime());
}

int MainModel::Time1S() const {
    // Fractions are cut off: 12.9 seconds give 12.
    return static_cast<int>(static_cast<float>(App().GetClock().RealTime()) - LevelStartTime);
}

}  // namespace vellicor::levels
