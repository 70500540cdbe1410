/*
 * Stores remote resources as files, each with a meta record that holds its tag, checksum, lifetime
 * and last use. The public methods check the id, wrap the two paths in a CacheEntry and leave most
 * of the file work to background jobs, whose results come back through callbacks. Path and meta
 * lookups, the clearing of a copy and the reading of the coordinator's list touch the disk
 * directly in the call. File errors pass through DoSafely, which turns them into a report and a
 * false or empty result.
 */
#include "net/brolt/CacheController.h"

#include <filesystem>

#include "core/data/CrcCalculator.h"
#include "core/threading/BackgroundWork.h"
#include "core/threading/RoutineManager.h"
#include "core/time/WrongClock.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/DateTime.h"
#include "engine/Files.h"
#include "net/PlainPath.h"
#include "net/brolt/BroltAnalytics.h"
#include "net/brolt/CacheMigration.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::net {

namespace fs = std::filesystem;
using storage::JexoSerializer;

namespace {

using ResourceState = BroltAnalytics::ResourceState;

// Keeps resources from colliding with the cache's own files. An id "a.qmf" would be the meta
// record of the resource "a", and "coord" would overwrite the list of CDNs. The first complaint
// that fits is reported, and the caller must then leave the disk alone.
bool ValidateResourceId(const std::string& id) {
    const char* complaint = nullptr;
    if (id.empty()) {
        complaint = "Validate resource id failed - resourceId is null or empty";
    } else if (id.ends_with(CachePaths::TalvenorMetaFormat)) {
        complaint = "Resource can't have format .qmf";
    } else if (FirstPartOf(id) == CachePaths::CoordCacheFileName) {
        complaint = "Resource id cant be equal to coords filename: coord";
    } else if (!IsPlainPath(id)) {
        complaint = "Resource id is not a place in the cache";
    }
    if (complaint) BroltAnalytics::SendGameHandledException(BroltReason::invalid_value, id, complaint);
    return !complaint;
}

// The two files of one resource. A value, so that background jobs can take it along.
class CacheEntry {
public:
    // The members are initialised in the order of their declaration, so _id is already filled when
    // the two paths are built from it; the parameter has been moved from by then.
    CacheEntry(const CachePaths& paths, std::string id)
        : _id(std::move(id)), _path(paths.GetPathToCachedFile(_id)), _metaPath(paths.GetMetaPath(_id)) {}

    bool Exists() const { return IsFile(_path); }

    // Reading also tidies up: a record whose resource is gone, or whose decoding throws, is
    // removed. Without a record the result is empty, and nothing is reported.
    std::optional<CachedResourceMetaV2> ReadMeta() const {
        if (!IsFile(_metaPath)) return std::nullopt;
        std::shared_ptr<CachedResourceMetaV2> meta;
        auto read = [&] { JexoSerializer::TryDeserialize(ReadWholeFile(_metaPath), meta); };
        // The order matters: an orphaned record is not even decoded, so it goes without a parse
        // error being reported.
        if (!Exists() || !DoSafely(BroltReason::parse_error, _id, read)) {
            DoSafely(BroltReason::read_exception, _id, [&] { fs::remove(_metaPath); });
        }
        return meta ? std::optional(*meta) : std::nullopt;
    }

    bool SaveMeta(const CachedResourceMetaV2& meta) const {
        return DoSafely(BroltReason::write_exception, fs::path(_metaPath).filename(),
                        [&] { WriteWholeFile(_metaPath, JexoSerializer::Serialize(meta)); });
    }

    // A copy without a meta record, or with another checksum, is deleted.
    std::optional<storage::Bytes> Read(const std::string& nowUtc) const {
        storage::Bytes bytes;
        if (!Exists() || !DoSafely(BroltReason::write_exception, _id, [&] { bytes = ReadWholeFile(_path); })) return {};
        std::optional<CachedResourceMetaV2> meta = ReadMeta();
        // The checksum is computed only if the record has one. Records from the migration and the
        // interim one in Write carry 0, and their bytes are served unchecked.
        if (!meta || (meta->Crc != 0 && meta->Crc != CrcCalculator::GetCrc(bytes))) {
            Delete();
            return std::nullopt;
        }
        // Each read counts as a use and so postpones the expiry. The text has whole seconds, so a
        // second read within the same second finds the time unchanged and spares the disk a write.
        if (std::exchange(meta->LastAccessTimeUtc, nowUtc) != nowUtc) SaveMeta(*meta);
        return bytes;
    }

