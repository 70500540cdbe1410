/*
 * Keeps the stored lists of level ids in step with the content on the device. PreloadLevels asks
 * the providers what they want, fills the queue with what is absent, deletes what is no longer
 * wanted, and then downloads one level at a time until the queue is empty. Loading a level for
 * playing goes straight to the catalogue and doesn't wait for that queue. Init must come before
 * any download, load or deletion, since it supplies the catalogue they use.
 */
#include "levels/assets/AssetsManager.h"

#include <set>

#include "app/common/OptionalService.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "levels/catalogue/Orvil.h"
#include "levels/model/MainModel.h"

namespace vellicor::levels {

using app::DownloadErrorReason;
using app::IContentEventsSender;
using app::IDownloadEventsSender;
using app::OptionalService;

// ---- The stored lists ----

void AssetsManagerDataController::AddDownloadedLevel(int id) {
    // An id that is already listed is left alone, which keeps the list free of duplicates and
    // spares a save.
    if (Data().IsLevelDownloaded(id)) return;
    Data().AddDownloadedLevel(id);
    Save();
}

void AssetsManagerDataController::AddLevelToRemove(int id) {
    if (Data().IsLevelMarkedToRemove(id)) return;
    Data().AddLevelToRemove(id);
    Save();
}

void AssetsManagerDataController::RemoveLevel(int id) {
    // A level may be marked without being downloaded, so either list is reason enough to go on.
    // Both changes share one save.
    if (!Data().IsLevelDownloaded(id) && !Data().IsLevelMarkedToRemove(id)) return;
    Data().RemoveLevelToRemove(id);
    Data().RemoveDownloadedLevel(id);
    Save();
}

// ---- Providers ----

void AssetsManager::Init(Ref<MainModel> mainModel, Ref<Orvil> orvil) {
    _mainModel = mainModel;
    _orvil = orvil;
    _isInitialized = true;
    // Providers added earlier are subscribed here, later ones in AddProvider, so the order of the
    // calls doesn't matter.
    for (const auto& provider : _providers) {
        provider->RequestToDownloadLevelsNow.Add(this, &AssetsManager::PreloadLevels);
    }
}

void AssetsManager::AddProvider(std::shared_ptr<ILevelDownloadProvider> provider) {
    if (std::ranges::find(_providers, provider) != _providers.end()) return;
    if (_isInitialized) provider->RequestToDownloadLevelsNow.Add(this, &AssetsManager::PreloadLevels);
    _providers.push_back(std::move(provider));
}

void AssetsManager::RemoveProvider(const std::shared_ptr<ILevelDownloadProvider>& provider) {
    // For an unknown provider nothing happens. Levels it has already asked for stay queued until
    // the next full pass of PreloadLevels.
    if (std::erase(_providers, provider) == 0) return;
    provider->RequestToDownloadLevelsNow.RemoveAll(this);
}

// ---- Downloads ahead ----

void AssetsManager::PreloadLevels() {
    // All providers must be ready, because the levels of one that can't answer yet would look
    // obsolete and be deleted. Until then only the existing queue goes on. With no providers the
    // check passes, and nothing counts as wanted.
    if (std::ranges::all_of(_providers, [](const auto& provider) { return provider->IsReadyToRequest(); })) {
        const std::vector<DownloadLevelRequest> wanted = CollectWantedLevels();
        CollectRequiredLevels(wanted);
        RemoveObsoleteLevels(wanted);
    }
    StartNextDownload();
}

std::vector<DownloadLevelRequest> AssetsManager::CollectWantedLevels() const {
    std::vector<DownloadLevelRequest> wanted;
    for (const auto& provider : _providers) {
        for (DownloadLevelRequest& request : provider->GetLevelIdsToBeDownloaded())
            wanted.push_back(std::move(request));
    }
    return wanted;
}

void AssetsManager::CollectRequiredLevels(const std::vector<DownloadLevelRequest>& wanted) {
    // The queue is built anew, so levels that are no longer wanted drop out. If 5, 7 and 5 are
    // wanted while 7 is on its way, only one 5 is queued, with the priority of its first request.
    _queue.Clear();
    for (const DownloadLevelRequest& request : wanted) {
        const int id = request.DownloadLevelData.LevelModel->Data->OrvilId;
        auto isSame = [&](const DownloadLevelData& level) { return level.LevelModel->Data->OrvilId == id; };
        if (_downloading != id && !_data->IsLevelDownloaded(id) && !_queue.Contains(isSame)) _queue.Enqueue(request);
    }
}

void AssetsManager::RemoveObsoleteLevels(const std::vector<DownloadLevelRequest>& wanted) {
    std::set<int> wantedIds;
    for (const DownloadLevelRequest& request : wanted) {
        wantedIds.insert(request.DownloadLevelData.LevelModel->Data->OrvilId);
    }
    // The loops run over copies, since marking and removing change the stored lists. With 3 and 4
    // downloaded and only 4 wanted, 3 is marked and then removed. If a provider keeps it, it stays
    // marked and is tried again in the next pass.
    for (int id : _data->GetDownloadedLevelsCopy()) {
        if (!wantedIds.contains(id)) _data->AddLevelToRemove(id);
    }
    for (int id : _data->GetLevelsToRemoveCopy()) RemoveDownloadedLevel(id);
}

// One at a time. A download may be over before the call returns, so this is a loop instead of a chain of calls.
void AssetsManager::StartNextDownload() {
    while (!_downloading) {
        std::optional<DownloadLevelData> next = _queue.Dequeue();
        if (!next) return;
        // Set before the call, because Download may finish and reset it before it returns.
        _downloading = next->LevelModel->Data->OrvilId;
        Download(*next);
    }
}

void AssetsManager::Download(const DownloadLevelData& level) {
    const LevelContentMeta& meta = level.LevelModel->ContentMeta;
    if (level.LoadPreview) _orvil->CacheProgressionLevelPreview(meta);

    // Whether the answer comes within the call: then the loop above goes on by itself.
    auto isInCall = std::make_shared<bool>(true);
    // Runs after success and failure alike, so a failed level doesn't block the queue. It isn't
    // listed as downloaded, so a later pass can queue it again. The flag is shared because this
    // callback may run after Download has returned.
    const Action finish = WhileAlive(this, [this, isInCall] {
        _downloading.reset();
        if (!*isInCall) StartNextDownload();
    });
    const int id = level.LevelModel->Data->OrvilId;
    const double startTime = App().GetClock().RealTime();
    _orvil->CacheProgressionLevel(
        meta,
        WhileAlive(this, [this, id, startTime, finish] {
            // The id is stored before finish lets the next download begin.
            OnDownloaded(id, startTime);
            finish();
        }),
        finish);
    *isInCall = false;
}

void AssetsManager::OnDownloaded(int orvilId, double startTime) {
    _data->AddDownloadedLevel(orvilId);
    // Cut to whole seconds: 2.9 becomes 2.
    const int seconds = static_cast<int>(App().GetClock().RealTime() - startTime);
    OptionalService<IContentEventsSender>().SendLevelDownloaded(orvilId, seconds, "future");
}

// ---- For playing ----

void AssetsManager::LoadLevelAsync(std::shared_ptr<LevelModel> level, bool isAddToDownloaded, LevelLoaded onComplete,
                                   LevelFailed onFailed) {
    const double startTime = App().GetClock().RealTime();
    auto fail = [level, onFailed](DownloadErrorReason reason, const LevelFailure& failure) {
        Contain([&] { OptionalService<IDownloadEventsSender>().SendDownloadError(*level, reason); });
        if (onFailed) onFailed(failure);
    };
    // Holds the stored lists themselves instead of the manager, so the id can be recorded even if
    // the manager is gone by then.
    auto loaded = [data = _data, level, isAddToDownloaded, onComplete = std::move(onComplete), fail, startTime](
                      std::shared_ptr<Node> levelObject, DownloadErrorReason reason) {
        // A missing node means failure, and the reason from the catalogue is passed on.
        if (!levelObject) return fail(reason, std::make_shared<std::runtime_error>("cant download level"));
        const int seconds = static_cast<int>(App().GetClock().RealTime() - startTime);
        // Also covers onComplete. If that throws, the id may already be recorded and the success
        // reported, and the failure follows with the reason Content.
        try {
            if (isAddToDownloaded) data->AddDownloadedLevel(level->Data->OrvilId);
            Contain([&] { OptionalService<IDownloadEventsSender>().SendDownloadSuccess(*level, seconds); });
            if (onComplete) onComplete(std::move(levelObject));
        } catch (const std::exception& error) {
            LogCurrentException();
            fail(DownloadErrorReason::Content, std::make_shared<std::runtime_error>(error.what()));
        }
    };
    _orvil->GetLevel(level->ContentMeta, loaded);
}

// ---- What may go ----

void AssetsManager::DeleteLevelDelayed(LevelModel& completedLevel) {
    // Only marks the level; its content goes in a later pass of PreloadLevels. Progression levels
    // are left to what the providers want.
    if (completedLevel.Data->Type != LevelType::Progression) _data->AddLevelToRemove(completedLevel.Data->OrvilId);
}

void AssetsManager::ReleaseAndRemoveCurrentLevel(std::string sceneName) {
    if (sceneName != "Menu" || !_mainModel || !_mainModel->CurrentLevelModel) return;
    const LevelModelData& level = *_mainModel->CurrentLevelModel->Data;
    if (level.Type != LevelType::Progression && (level.IsCompleted || level.IsFirstComplete)) {
        RemoveDownloadedLevel(level.OrvilId);
    }
}

void AssetsManager::RemoveDownloadedLevel(int orvilId) {
    // One provider that wants to keep the level is enough, and then neither the lists nor the
    // content change.
    for (const auto& provider : _providers) {
        if (provider->RequiresToKeepLevels() && provider->ShouldKeepLevel(orvilId)) return;
    }
    TryToForceRemoveCachedLevel(orvilId);
}

void AssetsManager::TryToForceRemoveCachedLevel(int orvilId) {
    // The lists use the id as given, the catalogue its absolute value: for -12 the entry -12 is
    // removed and the content of 12 is cleared.
    _data->RemoveLevel(orvilId);
    _orvil->ClearLevel(std::abs(orvilId));
}

}  // namespace vellicor::levels
