/*
 * Brings older files under the versioned names that the storage uses. TryMigrate renames them and
 * takes its renames back if one fails, while TryAddLatest copies just the last file and leaves the
 * sources alone. Failures of TryMigrate go to analytics with a reason; TryAddLatest only returns
 * false.
 */
#include "storage/local/Migration.h"

#include <algorithm>
#include <filesystem>

#include "storage/local/AnalyticEvents.h"
#include "storage/local/Backups.h"

namespace vellicor::storage {

namespace fs = std::filesystem;

bool MigrationInfo::IsValid() const {
    return !TargetFileName.empty() && fs::path(TargetDirectory).is_absolute() && !FullPathsFromEarlyToLate.empty();
}

bool Migration::TryMigrate(const MigrationInfo& info) {
    auto fail = [&](MigrationFailureReason reason, const std::string& error) {
        _analytic->SendMigrationFailure(info.TargetFileName, info.TargetDirectory, info.FullPathsFromEarlyToLate,
                                        reason, error);
        return false;
    };
    if (!info.IsValid()) return fail(MigrationFailureReason::InvalidMigrationInfo, "");
    try {
        // With 5 source files and 3 kept there are 3 targets, numbered 00 to 02. Move then skips
        // the two earliest sources, so the third becomes 00 and the latest 02.
        size_t count = std::min(static_cast<size_t>(_saveFilesCount), info.FullPathsFromEarlyToLate.size());
        std::vector<std::string> targets;
        for (size_t i = 0; i < count; ++i) {
            std::string number = (i < 10 ? "0" : "") + std::to_string(i);
            targets.push_back(fs::path(info.TargetDirectory) / (info.TargetFileName + Backups::BackupPostfix + number));
        }
        // A rename would silently replace an existing file, so one taken name stops everything
        // before the first move.
        if (std::ranges::any_of(targets, [](const std::string& target) { return fs::exists(target); })) {
            return fail(MigrationFailureReason::DataAlreadyExistsОnDisk, "");
        }
        fs::create_directories(info.TargetDirectory);
        Move(info, targets);
        return true;
    } catch (const std::exception& error) {
        return fail(MigrationFailureReason::Undefined, error.what());
    }
}

// The info needs at least one path, as the last one is read without asking IsValid.
bool Migration::TryAddLatest(const MigrationInfo& info) const {
    const fs::path record = fs::path(info.TargetDirectory) / info.TargetFileName;
    const Backups backups({record, info.TargetDirectory, info.TargetFileName}, _saveFilesCount);
    const Backups::WritePlan plan = backups.PlanWrite();
    // Outdated files in the plan mean that another version would exceed the number kept, and
    // nothing may be deleted here.
    if (!plan.Outdated.empty()) return false;
    std::error_code error;
    // The copy grows under the unfinished name and gets its final one by a rename, so a copy cut
    // short doesn't pass for a version.
    fs::copy_file(info.FullPathsFromEarlyToLate.back(), backups.UnfinishedFile(), fs::copy_options::overwrite_existing,
                  error);
    if (!error) fs::rename(backups.UnfinishedFile(), plan.File, error);
    return !error;
}

void Migration::Move(const MigrationInfo& info, const std::vector<std::string>& targets) {
    const std::vector<std::string>& sources = info.FullPathsFromEarlyToLate;
    size_t first = sources.size() - targets.size();
    size_t moved = 0;
    try {
        for (; moved < targets.size(); ++moved) fs::rename(sources[first + moved], targets[moved]);
    } catch (...) {
        // Here moved is the number of renames that succeeded. If the third fails it is 2, and
        // targets 1 and 0 go back. Errors on the way are ignored so that the first one reaches the
        // caller.
        std::error_code ignored;
        while (moved-- > 0) fs::rename(targets[moved], sources[first + moved], ignored);
        throw;
    }
    // What is older than the storage keeps would otherwise ask to be migrated again.
    std::error_code ignored;
    for (size_t i = 0; i < first; ++i) fs::remove(sources[i], ignored);
}

}  // namespace vellicor::storage
