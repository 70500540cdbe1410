#pragma once

#include <map>

#include "engine/Event.h"
#include "savedata/records/BoosterType.h"
#include "storage/Bytes.h"

namespace vellicor::platform {
class IConfigController;
class IJexoZendesk;
}  // namespace vellicor::platform

namespace vellicor::savedata {

class AdditionalLevelsProvider;
class BoostersDataProvider;
class LevelsDataProvider;
class PlayerDataController;
class SaveDataStorage;
class SyncPlayerDataController;
struct SyncPlayerDataContainer;

// All that the game keeps of the player: progress, boosters, counters and settings. What is set is written at once.
//
//     ProjectContext::GetInstance<PlayerData>()->CompletedLevelsCount()
class PlayerData : public Object {
public:
    PlayerData(std::shared_ptr<AdditionalLevelsProvider> additionalLevelsProvider, SaveDataStorage& storage);
    ~PlayerData() override;
    void Init(platform::IJexoZendesk& helpDesk, platform::IConfigController& config);

    LevelsDataProvider& LevelsData() { return *_levelsData; }
    AdditionalLevelsProvider& AdditionalLevels() { return *_additionalLevels; }
    BoostersDataProvider& BoostersData() { return *_boostersData; }

    Event<> PlaceOnReleaseStatusChanged;
    Event<> OnIsNeedShowMyTicketsChanged;
    Event<> TotalCompletedLevelsCountChanged;  // CompletedLevelsCount follows only afterwards

    int CompletedLevelsCount();  // of the regular levels
    void SetCompletedLevelsCount(int count);
    int TotalCompletedLevelsCount();
    int InProgressLevelsCount();
    // Counts levels that are completed for the first time.
    void CompleteLevel(bool isProgressionLevel, bool isCompletedJustNow, int count);
    void ResetCompletedLevelsCountAndLevelsData();

    int LastPlayedLevelIndex();  // in the gallery, of the level that the player left uncompleted last
    void SetLastNotCompleteLevelIndex(int indexInScroll);
    bool IsEventDeadEndWasSent();
    void SetIsEventDeadEndWasSent(bool wasSent);

    bool IsSoundDisabled();
    void SetIsSoundDisabled(bool isDisabled);
    bool IsVibrationEnabled();
    void SetIsVibrationEnabled(bool isEnabled);
    bool IsPieceOnReleaseEnabled();
    void SetIsPieceOnReleaseEnabled(bool isEnabled);
    bool IsPieceOnReleaseValueUndefined();  // the player has never chosen
    bool IsSyncProgressEnabled();
    void SetIsSyncProgressEnabled(bool isEnabled);
    bool IsNeedShowMyTickets();  // there has been an answer from the help desk
    int LevelsAttempts();
    void SetLevelsAttempts(int attempts);

    void AddBooster(BoosterType boosterType, int value, const std::string& reason);
    void RemoveBooster(BoosterType boosterType, int value);
    int GetBoosterCount(BoosterType boosterType);
    void SetBoosterValue(BoosterType boosterType, int value);
    void IncreaseBoosterUsageCounter(int levelId, BoosterType boosterType);
    void RemoveBoosterUsageCounterData(int levelId);
    std::map<BoosterType, int> GetBoostersUsage(int levelId);

    // Hints that the server gives back, each number once.
    void RestoreHints(int restoredHintsCount);
    int RestoredHintsCountCache();

    storage::Bytes GetSyncPlayerDataBytes();
    // Puts another device's values in the place of this one's; a record without any is refused.
    void UpdateSyncPlayerDataContainer(std::shared_ptr<SyncPlayerDataContainer> received);

private:
    void SetTotalCompletedLevelsCount(int count);
    void OnUnreadMessagesCount(int count);
    void UpdateNeedShowMyTickets(int unreadMessages);

    std::shared_ptr<LevelsDataProvider> _levelsData;
    std::shared_ptr<AdditionalLevelsProvider> _additionalLevels;
    std::shared_ptr<BoostersDataProvider> _boostersData;
    std::shared_ptr<PlayerDataController> _playerDataController;
    std::shared_ptr<SyncPlayerDataController> _syncPlayerDataController;
};

}  // namespace vellicor::savedata
