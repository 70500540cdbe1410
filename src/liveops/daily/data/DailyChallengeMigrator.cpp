/*
 * Turns the old values of the preferences into plain record files. Migrate reads up to three
 * values, brings the pack files up to date step by step, then converts progress, index and
 * catalogue and writes each to the saves folder. The order matters: MigrateTo270 puts the packs
 * where MigrateTo280 computes their checksums and where MigrateCacheManagerData renames them.
 * Failures of the cache steps are reported and passed over, and only progress that could not be
 * written makes Migrate return false. The flags of finished steps live in the old progress value,
 * which is stored again whenever one changes.
 */
#include "liveops/daily/data/DailyChallengeMigrator.h"

#include <fmt/format.h>

#include <filesystem>

#include "core/data/CrcCalculator.h"
#include "core/data/IDataProvider.h"
#include "core/extensions/ParseWhole.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Files.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeAnalytics.h"
#include "liveops/daily/DailyChallengeSettings.h"
#include "liveops/daily/data/DailyChallengeDataProvider.h"
#include "liveops/daily/data/DailyChallengeSerializer.h"
#include "net/PlainPath.h"

namespace vellicor::daily {

namespace {

namespace fs = std::filesystem;

// Must stay as it is: under another key the old progress would look missing, and Migrate would
// return true without converting anything.
constexpr const char* DailyChallengeDataKey = "DailyChallenge_Data";
constexpr const char* ResourcesManagerDataKey = "DailyChallengeResourceManager.Data";

// Reports a failure of the work instead of throwing it. Returns whether it succeeded.
bool TryCacheStep(const char* step, const Action& work, const std::string& messagePrefix = {},
                  GameHandledException reason = GameHandledException::write_exception) {
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        // All steps report under the same file name, so the step's name is what tells them apart.
        Analytics::SendGameHandledException(Constants::CacheManagerDataFile, reason, step,
                                            messagePrefix + error.what());
        return false;
    }
}

// Returns null if the value is missing. One that can't be read is reported, and must not hold up the progress.
template <class Record>
std::shared_ptr<Record> ReadLegacyContent(IDataProvider& preferences, const char* key) {
    // Stays null if GetValue throws, so the callers skip an unreadable value just like a missing
    // one.
    std::shared_ptr<Record> record;
    TryCacheStep(
        "Migrate", [&] { record = preferences.GetValue<std::shared_ptr<Record>>(key); }, {},
        GameHandledException::parse_error);
    return record;
}

// These names once came from the server, so one that leaves the folder throws.
std::string LegacyPackPath(const std::string& name) {
    if (!net::IsPlainPath(name)) throw std::invalid_argument("no name of a pack: " + name);
    return DailyChallengeDataProvider::CacheResourcesPath() + "/" + name;
}

// ---- Dates. Each function returns 0 for a text that is no date. ----

uint32_t SecondsOfRawDate(const std::string& text) {
    int64_t raw = 0;
    if (!ParseWhole(text, raw)) return 0;
    // The low 62 bits hold the ticks and the top two the kind of time, as in the binary form of a
    // .NET DateTime.
    const int64_t ticks = raw & ((int64_t{1} << 62) - 1);
    // The result has to fit into 32 bits of seconds since 1970, which end in 2106. A text of "0",
    // for example, lies far before 1970 and gives 0.
    if (ticks < DateTime::UnixEpochTicks || ticks > FromUnixTimestamp(UINT32_MAX).Ticks()) return 0;
    const bool isLocal = raw < 0;  // the ticks of a local time are universal
    // The records count in the device's own time. On a device two hours ahead of universal time, a
    // local value whose ticks say 22:00 becomes 00:00 of the next day; other values are taken as
    // they stand.
    return ToUnixTimestamp(isLocal ? DateTime(ticks, DateTimeKind::Utc).ToLocalTime() : DateTime(ticks));
}

// Unlike the player's dates, these stamps are converted to universal time.
uint32_t SecondsOfStamp(const std::string& text) {
    DateTime stamp;
    if (!DateTime::TryParse(text, stamp) || stamp < DateTime::UnixEpoch()) return 0;
    return ToUnixTimestamp(stamp.ToUniversalTime());
}

// MigrateModuleData relies on the 0 to recognise and skip a text that names no month.
uint32_t KeyOfMonthText(const std::string& text) {
    const auto month = FromDateStringBackend(text);
    return month ? GetMonthUnixDate(*month) : 0;
}

// ---- The steps ----

// Version 2.7.0 moved the packs to the other downloads.
void MigrateTo270() {
    const std::string legacy = ApplicationUtils::PersistentDirectory() + "/" + Constants::Legacy::LegacyDataFolder;
    const std::string current = DailyChallengeDataProvider::CacheResourcesPath();
    std::error_code unreadable;
    if (!fs::exists(legacy, unreadable)) return;
    // The target has to go first, because a folder can't be renamed onto one that still has files
    // in it.
    TryCacheStep("MigrateTo270.DeleteRes", [&] { fs::remove_all(current); });
    // Renaming does not create missing parents, so the folder above the target must exist.
    TryCacheStep("MigrateTo270.CreateOps", [] { fs::create_directories(ApplicationUtils::OpsResources()); });
    if (TryCacheStep("MigrateTo270", [&] { fs::rename(legacy, current); })) return;
    // BeginStep has already stored the flag, so this step gets no second try and the old folder
    // would otherwise stay for good. The packs in it can be fetched again.
    TryCacheStep("MigrateTo270.DeleteLegacy", [&] { fs::remove_all(legacy); });
}

// Version 2.8.0 added the checksums.
void MigrateTo280(CacheManagerData& cache) {
    // Each list is filled only while it is empty, so entries that already have checksums are kept.
    // The results stay in memory, where MigrateCacheManagerData picks them up.
    if (cache.CacheManagerContents.size() == 0) {
        for (const auto& [month, content] : cache.DailyChallengeContents) {
            // A name that is refused here ends the whole step, since Migrate wraps it in a single
            // TryCacheStep. Entries added before that remain.
            const std::string pack = LegacyPackPath(month);
            if (!fs::exists(pack)) continue;
            // The checksum is that of the file as it lies on the device, not one taken from the
            // catalogue.
            cache.CacheManagerContents[month] = {content.DcPath, content.UpdatedAt, CrcCalculator::GetCrc(pack)};
        }
    }
    if (cache.CacheManagerContentsToUpdate.size() == 0) {
        for (const auto& [key, update] : cache.PacksToUpdates) {
            const std::string pack = LegacyPackPath(update.CurrentPackPath);
            // An update is carried over only if both its own file and the pack it replaces are
            // there.
            if (!fs::exists(pack) || !fs::exists(LegacyPackPath(update.OriginalPackPath))) continue;
            cache.CacheManagerContentsToUpdate[key] = {{update.DcPath, update.UpdatedAt, CrcCalculator::GetCrc(pack)},
                                                       update.OriginalPackPath,
                                                       update.CurrentPackPath};
        }
    }
}

// The result points into the catalogue, so it is valid only while that lives unchanged. Null
// stands for a missing catalogue, one without content, or a month it doesn't list.
const DailyChallengeContent* FindLegacyContent(const ResourceManagerData* catalogue, const std::string& month) {
    if (!catalogue || !catalogue->Content) return nullptr;
    const auto found = std::ranges::find(*catalogue->Content, month, &DailyChallengeContent::Date);
    return found == catalogue->Content->end() ? nullptr : &*found;
}

// Packs were named after their month, and now get numbers. Updates that were still waiting are dropped.
DailyChallengeCacheManagerDataModel MigrateCacheManagerData(const CacheManagerData& legacyData,
                                                            const ResourceManagerData* catalogue) {
    DailyChallengeCacheManagerDataModel index;
    // Numbers the packs on the device from 1 in the order of the old index.
    // MigrateResourceManagerData counts separately, so the same number can mean different packs in
    // the two records.
    uint32_t fileId = 0;
    for (const auto& [month, pack] : legacyData.CacheManagerContents) {
        ++fileId;
        // The path is built inside the work, so a refused name is reported like a failed rename
        // and the loop goes on with the next pack. The named capture is there because not every
        // compiler can capture a structured binding directly.
        const auto rename = [&, &name = month] {
            fs::rename(LegacyPackPath(name), DailyChallengeDataProvider::PackPath(fileId));
        };
        TryCacheStep("MigrateCacheManagerData", rename,
                     fmt::format("[Migration] CacheManagerContents error on rename : {}, ", fileId));
        index.CachedFiles[fileId] = {fileId, pack.DcPath, pack.Crc, SecondsOfStamp(pack.UpdatedAt)};
        // The award is known only to the catalogue, so a month it lacks gets a file entry but no
        // content entry. With two packs of which only the second is listed, CachedFiles holds 1
        // and 2, while CachedContent holds one month pointing to 2.
        if (const DailyChallengeContent* content = FindLegacyContent(catalogue, month)) {
            const uint32_t key = KeyOfMonthText(month);
            index.CachedContent[key] = {key, fileId, content->AwardId, SecondsOfStamp(content->UpdatedAt)};
        }
    }
    // The new index has no entry for these files, so they would only take up space.
    for (const auto& waiting : legacyData.CacheManagerContentsToUpdate) {
        TryCacheStep("MigrateCacheData.DeleteUpdate",
                     [&] { fs::remove(LegacyPackPath(waiting.second.CurrentPackPath)); });
    }
    return index;
}

// Writes one record as the plain file that DailyChallengeDataProvider looks for. It returns false
// if encoding, the folder or the writing fails, and Migrate heeds that only for the progress.
template <class Record>
bool SetDataToFile(const Record& record, const char* fileName, const char* recordName) {
    // Encoding comes before any access to the disk, so a failure here leaves an existing file as
    // it was.
    storage::Bytes bytes;
    std::string error;
    if (!DailyChallengeSerializer().TrySerialize(record, bytes, &error)) {
        Analytics::SendGameHandledException(
            fileName, GameHandledException::serialize_error, "Migrate",
            fmt::format("[Migration] Error on serialize {} for migration : {}", recordName, error));
        return false;
    }
    const std::string folder = DailyChallengeDataProvider::CacheSavesPath();
    // The provider's constructor makes this folder too; doing it here as well means that it
    // doesn't matter which of them runs first.
    if (std::exception_ptr failure; !ApplicationUtils::CreateDirectory(folder, failure)) {
        Analytics::SendGameHandledException(Constants::PackageId, GameHandledException::write_exception, {},
                                            "Can't create module directory");
        return false;
    }
    try {
        WriteWholeFile(folder + "/" + fileName, bytes);
        return true;
    } catch (const std::system_error&) {
        Analytics::SendGameHandledException(fileName, GameHandledException::write_exception);
        return false;
    }
}

}  // namespace

