#include <cstring>
#include <filesystem>

#include "core/utils/ApplicationUtils.h"
#include "storage/local/IO.h"
#include "storage/local/LocalStorageDebugFaults.h"

namespace vellicor::storage {

namespace {

// A version of a record, whose name ends with its number. An unreadable one that was kept has another ending.
bool IsOfRecord(const std::string& name) {
    const size_t postfix = name.rfind(Backups::BackupPostfix);
    return postfix != std::string::npos && name.size() - postfix <= std::strlen(Backups::BackupPostfix) + 2;
}

}  // namespace

void IO::DebugLogFilesInfo() {}  // whoever wants to read it asks LocalStorageLog

void IO::DebugDeleteAllFiles() {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(ApplicationUtils::PersistentDirectory())) {
        if (IsOfRecord(entry.path().filename()) && entry.is_regular_file()) files.push_back(entry.path());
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
