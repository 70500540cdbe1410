#include "savedata/sync/SyncDataManagerLocalData.h"

#include "core/data/GZipUtils.h"
#include "savedata/sync/SyncAnalytics.h"

namespace vellicor::savedata {

namespace {
constexpr const char* LocalDataFile = "LocalData";
constexpr const char* WaitDataFile = "WaitData";
constexpr const char* HashKeyPrefix = "LastSyncDataCloudHash.";
constexpr const char* OldModuleVersionKey = "Sync.Module.Version";
}  // namespace

SyncDataManagerLocalData::SyncDataManagerLocalData(IDataProvider& preferences) {
    storage::Bytes bytes;
    _files.GetData(LocalDataFile, bytes);
    if (bytes.empty()) {
        _isNeedToMigrateLocalData = preferences.HasKey(OldModuleVersionKey);
    } else if (std::shared_ptr<LocalData> stored; BinaryModelsSerializer().TryDeserialize(bytes, stored)) {
        _data = std::move(*stored);
    }
    if (_data.Version == SyncModuleVersion) return;
    _data.Version = SyncModuleVersion;
    // The migration writes the file. If it were written now and the game ended before the migration, the player's old
    // refusal would be lost.
    if (!_isNeedToMigrateLocalData) SaveLocalData();
}

void SyncDataManagerLocalData::SaveLocalData() {
    storage::Bytes bytes;
    if (BinaryModelsSerializer().TrySerialize(_data, bytes)) _files.SaveData(LocalDataFile, bytes);
}

void SyncDataManagerLocalData::SetSyncCloudPermissionStateByte(uint8_t state) {
    _data.SyncCloudPermissionStateByte = state;
    SaveLocalData();
}

void SyncDataManagerLocalData::SetLocalProfileData(LocalProfileData profile) {
    _data.LocalProfileData = std::move(profile);
    SaveLocalData();
}

std::string SyncDataManagerLocalData::GetLastSyncDataHash(const std::string& dataKey) const {
    auto found = _data.LastSyncDataHashes.find(HashKeyPrefix + dataKey);
    return found == _data.LastSyncDataHashes.end() ? "" : found->second;
}

void SyncDataManagerLocalData::SetLastSyncDataHash(const std::string& dataKey, const std::string& hash) {
    _data.LastSyncDataHashes[HashKeyPrefix + dataKey] = hash;
    SaveLocalData();
}

SyncWaitData SyncDataManagerLocalData::GetSyncWaitData() {
    storage::Bytes packed;
    if (!_files.GetData(WaitDataFile, packed)) return {};
    std::optional<storage::Bytes> bytes = GZipUtils::DecompressFile(packed);
    std::shared_ptr<SyncWaitData> stored;
    if (!bytes || !BinaryModelsSerializer().TryDeserialize(*bytes, stored)) return {};
    return std::move(*stored);
}

bool SyncDataManagerLocalData::SetSyncWaitData(const SyncWaitData& waitData) {
    storage::Bytes bytes;
    if (std::string error; !BinaryModelsSerializer().TrySerialize(waitData, bytes, &error)) {
        SyncAnalytics::LogSerializeException("SyncWaitData", "", error);
        return false;
    }
    std::optional<storage::Bytes> packed = GZipUtils::Compress(bytes);
    return packed && _files.SaveData(WaitDataFile, *packed);
}

void SyncDataManagerLocalData::ClearWaitData() {
    _files.RemoveData(WaitDataFile);
}

void SyncDataManagerLocalData::ForgetRemoteRecords() {
    ClearWaitData();
    _data.LastSyncDataHashes.clear();
    SetLocalProfileData({});
}

}  // namespace vellicor::savedata