bool DailyChallengeMigrator::Migrate() {
    using Common = DailyChallengeCommonData;
    // Not read through ReadLegacyContent, which would make unreadable progress look missing and so
    // end the migration as if it were done.
    const auto common = _dataProvider.GetValue<std::shared_ptr<Common>>(DailyChallengeDataKey);
    if (!common || common->IsCompletedCacheMigrationFor300) return true;
    const auto cache = ReadLegacyContent<CacheManagerData>(_dataProvider, Constants::Legacy::DataKey);
    const auto catalogue = ReadLegacyContent<ResourceManagerData>(_dataProvider, ResourcesManagerDataKey);

    if (BeginStep(*common, &Common::IsCompletedFileMigrationFor270)) MigrateTo270();
    // The cache is tested first, so without one the flag stays unset and nothing is stored.
    if (cache && BeginStep(*common, &Common::IsCompletedCacheMigrationFor280)) {
        TryCacheStep("MigrateTo280", [&] { MigrateTo280(*cache); }, {}, GameHandledException::read_exception);
    }

    // The result is kept rather than acted on at once, so that the index and the catalogue are
    // still written if the progress fails.
    const bool isSaved = SetDataToFile(MigrateModuleData(*common, _settings), Constants::ModuleDataFile, "module data");
    if (cache) {
        SetDataToFile(MigrateCacheManagerData(*cache, catalogue.get()), Constants::CacheManagerDataFile,
                      Constants::CacheManagerDataFile);
    }
    // MigrateResourceManagerData dereferences Content without a check of its own.
    if (catalogue && catalogue->Content) {
        SetDataToFile(MigrateResourceManagerData(*catalogue), Constants::ResourcesManagerDataFile,
                      Constants::ResourcesManagerDataFile);
    }
    // The final flag stays unset, so the next call converts everything again, except for the steps
    // whose flags BeginStep has stored.
    if (!isSaved) return false;
    common->IsCompletedCacheMigrationFor300 = true;
    _dataProvider.SetValue(DailyChallengeDataKey, *common);
    return true;
}