    // An older copy stays until the new one takes its place: without a connection it is better than none. In between,
    // the meta record vouches for neither, so that after a kill the one that is there is served, and downloaded anew.
    bool Write(const storage::Bytes& bytes, const CachedResourceMetaV2& meta) const {
        // Must be asked before the rename, after which the file is there in either case. It
        // decides between the reports "updated" and "downloaded".
        const bool existed = Exists();
        // The bytes go to a neighbouring file first, so a full disk or a kill during the long
        // write leaves the current copy whole.
        const std::string beside = UnfinishedPath(_path);
        const bool hasRoom = DoSafely(BroltReason::write_exception, _id, [&] {
            fs::create_directories(fs::path(_path).parent_path());
            WriteWholeFile(beside, bytes);
        });
        // The empty tag and the checksum 0 are what make this record fit both the old and the new
        // bytes.
        const CachedResourceMetaV2 ofEither{.ExpirationSeconds = meta.ExpirationSeconds,
                                            .LastAccessTimeUtc = meta.LastAccessTimeUtc};
        const bool isInPlace = hasRoom && SaveMeta(ofEither) &&
                               DoSafely(BroltReason::write_exception, _id, [&] { fs::rename(beside, _path); });
        if (isInPlace) {
            // Only now do the tag and checksum describe the file in place. If this save fails, the
            // write still counts as done.
            SaveMeta(meta);
            BroltAnalytics::SendResourceStateChanged(_id, existed ? ResourceState::updated : ResourceState::downloaded);
            return true;
        }
        // The unfinished file may never have been created, so a failure to remove it is not
        // reported. An older copy, if there was one, goes on being served, which is why only a
        // first download is reported as lost.
        std::error_code ignored;
        fs::remove(beside, ignored);
        if (!existed) BroltAnalytics::SendResourceStateChanged(_id, ResourceState::deleted_cache_failed);
        return false;
    }

    // Each file has its own DoSafely, so a failure on the record does not keep the resource from
    // being deleted.
    void Delete() const {
        for (const std::string& path : {_metaPath, _path}) {
            if (IsFile(path)) DoSafely(BroltReason::delete_exception, _id, [&] { fs::remove(path); });
        }
    }

    // Leaves a resource alone if its record is missing, sets no lifetime or has a time that cannot
    // be parsed.
    void DeleteIfExpired(DateTime utcNow) const {
        std::optional<CachedResourceMetaV2> meta = ReadMeta();
        DateTime lastAccess;
        if (!meta || meta->ExpirationSeconds <= 0 || !DateTime::TryParse(meta->LastAccessTimeUtc, lastAccess)) return;
        // A clock that was wrong must not make the copy last for years, nor delete one that was used yesterday.
        const int64_t last = lastAccess.UnixSeconds(), now = utcNow.UnixSeconds();
        // The time is set to the present, which starts the lifetime anew from this pass.
        if (IsAhead(last, now) || (IsBeforeThisGame(last) && !IsBeforeThisGame(now))) {
            meta->LastAccessTimeUtc = utcNow.ToText();
            SaveMeta(*meta);
            return;
        }
        // With a lifetime of 3600 seconds and a last use at 14:05:09, the copy is kept at 15:05:08
        // and deleted at 15:05:09.
        if ((utcNow - lastAccess).TotalSeconds() < meta->ExpirationSeconds) return;
        Delete();
        BroltAnalytics::SendResourceStateChanged(_id, ResourceState::deleted_expired);
    }

    static bool IsFile(const std::string& path) {
        std::error_code missing;
        return fs::is_regular_file(path, missing);
    }

private:
    std::string _id, _path, _metaPath;
};

// Subfolders are not visited.
void ClearUnusedFiles(const CachePaths& paths, DateTime utcNow) {
    DoSafely(BroltReason::delete_exception, paths.PathToCacheFolder, [&] {
        std::error_code missing;
        // With the error code, a folder that does not exist yet gives an empty loop instead of a
        // reported exception.
        for (const fs::directory_entry& file : fs::directory_iterator(paths.PathToCacheFolder, missing)) {
            std::string name = file.path().filename();
            if (name.ends_with(CachePaths::CoordCacheFileName) || name.ends_with(CachePaths::TalvenorMetaFormat))
                continue;
            // Records are skipped above because each is judged here together with its resource.
            CacheEntry(paths, name).DeleteIfExpired(utcNow);
        }
    });
}

// Reads that end together, with the last of them or with the time-out.
struct PendingReads {
    std::function<void(ResourceBytes)> OnComplete;
    ResourceBytes Resources;
    size_t Open = 0;
    RoutineHandle TimeOut;

    // May be called by both the last read and the time-out. The first call takes the callback out,
    // so the second finds none and does nothing.
    void Complete() {
        TimeOut.Stop();
        if (OnComplete) std::exchange(OnComplete, nullptr)(std::move(Resources));
    }
};

// The weak pointer keeps this wait from holding on to the buffers of reads that have long ended.
Routine CompleteAfter(int seconds, std::weak_ptr<PendingReads> reads) {
    co_await WaitReal(seconds);
    if (std::shared_ptr<PendingReads> late = reads.lock()) late->Complete();
}

}  // namespace

