/*
 * Compares the plain files of each listed key with the copies in the local storage and keeps the
 * side that was written last. Without storage copies, or when the legacy files are newer, these go
 * to storage::Migration; otherwise they are deleted. A key without legacy files is passed over
 * before the storage is looked at. If a migration fails, the start goes on only when the storage
 * can be listed and holds a copy of the record.
 */
#include "savedata/migration/LegacySaveFileMigration.h"

#include <algorithm>
#include <filesystem>

#include "app/common/EDebugUtils.h"
#include "storage/local/Backups.h"
#include "storage/local/Migration.h"

namespace vellicor::savedata {

namespace {

namespace fs = std::filesystem;
using app::GameHandledReason;

constexpr const char* LegacyReportSource = "[LegacySaveFileMigration]";

// The list is closed: a record that is added to the game has never had a legacy file.
constexpr const char* LegacyKeys[] = {
    "player_data_main",
    "player_data",
    "migration_flags_data",
    "tooltip_data",
    "misc_data",
    "postcard_stub_data",
    "daily_streak_data",
    "affirmation_data",
    "best_move_data",
    "levels_visibility_data",
    "iap_economy_data",
    "_crash_reloader_data",
    "core_notifications",
    "game_stats",
    "ppm_data",
    "gs_first_inter_data",
    "store_front_data",
    "_extra_pieces_data_v3",
    "world_map_data_v2",
    "event_levels_ids",
    "orvil_data",
    "assets_manager",
    "additional_levels_client_catalog",
    "install_version_data",
    "_history_data",
    "boosters_data",
    "additional_levels_data_v2",
    "levels_data",
    "soft_hint_tip_data",
};
constexpr const char* RetiredKeys[] = {"ab_gallery_data", "_hard_pieces_data"};

void ReportLegacy(const std::string& subject, const std::string& message, GameHandledReason reason) {
    app::EDebugUtils::LogToLocalAndAnalytics(LegacyReportSource, subject, message, reason);
}

// Returns those that exist, the earlier one first.
std::vector<std::string> LegacyFilesOf(const std::string& directory, const std::string& key) {
    std::vector<std::string> files;
    for (const std::string& name : {key + "_backup", key}) {
        const fs::path path = fs::path(directory) / name;
        // With the error_code overload a path that can't be examined counts as missing and doesn't
        // throw. A directory of the same name is passed over as well.
        if (std::error_code missing; fs::is_regular_file(path, missing)) files.push_back(path);
    }
    return files;
}

fs::file_time_type LatestWrite(const std::vector<std::string>& files) {
    fs::file_time_type latest = fs::file_time_type::min();
    for (const std::string& file : files) latest = std::max(latest, fs::last_write_time(file));
    return latest;
}

// Stops at the first file that can't be removed, so after a false some may be gone already. A file
// that has vanished in the meantime counts as removed.
bool DeleteFiles(const std::string& key, const std::vector<std::string>& files, const std::string& why) {
    try {
        for (const std::string& file : files) fs::remove(file);
        ReportLegacy(key, why, GameHandledReason::invalid_value);
        return true;
    } catch (const fs::filesystem_error& error) {
        ReportLegacy(key, "can't delete files (" + why + "): " + error.what(), GameHandledReason::write_exception);
        return false;
    }
}

[[noreturn]] void ThrowStartStopped(const std::string& key, const std::string& storageState) {
    const std::string message = "legacy save files are not migrated and " + storageState + ", start stopped";
    ReportLegacy(key, message, GameHandledReason::write_exception);
    throw std::runtime_error(std::string(LegacyReportSource) + " " + key + ": " + message);
}

}  // namespace

std::span<const char* const> LegacySaveFileMigration::FileNames() {
    return LegacyKeys;
}

bool LegacySaveFileMigration::HasLegacyFiles(const std::string& directory, const std::string& fileName) {
    return !LegacyFilesOf(directory, fileName).empty();
}

void LegacySaveFileMigration::MigrateAll() {
    for (const char* key : FileNames()) Migrate(key);
    // Files of retired keys are deleted unread, and a failure is reported without stopping the
    // start.
    for (const char* key : RetiredKeys) DeleteRetired(key);
}

void LegacySaveFileMigration::Migrate(const std::string& key) {
    const Paths legacyFiles = LegacyFilesOf(_directory, key);
    if (legacyFiles.empty() || !ShouldMigrateOverStorageBackups(key, legacyFiles)) return;
    // A failure is not fatal by itself, since the storage may still hold a copy. It may also be
    // empty now, because older copies can have been deleted just before.
    if (_migration.TryMigrate({key, _directory, legacyFiles})) return;
    Paths copies;
    try {
        copies = StorageCopies(key);
    } catch (const std::exception&) {
        ThrowStartStopped(key, "storage is unreadable");
    }
    if (copies.empty()) ThrowStartStopped(key, "storage is empty");
}

// Returns true if the caller still has to migrate, false if the matter is settled here. With
// copies written at 10:00 and 12:00 and legacy files at 11:00 and 11:30, 12:00 is compared with
// 11:30: the legacy files go, and the result is false. With a legacy file of 12:30 the copies go,
// and the result is true.
bool LegacySaveFileMigration::ShouldMigrateOverStorageBackups(const std::string& key, const Paths& legacyFiles) {
    try {
        const Paths copies = StorageCopies(key);
        if (copies.empty()) return true;
        // A tie goes to the storage. If deleting the legacy files fails, false is still right: the
        // storage's copy is used, and the next start compares again.
        if (LatestWrite(copies) >= LatestWrite(legacyFiles)) {
            DeleteFiles(key, legacyFiles, "legacy save files are older than storage backups, legacy deleted");
            return false;
        }
        const char* why = "legacy save files are newer than storage backups, storage deleted";
        // Copies that can't be deleted stay, and the legacy file joins them as the newest.
        if (!DeleteFiles(key, copies, why)) return !_migration.TryAddLatest({key, _directory, legacyFiles});
    } catch (const std::exception& error) {
        // A failed check ends in true, so the migration is tried all the same, and Migrate decides
        // whether the start must stop.
        ReportLegacy(key, std::string("storage backups check failed: ") + error.what(),
                     GameHandledReason::read_exception);
    }
    return true;
}

LegacySaveFileMigration::Paths LegacySaveFileMigration::StorageCopies(const std::string& key) const {
    const storage::Backups backups({fs::path(_directory) / key, _directory, key}, 0);
    // An empty list means that there are no copies, so a listing that failed must not pass for
    // one.
    if (!backups.ListingError.empty()) throw std::runtime_error(backups.ListingError);
    return backups.NewestFirst();
}

void LegacySaveFileMigration::DeleteRetired(const std::string& key) {
    for (const fs::path file : LegacyFilesOf(_directory, key)) {
        if (std::error_code error; !fs::remove(file, error)) {
            ReportLegacy(file.filename(), "can't delete retired file: " + error.message(),
                         GameHandledReason::write_exception);
        }
    }
}

}  // namespace vellicor::savedata
