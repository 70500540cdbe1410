#pragma once

#include "savedata/sync/SyncDestinationBase.h"
#include "savedata/sync/cloud/CloudHandler.h"
#include "savedata/sync/cloud/RetriesController.h"
#include "savedata/sync/cloud/SyncCloudPermissionControllers.h"

namespace vellicor::core {
class IDataProvider;
}

namespace vellicor::platform {
class IConfigController;
class IJexoAppController;
enum class JexoSessionState : int32_t;
}  // namespace vellicor::platform

namespace vellicor::savedata {

struct ReceivedRecord;
class SyncCloudSettings;

// Keeps one record for each data key in the player's saved games. It fetches them when it is ready, with each session
// and when the player grants permission. It uploads a record only while the cloud's copy is one that was merged here.
// Screens reach its permission and its alerts through ISyncPermission.
class SyncDestinationManagerCloud : public SyncDestinationBase {
public:
    static constexpr const char* RecordPrefix = "CloudProfileBinaryData.";
    static constexpr const char* LegacyRecord = "CloudProfileData";

    SyncDestinationManagerCloud(Ref<platform::IConfigController> config,
                                Ref<platform::IJexoAppController> appController, const SyncCloudSettings& settings,
                                std::shared_ptr<SyncDataManagerLocalData> localData,
                                std::shared_ptr<ICloudWrapper> cloud);
    void MigrateLocalData(IDataProvider& preferences);  // takes over the permission that an older version has stored
    void Initialize(SyncDataManager& manager) override;

    SyncCloudPermissionControllerBase& PermissionController() { return *_permissionController; }
    Event<SyncCloudAlertType> Alert;  // for CloudUtils::ShowAlert

    bool IsSyncAllowed() override;
    void OnSyncToRemoteDeclined() override;
    void SyncFromRemote() override;
    void SyncToRemote(const std::vector<SyncToRemoteRequest>& requests) override;
    void ManualSyncToRemote();
    void RemoveData() override;  // from the cloud

    // Call this after the player's data on this device was removed. It withdraws the permission for good. The cloud's
    // copies stay, and return if the player switches sync on again.
    void OnUserDataRemoved();
    // Call this when a record of this device was lost. The cloud's copy counts as new again, so it is merged before it
    // can be replaced.
    void OnRecordLost(const std::string& dataKey);

    bool IsFetchProcess() const { return _isFetchProcess; }
    bool IsSyncProcess() const { return _runningWrites > 0; }  // an upload or a deletion is running
    bool IsDisabledByUser() const { return _isDisabledByUser; }
    bool CanFetch();
    bool CanUploadBase(std::string& answer);

private:
    using TryEnded = std::function<void(bool mayFinish)>;
    struct FetchPass;

    bool CanUpload();
    void FetchAnew();
    void OnPermissionGranted();
    void OnPermissionRestricted() { Alert(SyncCloudAlertType::IosUnauthorized); }
    void OnSessionStateChanged(platform::JexoSessionState state);

    bool BeginTry(int tryNumber, const TryEnded& onTryEnded);
    void TryFetch(int tryNumber, TryEnded onTryEnded);
    void OnRecordFetched(const std::shared_ptr<FetchPass>& pass, const std::string& dataKey, const CloudAnswer& answer);
    void WorkWithFetchedData(FetchPass& pass);
    bool Store(const std::vector<ReceivedRecord>& records);
    void CountAnswers(FetchPass& pass, size_t count);
    void EndFetch(const FetchPass& pass);
    void TryFetchObsolete(int tryNumber, TryEnded onTryEnded);
    void OnObsoleteFetched(const CloudAnswer& answer, const TryEnded& onTryEnded);
    void Upload(const SyncToRemoteRequest& request);   // if the cloud's copy is still the one that was seen last
    void Replace(const SyncToRemoteRequest& request);  // whatever is there
    void EndWrite();
    void NoteFailure(const CloudAnswer& answer, bool isUpload);

    Ref<platform::IConfigController> _config;
    Ref<platform::IJexoAppController> _appController;
    std::vector<int> _retryDelays;
    std::shared_ptr<SyncDataManagerLocalData> _localData;
    std::shared_ptr<SyncCloudPermissionControllerBase> _permissionController;
    CloudHandler _cloudHandler;
    RetriesController _retries;
    std::vector<std::string> _fetchedKeys;
    bool _isFetchProcess = false;
    bool _isDisabledByUser = false;
    int _runningWrites = 0;
    int _removals = 0;  // of the user's data or one record; answers to requests from before the latest are dropped
};

}  // namespace vellicor::savedata
