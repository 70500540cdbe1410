/*
 * Packs the providers' data for upload: each non-empty set becomes a profile, which is serialized,
 * compressed and hashed. A provider whose data cannot be packed is left out, and the others still
 * go. Each run also replaces the stored fingerprint and date of the last pack, so asking for the
 * data is not a mere read.
 */
#include "savedata/sync/SyncRemoteDataBuilder.h"

#include "core/data/GZipUtils.h"
#include "engine/Application.h"
#include "engine/DateTime.h"
#include "engine/Log.h"
#include "savedata/sync/SyncAnalytics.h"
#include "savedata/sync/SyncDataManager.h"

namespace vellicor::savedata {

std::vector<SyncToRemoteRequest> SyncRemoteDataBuilder::PrepareSyncData() {
    const int64_t fileTime = (DateTime::UtcNow() - DateTime(1601, 1, 1)).Ticks;
    std::vector<SyncToRemoteRequest> requests;
    storage::Bytes allData;
    for (const RemoteProfileData& profile : CollectRemoteProfilesData(fileTime)) {
        std::optional<SyncToRemoteRequest> request = TryPackData(profile);
        if (!request) continue;
        requests.push_back(std::move(*request));
        const storage::Bytes data = profile.GetDataBytes();
        allData.insert(allData.end(), data.begin(), data.end());
    }
    // This hash covers only the raw bytes of the packed providers, in their order, so unchanged
    // data gives the same value. The hash of a request also covers the date inside the record, and
    // so changes with it.
    _manager.GetLocalData().SetLocalProfileData({GetHashMD5(allData), fileTime});
    return requests;
}

// All profiles get the same date, which keeps them together as one pack when SyncWaitData sorts
// received copies.
std::vector<RemoteProfileData> SyncRemoteDataBuilder::CollectRemoteProfilesData(int64_t syncDate) {
    std::vector<RemoteProfileData> profiles;
    for (const std::string& key : _manager.DataKeys()) {
        ISyncDataProvider& provider = *_manager.TryGetProvider(key);
        storage::Bytes data;
        Contain([&] { data = provider.GetData(); });
        if (data.empty()) continue;  // an empty record would replace a good one
        profiles.push_back({.Key = key,
                            .DataVersion = provider.DataVersion(),
                            .AppVersion = App().Options().Version,
                            .SyncDate = syncDate});
        profiles.back().SetDataBytes(data);
    }
    return profiles;
}

std::optional<SyncToRemoteRequest> SyncRemoteDataBuilder::TryPackData(const RemoteProfileData& profile) {
    storage::Bytes container;
    if (std::string error; !BinaryModelsSerializer().TrySerialize(profile, container, &error)) {
        SyncAnalytics::LogSerializeException("remoteProfileData", profile.Key, error);
        return std::nullopt;
    }
    std::optional<storage::Bytes> packed = GZipUtils::Compress(container);
    if (!packed) return std::nullopt;
    return SyncToRemoteRequest{*packed, GetHashMD5(*packed), profile.Key};
}

}  // namespace vellicor::savedata