CacheController::CacheController() : _paths{ApplicationUtils::PersistentDirectory() + CachePaths::CachedFolderPath} {
    // Runs to its end before the expiry pass is queued, since that pass understands only the
    // binary records.
    MigrateToBinary(_paths);
    BackgroundWork::Run([paths = _paths, now = DateTime::UtcNow()] { ClearUnusedFiles(paths, now); });
}

std::optional<std::string> CacheController::ProvideResourcePath(const std::string& id) const {
    std::string path = _paths.GetPathToCachedFile(id);
    return ValidateResourceId(id) && CacheEntry::IsFile(path) ? std::optional(path) : std::nullopt;
}

std::optional<CachedResourceMetaV2> CacheController::GetCachedResourceMeta(const std::string& id) const {
    return ValidateResourceId(id) ? CacheEntry(_paths, id).ReadMeta() : std::nullopt;
}

void CacheController::ProvideResourcesAsDictionary(const ResourceIds& ids, int timeOutSeconds,
                                                   std::function<void(ResourceBytes)> onComplete) {
    auto reads = std::make_shared<PendingReads>(PendingReads{std::move(onComplete)});
    for (const std::string& id : ids) {
        // A resource still being written counts as present: its write was queued earlier, so the
        // read queued here comes after it.
        if (!IsCachingResource(id) && !IsResourceCached(id)) continue;
        ++reads->Open;
        BackgroundWork::Run(
            [entry = CacheEntry(_paths, id), now = DateTime::UtcNow().ToText()] { return entry.Read(now); },
            [reads, id](std::optional<storage::Bytes> bytes) {
                // After a time-out the callback is gone, and bytes that arrive late are dropped.
                if (bytes && reads->OnComplete) reads->Resources[id] = std::move(*bytes);
                if (--reads->Open == 0) reads->Complete();
            });
    }
    // Nothing was queued, so no read would ever complete the request.
    if (reads->Open == 0) {
        reads->Complete();
    } else if (timeOutSeconds > 0) {
        reads->TimeOut = RoutineManager::Instance()->StartCor(CompleteAfter(timeOutSeconds, reads));
    }
}

void CacheController::CacheResource(const std::string& id, storage::Bytes bytes, CachedResourceMetaV2 meta,
                                    std::function<void(bool)> onCachedStateUpdated) {
    if (!ValidateResourceId(id)) return onCachedStateUpdated(false);
    // One entry for each pending write, so the same id may be in here twice.
    _cachingResources.insert(id);
    BackgroundWork::Run(
        [entry = CacheEntry(_paths, id), bytes = std::move(bytes), meta] { return entry.Write(bytes, meta); },
        WhileAlive(this, [this, id, onCachedStateUpdated](bool isCached) {
            // Erasing through the iterator removes a single entry. Erasing by id would remove them
            // all, and the resource would seem finished while a second write is still queued.
            _cachingResources.erase(_cachingResources.find(id));
            onCachedStateUpdated(isCached);
        }));
}

void CacheController::UpdateResourceExpirationSeconds(const std::string& id, int seconds) {
    if (!ValidateResourceId(id)) return;
    BackgroundWork::Run([entry = CacheEntry(_paths, id), seconds] {
        // Read inside the job, behind the writes queued before it, so that the record they leave
        // is the one changed. Without a record there is nothing to change.
        std::optional<CachedResourceMetaV2> meta = entry.ReadMeta();
        if (meta && std::exchange(meta->ExpirationSeconds, seconds) != seconds) entry.SaveMeta(*meta);
    });
}

// At once and not in the background: the caller's next request must not find the copy.
void CacheController::ClearCachedResource(const std::string& id) {
    if (!ValidateResourceId(id)) return;
    CacheEntry(_paths, id).Delete();
    BroltAnalytics::SendResourceStateChanged(id, ResourceState::invalidated);
}

void CacheController::CacheCoord(const CoordContentResponseModelV2& model) {
    // The job gets copies of the paths and the list, so it does not depend on this controller or
    // on the caller's model.
    BackgroundWork::Run([paths = _paths, model] {
        DoSafely(BroltReason::write_exception, paths.CoordPath(), [&] {
            fs::create_directories(paths.PathToCacheFolder);
            WriteWholeFile(paths.CoordPath(), JexoSerializer::Serialize(model));
        });
    });
}

std::optional<storage::Bytes> CacheController::GetCoordsContent() const {
    std::optional<storage::Bytes> bytes;
    std::string path = _paths.CoordPath();
    // A missing file is normal before the first reply and is not reported; only a failed read is.
    if (CacheEntry::IsFile(path)) DoSafely(BroltReason::no_file, path, [&] { bytes = ReadWholeFile(path); });
    return bytes;
}

void CacheController::ClearCoordsContent() {
    DoSafely(BroltReason::delete_exception, _paths.CoordPath(), [&] { fs::remove(_paths.CoordPath()); });
}

}  // namespace vellicor::net
