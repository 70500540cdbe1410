#pragma once

#include "liveops/goals/TodaysGoalsInitializationData.h"
#include "liveops/goals/records/TodaysGoalsCacheRecords.h"
#include "storage/Bytes.h"

namespace vellicor::goals {

class TodaysGoalsBackendApi;
class TodaysGoalsCacheManager;
class TodaysGoalsPackagesLoader;
struct TodaysGoalsResourceManagerDataWrapper;

// Keeps the module's content up to date. It asks the service for the balance and for the list of level packages, and
// downloads what they name. The module goes on with what it has until a pass over the whole list has succeeded; then
// everything new takes effect at once.
class TodaysGoalsResourcesManager : public Object {
public:
    TodaysGoalsResourcesManager(const TodaysGoalsInitializationData& host,
                                std::shared_ptr<TodaysGoalsBackendApi> backendApi,
                                std::shared_ptr<TodaysGoalsCacheManager> cache, std::function<int()> actualSequence);
    void Initialize();

    Event<> BalanceLoaded;   // not for a balance that was on the device already
    Event<> ApplyUpdates;    // the latest replies are now those in use
    Event<> PackagesLoaded;  // follows ApplyUpdates
    Event<const TodaysGoalsBackendContentModel& /*latest*/> PackagesMaxSequenceChanged;

    // ---- The balance ----

    bool IsBalancePackageExist() const;
    std::string BalanceFilePath() const;
    std::optional<storage::Bytes> GetBalancePackageFileBytes(BalancePackageFiles file) const;
    std::string GetBalancePackageFile(BalancePackageFiles file) const;
    // Returns all of the files, or an empty list.
    std::vector<storage::Bytes> GetBalancePackageFilesBytes(const std::vector<BalancePackageFiles>& files) const;
    // Deletes a balance that turned out to be damaged, and fetches it again once in a run.
    void DiscardBalancePackage();
    void DownloadAllPackages();

    // ---- Level packages ----

    const TodaysGoalsBackendContentModel& Packages() const { return Data().Packages; }  // the list in use
    bool IsActualLevelPackageExist() const;
    bool IsPackageExist(int sequence) const;
    // Returns whether a list that has this package, or may have it, is on its way.
    bool IsPackageExpected(int sequence) const;
    std::optional<storage::Bytes> GetLevelPackageFileBytes(const TodaysGoalsBackendContent& package,
                                                           LevelPackageKivFiles file) const;
    std::string GetLevelPackageFile(const TodaysGoalsBackendContent& package, LevelPackageKivFiles file) const;
    void DeleteContentPackage(int sequence);
    // Asks for the list from this sequence on, and fetches what is missing of the latest one.
    void UpdatedPackagesContentList(int sequence);
    void DownloadAndApplyPackagesAfterSync(int sequence);  // the same after forgetting both lists

    // Runs the callback after so many seconds of real time, unless the attempt is beyond the last. The manager itself
    // leaves retries to the HTTP client.
    void Retry(float delay, Action callback, int attempt);

private:
    using PackageList = std::vector<TodaysGoalsBackendContent>;

    ResourceManagerData& Data() const;
    bool IsPackagesRequest() const { return _isBalanceAnswered && _isListAnswered; }

    void RequestBalance();
    void OnBalanceReply(const std::shared_ptr<TodaysGoalsBackendBalanceModel>& content, const std::string& hash);
    void DownloadBalance();
    void OnBalanceDownloaded();
    bool TakeLatestBalance();

    void RequestPackages(int offset);
    void OnPackagesReply(const std::shared_ptr<TodaysGoalsBackendContentModel>& contents, const std::string& hash);
    void DownloadPackages();
    void DownloadPackagesFrom(const PackageList& list, size_t index);
    void ApplyLatest();

    std::shared_ptr<TodaysGoalsBackendApi> _backendApi;
    std::shared_ptr<TodaysGoalsCacheManager> _cache;
    std::shared_ptr<TodaysGoalsPackagesLoader> _loader;
    std::shared_ptr<TodaysGoalsResourceManagerDataWrapper> _dataProvider;
    std::function<int()> _actualSequence;
    std::optional<int> _awaitedSequence;  // the offset of the last UpdatedPackagesContentList, until it is answered
    bool _isBalanceAnswered = false, _isListAnswered = false;
    bool _wasBalanceDiscarded = false;
};

}  // namespace vellicor::goals
