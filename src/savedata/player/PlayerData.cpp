/*
 * Puts one face on the player's stored values: a call goes on to the provider or controller that
 * holds the value. Device values go to _playerDataController, those that travel with the player to
 * _syncPlayerDataController, levels and boosters to their providers. Init adds the default
 * boosters and starts to follow the help desk. A new total count is copied into four records
 * before its event is raised, and a received record replaces the synchronised values, tops up the
 * hints and raises events.
 */
#include "savedata/player/PlayerData.h"

#include "app/common/EDebugUtils.h"
#include "core/di/ProjectContext.h"
#include "engine/Application.h"
#include "engine/MainThread.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "savedata/player/AdditionalLevelsProvider.h"
#include "savedata/player/BoostersDataProvider.h"
#include "savedata/player/LevelsDataProvider.h"
#include "savedata/player/PlayerDataController.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::savedata {

using Local = PlayerDataModel;
using Synced = SyncPlayerDataModel;

// The provider of the bonus levels comes from outside and is shared; the others are made here,
// over the same storage.
PlayerData::PlayerData(std::shared_ptr<AdditionalLevelsProvider> additionalLevelsProvider, SaveDataStorage& storage)
    : _levelsData(std::make_shared<LevelsDataProvider>(storage)),
      _additionalLevels(std::move(additionalLevelsProvider)),
      _boostersData(std::make_shared<BoostersDataProvider>(storage)),
      _playerDataController(std::make_shared<PlayerDataController>(storage)),
      _syncPlayerDataController(std::make_shared<SyncPlayerDataController>(storage)) {}

PlayerData::~PlayerData() = default;

void PlayerData::Init(platform::IJexoZendesk& helpDesk, platform::IConfigController& config) {
    _boostersData->AddDefaultBoostersIfNeeded(config);
    // So that from the next start on, a missing file is known to be lost.
    _additionalLevels->SaveIfMissing();
    _levelsData->SaveIfMissing();
    _syncPlayerDataController->SaveIfMissing();
    helpDesk.UpdateMessagesCount.Add(this, &PlayerData::OnUnreadMessagesCount);
    // Messages may have been waiting before the subscription above, so the count is read once too.
    // Subscribing first means that a change between the two lines isn't missed.
    UpdateNeedShowMyTickets(helpDesk.MessagesCount());
}

// The help desk tells it on whatever thread it runs.
void PlayerData::OnUnreadMessagesCount(int count) {
    // Off the main thread the count is posted there, so that the flag is changed and the event
    // raised on that thread only. The weak pointer keeps the task from holding this object: if it
    // has gone by then, nothing happens.
    if (App().GetMainThread().IsCurrent()) return UpdateNeedShowMyTickets(count);
    App().GetMainThread().Post([weak = weak_from_this(), count] {
        if (auto self = std::static_pointer_cast<PlayerData>(weak.lock())) self->UpdateNeedShowMyTickets(count);
    });
}

void PlayerData::UpdateNeedShowMyTickets(int unreadMessages) {
    // The flag only rises here: of the counts 0, 2 and 0, the 2 raises it and the last 0 leaves
    // it. So later messages don't raise the event again.
    if (unreadMessages <= 0 || IsNeedShowMyTickets()) return;
    _playerDataController->Set(&Local::IsNeedShowMyTickets, true);
    OnIsNeedShowMyTicketsChanged();
}

int PlayerData::CompletedLevelsCount() {
    return _syncPlayerDataController->Model().CompletedLevelsCount;
}

void PlayerData::SetCompletedLevelsCount(int count) {
    _syncPlayerDataController->Set(&Synced::CompletedLevelsCount, count);
}

int PlayerData::TotalCompletedLevelsCount() {
    return _syncPlayerDataController->Model().TotalCompletedLevelsCount;
}

