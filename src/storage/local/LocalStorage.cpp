/*
 * Builds the storage from its parts and takes it apart in order. Changes to records reach the undo
 * folder through the hook BeforeChange of IO, plain files through BeforeReplacing, and
 * SaveTogether puts a group around both. Wrappers are known here only by weak pointers, which let
 * ForgetRecords reach those still in use.
 */
#include "storage/local/LocalStorage.h"

#include <filesystem>

#include "core/utils/ApplicationUtils.h"
#include "engine/Application.h"
#include "platform/utils/IJexoUtils.h"
#include "storage/local/UndoFolder.h"

namespace vellicor::storage {

int LocalStorage::SaveFilesCount(int backupsToKeep) {
    bool isAccepted = backupsToKeep >= 0 && backupsToKeep <= LocalStorageConstants::MaxBackupsToKeep;
    // One more than the backups, for the newest version: 2 gives 3 files and 0 gives 1, while -1
    // or 11 falls back to the default and gives 3.
    return (isAccepted ? backupsToKeep : LocalStorageConstants::DefaultBackupsToKeep) + 1;
}

LocalStorage::LocalStorage(const LocalStorageConfig& config, std::shared_ptr<platform::IJexoUtils> utils)
    : _mainThread(App().GetMainThread()),
      _analytic(std::make_shared<AnalyticEvents>(_mainThread, ApplicationUtils::PersistentDirectory())),
      _migration(SaveFilesCount(config.BackupsToKeep()), _analytic) {
    auto disk = std::make_shared<Disk>([utils] { return utils->GetAvailableDiskMemoryBytes(); }, _analytic);
    _io = std::make_shared<storage::IO>(SaveFilesCount(config.BackupsToKeep()), _mainThread, _analytic, disk);
    _undo = std::make_unique<UndoFolder>(*_io, ApplicationUtils::PersistentDirectory());
    // Comes before the hook is set, so what this changes through IO isn't announced to the undo
    // folder as a new change.
    _undo->UndoUnfinishedGroup();
    _io->BeforeChange = [this](const std::string& record) { _undo->BeforeChange(record); };
}

LocalStorage::~LocalStorage() {
    _io->BeforeChange = nullptr;  // wrappers may keep it alive
    // Queued work may still save, so it has to end before Flush waits for the disk.
    _io->Close();
    _io->Flush();
}

void LocalStorage::SaveTogether(const Action& action) {
    _undo->BeginGroup();
    // What was saved before an exception stands, since the records in memory have it too.
    const std::shared_ptr<UndoFolder> ending(_undo.get(), [](UndoFolder* undo) { undo->EndGroup(); });
    action();
}

void LocalStorage::BeforeReplacing(const std::string& plainFile) {
    _undo->BeforeReplacing(plainFile);
}

void LocalStorage::ForgetRecords() {
    // A failed save that is tried again later would bring a deleted file back.
    _io->ForgetFailedSaves();
    for (const std::weak_ptr<DataWrapperBase>& known : _wrappers) {
        if (auto wrapper = known.lock()) wrapper->Forget();
    }
    RecordsForgotten();
}

std::string LocalStorage::PathOf(const std::string& directory, const std::string& fileName, std::string_view wrapper) {
    if (!directory.empty() && !fileName.empty()) return std::filesystem::path(directory) / fileName;
    std::string error = "directory or file name is null or empty. Dir: " + directory + ", file: " + fileName;
    // Leaves the bare type name, "A::B" becoming "B". Without a colon, rfind gives npos, and
    // adding 1 wraps to 0, so nothing is cut.
    wrapper.remove_prefix(wrapper.rfind(':') + 1);
    _analytic->SendIncorrectPathOnDataWrapperCreation(directory, fileName, std::string(wrapper), error);
    throw std::invalid_argument(error);
}

}  // namespace vellicor::storage
