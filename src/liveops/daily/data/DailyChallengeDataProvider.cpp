/*
 * Opens the module's three record files and carries over what older versions left on the device.
 * The constructor makes both folders, then gets one wrapper per record from the local storage; the
 * wrappers share the code that decodes, encodes and reports failures. MigrateDataTo330 feeds old
 * plain files through these wrappers, and MigrateDataTo341 then moves the catalogue and the index
 * to the resources folder. Both remember their success in flags of the progress record. The first
 * must run before the second, which would otherwise take away plain files that it still has to
 * read.
 */
#include "liveops/daily/data/DailyChallengeDataProvider.h"

#include <filesystem>

#include "core/time/WrongClock.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Files.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeAnalytics.h"
#include "liveops/daily/DailyChallengeSettings.h"
#include "liveops/daily/data/DailyChallengeSerializer.h"
#include "liveops/daily/data/DailyChallengeSyncController.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::daily {

namespace {

// Only the progress is reported with what the decoder says; the rest can be fetched again.
template <class Record>
std::shared_ptr<Record> DecodeRecordFile(storage::ByteView bytes, const char* fileName) {
    std::shared_ptr<Record> record;
    std::string error;
    // Empty bytes give null without a report here, because ReadDataFromFile has already reported
    // them.
    if (!bytes.empty() && !DailyChallengeSerializer().TryDeserialize(bytes, record, &error)) {
        constexpr bool IsProgress = std::is_same_v<Record, DailyChallengeModuleDataModel>;
        Analytics::SendGameHandledException(fileName, GameHandledException::parse_error, {},
                                            IsProgress ? platform::TextOrNone(error) : platform::TextOrNone());
    }
    return record;
}

// A record file that reports what it can't decode or encode.
template <class Record>
class ReportingDataWrapper : public storage::LazyDataWrapper<Record> {
protected:
    ReportingDataWrapper(const char* fileName, const char* recordName) : _fileName(fileName), _recordName(recordName) {}

private:
    bool TryDeserialize(storage::ByteView bytes, std::shared_ptr<Record>& data) override {
        data = DecodeRecordFile<Record>(bytes, _fileName);
        // The pointer alone decides, so empty bytes count as a failure just like damaged ones.
        return data != nullptr;
    }
    // The record must not be null, since it is dereferenced at once.
    storage::Bytes Serialize(const std::shared_ptr<Record>& data) override {
        storage::Bytes bytes;
        std::string error;
        if (!DailyChallengeSerializer().TrySerialize(*data, bytes, &error)) {
            Analytics::SendGameHandledException(_fileName, GameHandledException::serialize_error, "Serialize",
                                                "Error on serialize " + _recordName + ": " + error);
        }
        return bytes;
    }

    // Only the pointer is kept, so the text must outlive the wrapper. The derived types pass
    // constants.
    const char* _fileName;
    // A string rather than a pointer, so that the error message can be joined with +.
    std::string _recordName;
};

struct DailyChallengeModuleDataWrapper : ReportingDataWrapper<DailyChallengeModuleDataModel> {
    DailyChallengeModuleDataWrapper() : ReportingDataWrapper(Constants::ModuleDataFile, "ModuleData") {}

    // Builds the record of a new player: no months, and both migration flags unset.
    std::shared_ptr<DailyChallengeModuleDataModel> Create() override {
        auto data = std::make_shared<DailyChallengeModuleDataModel>();
        data->InstallDate = ToUnixTimestamp(DailyChallengeTimeManager::Now());
        // While the clock is behind, the first month stays 0, so that a wrong date does not fix
        // where the calendar begins.
        if (!IsClockBehind()) data->FirstMonthDate = ToUnixTimestamp(Settings->FirstMonthOfNewPlayer());
        return data;
    }

