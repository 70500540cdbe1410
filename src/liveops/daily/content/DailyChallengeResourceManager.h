#pragma once

#include <map>

#include "engine/Event.h"
#include "engine/Routine.h"
#include "liveops/daily/DailyChallengeJexoPopupData.h"
#include "liveops/daily/content/DailyChallengeBackendApi.h"

namespace vellicor::platform {
enum class JexoSessionState : int32_t;
}

namespace vellicor::daily {

class DailyChallengeCacheManager;
class DailyChallengeController;
class DailyChallengeDataController;

// A pack that could not be downloaded.
struct PackageFallbackData : IFallbackData {
    Fallback InternalFallBackData;
    uint32_t FileId = 0;

    int GetCode() const override { return 0; }
    std::string ToString() const override;
};

struct DailyChallengeLocalPath {
    static std::string GetBuiltInContentPath(const std::string& subfolder);
};

// Keeps the packs on the device up to date. At the start, in every new session and at midnight it copies what it needs
// of the built-in packs, asks the service for its catalogue, and downloads the packs that are missing or stale.
class DailyChallengeResourceManager : public Object {
public:
    using Popup = std::shared_ptr<DailyChallengeJexoPopupData>;

    DailyChallengeResourceManager(std::shared_ptr<DailyChallengeSettings> settings,
                                  Ref<DailyChallengeDataController> dataController,
                                  Ref<DailyChallengeCacheManager> cacheManager,
                                  Ref<DailyChallengeBackendApi> backendApi);
    void Initialize(platform::IJexoAppController& appController, DailyChallengeController& controller);

    // Does nothing while an attempt is running. A request that only waits for its next attempt is replaced.
    void DownloadContent();
    void ForceUpdateContentForMonth(const DateTime& date);
    void OnFileInvalidated();

    // Whether the catalogue offers a pack for the date. If it does and the pack is not on the device, OnKivDownloaded
    // follows OnContentUpdated; if it doesn't, there is nothing to wait for.
    bool IsPackOffered(const DateTime& date) const;

    Popup DefineErrorPopupData() const;
    const Popup& LastErrorPopupData() const { return _lastErrorPopupData; }
    const Fallback& LastErrorFallbackData() const { return _lastErrorFallbackData; }

    Event<> OnContentUpdated;  // the service has answered; its packs are downloaded afterwards
    Event<const DailyChallengeBackendFileModel&, bool /*success*/, bool /*isAttempt*/> OnKivDownloaded;
    Event<const Popup&, const Fallback&> OnDownloadError;         // the catalogue has failed for good, or a pack at all
    Event<const Popup&, const Fallback&> OnDownloadAttemptError;  // an attempt at the catalogue has failed

private:
    using Content = DailyChallengeBackendContentModel;
    using File = DailyChallengeBackendFileModel;
    using OnPackDone = std::function<void(const Fallback& failure, bool isAttempt)>;  // null for success

    void OnSessionStateChanged(platform::JexoSessionState state);
    void OnDateChanged();
    void StartContentRoutine();
    static Routine InitialDownloadContentRoutine(Ref<DailyChallengeResourceManager> self);
    std::pair<DateTime, DateTime> GetDatesForContentPacks() const;

    static Routine LoadLocalContent(Ref<DailyChallengeResourceManager> self);
    std::vector<Content> SelectLocalContentToLoad(const DailyChallengeBackendResponseModel& builtIn) const;
    bool IsLocalPackNeeded(const Content& content) const;
    void SaveLocalPack(const Content& content, const File& file, const std::string& path, storage::ByteView bytes);

    void OnContentSequenceDownloaded(const ContentAnswer& answer);
    void OnContentFailed(const Fallback& fallbackData, bool isAttempt);
    void SortContent();
    void CacheContent(const Content& content);
    void RemovedUnusedFiles();

    std::vector<File> GetFilesToDownload();
    void DownloadKivPacks();
    void DownloadPack(const File& file, const OnPackDone& onDone);
    void OnFallback(const Fallback& fallbackData, bool isAttempt);
    DailyChallengeBackendResponseModel& Catalogue() const;

    std::shared_ptr<DailyChallengeSettings> _settings;
    Ref<DailyChallengeDataController> _dataController;
    Ref<DailyChallengeCacheManager> _cacheManager;
    Ref<DailyChallengeBackendApi> _backendApi;
    bool _isLocalContentLoading = false;  // stays set, so that the built-in packs are looked at once in a run
    bool _downloadingContent = false;
    bool _isClockWrong = false;  // as judged when the service last answered
    uint64_t _contentRequest = 0;
    std::map<uint32_t, std::vector<uint64_t>> _packRequests;  // the latest for each file id
    Popup _lastErrorPopupData;
    Fallback _lastErrorFallbackData;
};

}  // namespace vellicor::daily