// The other synchronised records carry a copy, by which theirs and the cloud's are compared.
void PlayerData::SetTotalCompletedLevelsCount(int count) {
    // All four copies are set before listeners hear of it; one left behind would give a wrong
    // comparison with the cloud's.
    _syncPlayerDataController->Set(&Synced::TotalCompletedLevelsCount, count);
    _additionalLevels->SetTotalCompletedLevelsCount(count);
    _levelsData->SetTotalCompletedLevelsCount(count);
    _boostersData->SetTotalCompletedLevelsCount(count);
    TotalCompletedLevelsCountChanged();
}

int PlayerData::InProgressLevelsCount() {
    return _levelsData->GetAllLevelsInProgressCount();
}

// With a total of 10 and 7 regular levels, a count of 1 gives 11 and 8 for a progression level,
// but 11 and 7 for another.
void PlayerData::CompleteLevel(bool isProgressionLevel, bool isCompletedJustNow, int count) {
    if (!isCompletedJustNow) return;
    SetTotalCompletedLevelsCount(TotalCompletedLevelsCount() + count);
    if (!isProgressionLevel) return;
    SetCompletedLevelsCount(CompletedLevelsCount() + count);
    const int inThesePlaces = _additionalLevels->CompletedLevelsCount();
    // Adding to Unknown would make it look like a real count.
    if (inThesePlaces != AdditionalLevelsDataContainer::Unknown) {
        _additionalLevels->SetCompletedLevelsCount(inThesePlaces + count);
    }
}

// The levels and the regular counts are reset first, so listeners of the total, called inside its
// setter, already find them at 0. The last index is reset only after that event.
void PlayerData::ResetCompletedLevelsCountAndLevelsData() {
    _levelsData->ClearAllData();
    SetCompletedLevelsCount(0);
    _additionalLevels->SetCompletedLevelsCount(0);
    SetTotalCompletedLevelsCount(0);
    SetLastNotCompleteLevelIndex(0);
}

int PlayerData::LastPlayedLevelIndex() {
    return _playerDataController->Model().LastPlayedLevelIndex;
}

void PlayerData::SetLastNotCompleteLevelIndex(int indexInScroll) {
    _playerDataController->Set(&Local::LastPlayedLevelIndex, indexInScroll);
}

bool PlayerData::IsEventDeadEndWasSent() {
    return _playerDataController->Model().IsEventDeadEndWasSent;
}

void PlayerData::SetIsEventDeadEndWasSent(bool wasSent) {
    _playerDataController->Set(&Local::IsEventDeadEndWasSent, wasSent);
}

bool PlayerData::IsSoundDisabled() {
    return _syncPlayerDataController->Model().IsSoundDisabled;
}

void PlayerData::SetIsSoundDisabled(bool isDisabled) {
    _syncPlayerDataController->Set(&Synced::IsSoundDisabled, isDisabled);
}

bool PlayerData::IsVibrationEnabled() {
    return _syncPlayerDataController->Model().IsVibrationEnabled;
}

void PlayerData::SetIsVibrationEnabled(bool isEnabled) {
    _syncPlayerDataController->Set(&Synced::IsVibrationEnabled, isEnabled);
}

bool PlayerData::IsPieceOnReleaseEnabled() {
    // A setting never chosen reads as off; IsPieceOnReleaseValueUndefined tells the two apart.
    return _syncPlayerDataController->Model().IsPieceOnReleaseEnabled == FeatureStatus::Enabled;
}

void PlayerData::SetIsPieceOnReleaseEnabled(bool isEnabled) {
    _syncPlayerDataController->Set(&Synced::IsPieceOnReleaseEnabled,
                                   isEnabled ? FeatureStatus::Enabled : FeatureStatus::Disabled);
    PlaceOnReleaseStatusChanged();
}

bool PlayerData::IsPieceOnReleaseValueUndefined() {
    return _syncPlayerDataController->Model().IsPieceOnReleaseEnabled == FeatureStatus::Undefined;
}

