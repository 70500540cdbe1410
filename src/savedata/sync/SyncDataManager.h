#pragma once

#include "savedata/sync/ISyncDataProvider.h"
#include "savedata/sync/SyncDataManagerLocalData.h"
#include "savedata/sync/SyncDestinationBase.h"
#include "savedata/sync/SyncRemoteDataBuilder.h"
#include "savedata/sync/SyncRemoteDataHandler.h"

namespace vellicor::platform {
class IConfigController;
}

namespace vellicor::savedata {

// Keeps the providers' data in step with the destinations' copies. A received copy is never applied when it arrives,
// but at the next remote-to-local SyncDataPoint. Local data goes out at the local-to-remote point, and after a merge.
//
//     ProjectContext::GetInstance<SyncDataManager>()->AddSyncDataProvider(std::make_shared<PostcardSync>(…));
class SyncDataManager : public Object {
public:
    using Destinations = std::vector<std::shared_ptr<ISyncDestinationManager>>;

    SyncDataManager(Ref<platform::IJexoAppController> appController, Destinations destinations,
                    std::shared_ptr<SyncDataManagerLocalData> localData, Ref<platform::IConfigController> config,
                    std::shared_ptr<ISyncCustomProfileDeserializer> customDeserializer = nullptr);

    // Throws if the key is taken. The copies of one pack are applied in the order in which their providers were added.
    void AddSyncDataProvider(std::shared_ptr<ISyncDataProvider> provider);
    std::vector<std::string> DataKeys() const;
    ISyncDataProvider* TryGetProvider(const std::string& dataKey) const;

    void Initialize();
    void DoFinalize();
    bool IsEnabled() const { return _isEnabled; }  // by the configuration

    bool CanSync();
    void RequestSync();
    std::vector<SyncToRemoteRequest> RequestDataForManualSync() { return _builder.PrepareSyncData(); }

    // Destinations hand in what they receive; SyncRemoteDataHandler explains the result.
    bool UseBytes(const std::vector<ReceivedRecord>& records, SyncDataSource source) {
        return _handler.UseBytes(records, source);
    }
    bool UseBytesObsolete(storage::ByteView bytes, SyncDataSource source) {
        return _handler.UseBytesObsolete(bytes, source);
    }

    SyncDataManagerLocalData& GetLocalData() { return *_localData; }

    Event<> OnInitialized, OnDataReceived, OnDataApplied;

private:
    void HandleDataReceived() { OnDataReceived(); }
    void HandleDataApplied();

    Destinations _destinations;
    std::shared_ptr<SyncDataManagerLocalData> _localData;
    Ref<platform::IConfigController> _config;
    std::vector<std::shared_ptr<ISyncDataProvider>> _providers;
    SyncRemoteDataHandler _handler;
    SyncRemoteDataBuilder _builder{*this};
    bool _isEnabled = false;
};

}  // namespace vellicor::savedata
