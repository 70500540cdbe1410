/*
 * Keeps the bookkeeping in memory and rewrites its whole file on each change, while the waiting
 * copies are read from and written to their own compressed file on demand. The two files depend on
 * each other: a stored hash marks a remote record as known, so its copy must not vanish unnoticed
 * before it is merged. The constructor therefore loads the bookkeeping first and then checks the
 * waiting copies against it.
 */
#include "savedata/sync/SyncDataManagerLocalData.h"

#include <fcntl.h>
#include <unistd.h>

#include <filesystem>
#include <system_error>

#include "core/data/GZipUtils.h"
#include "engine/Log.h"
#include "savedata/sync/ISyncPermission.h"
#include "savedata/sync/SyncAnalytics.h"
#include "storage/local/Disk.h"

namespace vellicor::savedata {

namespace {

constexpr const char* LocalDataFile = "LocalData";
constexpr const char* WaitDataFile = "WaitData";
constexpr const char* HashKeyPrefix = "LastSyncDataCloudHash.";
constexpr const char* OldModuleVersionKey = "Sync.Module.Version";

void FlushToDisk(const std::string& path) {
    // Also used for a directory, which cannot be opened for writing; fsync works on a read-only
    // descriptor.
    const storage::File file = storage::File::Open(path, O_RDONLY);
    if (fsync(file.Descriptor()) != 0) throw std::system_error(errno, std::generic_category(), path);
}

// Returns once the file would survive a loss of power. That takes milliseconds, so it is for rare writes only.
bool SaveDurably(FileBinaryDataProvider& files, const std::string& name, const storage::Bytes& bytes) {
    const std::string next = name + ".next";
    if (!files.SaveData(next, bytes)) return false;
    try {
        const std::filesystem::path path = files.GetSaveKey(name);
        // The content must reach the disk before the rename does. Otherwise a loss of power could
        // leave the final name on an incomplete file, with the previous one gone.
        FlushToDisk(files.GetSaveKey(next));
        std::filesystem::rename(files.GetSaveKey(next), path);
        // The rename is a change to the directory, so it is durable only once the directory is
        // flushed too.
        FlushToDisk(path.parent_path());
        return true;
    } catch (const std::system_error&) {
        files.RemoveData(next);
        return false;
    }
}

}  // namespace

SyncDataManagerLocalData::SyncDataManagerLocalData(IDataProvider& preferences) {
    storage::Bytes bytes;
    _files.GetData(LocalDataFile, bytes);
    // Without stored bytes, the old key tells an update from a first start. A file that has bytes
    // but cannot be read is not migrated; the defaults stay.
    if (bytes.empty()) {
        _isNeedToMigrateLocalData = preferences.HasKey(OldModuleVersionKey);
    } else if (std::shared_ptr<LocalData> stored; BinaryModelsSerializer().TryDeserialize(bytes, stored)) {
        _data = std::move(*stored);
    }
    // If a migration is pending, the hashes are still empty and this returns at once, so it cannot
    // write the file too early.
    RecoverFromDamagedWaitData();
    if (_data.Version == SyncModuleVersion) return;
    _data.Version = SyncModuleVersion;
    // The migration writes the file. If it were written now and the game ended before the migration, the player's old
    // refusal would be lost.
    if (!_isNeedToMigrateLocalData) SaveLocalData();
}

// The hashes of the lost copies would mark the cloud's records as merged, and the next upload would replace them.
void SyncDataManagerLocalData::RecoverFromDamagedWaitData() {
    storage::Bytes packed;
    if (_data.LastSyncDataHashes.empty() || !_files.GetData(WaitDataFile, packed)) return;
    // A damaged file reads as one without items, so a file that exists but yields none is taken as
    // damaged.
    if (!GetSyncWaitData().Items.empty()) return;
    LogWarning("The copies from the cloud are unreadable, and will be fetched again");
    _data.LastSyncDataHashes.clear();
    // The cleared hashes have to be saved first. If the file were removed and the save failed, the
    // next start would find no file, skip the recovery and keep the old hashes.
    if (SaveLocalData()) ClearWaitData();
}

// Only a refusal must survive a loss of power. Without the rest, the cloud's records are merely merged once more.
bool SyncDataManagerLocalData::SaveLocalData() {
    storage::Bytes bytes;
    if (!BinaryModelsSerializer().TrySerialize(_data, bytes)) return false;
    const auto permission = static_cast<SyncCloudPermissionState>(_data.SyncCloudPermissionStateByte);
    // The file is written as a whole, so while the state is Declined each save is durable, even
    // one that changes only a hash.
    const bool isRefused = permission == SyncCloudPermissionState::Declined;
    return isRefused ? SaveDurably(_files, LocalDataFile, bytes) : _files.SaveData(LocalDataFile, bytes);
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

void SyncDataManagerLocalData::SetLastSyncDataHashes(const std::map<std::string, std::string>& hashes) {
    // Keys that are not in the argument keep their hashes, and one save covers all the changes.
    for (const auto& [dataKey, hash] : hashes) _data.LastSyncDataHashes[HashKeyPrefix + dataKey] = hash;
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
    // Durable, since the constructor can notice an unreadable file but not a lost one.
    return packed && SaveDurably(_files, WaitDataFile, *packed);
}

void SyncDataManagerLocalData::ClearWaitData() {
    _files.RemoveData(WaitDataFile);
}

void SyncDataManagerLocalData::ForgetRemoteRecords() {
    ClearWaitData();
    _data.LastSyncDataHashes.clear();
    // This also saves the hashes cleared above, as one file holds both.
    SetLocalProfileData({});
}

}  // namespace vellicor::savedata
