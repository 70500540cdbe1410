/*
 * Holds two descriptors of the balance and two of the level package list, the one in use and the
 * latest reply, each with its hash. Initialize() sends both requests; a reply is recorded as the
 * latest, and a completed pass over the packages puts the latest in use. The balance is downloaded
 * ahead of the level packages, and a pass doesn't start before both requests are answered. The
 * balance getters follow the descriptor in use, not the latest.
 */
#include "liveops/goals/content/TodaysGoalsResourcesManager.h"

#include "engine/tween/Tween.h"
#include "liveops/goals/content/TodaysGoalsBackendApi.h"
#include "liveops/goals/content/TodaysGoalsCacheManager.h"
#include "liveops/goals/content/TodaysGoalsKivResourcesManager.h"
#include "liveops/goals/content/TodaysGoalsPackagesLoader.h"
#include "liveops/goals/records/TodaysGoalsFiles.h"

namespace vellicor::goals {

namespace {

using Content = TodaysGoalsAnalytics::ContentType;
using Reader = TodaysGoalsKivResourcesManager;

std::string ErrorText(const ServerFallbackData& failure) {
    using Api = TodaysGoalsBackendApi;
    const bool isUnanswered = failure.Message == Api::Timeout || failure.Message == Api::NoConnection;
    return isUnanswered ? failure.Message : std::to_string(failure.ServerCode);
}

// An empty hash can't be compared, so such a reply counts as new. With "a" in use and "b" as the
// latest, both of these are known, while "c" or an empty hash is new.
bool IsNewHash(const std::string& hash, const std::string& inUse, const std::string& latest) {
    return hash.empty() || (hash != inUse && hash != latest);
}

std::string ListText(const TodaysGoalsBackendContentModel& list) {
    std::string text;
    for (const TodaysGoalsBackendContent& package : list.Content)
        text += (text.empty() ? "" : ",") + package.ToString();
    return text;
}

}  // namespace

// The loader is built from the members, since the parameters are moved from by then. This relies
// on _backendApi and _cache being declared before _loader.
TodaysGoalsResourcesManager::TodaysGoalsResourcesManager(const TodaysGoalsInitializationData& host,
                                                         std::shared_ptr<TodaysGoalsBackendApi> backendApi,
                                                         std::shared_ptr<TodaysGoalsCacheManager> cache,
                                                         std::function<int()> actualSequence)
    : _backendApi(std::move(backendApi)),
      _cache(std::move(cache)),
      _loader(std::make_shared<TodaysGoalsPackagesLoader>(_backendApi, _cache)),
      _dataProvider(TodaysGoalsResourceManagerDataWrapper::GetOrCreate(host)),
      _actualSequence(std::move(actualSequence)) {}

ResourceManagerData& TodaysGoalsResourcesManager::Data() const {
    return *_dataProvider->Data();
}

void TodaysGoalsResourcesManager::Initialize() {
    RequestBalance();
    RequestPackages(_actualSequence());
}

void TodaysGoalsResourcesManager::Retry(float delay, Action callback, int attempt) {
    constexpr int MostRetries = 4;
    if (callback && attempt <= MostRetries) Tween::Call(delay, this, std::move(callback))->SetUnscaled();
}

// ---- The balance ----

void TodaysGoalsResourcesManager::RequestBalance() {
    const auto onError = [](const ServerFallbackData& failure) {
        TodaysGoalsAnalytics::SendRequestFinished("", Content::balance, false, ErrorText(failure));
    };
    _backendApi->RequestBalance(Data().BalanceHash, WhileAlive(this, onError),
                                WhileAlive(this, &TodaysGoalsResourcesManager::OnBalanceReply));
}

// A reply without content or with a known hash changes no record, but it still counts as the
// answer, and the first answer starts the download.
void TodaysGoalsResourcesManager::OnBalanceReply(const std::shared_ptr<TodaysGoalsBackendBalanceModel>& content,
                                                 const std::string& hash) {
    ResourceManagerData& data = Data();
    if (content && IsNewHash(hash, data.BalanceHash, data.ApiBalanceHash)) {
        // With no balance in use there is nothing to go on with, so the reply is put in use at
        // once and BalanceFilePath() has a URL to go by.
        if (data.Balance.Url.empty()) {
            data.Balance = *content;
            data.BalanceHash = hash;
        }
        data.ApiBalance = *content;
        data.ApiBalanceHash = hash;
        TodaysGoalsAnalytics::SendRequestFinished("", Content::balance, true, "");
        _dataProvider->Write();
    }
    if (_isBalanceAnswered) return;
    DownloadBalance();
    _isBalanceAnswered = true;
}

void TodaysGoalsResourcesManager::DownloadAllPackages() {
    if (_isBalanceAnswered) DownloadBalance();
}

void TodaysGoalsResourcesManager::DownloadBalance() {
    if (Data().ApiBalance.Cdn.empty()) return DownloadPackages();
    // A failed balance doesn't hold up the level packages: they are tried next, while
    // BalanceLoaded isn't raised and the balance in use stays.
    const auto onError = [this](const PackageFallbackData& failure) {
        TodaysGoalsAnalytics::SendDownloadPackFinished("", Content::balance, false,
                                                       ErrorText(failure.InternalFallBackData));
        DownloadPackages();
    };
    _loader->LoadBalancePackage(
        Data().ApiBalance,
        {WhileAlive(this, onError), WhileAlive(this, &TodaysGoalsResourcesManager::OnBalanceDownloaded)});
}

// The descriptor has to be taken before BalanceLoaded is raised, because listeners read the files
// through Data().Balance.Url.
void TodaysGoalsResourcesManager::OnBalanceDownloaded() {
    TodaysGoalsAnalytics::SendDownloadPackFinished("", Content::balance, true, "");
    if (TakeLatestBalance()) _dataProvider->Write();  // with no older package to go on with, it wasn't staged
    BalanceLoaded();
    DownloadPackages();
}

// The latest descriptor takes effect only when its package is in place, so a failed download leaves the old one in use.
bool TodaysGoalsResourcesManager::TakeLatestBalance() {
    ResourceManagerData& data = Data();
    // The time belongs to the version: with {u, 20} as the latest and {u, 10} in the cache the URL
    // is the same, yet nothing is taken. Writing the record is left to the callers.
    const KeyValuePairStringUint latest{data.ApiBalance.Url, data.ApiBalance.UpdatedAt};
    if (_cache->Data().BalancePackageVer != latest) return false;
    data.Balance = data.ApiBalance;
    data.BalanceHash = data.ApiBalanceHash;
    return true;
}

void TodaysGoalsResourcesManager::DiscardBalancePackage() {
    _cache->DeleteBalancePackage();
    // std::exchange yields false on the first call only. Without the flag, a package that is
    // damaged at its source would go round for ever: download, BalanceLoaded, failed read,
    // discard.
    if (!std::exchange(_wasBalanceDiscarded, true)) DownloadAllPackages();
}

bool TodaysGoalsResourcesManager::IsBalancePackageExist() const {
    return _cache->IsBalanceExist();
}

std::string TodaysGoalsResourcesManager::BalanceFilePath() const {
    return _cache->GetFilePath(Data().Balance.Url);
}

std::optional<storage::Bytes> TodaysGoalsResourcesManager::GetBalancePackageFileBytes(BalancePackageFiles file) const {
    // The enumerator's name is the name looked up in the package, so renaming an enumerator
    // changes what is read.
    return Reader::GetResourceBytes(BalanceFilePath(), EnumName(file));
}

std::string TodaysGoalsResourcesManager::GetBalancePackageFile(BalancePackageFiles file) const {
    return Reader::GetResourceString(BalanceFilePath(), EnumName(file));
}

std::vector<storage::Bytes> TodaysGoalsResourcesManager::GetBalancePackageFilesBytes(
    const std::vector<BalancePackageFiles>& files) const {
    std::vector<std::string> names;
    for (BalancePackageFiles file : files) names.push_back(EnumName(file));
    return Reader::GetMultipleResourceBytes(BalanceFilePath(), names);
}

// ---- The list of level packages ----

void TodaysGoalsResourcesManager::UpdatedPackagesContentList(int sequence) {
    // Set before the request, so that the reply finds it and can clear it. The download below
    // doesn't wait for that reply: it works on the latest list known so far.
    _awaitedSequence = sequence;
    RequestPackages(sequence);
    DownloadPackages();
}

void TodaysGoalsResourcesManager::DownloadAndApplyPackagesAfterSync(int sequence) {
    ResourceManagerData& data = Data();
    // With both hashes empty, a reply with content counts as new whatever its hash. The empty
    // latest list also keeps that reply from being taken for growth, so it can lead to a pass
    // instead of PackagesMaxSequenceChanged.
    data.Packages = data.ApiPackages = {};
    data.PackagesHash = data.ApiPackagesHash = "";
    UpdatedPackagesContentList(sequence);
}

void TodaysGoalsResourcesManager::RequestPackages(int offset) {
    const auto onError = [offset](const ServerFallbackData& failure) {
        TodaysGoalsAnalytics::SendRequestFinished(std::to_string(offset), Content::levels, false, ErrorText(failure));
    };
    const auto onComplete = [this, offset](const std::shared_ptr<TodaysGoalsBackendContentModel>& contents,
                                           const std::string& hash) {
        // After calls for 10 and then 20, the reply for 10 leaves 20 awaited.
        if (_awaitedSequence == offset) _awaitedSequence.reset();
        OnPackagesReply(contents, hash);
    };
    _backendApi->RequestPackages(offset, Data().ApiPackagesHash, WhileAlive(this, onError),
                                 WhileAlive(this, onComplete));
}

void TodaysGoalsResourcesManager::OnPackagesReply(const std::shared_ptr<TodaysGoalsBackendContentModel>& contents,
                                                  const std::string& hash) {
    ResourceManagerData& data = Data();
    const bool isNew = contents && IsNewHash(hash, data.PackagesHash, data.ApiPackagesHash);
    if (isNew) {
        // Compared before ApiPackages is overwritten below. A latest list that ends at 30 and a
        // reply that ends at 40 is growth; a first list is not.
        const bool hasGrown = !data.ApiPackages.Content.empty() && data.ApiPackages.MaxSequence < contents->MaxSequence;
        if (data.Packages.Content.empty()) {
            data.Packages = *contents;
            data.PackagesHash = hash;
        }
        data.ApiPackages = *contents;
        data.ApiPackagesHash = hash;
        TodaysGoalsAnalytics::SendRequestFinished(ListText(*contents), Content::levels, true, "");
        if (contents->Content.empty()) TodaysGoalsAnalytics::SendExceptionNoData(Content::levels, "No packages listed");
        _dataProvider->Write();
        if (hasGrown) return PackagesMaxSequenceChanged(*contents);  // its packages wait for the next pass
    }
    const bool isFirstAnswer = !std::exchange(_isListAnswered, true);
    // The first answer can start a pass even when nothing is new, to fetch what is still missing
    // on the device. Without a balance the pass is left to the balance download, which goes on to
    // the packages after success and failure alike.
    if ((isFirstAnswer || isNew) && IsBalancePackageExist()) DownloadPackages();
}

// ---- A pass over the latest list ----

void TodaysGoalsResourcesManager::DownloadPackages() {
    if (!IsPackagesRequest() || Data().ApiPackages.Cdn.empty()) return;
    DownloadPackagesFrom(PackageList(Data().ApiPackages.Content), 0);
}

// Passes may overlap, and a newer list may arrive during one. That list is then walked from its start.
void TodaysGoalsResourcesManager::DownloadPackagesFrom(const PackageList& list, size_t index) {
    if (list != Data().ApiPackages.Content) return DownloadPackages();
    for (; index < list.size(); ++index) {
        const std::string id = std::to_string(list[index].Sequence);
        if (_loader->IsOnDevice(list[index])) continue;
        // A failure ends the pass: if 1 is on the device and 2 fails, 3 isn't requested and
        // ApplyLatest() isn't reached. The next pass skips 1 and tries 2 again.
        const auto onError = [id](const PackageFallbackData& failure) {
            TodaysGoalsAnalytics::SendDownloadPackFinished(id, Content::levels, false,
                                                           ErrorText(failure.InternalFallBackData));
        };
        const auto onComplete = [this, list, index, id] {
            TodaysGoalsAnalytics::SendDownloadPackFinished(id, Content::levels, true, "");
            DownloadPackagesFrom(list, index + 1);
        };
        // Returning here keeps a pass to one download at a time; onComplete carries on with the
        // next index.
        return _loader->LoadContentPackage(Data().ApiPackages.Cdn, list[index],
                                           {onError, WhileAlive(this, onComplete)});
    }
    ApplyLatest();
}

void TodaysGoalsResourcesManager::ApplyLatest() {
    // The cache goes first, because TakeLatestBalance() accepts the latest descriptor only if the
    // cache has that version in place.
    _cache->ApplyUpdates();
    TakeLatestBalance();
    ResourceManagerData& data = Data();
    if (!data.ApiPackages.Content.empty()) {  // an empty list would take the package in play away
        data.Packages = data.ApiPackages;
        data.PackagesHash = data.ApiPackagesHash;
        // Packages must already be the new list here, or the packages just fetched would be among
        // those deleted.
        _cache->DeletePackagesCacheExcluding(data.Packages);
    }
    // Saved before the events, so listeners run on a recorded state. Both events also follow a
    // pass that had nothing to download.
    _dataProvider->Write();
    ApplyUpdates();
    PackagesLoaded();
}

// ---- Level packages ----

bool TodaysGoalsResourcesManager::IsActualLevelPackageExist() const {
    return std::ranges::any_of(Packages().Content, [this](auto& package) { return IsPackageExist(package.Sequence); });
}

bool TodaysGoalsResourcesManager::IsPackageExist(int sequence) const {
    return _cache->IsPackageExist(sequence);
}

bool TodaysGoalsResourcesManager::IsPackageExpected(int sequence) const {
    // With 12 awaited, 12 is expected before the list has come, but 13 only if the latest list
    // names it. A listed package counts even when it is already on the device.
    return _awaitedSequence == sequence || Data().ApiPackages.Find(sequence);
}

std::optional<storage::Bytes> TodaysGoalsResourcesManager::GetLevelPackageFileBytes(
    const TodaysGoalsBackendContent& package, LevelPackageKivFiles file) const {
    return Reader::GetResourceBytes(_cache->GetFilePath(package.Url), EnumName(file));
}

std::string TodaysGoalsResourcesManager::GetLevelPackageFile(const TodaysGoalsBackendContent& package,
                                                             LevelPackageKivFiles file) const {
    return Reader::GetResourceString(_cache->GetFilePath(package.Url), EnumName(file));
}

void TodaysGoalsResourcesManager::DeleteContentPackage(int sequence) {
    _cache->DeletePackage(sequence);
}

}  // namespace vellicor::goals