    // Create dereferences this, so it has to be set before the record is first created.
    std::shared_ptr<DailyChallengeSettings> Settings;
};

struct DailyChallengeBackendDataWrapper : ReportingDataWrapper<DailyChallengeBackendDataModel> {
    DailyChallengeBackendDataWrapper() : ReportingDataWrapper(Constants::ResourcesManagerDataFile, "BackendData") {}
};

struct DailyChallengeCacheManagerDataWrapper : ReportingDataWrapper<DailyChallengeCacheManagerDataModel> {
    DailyChallengeCacheManagerDataWrapper()
        : ReportingDataWrapper(Constants::CacheManagerDataFile, "CacheManagerData") {}
};

// A folder that can't be made is reported and nothing more, so the construction of the provider
// goes on.
void CheckModuleDirectory(const std::string& path, const char* source, const char* complaint) {
    std::exception_ptr error;
    if (ApplicationUtils::CreateDirectory(path, error)) return;
    Analytics::SendGameHandledException(source, GameHandledException::write_exception, path, complaint);
}

// Reads a record as versions before 3.3.0 kept it: one plain file. Returns null if there is none that can be used.
template <class Record>
std::shared_ptr<Record> ReadDataFromFile(const char* fileName) {
    // All three plain files are looked for in the saves folder, where DailyChallengeMigrator
    // writes them, even those whose wrappers live in the resources folder.
    const std::string path = DailyChallengeDataProvider::CacheSavesPath() + "/" + fileName;
    // This overload throws if the file's state can't be determined; MigrateDataTo330 catches that
    // and tries again at the next start.
    if (!std::filesystem::exists(path)) return nullptr;
    storage::Bytes bytes;
    try {
        bytes = ReadWholeFile(path);
    } catch (const std::system_error&) {  // it is reported like an empty file
    }
    if (bytes.empty()) Analytics::SendGameHandledException(fileName, GameHandledException::read_exception);
    return DecodeRecordFile<Record>(bytes, fileName);
}

// Replaces whatever the wrapper holds with the plain file's record and stores it at once. Without
// a usable plain file the wrapper is left untouched.
template <class Record>
void AdoptPlainFile(storage::LazyDataWrapper<Record>& wrapper, const char* fileName) {
    auto record = ReadDataFromFile<Record>(fileName);
    if (!record) return;
    wrapper.SetNewData(std::move(record));
    wrapper.Write();
}

}  // namespace

DailyChallengeDataProvider::DailyChallengeDataProvider(storage::LocalStorage& localStorage,
                                                       std::shared_ptr<DailyChallengeSettings> settings) {
    CheckModuleDirectory(CacheSavesPath(), "DailyChallengeDataProvider.CheckCacheCacheModuleDataPathDirectory",
                         "Can't create module data directory");
    CheckModuleDirectory(CacheResourcesPath(), "DailyChallengeDataProvider.CheckCachePathDirectory",
                         "Can't create module directory");
    auto moduleData =
        localStorage.CreateDataWrapper<DailyChallengeModuleDataWrapper>(CacheSavesPath(), Constants::ModuleDataFile);
    // Has to happen before the next line, because ModuleDataWrapper has the base type, which knows
    // no Settings.
    moduleData->Settings = std::move(settings);
    ModuleDataWrapper = std::move(moduleData);
    BackendDataWrapper = localStorage.CreateDataWrapper<DailyChallengeBackendDataWrapper>(
        CacheResourcesPath(), Constants::ResourcesManagerDataFile);
    CacheManagerDataWrapper = localStorage.CreateDataWrapper<DailyChallengeCacheManagerDataWrapper>(
        CacheResourcesPath(), Constants::CacheManagerDataFile);
}

std::string DailyChallengeDataProvider::CacheSavesPath() {
    return ApplicationUtils::OpsSaveDirectory() + "/" + Constants::PackageId;
}

std::string DailyChallengeDataProvider::CacheResourcesPath() {
    return ApplicationUtils::OpsResources() + "/" + Constants::PackageId;
}

// The name is the bare id without an extension: id 7 lies at "7" in the resources folder. The
// migrator renames old packs to this form, so the two must agree.
std::string DailyChallengeDataProvider::PackPath(uint32_t fileId) {
    return CacheResourcesPath() + "/" + std::to_string(fileId);
}

