/*
 * Turns award ids into content paths through the catalogue, and serves the pictures behind those
 * paths. CacheSprite only brings a file to the disk, and notes an award that the catalogue lacks
 * so that CacheRequestedAwards can try it again. ProvideSprite goes on to memory: it hands out a
 * loaded picture, joins a running load or starts one, whose end passes through TakePicture and
 * Answer. A path moves from _loadingSprites to _loadedSprites when its picture arrives, and leaves
 * the latter when ReleaseSprite takes back the last usage.
 */
#include "liveops/awards/AwardPictures.h"

#include "core/threading/RoutineManager.h"
#include "engine/Log.h"
#include "engine/assets/Bundle.h"
#include "engine/drawing/Sprite.h"
#include "liveops/awards/AwardTime.h"
#include "liveops/awards/Constants.h"
#include "liveops/awards/backend/AwardsMetaManager.h"
#include "liveops/awards/records/AwardsDataManager.h"

namespace vellicor::awards {

AwardPictures::AwardPictures(Ref<net::ENetwork> network, Ref<AwardsMetaManager> catalog,
                             Ref<AwardsDataManager> dataManager)
    : _content(
          std::make_shared<net::VuntContentProvider>(network, FileDataType::OpsContent, Constants::PackageShortName)),
      _catalog(std::move(catalog)),
      _dataManager(std::move(dataManager)) {}

// The content provider refuses a path that would leave its folder.
net::VuntContentRequest AwardPictures::RequestFor(const AwardsCatalogResponseAwardModel& entry,
                                                  AwardResourceType type) const {
    return {.ContentRelativePath = entry.ContentPath(type),
            .Crc = entry.GetCrc(type),
            .CdnCollection = _catalog->ProvideCdns(),
            .StallSeconds = Constants::StallSeconds};
}

void AwardPictures::CacheSprite(uint32_t awardId, AwardResourceType type, bool requestCatalogForNewAward) {
    if (awardId == 0) return;
    if (const AwardEntry entry = _catalog->ProvideResponseAwardModel(awardId)) {
        // A path that ProvideSprite is loading already has a request under way, so no second one
        // is made for the disk.
        if (!_loadingSprites.contains(entry->ContentPath(type))) _content->CacheContent(RequestFor(*entry, type));
        return;
    }
    // The award has no catalogue entry, hence no path to fetch. Only its id and type can be kept
    // for later.
    AddAwardsToCached(awardId, type);
    if (!requestCatalogForNewAward) return;
    // Each call starts the wait afresh, so the check runs once the calls have paused for the whole
    // delay.
    _catalogCheck.Stop();
    _catalogCheck = RoutineManager::Instance()->StartCor(CheckCatalogLater(this));
}

// The delay turns the calls of one moment into one request.
Routine AwardPictures::CheckCatalogLater(Ref<AwardPictures> self) {
    co_await Wait(Constants::CacheRequestDelay);
    // The owner may have gone during the wait, so self is tested before its first use.
    if (!self) co_return;
    // The handle is dropped before the catalogue is called, so a CacheSprite call from there can't
    // stop this routine halfway.
    self->_catalogCheck = {};
    bool isAnyMissing = false;
    // Only the flag matters here and the metas are ignored. If the catalogue has caught up during
    // the wait, no update is requested.
    self->_catalog->ProvideMetas(self->_dataManager->GetRequestContent(), isAnyMissing);
    if (isAnyMissing) self->_catalog->UpdateAwardsCatalog();
}

void AwardPictures::CacheRequestedAwards() {
    // The loop runs over a copy, because CacheSprite can change the remembered awards through
    // AddAwardsToCached.
    const auto remembered = _dataManager->Data().CachedAwards;
    for (const auto& [id, cached] : remembered) {
        // An award remembered for its full picture gets its thumbnail as well. Passing false keeps
        // this pass from scheduling a catalogue check of its own.
        if (cached.ResourceType == AwardResourceType::Fullscreen) CacheSprite(id, AwardResourceType::Fullscreen, false);
        CacheSprite(id, AwardResourceType::Thumbnail, false);
    }
    for (const auto& award : _dataManager->Data().AllAwards())
        CacheSprite(award->AwardId, AwardResourceType::Thumbnail, false);
}

bool AwardPictures::AddAwardsToCached(uint32_t awardId, AwardResourceType type) {
    // An award the player already owns needs no note, since CacheRequestedAwards goes through the
    // owned ones separately.
    if (awardId == 0 || _dataManager->GetLocalAwardById(awardId)) return false;
    auto& remembered = _dataManager->Data().CachedAwards;
    const CachedAwardData* held = remembered.Find(awardId);
    // The order of AwardResourceType's values matters: a note is replaced only by a higher type,
    // never by an equal or lower one.
    if (held && held->ResourceType >= type) return false;
    // Raising the type keeps the time of the first note. When held is set the key exists, so the
    // subscript inserts nothing and held stays valid.
    remembered[awardId] = {type, held ? held->AddToCacheTimestamp : static_cast<uint32_t>(AwardTimeNow())};
    _dataManager->Save();
    return true;
}

void AwardPictures::RemoveAwardsFromCached(uint32_t awardId) {
    if (_dataManager->Data().CachedAwards.erase(awardId)) _dataManager->Save();
}

void AwardPictures::ProvideSprite(uint32_t awardId, AwardResourceType type, OnPicture onSuccess, Action onFailed) {
    const AwardEntry entry = _catalog->ProvideResponseAwardModel(awardId);
    // Without a catalogue entry there is no path, so the failure is reported at once, before this
    // call returns.
    if (!entry) return Call(onFailed);
    const std::string path = entry->ContentPath(type);
    if (auto loaded = _loadedSprites.find(path); loaded != _loadedSprites.end()) {
        // The pointer is copied and the usage counted before the callback, which may release the
        // picture and erase this entry. With one earlier usage the count goes to 2, and such a
        // release brings it back to 1.
        if (const Picture picture = loaded->second.Image; !picture->IsDestroyed()) {
            ++loaded->second.Usages;
            return onSuccess(picture);
        }
        // The picture was destroyed while still listed. Its entry goes with all its usages, and
        // the picture is loaded anew below.
        _loadedSprites.erase(loaded);
    }

    // Forcing the last attempt can end a download, so it comes before this caller joins one.
    _content->ForceUseLastAttemptRequestContent(path);
    // This must be read before the next line, whose subscript creates the entry and would make
    // every load look as if it were running.
    const bool isLoading = _loadingSprites.contains(path);
    _loadingSprites[path].push_back({std::move(onSuccess), std::move(onFailed)});
    if (isLoading) return;

    net::VuntContentRequest request = RequestFor(*entry, type);
    request.RetryDelays.clear();
    request.OnSuccess = WhileAlive(
        this, [this, path](const std::shared_ptr<Bundle>& bundle) { Answer(path, TakePicture(path, *bundle)); });
    request.OnFailed = WhileAlive(this, [this, path] { Answer(path, nullptr); });
    // The subscriber is already listed at this point, so Answer finds it even if the request ends
    // before this call returns.
    _content->RequestContent(std::move(request));
}

void AwardPictures::ProvideSprite(uint32_t awardId, AwardResourceType type, OnPicture callback) {
    // Both outcomes share one callback. A null picture needs no release, and ReleaseSprite ignores
    // it anyway.
    ProvideSprite(awardId, type, callback, [callback] { callback(nullptr); });
}

void AwardPictures::LoadAwardPicture(uint32_t awardId, AwardType awardType, AwardResourceType type,
                                     OnPicture callback) {
    // An award missing from the catalogue also ends here, so AwardLoadFail doesn't always mean
    // that a download failed.
    ProvideSprite(awardId, type, callback, WhileAlive(this, [this, awardId, awardType, callback] {
                      AwardLoadFail(awardType, awardId);
                      callback(nullptr);
                  }));
}

// A bundle holds exactly one picture. If its only asset is something else or is damaged, it is fetched anew next time.
AwardPictures::Picture AwardPictures::TakePicture(const std::string& path, Bundle& bundle) {
    const std::vector<std::string> sprites = bundle.Names<Sprite>();
    // Sprites are counted if there are any, otherwise all assets. One sprite among other assets is
    // accepted. Two sprites give null with a count of 2, and an empty bundle gives null with 0; in
    // both cases the stored file is kept.
    const size_t count = sprites.empty() ? bundle.Names().size() : sprites.size();
    const Picture picture = sprites.size() == 1 ? bundle.AssetSource::Find<Sprite>(sprites.front()) : nullptr;
    bundle.Unload(!picture);
    if (!picture && count == 1) _content->InvalidateContent(path);
    return picture;
}

// The usages are counted before any callback, since a caller may release the picture at once.
void AwardPictures::Answer(const std::string& path, const Picture& picture) {
    // The list leaves the map before any callback runs. A callback that asks for the same path
    // again then gets the loaded picture or, after a failure, starts a new load instead of growing
    // the list being walked.
    const auto request = _loadingSprites.extract(path);
    if (!request) return;
    if (picture) {
        // ReleaseSprite looks the entry up by this name, so a picture that is renamed later is no
        // longer found.
        picture->SetName(path);
        // Each waiting caller counts as one usage: three subscribers start the count at 3, and the
        // third release destroys the picture.
        _loadedSprites[path] = {picture, request.mapped().size()};
    }
    for (const Subscriber& subscriber : request.mapped())
        Contain([&] { picture ? subscriber.OnSuccess(picture) : Call(subscriber.OnFailed); });
}

void AwardPictures::ReleaseSprite(const Picture& picture) {
    if (!picture) return;
    auto loaded = _loadedSprites.find(picture->Name());
    // Comparing the pointer keeps a foreign picture with the same name, or an older one since
    // replaced, from using up a usage. The count drops only after both tests: 2 becomes 1 and the
    // picture stays, 1 becomes 0 and it goes.
    if (loaded == _loadedSprites.end() || loaded->second.Image != picture || --loaded->second.Usages > 0) return;
    picture->DestroyWithTexture();
    _loadedSprites.erase(loaded);
}

}  // namespace vellicor::awards
