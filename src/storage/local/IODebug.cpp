#include <filesystem>

#include "core/log/EDebug.h"
#include "core/utils/ApplicationUtils.h"
#include "storage/local/IO.h"
#include "storage/local/LocalStorageConstants.h"
#include "storage/local/LocalStorageDebugFaults.h"
#include "storage/local/LocalStorageLog.h"

namespace vellicor::storage {

void IO::DebugLogFilesInfo() {
    EDebug::LogD(LocalStorageConstants::ModuleTag, LocalStorageLog::FilesInfo(ApplicationUtils::PersistentDirectory()));
}

void IO::DebugDeleteAllFiles() {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(ApplicationUtils::PersistentDirectory())) {
        bool isOfRecord = entry.path().filename().native().find(Backups::BackupPostfix) != std::string::npos;
        if (isOfRecord && entry.is_regular_file()) files.push_back(entry.path());
    }
    for (const auto& file : files) std::filesystem::remove(file);
    ForgetFailedSaves();
}

void IO::DebugForceCreateDirectoryFailure() {
    LocalStorageDebugFaults::Current().ForceCreateDirectoryFailure = true;
}
void IO::DebugForceListBackupsFailure() {
    LocalStorageDebugFaults::Current().SetForceListBackupsFailure(true);
}
void IO::DebugForceDiskSpaceCheckFailure() {
    LocalStorageDebugFaults::Current().ForceDiskSpaceCheckFailure = true;
}

}  // namespace vellicor::storage
