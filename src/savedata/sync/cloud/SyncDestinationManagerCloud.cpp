/*
 * Brings the cloud's records to this device first, and sends the device's own only after that. A
 * fetch asks for each data key, stages the new copies through the manager and notes their hashes;
 * if no key has a record, it tries the legacy record. _isDataFetched then opens the way for
 * uploads, and clearing it asks for another fetch. A fetch cannot start while _runningWrites is
 * above zero, so the last write to end starts the one that is due. Fetch and upload answers
 * compare _removals with the count at their request, and drop their data if it has moved.
 */
#include "savedata/sync/cloud/SyncDestinationManagerCloud.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <ranges>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"
#include "savedata/sync/SyncAnalytics.h"
#include "savedata/sync/SyncDataManager.h"
#include "savedata/sync/cloud/CloudUtils.h"
#include "savedata/sync/cloud/SyncCloudPermissionProviders.h"
#include "savedata/sync/cloud/SyncCloudSettings.h"

namespace vellicor::savedata {

// One try at fetching the records of all keys.
struct SyncDestinationManagerCloud::FetchPass {
    TryEnded OnTryEnded;
    int Removals = 0;
    // Counts keys whose answer is not fully dealt with. A received record still counts until its
    // batch has been stored, so the pass cannot end with data in Received.
    size_t Unanswered = 0;
    size_t Missing = 0;
    bool HasError = false;
    std::vector<ReceivedRecord> Received;  // and not stored yet
};

SyncDestinationManagerCloud::SyncDestinationManagerCloud(Ref<platform::IConfigController> config,
                                                         Ref<platform::IJexoAppController> appController,
                                                         const SyncCloudSettings& settings,
                                                         std::shared_ptr<SyncDataManagerLocalData> localData,
                                                         std::shared_ptr<ICloudWrapper> cloud)
    : _config(std::move(config)),
      _appController(std::move(appController)),
      _retryDelays(settings.RequestDelays),
      _localData(std::move(localData)),
      _cloudHandler(std::move(cloud)) {
    if (settings.UseOnlySystemPermission) {
        _permissionController = std::make_shared<SyncCloudPermissionControllerSystem>(_localData);
    } else {
        _permissionController = std::make_shared<SyncCloudPermissionControllerFull>(_localData);
    }
    _permissionController->PermissionGranted.Add(this, &SyncDestinationManagerCloud::OnPermissionGranted);
    _permissionController->PermissionRestricted.Add(this, &SyncDestinationManagerCloud::OnPermissionRestricted);
}

// Call this before Initialize, whose ConfigureState resolves a NotSet left here by asking the
// sign-in.
void SyncDestinationManagerCloud::MigrateLocalData(IDataProvider& preferences) {
    auto state = SyncCloudPermissionState::NotSet;
    try {
        state = preferences.GetValue("SyncPermissionController.PermissionKey", state);
    } catch (const std::exception& error) {
        LogWarning(std::string("The old cloud permission is unreadable: ") + error.what());
    }
    _permissionController->SetPermissionState(state);
}

void SyncDestinationManagerCloud::Initialize(SyncDataManager& manager) {
    SyncDestinationBase::Initialize(manager);
    _isEnabled = _config->GetConfigValue("sync_cloud_enabled", 1) == 1;
    if (!_isEnabled) return;
    _permissionController->Initialize(std::make_shared<SyncCloudPermissionProviderAndroid>());
    // The permission controller is initialised before SyncFromRemote is handed out, because
    // CanFetch reads the permission.
    _cloudHandler.Init(WhileAlive(this, &SyncDestinationManagerCloud::SyncFromRemote));
    _appController->SessionStateChanged.Add(this, &SyncDestinationManagerCloud::OnSessionStateChanged);
}

// ---- When it may act ----

// A fetch during an upload would take this device's own records for those of another one.
bool SyncDestinationManagerCloud::CanFetch() {
    return _isEnabled && !_isFetchProcess && !IsSyncProcess() && _permissionController->IsSyncAllowed() &&
           !_isDisabledByUser;
}

bool SyncDestinationManagerCloud::CanUploadBase(std::string& answer) {
    answer = !_isEnabled                               ? "No. Disabled by config"
             : IsSyncProcess()                         ? "No. Already running process"
             : !_isDataFetched                         ? "No. Not allowed before fetch"
             : !_permissionController->IsSyncAllowed() ? "No. Not allowed now by app settings"
             : _isDisabledByUser                       ? "No. Cloud is disabled by user settings"
                                                       : "Yes";
    return answer == "Yes";
}

bool SyncDestinationManagerCloud::IsSyncAllowed() {
    std::string answer;
    return CanUploadBase(answer);
}

bool SyncDestinationManagerCloud::CanUpload() {
    if (IsSyncAllowed()) return true;
    // The refused upload is not queued. A fetch that ends with missing records requests the data
    // anew through ManualSyncToRemote.
    if (!IsSyncProcess() && !_isDataFetched) SyncFromRemote();
    return false;
}

void SyncDestinationManagerCloud::OnSyncToRemoteDeclined() {
    if (!_isDataFetched) SyncFromRemote();
}

void SyncDestinationManagerCloud::FetchAnew() {
    // Both flags must be cleared before the call: a set _isDisabledByUser would make CanFetch
    // refuse. If writes are running, the fetch is refused now, and EndWrite starts it because
    // _isDataFetched is false.
    _isDataFetched = false;
    _isDisabledByUser = false;
    SyncFromRemote();
}

void SyncDestinationManagerCloud::OnPermissionGranted() {
    FetchAnew();
    Alert(SyncCloudAlertType::PermissionGranted);
}

void SyncDestinationManagerCloud::OnSessionStateChanged(platform::JexoSessionState state) {
    if (state == platform::JexoSessionState::started) FetchAnew();
}

// With the old hashes the cloud's records would pass as this device's own, and the blank data would replace them.
void SyncDestinationManagerCloud::OnUserDataRemoved() {
    ++_removals;
    _isDataFetched = false;
    _permissionController->SetSyncPermission(false);
    _permissionController->SetPermissionState(SyncCloudPermissionState::Declined);  // also while it is undecided
    _localData->ForgetRemoteRecords();
}

void SyncDestinationManagerCloud::OnRecordLost(const std::string& dataKey) {
    // An empty hash means that no cloud copy counts as merged, so there is nothing to undo.
    if (_localData->GetLastSyncDataHash(dataKey).empty()) return;
    _localData->SetLastSyncDataHash(dataKey, "");
    ++_removals;
    // If a fetch is already running, no second one starts. The raised _removals makes the running
    // pass fail, and its next try fetches the record again.
    if (std::exchange(_isDataFetched, false)) SyncFromRemote();
}

void SyncDestinationManagerCloud::NoteFailure(const CloudAnswer& answer, bool isUpload) {
    SyncAnalytics::LogCloudDataError(isUpload ? SyncAnalytics::LoadType::upload : SyncAnalytics::LoadType::download,
                                     answer.ErrorCode, CloudUtils::GetCloudErrorLog(answer.Error, answer.ErrorMessage));
    // This blocks fetches and uploads until FetchAnew clears it, at the next session start or
    // grant of permission.
    if (answer.Error == CloudHandlerErrors::DisabledByUser) _isDisabledByUser = true;
}

// ---- Fetching ----

void SyncDestinationManagerCloud::SyncFromRemote() {
    if (!CanFetch()) return;
    // With the default delays a failing fetch is tried five times: at once, and after waits of 30,
    // 60, 120 and 300 seconds.
    _retries.Start(WhileAlive(this, &SyncDestinationManagerCloud::TryFetch), {}, _retryDelays);
}

// The permission may have gone during the wait for a later try.
bool SyncDestinationManagerCloud::BeginTry(int tryNumber, const TryEnded& onTryEnded) {
    // Try 0 skips the check. SyncFromRemote has just made it, and the legacy fetch starts with
    // _isFetchProcess still set, which CanFetch would refuse. Answering true here ends the retries
    // without marking the data as fetched.
    if (tryNumber > 0 && !CanFetch()) {
        onTryEnded(true);
        return false;
    }
    _isFetchProcess = true;
    return true;
}

void SyncDestinationManagerCloud::TryFetch(int tryNumber, TryEnded onTryEnded) {
    if (!BeginTry(tryNumber, onTryEnded)) return;
    const std::vector<std::string> keys = _fetchedKeys = _manager->DataKeys();
    // Unanswered starts at the full number of keys, so early answers cannot end the pass while
    // requests are still being sent.
    auto pass = std::make_shared<FetchPass>(FetchPass{std::move(onTryEnded), _removals, keys.size()});
    if (keys.empty()) return EndFetch(*pass);
    for (const std::string& key : keys) {
        _cloudHandler.GetRecordAsync(
            RecordPrefix + key, [this, pass, key](const CloudAnswer& answer) { OnRecordFetched(pass, key, answer); });
    }
}

// Storing waits for the disk, so what arrives at about the same time is stored together.
void SyncDestinationManagerCloud::OnRecordFetched(const std::shared_ptr<FetchPass>& pass, const std::string& dataKey,
                                                  const CloudAnswer& answer) {
    if (pass->Removals == _removals && answer.IsSuccess()) {
        pass->Received.push_back({dataKey, GetHashMD5(answer.Data), answer.Data});
        // The first record of a batch posts the work, and later ones only join it. Once
        // WorkWithFetchedData has emptied Received, the next arrival posts again.
        if (pass->Received.size() > 1) return;
        return App().GetMainThread().Post(WhileAlive(this, [this, pass] { WorkWithFetchedData(*pass); }));
    }
    if (pass->Removals != _removals) {
        pass->HasError = true;
    } else if (answer.Error == CloudHandlerErrors::FileNotFound) {
        ++pass->Missing;
    } else {
        pass->HasError = true;
        NoteFailure(answer, false);
    }
    CountAnswers(*pass, 1);
}

void SyncDestinationManagerCloud::WorkWithFetchedData(FetchPass& pass) {
    std::vector<ReceivedRecord> received = std::exchange(pass.Received, {});
    // The count is taken before unchanged records are dropped, because those are answered too.
    // With three received and one unchanged, two are stored but three are counted.
    const size_t count = received.size();
    std::erase_if(received, [&](const ReceivedRecord& record) {
        return record.Hash == _localData->GetLastSyncDataHash(record.DataKey);
    });
    // The data may have been removed between the arrival and this posted call, so the count is
    // compared again before anything is stored.
    if (pass.Removals != _removals || !Store(received)) pass.HasError = true;
    CountAnswers(pass, count);
}

// The hashes are stored after the copies are staged. In the other order a kill between the two would lose a copy.
bool SyncDestinationManagerCloud::Store(const std::vector<ReceivedRecord>& records) {
    if (records.empty()) return true;
    std::map<std::string, std::string> hashes;
    for (const ReceivedRecord& record : records) hashes[record.DataKey] = record.Hash;
    if (!_manager->UseBytes(records, SyncDataSource::Cloud)) {
        const std::string keys = fmt::format("{}", fmt::join(std::views::keys(hashes), ", "));
        NoteFailure({CloudHandlerErrors::Other, "The copy of " + keys + " cannot be stored"}, false);
        // The hashes stay as they were, so the next try sees these records as new and stores them
        // again.
        return false;
    }
    _localData->SetLastSyncDataHashes(hashes);
    return true;
}

void SyncDestinationManagerCloud::CountAnswers(FetchPass& pass, size_t count) {
    pass.Unanswered -= count;
    if (pass.Unanswered == 0) EndFetch(pass);
}

void SyncDestinationManagerCloud::EndFetch(const FetchPass& pass) {
    // Also true for an empty key list, 0 == 0. The first series of tries is ended before the next
    // Start, while _isFetchProcess stays set so that no other fetch slips in between.
    if (pass.Missing == _fetchedKeys.size()) {
        pass.OnTryEnded(true);
        return _retries.Start(WhileAlive(this, &SyncDestinationManagerCloud::TryFetchObsolete), {}, _retryDelays);
    }
    // This must come before OnTryEnded(false), or the next try would find CanFetch false and give
    // up.
    _isFetchProcess = false;
    if (pass.HasError) return pass.OnTryEnded(false);
    const bool isFirst = !std::exchange(_isDataFetched, true);
    pass.OnTryEnded(true);
    // With three keys, two received and one missing, the pass ends with Missing at 1 and the
    // device's data is offered for upload. A repeated fetch does not do this, as _isDataFetched
    // was already true.
    if (isFirst && pass.Missing > 0) ManualSyncToRemote();
}

void SyncDestinationManagerCloud::TryFetchObsolete(int tryNumber, TryEnded onTryEnded) {
    if (!BeginTry(tryNumber, onTryEnded)) return;
    _cloudHandler.GetRecordAsync(LegacyRecord, [this, onTryEnded, removals = _removals](const CloudAnswer& answer) {
        _isFetchProcess = false;
        removals == _removals ? OnObsoleteFetched(answer, onTryEnded) : onTryEnded(false);
    });
}

void SyncDestinationManagerCloud::OnObsoleteFetched(const CloudAnswer& answer, const TryEnded& onTryEnded) {
    if (answer.IsSuccess()) {
        _isDataFetched = _manager->UseBytesObsolete(answer.Data, SyncDataSource::Cloud);
        onTryEnded(_isDataFetched);
    } else if (answer.Error == CloudHandlerErrors::FileNotFound) {
        // Neither form of record exists, so there is nothing to merge and the device's data may go
        // up.
        _isDataFetched = true;
        onTryEnded(true);
        ManualSyncToRemote();
    } else {
        NoteFailure(answer, false);
        // Retrying is pointless once the user has disabled the cloud; other errors wait for the
        // next delay.
        onTryEnded(_isDisabledByUser);
    }
}

// ---- Uploading and deleting ----

void SyncDestinationManagerCloud::ManualSyncToRemote() {
    SyncToRemote(_manager->RequestDataForManualSync());
}

void SyncDestinationManagerCloud::SyncToRemote(const std::vector<SyncToRemoteRequest>& requests) {
    // Asked once for the whole list, because the first Upload makes IsSyncProcess true and a check
    // for each request would refuse the rest.
    if (!CanUpload()) return;
    SyncWaitData staged = _localData->GetSyncWaitData();
    for (const SyncToRemoteRequest& request : requests) {
        // The cloud's copy must be merged first. A provider that came after the fetch waits for the next one.
        const bool isMerged = std::ranges::count(_fetchedKeys, request.DataKey) > 0 &&
                              !staged.TryGet(SyncDataSource::Cloud, request.DataKey);
        if (isMerged && request.Hash != _localData->GetLastSyncDataHash(request.DataKey)) Upload(request);
    }
}

void SyncDestinationManagerCloud::Upload(const SyncToRemoteRequest& request) {
    // One count covers both the look at the cloud's copy and the Replace that may follow, so each
    // path must reach EndWrite exactly once.
    ++_runningWrites;
    auto onLookedAt = [this, request, removals = _removals,
                       merged = _localData->GetLastSyncDataHash(request.DataKey)](const CloudAnswer& answer) {
        if (removals != _removals) return EndWrite();
        const bool isMissing = answer.Error == CloudHandlerErrors::FileNotFound;
        // If the last merged hash is A and the cloud now holds B, nothing is written. The next
        // fetch merges B first.
        if (isMissing || (answer.IsSuccess() && GetHashMD5(answer.Data) == merged)) return Replace(request);
        if (answer.IsSuccess()) {
            _isDataFetched = false;  // another device has saved since
        } else {
            NoteFailure(answer, false);
        }
        EndWrite();
    };
    _cloudHandler.GetRecordAsync(RecordPrefix + request.DataKey, onLookedAt);
}

void SyncDestinationManagerCloud::Replace(const SyncToRemoteRequest& request) {
    auto onAnswer = [this, key = request.DataKey, hash = request.Hash,
                     removals = _removals](const CloudAnswer& answer) {
        if (removals == _removals) {
            // The hash noted is that of the bytes sent. Data changed during the upload has another
            // hash and still counts as unsent.
            answer.IsSuccess() ? _localData->SetLastSyncDataHash(key, hash) : NoteFailure(answer, true);
        }
        EndWrite();
    };
    _cloudHandler.UploadRecordAsync(RecordPrefix + request.DataKey, request.Bytes, onAnswer);
}

void SyncDestinationManagerCloud::EndWrite() {
    // With three writes running, a fetch made due by the first waits until the count has gone from
    // 3 to 0.
    if (--_runningWrites == 0 && !_isDataFetched) SyncFromRemote();
}

void SyncDestinationManagerCloud::RemoveData() {
    // Stop comes last because it has an effect: it cancels a waiting retry, which must not happen
    // if the removal is refused anyway.
    if (!_isEnabled || IsSyncProcess() || !_retries.Stop()) return;
    for (const std::string& key : _manager->DataKeys()) {
        ++_runningWrites;
        _cloudHandler.DeleteRecord(RecordPrefix + key, [this, key](const CloudAnswer& answer) {
            // The hash goes even if the deletion failed. A copy that remains then counts as
            // unknown, and Upload will not replace it before it is merged.
            _localData->SetLastSyncDataHash(key, "");
            if (answer.Error == CloudHandlerErrors::DisabledByUser) _isDisabledByUser = true;
            EndWrite();
        });
    }
}

}  // namespace vellicor::savedata
