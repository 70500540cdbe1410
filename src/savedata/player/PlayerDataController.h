/*
 * Wraps two stored records, the device's own and the one that travels with the player, so that a
 * field is set and saved in one call. Set takes a pointer to a member of the model, changes that
 * member in memory and saves the record; a change made directly through Model() needs a Save of
 * its own.
 */
#pragma once

#include "savedata/records/PlayerDataContainer.h"
#include "savedata/records/SyncPlayerDataContainer.h"

namespace vellicor::savedata {

// The player's values of this device. Set writes at once:
//     controller.Set(&PlayerDataModel::PlayerDataVersion, 3);
class PlayerDataController : public StoredDataController<PlayerDataContainer, PlayerDataWrapper> {
public:
    explicit PlayerDataController(SaveDataStorage& storage) : StoredDataController(storage) {}

    PlayerDataModel& Model() { return Data().PlayerData; }
    using StoredDataController::Save;

    // type_identity_t keeps value out of the deduction, so T comes from the field alone and a
    // literal such as 3 converts to it.
    template <class T>
    void Set(T PlayerDataModel::* field, std::type_identity_t<T> value) {
        Model().*field = value;
        Save();
    }
};

// The same for the values that travel with the player.
class SyncPlayerDataController : public StoredDataController<SyncPlayerDataContainer, SyncPlayerDataWrapper> {
public:
    explicit SyncPlayerDataController(SaveDataStorage& storage) : StoredDataController(storage) {}

    SyncPlayerDataModel& Model() { return *Data().SyncPlayerData; }
    using StoredDataController::Save;

    template <class T>
    void Set(T SyncPlayerDataModel::* field, std::type_identity_t<T> value) {
        Model().*field = value;
        Save();
    }

    void SaveIfMissing() { _wrapper->WriteIfMissing(); }
    storage::Bytes GetBytes() { return _wrapper->GetBytes(); }
    void OverrideData(std::shared_ptr<SyncPlayerDataContainer> data) {  // which must have its model
        _wrapper->SetNewData(std::move(data));
        Save();
    }
};

}  // namespace vellicor::savedata
