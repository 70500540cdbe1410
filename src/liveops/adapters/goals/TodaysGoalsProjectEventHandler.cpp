/*
 * Turns events of the game into counts for the daily goals. Completed levels, used boosters and
 * matched pieces arrive here and leave through the app state sender under the names of the goal
 * kinds.
 */
#include "liveops/adapters/goals/TodaysGoalsProjectEventHandler.h"

#include "game/events/VellicorGameEvents.h"
#include "levels/flow/LevelStrategyRegistry.h"
#include "levels/model/LevelModel.h"
#include "liveops/adapters/goals/TodaysGoalsAppStateSender.h"

namespace vellicor::adapters {

void TodaysGoalsProjectEventHandler::Initialize(Ref<TodaysGoalsAppStateSender> appStateSender,
                                                Ref<levels::LevelStrategyRegistry> strategies,
                                                game::VellicorGameEvents& gameEvents) {
    // Both references are stored before subscribing, since the handlers use them without a check.
    _appStateSender = std::move(appStateSender);
    _levelStrategyRegistry = std::move(strategies);
    gameEvents.OnLevelComplete.Add(this, &TodaysGoalsProjectEventHandler::LevelComplete);
    gameEvents.OnBoosterUsed.Add(this, &TodaysGoalsProjectEventHandler::BoosterUsed);
    gameEvents.OnMatchPiece.Add(this, &TodaysGoalsProjectEventHandler::PieceMatch);
}

// A secret level is skipped, so it doesn't count towards the goals. Any other level adds 1 to
// tg_any_lvls, and its strategy may report more for its type. Without a hint it also adds 1 to
// tg_lvls_nohints, unless it is a tutorial.
void TodaysGoalsProjectEventHandler::LevelComplete(levels::LevelModel* levelModel, bool wasUsedHint) {
    const levels::LevelModelData& level = *levelModel->Data;
    if (level.Type == levels::LevelType::TodaysGoals) return;
    Report(TodaysGoalsEvents::tg_any_lvls);
    _levelStrategyRegistry->Get(level.Type)
        .HandleLevelCompletedForTdg(WhileAlive(_appStateSender, &TodaysGoalsAppStateSender::OnEventHandled));
    if (!wasUsedHint && !level.IsTutorial()) Report(TodaysGoalsEvents::tg_lvls_nohints);
}

void TodaysGoalsProjectEventHandler::Report(TodaysGoalsEvents event) {
    _appStateSender->OnEventHandled(EnumName(event), 1);
}

}  // namespace vellicor::adapters
