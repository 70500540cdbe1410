#include "liveops/goals/content/TodaysGoalsCacheManager.h"

#include <algorithm>
#include <filesystem>

#include "core/utils/ApplicationUtils.h"
#include "engine/Files.h"
#include "liveops/goals/Constants.h"
#include "liveops/goals/records/TodaysGoalsFiles.h"
#include "net/PlainPath.h"

namespace vellicor::goals {

namespace {

namespace fs = std::filesystem;

fs::path CachedFile(std::string_view name) {
    return TodaysGoalsCacheManager::GetFilePath(name);
}

void ReportCacheError(const fs::path& file, const char* operation, const std::error_code& error) {
    TodaysGoalsAnalytics::SendDataException(file, TodaysGoalsAnalytics::ExceptionReason::write_exception, operation,
                                            error.message());
}

bool IsFileExists(std::string_view name) {
    std::error_code ignored;
    return fs::is_regular_file(CachedFile(name), ignored);
}

// A file that is missing counts as deleted.
bool TryDeleteCachedFile(std::string_view name) {
    std::error_code error;
    if (IsFileExists(name)) fs::remove(CachedFile(name), error);
    return !error;
}

bool TryCreateDirectory(const fs::path& file) {
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    if (error) ReportCacheError(file, "TryCreateDirectory", error);
    return !error;
}

bool TryWriteCachedFile(std::string_view name, storage::ByteView data) {
    const fs::path file = CachedFile(name);
    if (file.empty() || !TryCreateDirectory(file)) return false;
    try {
        WriteWholeFile(file, data);
        return true;
    } catch (const std::system_error&) {  // the download is reported as failed
        return false;
    }
}

PackToUpdate UpdateOf(const KeyValuePairStringUint& inUse, const KeyValuePairStringUint& package) {
    return {inUse.Key, package.Key, package.Key + "_" + std::to_string(package.Value), package.Value};
}

bool TryMoveIntoPlace(const PackToUpdate& update, bool mayReplaceOtherFile, const char* operation) {
    if (!IsFileExists(update.NewPackPathWithVersion)) return false;
    const fs::path target = CachedFile(update.NewPackPath);
    const bool hasMoved = target != CachedFile(update.OldPackPath);
    std::error_code error;
    if (hasMoved && !mayReplaceOtherFile && IsFileExists(update.NewPackPath)) {
        error = std::make_error_code(std::errc::file_exists);
    } else {
        fs::rename(CachedFile(update.NewPackPathWithVersion), target, error);
    }
    if (error) ReportCacheError(target, operation, error);
    return !error;
}

// The old package goes only once the new one is in place.
void DeleteReplacedFile(const PackToUpdate& update) {
    if (CachedFile(update.NewPackPath) != CachedFile(update.OldPackPath)) TryDeleteCachedFile(update.OldPackPath);
}

void DeleteBalanceFiles(CacheManagerData& cache) {
    TryDeleteCachedFile(std::exchange(cache.BalancePackageVer, {}).Key);
    TryDeleteCachedFile(std::exchange(cache.BalancePackageToUpdate, {}).NewPackPathWithVersion);
}

}  // namespace

TodaysGoalsCacheManager::TodaysGoalsCacheManager(const TodaysGoalsInitializationData& host)
    : _dataProvider(TodaysGoalsCacheDataWrapper::GetOrCreate(host)) {}

CacheManagerData& TodaysGoalsCacheManager::Record() const {
    return *_dataProvider->Data();
}

std::string TodaysGoalsCacheManager::PrePath() {
    return ApplicationUtils::OpsResources() + "/" + Constants::PackagesDirectory;
}

std::string TodaysGoalsCacheManager::GetFilePath(std::string_view name) {
    if (name.starts_with('/')) name.remove_prefix(1);
    return net::IsPlainPath(name) ? PrePath() + "/" + std::string(name) : "";
}

bool TodaysGoalsCacheManager::IsPackageExist(int sequence) const {
    const KeyValuePairStringUint* package = Data().ContentPackagesVer.Find(sequence);
    return package && IsFileExists(package->Key);
}

bool TodaysGoalsCacheManager::IsBalanceExist() const {
    return IsFileExists(Data().BalancePackageVer.Key);
}

// ---- Saving ----

bool TodaysGoalsCacheManager::TrySaveBalancePackage(const KeyValuePairStringUint& package, storage::ByteView data) {
    CacheManagerData& cache = Record();
    if (IsBalanceExist() && cache.BalancePackageVer != package) {
        const PackToUpdate update = UpdateOf(cache.BalancePackageVer, package);
        if (!TryWriteCachedFile(update.NewPackPathWithVersion, data)) return false;
        const std::string superseded = std::exchange(cache.BalancePackageToUpdate, update).NewPackPathWithVersion;
        if (superseded != update.NewPackPathWithVersion) TryDeleteCachedFile(superseded);
    } else {
        if (!TryWriteCachedFile(package.Key, data)) return false;
        cache.BalancePackageVer = package;
    }
    _dataProvider->Write();
    return true;
}

bool TodaysGoalsCacheManager::TrySaveContentPackage(int sequence, const KeyValuePairStringUint& package,
                                                    storage::ByteView data) {
    CacheManagerData& cache = Record();
    const bool toUpdate = IsPackageExist(sequence) && cache.ContentPackagesVer[sequence] != package;
    if (toUpdate) {
        const PackToUpdate update = UpdateOf(cache.ContentPackagesVer[sequence], package);
        if (!TryWriteCachedFile(update.NewPackPathWithVersion, data)) return false;
        cache.ContentPackagesToUpdates[sequence] = update;
    } else {
        if (!TryWriteCachedFile(package.Key, data)) return false;
        cache.ContentPackagesVer[sequence] = package;
    }
    _dataProvider->Write();
    if (!toUpdate) LevelPackageSaved(sequence);
    return true;
}

// ---- Applying ----

void TodaysGoalsCacheManager::ApplyUpdates() {
    ApplyBalanceUpdate();
    ApplyPackagesUpdate();
    _dataProvider->Write();
}

void TodaysGoalsCacheManager::ApplyBalanceUpdate() {
    const PackToUpdate update = std::exchange(Record().BalancePackageToUpdate, {});
    if (!TryMoveIntoPlace(update, true, "ApplyBalanceUpdate")) return;
    Record().BalancePackageVer = {update.NewPackPath, update.NewPackVer};
    DeleteReplacedFile(update);
}

void TodaysGoalsCacheManager::ApplyPackagesUpdate() {
    for (const auto& [sequence, update] : std::exchange(Record().ContentPackagesToUpdates, {})) {
        if (!TryMoveIntoPlace(update, false, "ApplyPackagesUpdate")) continue;
        Record().ContentPackagesVer[sequence] = {update.NewPackPath, update.NewPackVer};
        if (!IsUsedByAnother(sequence, update.OldPackPath)) DeleteReplacedFile(update);
        LevelPackageSaved(sequence);
    }
}

// ---- Deleting ----

void TodaysGoalsCacheManager::DeleteBalancePackage() {
    DeleteBalanceFiles(Record());
    _dataProvider->Write();
}

bool TodaysGoalsCacheManager::IsUsedByAnother(int sequence, const std::string& file) const {
    return std::ranges::any_of(Data().ContentPackagesVer, [&](const auto& package) {
        return package.first != sequence && package.second.Key == file;
    });
}

void TodaysGoalsCacheManager::DeletePackage(int sequence) {
    const KeyValuePairStringUint* package = Data().ContentPackagesVer.Find(sequence);
    if (!package || (!IsUsedByAnother(sequence, package->Key) && !TryDeleteCachedFile(package->Key))) return;
    Record().ContentPackagesVer.erase(sequence);
    _dataProvider->Write();
}

void TodaysGoalsCacheManager::DeletePackagesCacheExcluding(const TodaysGoalsBackendContentModel& backendPackages) {
    const auto cached = Data().ContentPackagesVer;
    for (const auto& [sequence, package] : cached) {
        if (!backendPackages.Find(sequence)) DeletePackage(sequence);
    }
}

void TodaysGoalsCacheManager::RemoveCachedData(storage::LocalStorage& localStorage) {
    const auto wrapper = TodaysGoalsCacheDataWrapper::GetOrCreate(localStorage, nullptr);
    TodaysGoalsResourceManagerDataWrapper::GetOrCreate(localStorage, nullptr)->Delete();
    CacheManagerData& cache = *wrapper->Data();
    DeleteBalanceFiles(cache);
    for (const auto& [sequence, package] : std::exchange(cache.ContentPackagesVer, {})) {
        TryDeleteCachedFile(package.Key);
    }
    for (const auto& [sequence, update] : std::exchange(cache.ContentPackagesToUpdates, {})) {
        TryDeleteCachedFile(update.NewPackPathWithVersion);
    }
    if (wrapper->IsNew) {
        wrapper->Delete();
    } else {
        wrapper->Write();
    }
}

}  // namespace vellicor::goals