// The plain file of the progress may come later than this step, if the disk was too full for it until then. It is set
// aside once its progress is safe.
void DailyChallengeDataProvider::MigrateDataTo330() {
    namespace fs = std::filesystem;
    DailyChallengeModuleDataModel& data = *ModuleDataWrapper->Data();
    const fs::path plainFile = fs::path(CacheSavesPath()) / Constants::ModuleDataFile;
    // True if an earlier start has already stored the flag, so the record may hold progress made
    // since then.
    const bool isLate = data.IsMigrateTo330;
    std::error_code unreadable;
    // The error code keeps this check from throwing outside the try block. A file whose state is
    // unknown counts as absent until the next start.
    if (isLate && !fs::exists(plainFile, unreadable)) return;
    try {
        if (const auto old = ReadDataFromFile<DailyChallengeModuleDataModel>(Constants::ModuleDataFile)) {
            // The first time, the old progress replaces the record. A late file is merged instead:
            // if day 3 stands at 0.4 here and at 1.0 in the file, it becomes 1.0, and a day played
            // since then is kept.
            data.TakeProgressOf(isLate ? DailyChallengeSyncController::MergeData(data, *old) : *old);
        }
        // Not done for a late file, since the wrappers may by then hold a newer catalogue and
        // index, which the old ones would overwrite.
        if (!isLate) {
            AdoptPlainFile(*BackendDataWrapper, Constants::ResourcesManagerDataFile);
            AdoptPlainFile(*CacheManagerDataWrapper, Constants::CacheManagerDataFile);
        }
        // Set before the write, so that the flag and the progress reach the disk together.
        data.IsMigrateTo330 = true;
        // The plain file is renamed only after a successful write; until then it may be the only
        // copy of the progress. If the rename itself fails, the next start finds the file again
        // and merges it as a late one.
        if (ModuleDataWrapper->Write().IsSuccess && fs::exists(plainFile))
            fs::rename(plainFile, plainFile.string() + ".migrated");
    } catch (const std::exception& error) {
        Analytics::SendGameHandledException(Constants::PackageId, GameHandledException::read_exception,
                                            "MigrateDataTo330",
                                            std::string("Error migrating to version 3.3.0: ") + error.what());
    }
}

// Before 3.4.1 the catalogue and the index lay beside the progress.
void DailyChallengeDataProvider::MigrateDataTo341() {
    namespace fs = std::filesystem;
    DailyChallengeModuleDataModel& data = *ModuleDataWrapper->Data();
    if (data.IsMigrateTo341) return;
    try {
        // The names are collected first, because it is unspecified whether a directory iterator
        // notices files removed while it runs.
        std::vector<fs::path> misplaced;
        for (const fs::path& file : fs::directory_iterator(CacheSavesPath())) {
            const std::string name = file.filename();
            // Comparing only the start of the name also takes along files that add a suffix to a
            // record's name.
            if (name.starts_with(Constants::CacheManagerDataFile) ||
                name.starts_with(Constants::ResourcesManagerDataFile)) {
                misplaced.push_back(file);
            }
        }
        for (const fs::path& file : misplaced) {
            // Without skip_existing, a file copied by an interrupted earlier run would make every
            // retry throw. A file already in the resources folder therefore wins over the one
            // found here.
            fs::copy_file(file, CacheResourcesPath() / file.filename(), fs::copy_options::skip_existing);
        }
        // Deleting starts only when all copies are made, so a copy that fails leaves every
        // original in place for the next start.
        for (const fs::path& file : misplaced) fs::remove(file);
        // Reached only if nothing above has thrown; otherwise the flag stays unset and the step is
        // repeated.
        data.IsMigrateTo341 = true;
        ModuleDataWrapper->Write();
    } catch (const std::exception& error) {
        Analytics::SendGameHandledException(Constants::PackageId, GameHandledException::write_exception,
                                            "MigrateDataTo341",
                                            std::string("Error during migration to version 3.4.1: ") + error.what());
    }
}

}  // namespace vellicor::daily
