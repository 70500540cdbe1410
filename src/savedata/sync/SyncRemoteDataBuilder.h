#pragma once

#include <optional>

#include "savedata/sync/SyncDestinationBase.h"
#include "savedata/sync/SyncRecords.h"

namespace vellicor::savedata {

// Packs the data of every provider for upload, and records the fingerprint and date of that pack.
class SyncRemoteDataBuilder {
public:
    explicit SyncRemoteDataBuilder(SyncDataManager& manager) : _manager(manager) {}

    std::vector<SyncToRemoteRequest> PrepareSyncData();

private:
    std::vector<RemoteProfileData> CollectRemoteProfilesData(int64_t syncDate);
    static std::optional<SyncToRemoteRequest> TryPackData(const RemoteProfileData& profile);

    SyncDataManager& _manager;
};

}  // namespace vellicor::savedata
