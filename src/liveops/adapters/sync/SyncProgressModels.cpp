#include "liveops/adapters/sync/SyncProgressModels.h"

#include "app/sound/SoundManager.h"
#include "core/di/ProjectContext.h"
#include "levels/model/RegularLevelsData.h"
#include "savedata/player/AdditionalLevelsProvider.h"
#include "savedata/player/BoostersDataProvider.h"
#include "savedata/player/LevelsDataProvider.h"
#include "savedata/player/PlayerData.h"
#include "savedata/sync/RestoreHintsCommand.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::adapters {

namespace {

// Each record carries a copy of the player's total. If the local copy lags behind an equal total, the player record of
// that pack was applied earlier, after a fetch that had failed for this one; it catches up now.
bool IsFurther(int receivedTotal, savedata::PlayerData& player, int localRecordTotal) {
    const int playerTotal = player.TotalCompletedLevelsCount();
    return receivedTotal > playerTotal || (receivedTotal == playerTotal && localRecordTotal < playerTotal);
}

// The places of bonus levels differ from device to device. Where this one has a gallery of its own, those that another
// one has finished count only once the record of their places has come; it may also be here already.
int CompletedHere(const savedata::SyncPlayerDataModel& remote, savedata::PlayerData& player) {
    savedata::AdditionalLevelsProvider& gallery = player.AdditionalLevels();
    if (gallery.CompletedLevelsCount() <= 0) return remote.CompletedLevelsCount;
    const int regularLevels = ProjectContext::GetInstance<levels::RegularLevelsData>()->TotalLevelsCount();
    const int knownPlaces = std::max(gallery.CompletedLevelsCount(), gallery.PlacesBeforeBonusLevels(regularLevels));
    return std::min(remote.CompletedLevelsCount, knownPlaces);
}

}  // namespace

void SyncLevelsModel::CollectInternal() {
    Data = _playerData->LevelsData().GetSyncBytes();
}

void SyncLevelsModel::ApplyRecord(std::shared_ptr<savedata::LevelsDataContainer> received) {
    const auto bonusLevelAt = [&gallery = _playerData->AdditionalLevels()](int indexInScroll) {
        savedata::AdditionalLevelData level;
        return gallery.TryGetAdditionalLevelData(indexInScroll, level) ? std::optional(level.OrvilId) : std::nullopt;
    };
    _playerData->LevelsData().Merge(*received, bonusLevelAt);
}

// A record that an older version has saved doesn't have the number yet.
void SyncAdditionalLevelsModel::KnowCompletedLevels() {
    savedata::AdditionalLevelsProvider& levels = _playerData->AdditionalLevels();
    if (levels.CompletedLevelsCount() != savedata::AdditionalLevelsDataContainer::Unknown) return;
    levels.SetCompletedLevelsCount(_playerData->CompletedLevelsCount());
}

void SyncAdditionalLevelsModel::CollectInternal() {
    KnowCompletedLevels();
    Data = _playerData->AdditionalLevels().GetSyncBytes();
}

void SyncAdditionalLevelsModel::ApplyRecord(std::shared_ptr<savedata::AdditionalLevelsDataContainer> received) {
    using savedata::AdditionalLevelsDataContainer;
    savedata::AdditionalLevelsProvider& levels = _playerData->AdditionalLevels();
    KnowCompletedLevels();
    const int completed = received->CompletedLevelsCount;
    const int total = std::max(received->TotalCompletedLevelsCount, levels.TotalCompletedLevelsCount());
    const bool isFurther =
        completed == AdditionalLevelsDataContainer::Unknown
            ? IsFurther(received->TotalCompletedLevelsCount, *_playerData, levels.TotalCompletedLevelsCount())
            : completed > levels.CompletedLevelsCount();
    received->TotalCompletedLevelsCount = total;
    if (!isFurther) return levels.SetTotalCompletedLevelsCount(total);
    ProjectContext::GetInstance<storage::LocalStorage>()->SaveTogether([&] {
        levels.UpdateLevelsDataContainer(std::move(received));
        if (completed > _playerData->CompletedLevelsCount()) _playerData->SetCompletedLevelsCount(completed);
    });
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
    const int completedLevels = std::max(player.CompletedLevelsCount(), CompletedHere(remote, player));
    received->SyncPlayerData->CompletedLevelsCount = completedLevels;
    if (player.TotalCompletedLevelsCount() < remote.TotalCompletedLevelsCount) {
        player.UpdateSyncPlayerDataContainer(std::move(received));
        // Init only ever mutes, which would leave the game silent beside a switch that now says "on".
        _initData.SoundManager->RemoveSoundMuteReason(app::MuteReasonType::DisabledInSettings);
        _initData.SoundManager->Init(player.IsSoundDisabled());
    }
    if (player.CompletedLevelsCount() < completedLevels) player.SetCompletedLevelsCount(completedLevels);
    savedata::AdditionalLevelsProvider& gallery = player.AdditionalLevels();
    if (gallery.CompletedLevelsCount() > 0 && gallery.CompletedLevelsCount() < completedLevels) {
        gallery.SetCompletedLevelsCount(completedLevels);
    }
    savedata::RestoreHintsCommand(player, *_initData.JexoConfig, remote.RestoredHintsCountCache).Execute();
}

}  // namespace vellicor::adapters
