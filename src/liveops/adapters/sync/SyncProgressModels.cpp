#include "liveops/adapters/sync/SyncProgressModels.h"

#include "app/sound/SoundManager.h"
#include "savedata/player/AdditionalLevelsProvider.h"
#include "savedata/player/BoostersDataProvider.h"
#include "savedata/player/LevelsDataProvider.h"
#include "savedata/player/PlayerData.h"
#include "savedata/sync/RestoreHintsCommand.h"

namespace vellicor::adapters {

namespace {

// Each record carries a copy of the player's total. If the local copy lags behind an equal total, the player record of
// that pack was applied earlier, after a fetch that had failed for this one; it catches up now.
bool IsFurther(int receivedTotal, savedata::PlayerData& player, int localRecordTotal) {
    const int playerTotal = player.TotalCompletedLevelsCount();
    return receivedTotal > playerTotal || (receivedTotal == playerTotal && localRecordTotal < playerTotal);
}

}  // namespace

void SyncLevelsModel::CollectInternal() {
    Data = _playerData->LevelsData().GetSyncBytes();
}

void SyncLevelsModel::ApplyRecord(std::shared_ptr<savedata::LevelsDataContainer> received) {
    savedata::LevelsDataProvider& levels = _playerData->LevelsData();
    if (IsFurther(received->TotalCompletedLevelsCount, *_playerData, levels.TotalCompletedLevelsCount())) {
        levels.UpdateLevelsDataContainer(std::move(received));
    }
}

void SyncAdditionalLevelsModel::CollectInternal() {
    Data = _playerData->AdditionalLevels().GetSyncBytes();
}

void SyncAdditionalLevelsModel::ApplyRecord(std::shared_ptr<savedata::AdditionalLevelsDataContainer> received) {
    savedata::AdditionalLevelsProvider& levels = _playerData->AdditionalLevels();
    if (IsFurther(received->TotalCompletedLevelsCount, *_playerData, levels.TotalCompletedLevelsCount())) {
        levels.UpdateLevelsDataContainer(std::move(received));
    }
}

void SyncBoostersModel::CollectInternal() {
    Data = _playerData->BoostersData().GetSyncBytes();
}

void SyncBoostersModel::ApplyRecord(std::shared_ptr<savedata::BoostersDataContainer> received) {
    savedata::BoostersDataProvider& boosters = _playerData->BoostersData();
    if (IsFurther(received->TotalCompletedLevelsCount, *_playerData, boosters.TotalCompletedLevelsCount())) {
        boosters.UpdateBoostersDataContainer(std::move(received));
    }
}

void SyncPlayerDataModel::CollectInternal() {
    Data = _playerData->GetSyncPlayerDataBytes();
}

void SyncPlayerDataModel::ApplyRecord(std::shared_ptr<savedata::SyncPlayerDataContainer> received) {
    if (!received->SyncPlayerData) ThrowSyncException("The record has no model");
    savedata::PlayerData& player = *_playerData;
    // An amount that this device has restored already is not granted again, whatever the other device knows of it.
    const int localCache = player.RestoredHintsCountCache();
    if (savedata::RestoreHintsCommand(player, *_initData.JexoConfig, localCache).IsDone()) {
        received->SyncPlayerData->RestoredHintsCountCache = localCache;
    }
    const savedata::SyncPlayerDataModel remote = *received->SyncPlayerData;
    const int completedLevels = player.CompletedLevelsCount();
    if (player.TotalCompletedLevelsCount() < remote.TotalCompletedLevelsCount) {
        player.UpdateSyncPlayerDataContainer(std::move(received));
        // Init only ever mutes, which would leave the game silent beside a switch that now says "on".
        _initData.SoundManager->RemoveSoundMuteReason(app::MuteReasonType::DisabledInSettings);
        _initData.SoundManager->Init(player.IsSoundDisabled());
    }
    if (completedLevels < remote.CompletedLevelsCount) player.SetCompletedLevelsCount(remote.CompletedLevelsCount);
    savedata::RestoreHintsCommand(player, *_initData.JexoConfig, remote.RestoredHintsCountCache).Execute();
}

}  // namespace vellicor::adapters
