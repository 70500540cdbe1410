/*
 * Sets up the boosters of a game screen. It collects the level, the view and the shared services
 * in one HintBoosterData and has the aggregator make the chain from it, whose root then receives
 * the taps.
 */
#include "game/hints/GameBoosters.h"

#include "core/di/ProjectContext.h"
#include "game/board/LevelPlay.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/hints/BoostersInput.h"
#include "game/hints/HintBoosterAggregator.h"
#include "game/window/IGameWindowView.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::game {

GameBoosters::GameBoosters(LevelPlay& level, IGameWindowView& view) {
    BoostersInput::Enabled() = true;  // the last game screen may have ended between two stages
    HintBoosterData data;
    data.Level = &level;
    // The main model must already have its current level when the screen's boosters are made.
    data.LevelModelData = ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel->Data;
    data.GameEvents = ProjectContext::GetInstance<VellicorGameEvents>();
    data.View = &view;
    data.PieceEvents = ProjectContext::GetInstance<PieceEvents>();
    data.WindowsManager = ProjectContext::GetInstance<ui::WindowsManager>();
    data.PlayerData = ProjectContext::GetInstance<savedata::PlayerData>();
    _rootBooster = ProjectContext::GetInstance<HintBoosterAggregator>()->GetRootBooster(data);
}

}  // namespace vellicor::game
