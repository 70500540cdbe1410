#pragma once

#include "core/time/FallbackData.h"
#include "engine/Object.h"
#include "liveops/goals/records/TodaysGoalsCacheRecords.h"
#include "storage/Bytes.h"

namespace vellicor::goals {

class TodaysGoalsBackendApi;
class TodaysGoalsCacheManager;

// Why a package couldn't be had.
struct PackageFallbackData : IFallbackData {
    PackageFallbackData(std::string id, std::string url, int serverCode, std::string message);
    int GetCode() const override { return 0; }
    std::string ToString() const override { return InternalFallBackData.ToString(); }

    std::string Id;  // the package's path
    ServerFallbackData InternalFallBackData;
};

// Downloads a package into the cache, from the first content server that delivers a readable one.
class TodaysGoalsPackagesLoader : public Object {
public:
    static constexpr int MaxSaveAttempts = 3;

    struct Callbacks {
        std::function<void(const PackageFallbackData&)> OnError;
        Action OnComplete;
    };

    TodaysGoalsPackagesLoader(std::shared_ptr<TodaysGoalsBackendApi> backendApi,
                              std::shared_ptr<TodaysGoalsCacheManager> cache)
        : _backendApi(std::move(backendApi)), _cache(std::move(cache)) {}

    bool IsOnDevice(const TodaysGoalsBackendContent& content) const;  // in this version, or with an update staged

    // Without a content server these call nothing; nor does the first for a balance that is on the device already.
    void LoadBalancePackage(const TodaysGoalsBackendBalanceModel& balance, Callbacks callbacks);
    void LoadContentPackage(const std::vector<std::string>& cdn, const TodaysGoalsBackendContent& content,
                            Callbacks callbacks);

private:
    struct Download {
        std::string Path;
        std::vector<std::string> Cdn;        // the servers that are left to try
        std::vector<std::string> Resources;  // that the package must have
        std::function<bool(storage::ByteView)> TrySave;
        Callbacks Done;
        int SaveAttempts = 0;
    };

    void Request(const Download& download);
    void OnReceived(Download download, const std::string& url, storage::ByteView bytes);
    void TryNextServer(Download download, const PackageFallbackData& failure);

    std::shared_ptr<TodaysGoalsBackendApi> _backendApi;
    std::shared_ptr<TodaysGoalsCacheManager> _cache;
};

}  // namespace vellicor::goals
