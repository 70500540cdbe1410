/*
 * Declares the sync models that carry the player's progress as bytes and put received bytes back
 * into the save data. The shared template owns the decoding: on apply it reads Data into a fresh
 * record of its Container type and hands that record to the derived class. Each derived class
 * supplies the two ends, filling the model in CollectInternal and taking the decoded record in
 * ApplyRecord. The models hold a reference to PlayerData, not a copy of the progress.
 */
#pragma once

#include "liveops/adapters/sync/SyncModels.h"
#include "savedata/records/AdditionalLevelsDataContainer.h"
#include "savedata/records/BoostersDataContainer.h"
#include "savedata/records/LevelsDataContainer.h"
#include "savedata/records/SyncPlayerDataContainer.h"

namespace vellicor::app {
class SoundManager;
}
namespace vellicor::platform {
class IConfigController;
}
namespace vellicor::savedata {
class PlayerData;
}

// The player's progress travels as four save records. They are not merged: the side that has completed more levels wins.
namespace vellicor::adapters {

template <class Container>
class SyncSaveRecordModel : public SyncModelBinaryBase {
public:
    SyncSaveRecordModel(const char* name, Ref<savedata::PlayerData> playerData)
        : SyncModelBinaryBase(name), _playerData(std::move(playerData)) {}

    // The result holds a std::shared_ptr<Container>, so a reader must cast to that pointer type
    // and not to Container itself. Bytes that can't be decoded give an empty std::any, where
    // ApplyInternal reports an error instead.
    std::any TryDeserializeDebug() const final {
        std::shared_ptr<Container> record;
        return savedata::LevelDataFacade().TryDeserialize(Data, record) ? std::any(record) : std::any();
    }

protected:
    virtual void ApplyRecord(std::shared_ptr<Container> received) = 0;

    Ref<savedata::PlayerData> _playerData;

private:
    // Final, so that no derived model can skip the decoding. A failure goes to ThrowSyncException
    // with the decoder's own text, ahead of ApplyRecord.
    void ApplyInternal() final {
        std::shared_ptr<Container> received;
        std::string error;
        if (!savedata::LevelDataFacade().TryDeserialize(Data, received, &error)) ThrowSyncException(error);
        ApplyRecord(std::move(received));
    }
};

class SyncLevelsModel : public SyncSaveRecordModel<savedata::LevelsDataContainer> {
public:
    explicit SyncLevelsModel(Ref<savedata::PlayerData> player) : SyncSaveRecordModel("SyncLevelsModel", player) {}

private:
    void CollectInternal() override;
    void ApplyRecord(std::shared_ptr<savedata::LevelsDataContainer> received) override;
};

class SyncAdditionalLevelsModel : public SyncSaveRecordModel<savedata::AdditionalLevelsDataContainer> {
public:
    explicit SyncAdditionalLevelsModel(Ref<savedata::PlayerData> player)
        : SyncSaveRecordModel("SyncAdditionalLevelsModel", player) {}

private:
    void CollectInternal() override;
    void ApplyRecord(std::shared_ptr<savedata::AdditionalLevelsDataContainer> received) override;
    void KnowCompletedLevels();
};

class SyncBoostersModel : public SyncSaveRecordModel<savedata::BoostersDataContainer> {
public:
    explicit SyncBoostersModel(Ref<savedata::PlayerData> player) : SyncSaveRecordModel("SyncBoostersModel", player) {}

private:
    void CollectInternal() override;
    void ApplyRecord(std::shared_ptr<savedata::BoostersDataContainer> received) override;
};

// Bundles the services into one value because SyncProviderBinaryBaseGeneric builds its model from
// a single constructor argument.
struct SyncPlayerDataModelInit {
    Ref<savedata::PlayerData> PlayerData;
    Ref<app::SoundManager> SoundManager;
    Ref<platform::IConfigController> JexoConfig;
};

class SyncPlayerDataModel : public SyncSaveRecordModel<savedata::SyncPlayerDataContainer> {
public:
    explicit SyncPlayerDataModel(const SyncPlayerDataModelInit& init)
        : SyncSaveRecordModel("SyncPlayerDataModel", init.PlayerData), _initData(init) {}

private:
    void CollectInternal() override;
    void ApplyRecord(std::shared_ptr<savedata::SyncPlayerDataContainer> received) override;

    SyncPlayerDataModelInit _initData;
};

}  // namespace vellicor::adapters