bool DailyChallengeMigrator::BeginStep(DailyChallengeCommonData& legacyData, bool DailyChallengeCommonData::*flag) {
    // The exchange sets the flag and yields its old value: the first call gets false, stores the
    // record and lets the step run, while a later one gets true and stops here.
    if (std::exchange(legacyData.*flag, true)) return false;
    _dataProvider.SetValue(DailyChallengeDataKey, legacyData);
    return true;
}

// Needs no migrator, because DailyChallengeSyncController also uses it for old progress that
// arrives from outside.
DailyChallengeModuleDataModel DailyChallengeMigrator::MigrateModuleData(const DailyChallengeCommonData& legacyData,
                                                                        const DailyChallengeSettings& settings) {
    DailyChallengeModuleDataModel data{.InstallDate = SecondsOfRawDate(legacyData.InstallDateRaw),
                                       .FirstMonthDate = SecondsOfRawDate(legacyData.FirstMonthRaw),
                                       .IsTutorialShown = legacyData.IsTutorialShown};
    // One bad date replaces both, so that the two always come from the same source. A valid
    // install date beside a first month of "0" is therefore given up too.
    if (data.InstallDate == 0 || data.FirstMonthDate == 0) {
        data.InstallDate = ToUnixTimestamp(DailyChallengeTimeManager::Now());
        data.FirstMonthDate = ToUnixTimestamp(settings.FirstMonthOfNewPlayer());
        Analytics::SendGameHandledException(
            "MigrateModuleData", GameHandledException::invalid_value,
            "install date is " + legacyData.InstallDateRaw + ", first month is " + legacyData.FirstMonthRaw,
            "some value is invalid, use default date");
    }
    for (const auto& [text, month] : legacyData.Months) {
        const uint32_t key = KeyOfMonthText(text);
        // A text that names no month is dropped, as its progress could not be assigned to one.
        if (key == 0) continue;
        // The days are copied without checking their number, since ProgressOf treats missing ones
        // as not played. If two texts give the same key, the later one wins.
        data.Months[key] = std::make_shared<DailyChallengeMonthDataModel>(
            DailyChallengeMonthDataModel{key, month.IsAwardReceived, month.IsCompletedMonth, month.Days});
    }
    return data;
}

DailyChallengeBackendDataModel DailyChallengeMigrator::MigrateResourceManagerData(
    const ResourceManagerData& legacyData) const {
    DailyChallengeBackendDataModel data{.Response = {.Cdn = legacyData.Cdn}, .ResponseEtag = legacyData.ContentHash};
    uint32_t fileId = 0;
    for (const DailyChallengeContent& content : *legacyData.Content) {
        // Each old entry yields a file and a content with the same new id: the second entry
        // becomes file 2 and a content that points to 2.
        ++fileId;
        data.Response.Files.push_back({fileId, content.DcPath, content.Crc, SecondsOfStamp(content.UpdatedAt)});
        data.Response.Content.push_back({KeyOfMonthText(content.Date), fileId, content.AwardId, 0});
    }
    // The flag is taken from the built-in catalogue. If there is none, it keeps its default.
    if (const auto& builtIn = _settings.LocalContentSettings.Get()) {
        data.Response.IsRepeatable = builtIn->Response.IsRepeatable;
    }
    return data;
}

}  // namespace vellicor::daily
