#include "levels/flow/LevelCompletedCommand.h"

#include "app/achievements/IAchievementsWrapper.h"
#include "app/common/OptionalService.h"
#include "app/events/IAppStateSenders.h"
#include "engine/Log.h"
#include "levels/flow/LevelEvents.h"
#include "levels/flow/LevelStrategyRegistry.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::levels {

using app::OptionalService;

namespace {

std::map<std::string, std::string> BoostersByName(savedata::PlayerData& playerData, int orvilId) {
    std::map<std::string, std::string> boosters;
    for (const auto& [type, count] : playerData.GetBoostersUsage(orvilId)) {
        boosters[EnumName(type)] = std::to_string(count);
    }
    return boosters;
}

// The cloud's progress may arrive after the level was opened. To count the level again would skip a picture.
bool WasCompletedElsewhere(const LevelModelData& data, savedata::PlayerData& playerData) {
    return data.Type == LevelType::Progression && data.IndexInScroll >= 0 &&
           data.IndexInScroll < playerData.CompletedLevelsCount();
}

void CompleteCurrentLevel() {
    auto mainModel = ProjectContext::GetInstance<MainModel>();
    auto playerData = ProjectContext::GetInstance<savedata::PlayerData>();
    auto gameEvents = ProjectContext::GetInstance<LevelEvents>();
    const std::shared_ptr<LevelModel> level = mainModel->CurrentLevelModel;
    LevelModelData& data = *level->Data;

    data.IsFirstComplete = !data.IsCompleted && !WasCompletedElsewhere(data, *playerData);
    data.IsCompleted = true;
    if (data.Progress() >= 1) data.SetWasRestarted(false);
    playerData->CompleteLevel(data.Type == LevelType::Progression, data.IsFirstComplete, 1);
    mainModel->SetIsLastLaunchedLevelCompleted(true);

    // One feature that fails must cost neither the others their share nor the player the end of the level.
    ILevelStrategy& strategy = ProjectContext::GetInstance<LevelStrategyRegistry>()->Get(data.Type);
    Contain([&] { strategy.OnLevelCompleted(*level, BoostersByName(*playerData, data.OrvilId)); });
    Contain([&] { OptionalService<app::ITournamentsWrapper>().LevelCompleted(*level); });
    if (data.IsFirstComplete) {
        Contain([] { OptionalService<app::IAchievementsWrapper>().IncrementCompletedLevels(1); });
    }

    // Listeners still read how the level was played.
    gameEvents->LevelComplete(level.get(), data.WasUsedHint());
    gameEvents->AfterLevelComplete(level.get(), data.WasUsedHint());
    data.Clear();
    mainModel->GetLevels().AppendAdditionalLevelIfNeeded();
}

}  // namespace

// A win changes the records of every feature. A kill must not leave a picture that has paid but can be won again.
void LevelCompletedCommand::Execute() {
    ProjectContext::GetInstance<storage::LocalStorage>()->SaveTogether(CompleteCurrentLevel);
}

}  // namespace vellicor::levels
