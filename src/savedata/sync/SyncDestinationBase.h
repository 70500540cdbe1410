#pragma once

#include <string>
#include <vector>

#include "engine/Object.h"
#include "storage/Bytes.h"

namespace vellicor::savedata {

class SyncDataManager;

// One provider's packed data, ready for upload.
struct SyncToRemoteRequest {
    storage::Bytes Bytes;
    std::string Hash;  // of the bytes
    std::string DataKey;
};

// A remote store, as the manager sees it.
class ISyncDestinationManager : public Object {
public:
    virtual void Initialize(SyncDataManager& manager) = 0;
    virtual void DoFinalize() = 0;
    virtual void SyncToRemote(const std::vector<SyncToRemoteRequest>& requests) = 0;
    virtual bool IsSyncAllowed() = 0;
    virtual void OnSyncToRemoteDeclined() = 0;  // no destination allowed the sync that was asked for
};

// A destination that takes uploads only after it has fetched what is there.
class SyncDestinationBase : public ISyncDestinationManager {
public:
    void Initialize(SyncDataManager& manager) override;
    void DoFinalize() override {}
    bool IsSyncAllowed() override { return _isEnabled && _isDataFetched; }
    void OnSyncToRemoteDeclined() override {}
    virtual void SyncFromRemote() = 0;
    virtual void RemoveData() = 0;

    bool IsEnabled() const { return _isEnabled; }
    bool IsDataFetched() const { return _isDataFetched; }

protected:
    Ref<SyncDataManager> _manager;
    bool _isEnabled = false;
    bool _isDataFetched = false;
};

}  // namespace vellicor::savedata
