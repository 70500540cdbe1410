/*
 * Takes a tournament's bundle from download to use, then loads the content that its root asset
 * names. A download leaves raw bytes in _data; LoadBundleData opens them, and OnOpened checks the
 * root and makes it current. If opening fails, the resource's name is kept in _lostResourceId, and
 * the next LoadBundleData downloads it again. _downloads numbers the downloads, so that an answer
 * to an outdated one is recognized. ClearAllData ends the cycle, and the getters return nothing
 * until another bundle is current.
 */
#include "liveops/tournaments/content/TournamentsResourceLoader.h"

#include <algorithm>

#include "engine/Log.h"
#include "liveops/tournaments/TournamentsAnalytics.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/TournamentsSettings.h"
#include "liveops/tournaments/ui/TournamentsBannersProvider.h"

namespace vellicor::tournaments {

TournamentsResourceLoader::TournamentsResourceLoader(TournamentsController& controller)
    : BundleDataController(std::make_shared<TournamentsBundleDataController>(controller)),
      _controller(controller),
      _broltResourceLoader(std::make_shared<TournamentsResourceManager>(controller)),
      _bundlesResourceLoader(std::make_shared<TournamentsAbResourceManager>()) {}

std::string TournamentsResourceLoader::GetResourceName(const std::string& broltId) const {
    return broltId.empty() ? _controller.Settings().DefaultBundleDataName : broltId;
}

// ---- Downloading ----

void TournamentsResourceLoader::DownloadTournamentResources(const TournamentsResponseData& singleResponse,
                                                            Downloaded onSuccess) {
    const auto record = singleResponse.GetActualTournamentResponse();
    // Only one download runs at a time. A request made meanwhile, or one without tournament info,
    // is dropped without a call to onSuccess, and so is the news of a failed download.
    if (_loadingBroltResourceId || !record || !record->Info()) return;
    const std::string resourceId = GetResourceName(record->Info()->Brolt);
    Download(resourceId, record->Info()->Name, [resourceId, onSuccess](bool isLoaded) {
        if (isLoaded) onSuccess(resourceId);
    });
}

void TournamentsResourceLoader::Download(const std::string& resourceId, const std::string& eventName, Loaded onDone) {
    _loadingBroltResourceId = resourceId;
    // The download takes its number here. If this is number 1 and ClearAllData then raises the
    // counter to 2, the late bytes don't match and are not kept.
    const auto onBytes = [=, this, download = ++_downloads](const storage::Bytes& bytes) {
        if (download != _downloads) return DropUnwanted(resourceId);
        // Cleared before onDone, so that the callback may start another download.
        _loadingBroltResourceId.reset();
        onDone(KeepDownload(resourceId, eventName, bytes));
    };
    // This reads the counter after onBytes has raised it, so both callbacks carry the same number.
    // Building them in the other order would make each failure look outdated.
    const auto onFailed = [this, onDone, download = _downloads] {
        if (download != _downloads) return;
        _loadingBroltResourceId.reset();
        onDone(false);
    };
    _broltResourceLoader->DownloadResource(resourceId, eventName, WhileAlive(this, onBytes),
                                           WhileAlive(this, onFailed));
}

// The next tournament often has the same bundle, whose cached copy must then stay.
void TournamentsResourceLoader::DropUnwanted(const std::string& resourceId) {
    // A resource is in use while it is being downloaded, while its data waits to be opened, or
    // while its bundle is current.
    const bool isInUse = _loadingBroltResourceId == resourceId || (_data && _data->ResourceId == resourceId) ||
                         BundleDataController->ResourceId() == resourceId;
    if (!isInUse) _broltResourceLoader->UnloadBroltResource(resourceId);
}

bool TournamentsResourceLoader::KeepDownload(const std::string& resourceId, const std::string& eventName,
                                             const storage::Bytes& bytes) {
    // An answer without bytes counts as a failure. Its cached copy is unloaded, and
    // _lostResourceId stays, so a later LoadBundleData can try again.
    if (bytes.empty()) {
        TournamentsAnalytics::ContentError(eventName);
        _broltResourceLoader->UnloadBroltResource(resourceId);
        return false;
    }
    _data = RawBundleData{resourceId, bytes};
    _lostResourceId.clear();
    return true;
}

// ---- Opening ----

void TournamentsResourceLoader::LoadBundleData(const std::string& eventName, Loaded callback) {
    _waiting.push_back(std::move(callback));
    // The first caller starts the work, and those that come before it ends only wait for the same
    // result. Their event names are not used.
    if (_waiting.size() > 1) return;
    if (_data) return Open(eventName);
    // Without a lost resource there is nothing to fetch, and a running download is not waited for.
    // In both cases the callback gets false before this method returns.
    if (_lostResourceId.empty() || _loadingBroltResourceId) return FinishLoading(false);
    // The name is copied because KeepDownload clears _lostResourceId, which Download would
    // otherwise still refer to if the answer came at once.
    Download(std::string(_lostResourceId), eventName,
             [this, eventName](bool isLoaded) { isLoaded ? Open(eventName) : FinishLoading(false); });
}

void TournamentsResourceLoader::Open(const std::string& eventName) {
    // The name is copied into the callback, because OnOpened resets _data while it still needs the
    // name.
    const auto onDone = [this, eventName, resourceId = _data->ResourceId](std::shared_ptr<TournamentsBundleData> root) {
        OnOpened(eventName, resourceId, std::move(root));
    };
    // Only the bytes are moved out. _data itself remains until OnOpened, so DropUnwanted still
    // sees the resource as in use.
    _bundlesResourceLoader->LoadBundleData(std::move(_data->Bytes), WhileAlive(this, onDone));
}

void TournamentsResourceLoader::OnOpened(const std::string& eventName, const std::string& resourceId,
                                         std::shared_ptr<TournamentsBundleData> root) {
    // A missing root leaves the text empty and has no warning logged here, but it takes the same
    // failure path below.
    const std::string problem = root ? root->Problem(_controller.Data.BannerType) : "";
    if (!problem.empty()) LogWarning(resourceId + ": " + problem);
    if (!root || !problem.empty()) {
        TournamentsAnalytics::ContentError(eventName);
        CleanUpAfterLoadToMemory(resourceId);
        // Set after the clean-up has dropped the data and the cached copy, so the next
        // LoadBundleData starts with a fresh download.
        _lostResourceId = resourceId;
        return FinishLoading(false);
    }
    _data.reset();
    // The bundle becomes current before the waiting callbacks run, so they can already load its
    // content. The banner is requested after them.
    BundleDataController->SetCurrentBundleData(resourceId, std::move(root));
    FinishLoading(true);
    _controller.BannersProvider->RequestBannerShow();
}

// A callback may end the tournament. The remaining ones belong to that tournament too, and are then dropped.
void TournamentsResourceLoader::FinishLoading(bool isLoaded) {
    // ClearAllData raises the counter, so a difference from this value shows that the remaining
    // callbacks are outdated.
    const int downloads = _downloads;
    // The list is emptied before the first call. A callback that calls LoadBundleData again thus
    // starts a new round instead of joining the finished one.
    for (const Loaded& callback : std::exchange(_waiting, {})) {
        if (downloads == _downloads) callback(isLoaded);
    }
}

// ---- Cleaning up ----

void TournamentsResourceLoader::CleanUpAfterDownload(const std::string& loadingResourceId) {
    _broltResourceLoader->UnloadBroltResource(loadingResourceId);
    _data.reset();
}

void TournamentsResourceLoader::CleanUpAfterLoadToMemory(const std::string& loadingResourceId) {
    CleanUpAfterDownload(loadingResourceId);
    _bundlesResourceLoader->UnloadData();
}

void TournamentsResourceLoader::ClearAllData() {
    // Copied first, since SetCurrentBundleData clears the name that the clean-up below needs.
    const std::string resourceId = BundleDataController->ResourceId();
    // From here on, the answer to a running download counts as outdated. The loading state is
    // reset before the bundle goes, because closing its windows calls back into the module.
    ++_downloads;
    _loadingBroltResourceId.reset();
    _lostResourceId.clear();
    _waiting.clear();
    BundleDataController->SetCurrentBundleData({}, nullptr);
    // The opened data is unloaded last, after the windows built from it have been removed.
    CleanUpAfterLoadToMemory(resourceId);
}

// ---- Content ----

template <class T>
std::shared_ptr<T> TournamentsResourceLoader::LoadNamed(std::string TournamentsBundleData::*path) const {
    // The member pointer picks which of the root's paths to load, so the getters below share this
    // one check for a current bundle.
    const TournamentsBundleData* root = BundleDataController->CurrentBundleData().get();
    return root ? _bundlesResourceLoader->LoadResource<T>(root->*path) : nullptr;
}

std::shared_ptr<Template> TournamentsResourceLoader::LoadBannerTemplate(
    const std::string& requiredType, const std::vector<TournamentsBundleUiBannerData>& banners) {
    using Reason = TournamentsAnalytics::ExceptionReason;
    // Each kind of failure has its own flag and is reported once per loader. Later failures of
    // that kind stay silent, even for another banner type.
    const auto reportOnce = [&](bool& wasSent, Reason reason, const std::string& message) {
        if (std::exchange(wasSent, true)) return;
        TournamentsAnalytics::GameHandledException("TournamentsUiController", reason, "TournamentUiBannerView",
                                                   message + ". Required banner type " + requiredType);
    };
    // Invalid entries are skipped here, unlike in TournamentsBundleData::Problem, where one ahead
    // of the match is an error.
    const auto entry = std::ranges::find_if(
        banners, [&](const auto& banner) { return banner.Problem().empty() && banner.BannerType == requiredType; });
    if (entry == banners.end()) {
        reportOnce(_bannerTypeIsNotFoundExceptionSent, Reason::no_data,
                   banners.empty() ? "TryGetBannerPath - banners list in bundle data is null or empty"
                                   : "TryGetBannerPath - can't find banner settings in bundle data");
        return nullptr;
    }
    auto banner = _bundlesResourceLoader->LoadResource<Template>(entry->BannerPath);
    if (!banner) reportOnce(_bannerIsNullExceptionSent, Reason::no_file, "Banner loaded from bundle is null");
    return banner;
}

std::shared_ptr<Sprite> TournamentsResourceLoader::GetSpecialSpriteStar(bool withBorder) const {
    const auto& root = BundleDataController->CurrentBundleData();
    if (!root) return nullptr;
    // Falls back to the plain star if the bundle has none with a border. Problem doesn't check
    // these sprites, so the result may be null even with a bundle.
    return withBorder && root->StarBorderSprite ? root->StarBorderSprite : root->StarSprite;
}

std::shared_ptr<Sprite> TournamentsResourceLoader::GetSpecialSpriteCup() const {
    const auto& root = BundleDataController->CurrentBundleData();
    return root ? root->CupSprite : nullptr;
}

std::shared_ptr<Sprite> TournamentsResourceLoader::LoadPromoWidgetSprite(bool isArabic) const {
    const auto& root = BundleDataController->CurrentBundleData();
    // The promo card is optional, so a valid bundle may have none.
    if (!root || !root->PromoWidgetScriptable) return nullptr;
    const TournamentsPromoWidgetScriptable& promo = *root->PromoWidgetScriptable;
    return _bundlesResourceLoader->LoadResource<Sprite>(isArabic ? promo.SpriteArabicPath : promo.SpritePath);
}

PromoPopupContent TournamentsResourceLoader::LoadPromoPopupContent() const {
    const auto& root = BundleDataController->CurrentBundleData();
    if (!root || root->PromoPopupType == TournamentsPromoPopupType::None) return {};
    // The type decides the path and both flags. GradientWithCloseButton gives the gradient path,
    // true and true; Default gives the other path, false and false. Problem has already refused a
    // bundle whose path for its type is empty.
    const bool isGradient = root->IsPromoGradient();
    return {LoadNamed<Template>(isGradient ? &TournamentsBundleData::PromoPopupContentGradient
                                           : &TournamentsBundleData::PromoPopupContentPath),
            isGradient, root->HasPromoCloseButton()};
}

// Problem doesn't check this path, so a bundle may be current without it.
std::shared_ptr<TournamentsNextTimePopupScriptable> TournamentsResourceLoader::GetNextTimePopupScriptable() const {
    return LoadNamed<TournamentsNextTimePopupScriptable>(&TournamentsBundleData::NextTimePopupContentPath);
}

// Problem makes sure that this path and the next one are not empty, but not that they lead to an
// asset.
std::shared_ptr<TournamentsTutorialPagesScriptable> TournamentsResourceLoader::GetTutorialPopupScriptable() const {
    return LoadNamed<TournamentsTutorialPagesScriptable>(&TournamentsBundleData::TutorialScriptablePath);
}

std::shared_ptr<TournamentsPopupsPagesScriptable> TournamentsResourceLoader::GetPopupsPagesScriptable() const {
    return LoadNamed<TournamentsPopupsPagesScriptable>(&TournamentsBundleData::PopupsScriptablePath);
}

}  // namespace vellicor::tournaments
