#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "storage/serializer/SerializationFacade.h"

// The records that the sync module sends, receives and stores. Their dates are file times: ticks since 1601, in UTC.
namespace vellicor::savedata {

enum class SyncDataSource : uint8_t { Cloud = 1, Server = 2, LocalFile = 3 };

// One provider's data, as it travels to and from a destination.
struct RemoteProfileData {
    std::string Key;
    storage::Bytes Data;
    int16_t DataVersion = 0;
    std::string AppVersion;
    int64_t SyncDate = 0;
    std::vector<storage::Bytes> DataChunks;

    // An array of a record holds at most 65535 bytes, so longer data continues in the chunks.
    void SetDataBytes(storage::ByteView bytes);
    storage::Bytes GetDataBytes() const;

    static void Describe(auto& fields) {
        fields.template Class<RemoteProfileData>(ClassId(2), ContainerId(2));
        fields("Key", &RemoteProfileData::Key, At(1));
        fields("Data", &RemoteProfileData::Data, At(2), Array);
        fields("DataVersion", &RemoteProfileData::DataVersion, At(3));
        fields("AppVersion", &RemoteProfileData::AppVersion, At(4));
        fields("SyncDate", &RemoteProfileData::SyncDate, At(5));
        fields("DataChunks", &RemoteProfileData::DataChunks, At(6), Array);
    }
};

// A received profile that waits for the next sync point.
struct SyncWaitItem {
    SyncDataSource Source = SyncDataSource::Cloud;
    std::string Hash;  // of the record as the destination received it
    RemoteProfileData ProfileData;

    static void Describe(auto& fields) {
        fields.template Class<SyncWaitItem>(ClassId(5));
        fields("SourceByte", &SyncWaitItem::Source, At(1));
        fields("Hash", &SyncWaitItem::Hash, At(2));
        fields("ProfileData", &SyncWaitItem::ProfileData, At(3));
    }
};

struct SyncWaitData {
    std::vector<SyncWaitItem> Items;

    SyncWaitItem* TryGet(SyncDataSource source, const std::string& profileKey);  // returns null if there is none
    // Puts the oldest first. The profiles of one pack share a date; they follow the order of these keys.
    void Sort(const std::vector<std::string>& keyOrder);

    static void Describe(auto& fields) {
        fields.template Class<SyncWaitData>(ClassId(1), ContainerId(1));
        fields("Items", &SyncWaitData::Items, At(1));
    }
};

// The fingerprint and date of what was packed last.
struct LocalProfileData {
    std::string Hash;
    int64_t SyncDate = 0;

    static void Describe(auto& fields) {
        fields.template Class<LocalProfileData>(ClassId(4));
        fields("Hash", &LocalProfileData::Hash, At(1));
        fields("SyncDate", &LocalProfileData::SyncDate, At(2));
    }
};

// The module's bookkeeping.
struct LocalData {
    std::map<std::string, std::string> LastSyncDataHashes;  // of the remote records that were uploaded or seen last
    uint8_t SyncCloudPermissionStateByte = 0;
    std::string Version;
    savedata::LocalProfileData LocalProfileData;

    static void Describe(auto& fields) {
        fields.template Class<LocalData>(ClassId(3), ContainerId(3));
        fields("LastSyncDataHashes", &LocalData::LastSyncDataHashes, At(1));
        fields("SyncCloudPermissionStateByte", &LocalData::SyncCloudPermissionStateByte, At(2));
        fields("Version", &LocalData::Version, At(3));
        fields("LocalProfileData", &LocalData::LocalProfileData, At(4));
    }
};

const storage::SerializationFacade& BinaryModelsSerializer();

std::string GetHashMD5(storage::ByteView bytes);  // returns 32 lower-case hexadecimal digits

}  // namespace vellicor::savedata
