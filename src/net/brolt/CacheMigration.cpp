/*
 * Rewrites the cache's JSON records in the binary form that the cache reads. MigrateToBinary looks
 * for the marker, collects the meta files, converts them one by one, then converts the
 * coordinator's list and writes the marker last. Files that are already binary are recognised and
 * left as they are, so a run that was cut short can simply be repeated. A file that fails is
 * reported by itself and does not stop the others.
 */
#include "net/brolt/CacheMigration.h"

#include <filesystem>

#include "core/json/JsonValue.h"
#include "engine/Files.h"
#include "net/brolt/BroltAnalytics.h"
#include "net/brolt/BroltRecords.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::net {

namespace fs = std::filesystem;

namespace {

constexpr const char* MigrationFlagName = "migrated_to_binary";

// The JSON form of a meta record, used only for reading.
struct CachedResourceMeta {
    std::string ETag;
    int32_t ExpirationSeconds = 0;
    std::string LastAccessTimeUtc;

    static void Describe(auto& fields) {
        fields.template Class<CachedResourceMeta>();
        fields("ETag", &CachedResourceMeta::ETag, Public);
        fields("ExpirationSeconds", &CachedResourceMeta::ExpirationSeconds, Public);
        fields("LastAccessTimeUtc", &CachedResourceMeta::LastAccessTimeUtc, Public);
    }
    // The old form has no checksum; 0 makes the cache serve the copy unchecked.
    CachedResourceMetaV2 ToMetaV2() const { return {ETag, ExpirationSeconds, LastAccessTimeUtc, 0}; }
};

struct CoordContentResponseModel {
    std::vector<std::string> cdn;

    static void Describe(auto& fields) {
        fields.template Class<CoordContentResponseModel>();
        fields("cdn", &CoordContentResponseModel::cdn, Public);
    }
};

// A migration that was interrupted has left some files converted.
template <class Record>
bool IsConverted(storage::ByteView bytes) {
    std::shared_ptr<Record> record;
    return storage::JexoSerializer::TryDeserialize(bytes, record);
}

// Has three outcomes: a binary record stays, a JSON one is rewritten in place, and one that can't
// be read is removed. In the last case the resource has lost its record, and the cache deletes it
// at the next read.
void MigrateMeta(const fs::path& path) {
    std::string id = path.stem();
    std::optional<CachedResourceMeta> old;
    bool isRead = DoSafely(BroltReason::migration_exeption, id, [&] {
        storage::Bytes bytes = ReadWholeFile(path);
        // Leaves old empty with isRead true, so that neither the removal nor the rewriting below
        // happens.
        if (IsConverted<CachedResourceMetaV2>(bytes)) return;
        if (!bytes.empty()) old = FromJson<std::optional<CachedResourceMeta>>(TextOf(bytes), JsonNames::AnyCase);
        if (!old)
            throw std::runtime_error("Incorrect meta: " + path.string() + ". Meta: " + std::string(TextOf(bytes)));
    });
    if (!isRead) DoSafely(BroltReason::migration_exeption, path, [&] { fs::remove(path); });
    if (!old) return;
    DoSafely(BroltReason::migration_exeption, id,
             [&] { WriteWholeFile(path, storage::JexoSerializer::Serialize(old->ToMetaV2())); });
}

// What throws in here is caught by the DoSafely around the call. A list without CDNs is reported
// and its file left unchanged.
void MigrateCoord(const std::string& path) {
    if (!fs::exists(path)) return;
    storage::Bytes bytes = ReadWholeFile(path);
    if (IsConverted<CoordContentResponseModelV2>(bytes)) return;
    auto old = FromJson<std::optional<CoordContentResponseModel>>(TextOf(bytes), JsonNames::AnyCase);
    if (old && !old->cdn.empty()) {
        WriteWholeFile(path, storage::JexoSerializer::Serialize(CoordContentResponseModelV2{old->cdn}));
    } else {
        BroltAnalytics::SendGameHandledException(BroltReason::migration_exeption, CachePaths::CoordCacheFileName,
                                                 "incorrect coord");
    }
}

}  // namespace

void MigrateToBinary(const CachePaths& paths) {
    // Comes out as "migrated_to_binary.qmf". With the ending of a meta record, the marker is
    // passed over by the cache's expiry pass.
    std::string marker = paths.GetMetaPath(MigrationFlagName);
    DoSafely(BroltReason::migration_exeption, MigrationFlagName, [&] {
        if (fs::exists(marker)) return;
        fs::create_directories(paths.PathToCacheFolder);
        std::vector<fs::path> metas;
        // Ids may contain folders, so the search goes into them. The paths are gathered first
        // because the conversion rewrites and removes files, which should not happen in a folder
        // that is being walked.
        for (const fs::directory_entry& file : fs::recursive_directory_iterator(paths.PathToCacheFolder)) {
            if (file.is_regular_file() && file.path().extension() == CachePaths::TalvenorMetaFormat)
                metas.push_back(file);
        }
        for (const fs::path& meta : metas) MigrateMeta(meta);
        DoSafely(BroltReason::migration_exeption, paths.CoordPath(), [&] { MigrateCoord(paths.CoordPath()); });
        // Must stay last: a marker written earlier would keep an interrupted migration from being
        // taken up again.
        WriteWholeFile(marker, {});
    });
}

}  // namespace vellicor::net
