/*
 * Declares the reporter for failures of the stored records, with one method for each kind of
 * event. The public methods choose a source, a reason and a message, and Send passes them on by
 * way of OnMainThread. A posted report shares ownership of the reporter, so an instance must be
 * created in a shared_ptr.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Object.h"
#include "platform/analytics/HandledReasons.h"
#include "storage/local/Results.h"

namespace vellicor::engine {
class MainThread;
}

namespace vellicor::storage {

class Disk;

enum class MigrationFailureReason : int32_t {
    Undefined = 0,
    InvalidMigrationInfo = 1,
    // The О is Cyrillic: reports have always carried this name, and are searched by it.
    DataAlreadyExistsОnDisk = 2,
};

// Tells the analytics what went wrong with the stored records, with paths below the application's data only. From any
// thread; reports leave on the main thread, and never fail whoever makes them.
class AnalyticEvents : public std::enable_shared_from_this<AnalyticEvents> {
public:
    // The main thread is kept by reference and has to outlive this object and the reports still
    // waiting.
    AnalyticEvents(MainThread& mainThread, std::string persistentDataPath)
        : _mainThread(mainThread), _persistentDataPath(std::move(persistentDataPath)) {}

    void SendReadFailure(const ReadResult& result);
    void SendBackupSuccessfullyRestored(const ReadResult& firstResult);
    void SendBackupRestoreFailure(const ReadResult& result);
    void SendAllBackupsRestoreFailure(const std::string& fullPath);
    void SendDeserializationFailure(const std::string& fullPath);
    // A file size of 0 means that the size is unknown. The disk is used only during the call.
    void SendWriteFailure(const WriteResult& result, const std::string& fullPath, size_t fileSizeBytes,
                          const Disk& disk);
    void SendDeleteFailure(const std::string& error, const std::string& fullPath);
    void SendCreateDirectoryFailure(const std::string& directory, const std::string& error);
    void SendListBackupsFailure(const std::string& directory, const std::string& error);
    void SendDiskSpaceCheckFailure(const std::string& error);
    void SendUnexpectedTaskException(const StorageError& error);
    // Sent only up to a limit, unlike most other events.
    void SendIncorrectBackupNamingError(const std::vector<std::string>& files);
    void SendIncorrectPathOnDataWrapperCreation(const std::string& directory, const std::string& fileName,
                                                const std::string& wrapper, const std::string& error);
    void SendMigrationFailure(const std::string& targetFileName, const std::string& targetDirectory,
                              const std::vector<std::string>& files, MigrationFailureReason reason,
                              const std::string& error);

private:
    using Reason = platform::HandledExceptionReason;

    void Send(std::string source, Reason reason, std::string message);
    void OnMainThread(Action send);
    // Must run on the main thread, and before a limit is used.
    void ReadLimits();
    std::string ValidateMessage(std::string message);
    std::string ExtractRelativePath(const std::string& fullPath) const;
    std::string ExtractRelativePaths(const std::vector<std::string>& files) const;

    MainThread& _mainThread;
    // Being const, it can be read from any thread without a lock.
    const std::string _persistentDataPath;
    // Main thread only.
    bool _isConfigLoaded = false;
    bool _isLogLengthLimitEnabled = true;
    // Once set it stays set, so a disk that fills up a second time isn't reported again.
    bool _outOfDiskSpaceEventSent = false;
    // Also counts the reports that were dropped.
    int _incorrectNamingSentCount = 0;
    int _incorrectNamingLimit = 1;
};

}  // namespace vellicor::storage