bool PlayerData::IsSyncProgressEnabled() {
    return _playerDataController->Model().SyncProgressEnabled;
}

void PlayerData::SetIsSyncProgressEnabled(bool isEnabled) {
    _playerDataController->Set(&Local::SyncProgressEnabled, isEnabled);
}

bool PlayerData::IsNeedShowMyTickets() {
    return _playerDataController->Model().IsNeedShowMyTickets;
}

int PlayerData::LevelsAttempts() {
    return _syncPlayerDataController->Model().LevelsAttempts;
}

void PlayerData::SetLevelsAttempts(int attempts) {
    _syncPlayerDataController->Set(&Synced::LevelsAttempts, attempts);
}

void PlayerData::AddBooster(BoosterType boosterType, int value, const std::string& reason) {
    _boostersData->AddBoosterCount(boosterType, value, reason);
}

void PlayerData::RemoveBooster(BoosterType boosterType, int value) {
    _boostersData->RemoveBooster(boosterType, value);
}

int PlayerData::GetBoosterCount(BoosterType boosterType) {
    return _boostersData->GetBoosterCount(boosterType);
}

void PlayerData::SetBoosterValue(BoosterType boosterType, int value) {
    _boostersData->SetBoosterValue(boosterType, value);
}

void PlayerData::IncreaseBoosterUsageCounter(int levelId, BoosterType boosterType) {
    _boostersData->IncreaseBoosterUsageCounter(levelId, boosterType);
}

void PlayerData::RemoveBoosterUsageCounterData(int levelId) {
    _boostersData->RemoveBoosterUsageCounterData(levelId);
}

std::map<BoosterType, int> PlayerData::GetBoostersUsage(int levelId) {
    return _boostersData->GetBoostersUsage(levelId);
}

// Adds without looking at the remembered number, so a caller that may get the same number again
// has to check RestoredHintsCountCache first.
void PlayerData::RestoreHints(int restoredHintsCount) {
    // They are noted in another file. After a kill in between, the next start would give them again.
    ProjectContext::GetInstance<storage::LocalStorage>()->SaveTogether([&] {
        _syncPlayerDataController->Set(&Synced::RestoredHintsCountCache, restoredHintsCount);
        _boostersData->AddBoosterCount(BoosterType::Hint, restoredHintsCount, "server_restore");
    });
}

int PlayerData::RestoredHintsCountCache() {
    return _syncPlayerDataController->Model().RestoredHintsCountCache;
}

storage::Bytes PlayerData::GetSyncPlayerDataBytes() {
    return _syncPlayerDataController->GetBytes();
}

void PlayerData::UpdateSyncPlayerDataContainer(std::shared_ptr<SyncPlayerDataContainer> received) {
    // Model() dereferences the model without a check, so a record lacking it must not get in; the
    // own values then stay as they are.
    if (!received || !received->SyncPlayerData) {
        app::EDebugUtils::LogToLocalAndAnalytics("sync", "SyncPlayerDataContainer", "A received record has no model",
                                                 app::GameHandledReason::invalid_value);
        return;
    }
    _syncPlayerDataController->OverrideData(std::move(received));
    PlaceOnReleaseStatusChanged();
    // The record may carry hints of its own. They fill the booster up to that number rather than
    // adding to it: with 3 here and 5 received, 2 are added.
    int hints = _syncPlayerDataController->Model().HintsCount;
    int boosters = GetBoosterCount(BoosterType::Hint);
    if (boosters < hints) {
        _boostersData->AddBoosterCount(BoosterType::Hint, hints - boosters, "sync");
        // They are boosters now, so this record no longer counts them.
        _syncPlayerDataController->Set(&Synced::HintsCount, 0);
    }
    // Raised even if the count came out the same, since the old one isn't kept for comparison.
    TotalCompletedLevelsCountChanged();
}

}  // namespace vellicor::savedata
