#include "liveops/goals/content/TodaysGoalsPackagesLoader.h"

#include "liveops/goals/TodaysGoalsAnalytics.h"
#include "liveops/goals/content/TodaysGoalsBackendApi.h"
#include "liveops/goals/content/TodaysGoalsCacheManager.h"
#include "net/kiv/KivOnePassReaders.h"

namespace vellicor::goals {

namespace {

// Calls onError unless the path names a file in the cache.
bool CheckPackagePath(const std::string& path, int codeIfEmpty, const TodaysGoalsPackagesLoader::Callbacks& callbacks) {
    if (!TodaysGoalsCacheManager::GetFilePath(path).empty()) return true;
    if (!path.empty()) {
        TodaysGoalsAnalytics::SendDataException(path, TodaysGoalsAnalytics::ExceptionReason::invalid_value,
                                                "TodaysGoalsPackagesLoader", "The path leaves the cache");
    }
    callbacks.OnError({path, "", path.empty() ? codeIfEmpty : TodaysGoalsBackendApi::WrongResponseData, ""});
    return false;
}

bool HasResources(storage::ByteView package, const std::vector<std::string>& names) {
    std::vector<storage::Bytes> files;
    net::KivFailMessage failure;
    return net::OptimizedMultipleResourceKivPackageParser::TryGetByteFiles(package, names, files, failure);
}

}  // namespace

PackageFallbackData::PackageFallbackData(std::string id, std::string url, int serverCode, std::string message)
    : Id(std::move(id)) {
    InternalFallBackData.Url = std::move(url);
    InternalFallBackData.ServerCode = serverCode;
    InternalFallBackData.Message = std::move(message);
}

bool TodaysGoalsPackagesLoader::IsOnDevice(const TodaysGoalsBackendContent& content) const {
    const CacheManagerData& cache = _cache->Data();
    if (cache.ContentPackagesToUpdates.contains(content.Sequence)) return true;
    return _cache->IsPackageExist(content.Sequence) &&
           cache.ContentPackagesVer.Find(content.Sequence)->Value == content.UpdatedAt;
}

void TodaysGoalsPackagesLoader::LoadBalancePackage(const TodaysGoalsBackendBalanceModel& balance, Callbacks callbacks) {
    using enum BalancePackageFiles;
    if (!CheckPackagePath(balance.Url, TodaysGoalsBackendApi::WrongResponseData, callbacks)) return;
    const KeyValuePairStringUint package{balance.Url, balance.UpdatedAt};
    if (_cache->Data().BalancePackageVer == package && _cache->IsBalanceExist()) return;
    Request({.Path = balance.Url,
             .Cdn = balance.Cdn,
             .Resources = {EnumName(Balance), EnumName(Sequence), EnumName(Settings)},
             .TrySave = std::bind_front(&TodaysGoalsCacheManager::TrySaveBalancePackage, _cache, package),
             .Done = std::move(callbacks)});
}

void TodaysGoalsPackagesLoader::LoadContentPackage(const std::vector<std::string>& cdn,
                                                   const TodaysGoalsBackendContent& content, Callbacks callbacks) {
    if (!CheckPackagePath(content.Url, TodaysGoalsBackendApi::Success, callbacks)) return;
    const int sequence = content.Sequence;
    const KeyValuePairStringUint package{content.Url, content.UpdatedAt};
    Request({.Path = content.Url,
             .Cdn = cdn,
             .Resources = {EnumName(LevelPackageKivFiles::Content)},
             .TrySave = std::bind_front(&TodaysGoalsCacheManager::TrySaveContentPackage, _cache, sequence, package),
             .Done = std::move(callbacks)});
}

void TodaysGoalsPackagesLoader::Request(const Download& download) {
    if (download.Cdn.empty()) return;
    const std::string url = TodaysGoalsBackendApi::JoinUrl(download.Cdn.front(), download.Path);
    const auto onSuccess = [this, download, url](storage::ByteView bytes) { OnReceived(download, url, bytes); };
    const auto onFailed = [this, download, url](const net::ENetworkRequestFailedResult& failure) {
        TryNextServer(download, {download.Path, url, static_cast<int>(failure.ResponseCode), EnumName(failure.Reason)});
    };
    _backendApi->RequestResource(url, WhileAlive(this, onSuccess), WhileAlive(this, onFailed));
}

// An error page that was stored under the package's version would never be fetched again.
void TodaysGoalsPackagesLoader::OnReceived(Download download, const std::string& url, storage::ByteView bytes) {
    if (!HasResources(bytes, download.Resources)) {
        return TryNextServer(download, {download.Path, url, TodaysGoalsBackendApi::WrongResponseData, "parsing_error"});
    }
    if (download.TrySave(bytes)) return download.Done.OnComplete();
    if (++download.SaveAttempts < MaxSaveAttempts) return Request(download);
    download.Done.OnError({download.Path, url, 0, "write_exception"});
}

void TodaysGoalsPackagesLoader::TryNextServer(Download download, const PackageFallbackData& failure) {
    download.Cdn.erase(download.Cdn.begin());
    if (download.Cdn.empty()) return download.Done.OnError(failure);
    Request(download);
}

}  // namespace vellicor::goals
