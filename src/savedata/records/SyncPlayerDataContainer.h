/*
 * Holds the progress and settings that are synchronised, and makes sure that a model exists after
 * creation and after reading. The model sits behind a shared pointer, so copies of the container
 * share it and a change through one shows in the others. New data and a record read without a
 * model both go through FillNewData and so get the same starting values.
 */
#pragma once

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// Undefined keeps a setting that was never decided apart from one that was switched off, which a
// bool could not do. The numbers are explicit because the value is part of the saved model.
enum class FeatureStatus : uint8_t { Undefined = 0, Disabled = 1, Enabled = 2 };

// What travels with the player from device to device.
struct SyncPlayerDataModel {
    int HintsCount = 0;  // of older saves, until they become boosters
    int CompletedLevelsCount = 0;
    int TotalCompletedLevelsCount = 0;  // of every kind; the cloud's copies are compared by it
    int CoinsCount = 0;                 // of older saves
    bool IsSoundDisabled = false;
    // False here, but FillNewData turns it on for a new player. Note the opposite sense of
    // IsSoundDisabled, where false means that sound is on.
    bool IsVibrationEnabled = false;
    int LevelsAttempts = 0;
    int RestoredHintsCountCache = 0;
    FeatureStatus IsPieceOnReleaseEnabled = FeatureStatus::Undefined;

    static void Describe(auto& fields) {
        fields.template Class<SyncPlayerDataModel>(ClassId(6));
        fields("HintsCount", &SyncPlayerDataModel::HintsCount, At(1));
        fields("CompletedLevelsCount", &SyncPlayerDataModel::CompletedLevelsCount, At(2));
        fields("TotalCompletedLevelsCount", &SyncPlayerDataModel::TotalCompletedLevelsCount, At(3));
        fields("CoinsCount", &SyncPlayerDataModel::CoinsCount, At(4));
        fields("IsSoundDisabled", &SyncPlayerDataModel::IsSoundDisabled, At(5));
        fields("IsVibrationEnabled", &SyncPlayerDataModel::IsVibrationEnabled, At(6));
        fields("LevelsAttempts", &SyncPlayerDataModel::LevelsAttempts, At(7));
        fields("RestoredHintsCountCache", &SyncPlayerDataModel::RestoredHintsCountCache, At(8));
        fields("IsPieceOnReleaseEnabled", &SyncPlayerDataModel::IsPieceOnReleaseEnabled, At(9));
    }
};

struct SyncPlayerDataContainer {
    std::shared_ptr<SyncPlayerDataModel> SyncPlayerData;  // none only in what others have written

    static void Describe(auto& fields) {
        fields.template Class<SyncPlayerDataContainer>(ClassId(5), ContainerId(3));
        fields("SyncPlayerData", &SyncPlayerDataContainer::SyncPlayerData, At(1));
    }
};

class SyncPlayerDataWrapper final : public SaveFile<SyncPlayerDataWrapper, SyncPlayerDataContainer> {
public:
    static constexpr const char* FileName = "player_data";

protected:
    void FillNewData(SyncPlayerDataContainer& data) override {
        // The model must be created before the next line writes to it. Whoever still holds a
        // former model keeps that one and does not see the new values.
        data.SyncPlayerData = std::make_shared<SyncPlayerDataModel>();
        data.SyncPlayerData->IsVibrationEnabled = true;
    }
    void ValidateDataAfterRead(SyncPlayerDataContainer& data) override {
        // Only a missing model is replaced. One that was read stays as it is, even with vibration
        // off, since that may be the player's choice.
        if (!data.SyncPlayerData) FillNewData(data);
    }
};

}  // namespace vellicor::savedata
