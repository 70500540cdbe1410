#pragma once

#include "engine/Object.h"

namespace vellicor::core {
class IContext;
class IDataProvider;
}  // namespace vellicor::core

namespace vellicor::savedata {
class SyncCloudSettings;
class SyncDataManager;
class SyncDataManagerLocalData;
class SyncDestinationManagerCloud;
}  // namespace vellicor::savedata

namespace vellicor::adapters {

// Puts the sync module together for this game: its bookkeeping, the cloud, and a provider for each record that travels.
class SyncDataWrapper : public Object {
public:
    SyncDataWrapper(IContext& services, const savedata::SyncCloudSettings& settings);
    void Init(IContext& services);

    const std::shared_ptr<savedata::SyncDataManager>& Manager() const { return _manager; }
    const std::shared_ptr<savedata::SyncDestinationManagerCloud>& Cloud() const { return _cloud; }

private:
    void AddProviders(IContext& services);

    Ref<IDataProvider> _preferences;
    std::shared_ptr<savedata::SyncDataManagerLocalData> _localData;
    std::shared_ptr<savedata::SyncDestinationManagerCloud> _cloud;
    std::shared_ptr<savedata::SyncDataManager> _manager;
};

}  // namespace vellicor::adapters
