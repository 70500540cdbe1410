/*
 * Finds the bundle of a level or of its preview and hands it to the caller's callback as a node
 * tree or a LevelPreview. Built-in resources are asked first; whatever they don't have goes to the
 * content cache, under a path made of quality, level id and file name. What the cache reads is
 * unpacked by LevelUnpacker, and a bundle that can't be unpacked is invalidated. Previews in work
 * and previews already loaded are kept in two maps, by which ReleasePreview tells whether to abort
 * or to unload.
 */
#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>

#include "app/common/EDebugUtils.h"
#include "engine/Node.h"
#include "engine/assets/BundleFile.h"
#include "levels/catalogue/LevelPreview.h"
#include "levels/catalogue/LevelUnpacker.h"
#include "levels/catalogue/Orvil.h"
#include "levels/catalogue/OrvilBuiltInResources.h"
#include "levels/catalogue/OrvilServerLink.h"
#include "net/http/InternetStateProvider.h"
#include "net/vunt/VuntContentProvider.h"

namespace vellicor::levels {

using app::DownloadErrorReason;

namespace {

// ClearLevel and GetLevelPreview walk through these to drop cached bundles. A quality that isn't
// listed is reported, but its path is still built and requested.
constexpr uint8_t ExistingQualities[] = {0, 2};
constexpr const char *LevelFile = "level.bundle", *PreviewFile = "preview.bundle";

// Level 57 of quality 2 has its level at "2/57/level.bundle".
std::string ContentPath(int levelId, uint8_t quality, const char* file) {
    return fmt::format("{}/{}/{}", int{quality}, levelId, file);
}

// Older versions of the game kept bundles without their quality.
std::string ObsoleteContentPath(int levelId, const char* file) {
    return fmt::format("{}/{}", levelId, file);
}

bool IsKnownQuality(uint8_t quality) {
    return std::ranges::count(ExistingQualities, quality) > 0;
}

// Bundles of an unknown quality would never be cleared.
void ReportUnknownQuality(int levelId, app::TextOrNone message) {
    app::EDebugUtils::LogToLocalAndAnalytics("Orvil", fmt::format("LevelID:{}", levelId), message,
                                             app::GameHandledReason::invalid_value);
}

}  // namespace

std::string Orvil::GetLevelContentPath(int levelId, uint8_t quality) {
    if (!IsKnownQuality(quality)) ReportUnknownQuality(levelId, nullptr);
    return ContentPath(levelId, quality, LevelFile);
}

std::string Orvil::GetLevelPreviewContentPath(int levelId, uint8_t quality) {
    if (!IsKnownQuality(quality)) {
        ReportUnknownQuality(levelId, fmt::format("Preview for level [{}] has unregistered quality [{}]. Add quality "
                                                  "level to _existingQualities for correct cache clearing",
                                                  levelId, int{quality}));
    }
    return ContentPath(levelId, quality, PreviewFile);
}

bool Orvil::HasCachedContent(const std::string& contentPath) const {
    return _content->ContentCached(contentPath);
}

// A null server list becomes an empty one, since the request holds its own list. The callbacks are
// left for the caller to fill in.
net::VuntContentRequest Orvil::RequestFor(std::string path, uint32_t crc, const levels::CdnCollection& servers) const {
    return {.ContentRelativePath = std::move(path),
            .Crc = crc,
            .CdnCollection = servers ? *servers : std::vector<std::string>(),
            .StallSeconds = static_cast<float>(_link->GetTimeout())};
}

// ---- Ahead of need ----

void Orvil::CacheProgressionLevel(const LevelContentMeta& meta, const Action& onSuccess, const Action& onFailed) {
    // The sign of the id plays no part here: -57 and 57 both lead to "0/57/level.bundle" at
    // quality 0.
    const int id = std::abs(meta.Id);
    if (_builtInResources->HasLevel(id)) return Call(onSuccess);
    net::VuntContentRequest request = RequestFor(GetLevelContentPath(id, meta.Quality), meta.Crc, meta.CdnCollection);
    // With nothing to download, success is told at once, before this method returns.
    if (HasCachedContent(request.ContentRelativePath)) return Call(onSuccess);
    request.OnCached = onSuccess;
    request.OnFailed = onFailed;
    _content->CacheContent(std::move(request));
}

void Orvil::CacheProgressionLevelPreview(const LevelContentMeta& meta) {
    const int id = std::abs(meta.Id);
    if (_builtInResources->HasLevelPreview(id)) return;
    // No callbacks are set, so nobody hears how this download ends; a later GetLevelPreview finds
    // out by looking into the cache.
    _content->CacheContent(
        RequestFor(GetLevelPreviewContentPath(id, meta.Quality), meta.OpenedPreviewCrc, meta.CdnCollection));
}

// ---- Levels ----

void Orvil::GetLevel(const LevelContentMeta& meta, const LevelCallback& optionalCallback) {
    // Calling an empty std::function throws, so a callback that does nothing takes its place and
    // the code below needs no checks.
    const LevelCallback callback = optionalCallback ? optionalCallback : [](auto, auto) {};
    // This comes before the look at the built-in levels, so an obsolete copy that can't be used is
    // dropped for a built-in level too.
    const std::string path = ChooseLevelPath(meta);
    std::string builtIn;
    if (!_builtInResources->TryGetLevel(meta.Id, builtIn)) return FetchLevel(path, meta, callback);
    // A built-in level without a path is a content error; the server isn't tried instead.
    if (builtIn.empty()) return callback(nullptr, DownloadErrorReason::Content);
    LevelUnpacker::UnpackLevel([builtIn] { return BundleFile::Open(builtIn); },
                               WhileAlive(this, [callback](std::shared_ptr<Node> level) {
                                   callback(level, level ? DownloadErrorReason::None : DownloadErrorReason::Content);
                               }));
}

// A bundle at the obsolete path is one of quality 0.
std::string Orvil::ChooseLevelPath(const LevelContentMeta& meta) {
    const std::string path = GetLevelContentPath(meta.Id, meta.Quality);
    const std::string obsolete = ObsoleteContentPath(meta.Id, LevelFile);
    // With quality 0 and "57/level.bundle" in the cache, that path is returned and the copy must
    // stay. In the other cases the obsolete copy is invalidated and the path begins with the
    // quality, such as "2/57/level.bundle".
    if (meta.Quality == 0 && HasCachedContent(obsolete)) return obsolete;
    _content->InvalidateContent(obsolete);
    return path;
}

// The callback gets None with a level, Content when the bundle couldn't be unpacked, and Server
// when the download failed or there was neither a cached copy nor a network.
void Orvil::FetchLevel(const std::string& path, const LevelContentMeta& meta, const LevelCallback& callback) {
    if (!HasCachedContent(path) && !_internet->IsReachable()) return callback(nullptr, DownloadErrorReason::Server);

    // The path may be the obsolete one. Once that copy is invalidated, the next GetLevel chooses
    // the path with the quality.
    auto onUnpacked = WhileAlive(this, [this, path, callback](std::shared_ptr<Node> level) {
        if (level) return callback(std::move(level), DownloadErrorReason::None);
        _content->InvalidateContent(path);  // or the cache would serve the damaged bundle for ever
        callback(nullptr, DownloadErrorReason::Content);
    });
    net::VuntContentRequest request = RequestFor(path, meta.Crc, meta.CdnCollection);
    request.RetryDelays = _link->GetRequestDelays().value_or(std::vector<int>());
    // Covers both a link that has no delays and one that gives an empty list.
    if (request.RetryDelays.empty()) request.RetryDelays = {1, 3};
    // The inner lambda holds the file by shared pointer, so it stays open until the unpacker lets
    // go of it.
    request.OnRead = WhileAlive(this, [onUnpacked](const std::shared_ptr<const BundleFile>& file) {
        LevelUnpacker::UnpackLevel([file] { return file; }, onUnpacked);
    });
    request.OnFailed = [callback] { callback(nullptr, DownloadErrorReason::Server); };
    // A download ahead of need waits minutes between its attempts, which the player must not.
    _content->ForceUseLastAttemptRequestContent(path);
    _content->RequestContent(std::move(request));
}

// For level 57 this drops "0/57/level.bundle", "2/57/level.bundle" and "57/level.bundle". Previews
// stay in the cache.
void Orvil::ClearLevel(int orvilId) {
    for (uint8_t quality : ExistingQualities) _content->InvalidateContent(ContentPath(orvilId, quality, LevelFile));
    _content->InvalidateContent(ObsoleteContentPath(orvilId, LevelFile));
}

// ---- Previews ----

void Orvil::GetLevelPreview(const LevelContentRequestData& request, const PreviewCallback& optionalCallback) {
    const PreviewCallback callback = optionalCallback ? optionalCallback : [](auto) {};
    if (std::string builtIn; _builtInResources->TryGetPreview(request.LevelId, builtIn)) {
        return GetBuiltInPreview(builtIn, callback);
    }
    _content->InvalidateContent(ObsoleteContentPath(request.LevelId, PreviewFile));
    // Just the requested quality may stay: a request for quality 2 drops "0/57/preview.bundle".
    for (uint8_t quality : ExistingQualities) {
        if (quality != request.Quality) ClearContent(request.LevelId, quality);
    }
    const std::string path = GetLevelPreviewContentPath(request.LevelId, request.Quality);
    // The gallery asks again as soon as the network is back, whereas a download waits minutes between its attempts.
    if (!HasCachedContent(path) && !_internet->IsReachable()) return callback(nullptr);
    _content->ForceUseLastAttemptRequestContent(path);
    RequestPreview(path, request.Crc, callback);
}

void Orvil::GetBuiltInPreview(const std::string& path, const PreviewCallback& callback) {
    if (path.empty()) return callback(nullptr);
    // Built-in previews are kept by path and shared by their callers; ReleasePreview doesn't touch
    // them.
    if (auto kept = _builtInPreviews.find(path); kept != _builtInPreviews.end()) return callback(kept->second);
    auto onUnpacked = WhileAlive(this, [this, path, callback](std::shared_ptr<Bundle> bundle) {
        if (!bundle) return callback(nullptr);
        // If two requests unpacked the same path at once, emplace keeps the first preview and both
        // callers get that one.
        callback(_builtInPreviews.emplace(path, std::make_shared<LevelPreview>(std::move(bundle))).first->second);
    });
    LevelUnpacker::UnpackBundle([path] { return BundleFile::Open(path); }, onUnpacked);
}

void Orvil::RequestPreview(const std::string& path, uint32_t crc, const PreviewCallback& callback) {
    // The previews of bonus levels come from the regular catalogue's servers too.
    net::VuntContentRequest request = RequestFor(path, crc, RegularCatalogCdnCollection());
    // The request's id isn't known yet when the callbacks are made, so they share this place,
    // which OnRegister fills.
    auto id = std::make_shared<uint64_t>();
    // The cache calls back only while it lives, and it is this object's own.
    request.OnRegister = [this, id, path](uint64_t requestId) { _runningPreviews[*id = requestId] = path; };
    auto onUnpacked = WhileAlive(this, [this, id, path, callback](std::shared_ptr<Bundle> bundle) {
        // ReleasePreview takes the entry out, so erase finds nothing and the callback isn't
        // called, not even with null.
        if (_runningPreviews.erase(*id) == 0) return;    // it was released meanwhile
        if (!bundle) _content->InvalidateContent(path);  // or the cache would serve the damaged bundle for ever
        // A bundle without names is a failure for the caller, but unlike a damaged one it stays in
        // the cache.
        if (!bundle || bundle->Names().empty()) return callback(nullptr);
        // An entry that is already there for the path wins, so a second request gets a
        // LevelPreview of its own over the first bundle.
        callback(std::make_shared<LevelPreview>(_loadedPreviews.emplace(path, std::move(bundle)).first->second));
    });
    request.OnRead = [onUnpacked](const std::shared_ptr<const BundleFile>& file) {
        LevelUnpacker::UnpackBundle([file] { return file; }, onUnpacked);
    };
    request.OnFailed = [this, id, callback] {
        // Otherwise ReleasePreview would take the failed request for a running one and abort it
        // instead of unloading a loaded bundle.
        _runningPreviews.erase(*id);
        callback(nullptr);
    };
    _content->RequestContent(std::move(request));
}

void Orvil::ReleasePreview(const LevelContentRequestData& request) {
    const std::string path = ContentPath(request.LevelId, request.Quality, PreviewFile);
    const auto running = std::ranges::find_if(_runningPreviews, [&](const auto& one) { return one.second == path; });
    if (running != _runningPreviews.end()) {
        // The entry is out of the map before the abort begins, so an unpacking that ends later
        // counts as released.
        _content->AbortRequest(_runningPreviews.extract(running).key());
    } else if (auto loaded = _loadedPreviews.extract(path)) {
        // Taking the entry out first makes the next request store a fresh bundle instead of
        // finding the unloaded one.
        loaded.mapped()->Unload(true);
    }
}

// Drops the preview alone; the level's bundle of the same quality is left to ClearLevel.
void Orvil::ClearContent(int levelId, uint8_t quality) {
    _content->InvalidateContent(ContentPath(levelId, quality, PreviewFile));
}

}  // namespace vellicor::levels
