/*
 * Turns failures of the record storage into analytic events made of a source, a reason and a
 * message. The public methods gather the text on the calling thread and end in Send, which posts
 * the event to the main thread. There ValidateMessage replaces the path of the data folder and,
 * unless the configuration forbids it, shortens the text. The flags, the counter and the limits
 * are used only in posted code, so they need no lock.
 */
#include "storage/local/AnalyticEvents.h"

#include <fmt/format.h>

#include <filesystem>

#include "core/di/ProjectContext.h"
#include "engine/EnumNames.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "platform/analytics/AnalyticsEvents.h"
#include "platform/analytics/ShortText.h"
#include "platform/config/JexoConfig.h"
#include "storage/local/Disk.h"
#include "storage/local/LocalStorageConstants.h"

namespace vellicor::storage {

namespace {

std::string ErrorText(const std::optional<StorageError>& error) {
    return error ? error->Message + " | " + error->StackTrace : "";
}

// Several failures share one reason here; the message still carries the exact name of the failure.
platform::HandledExceptionReason ReasonOf(ReadFailureReason reason) {
    using Reason = platform::HandledExceptionReason;
    switch (reason) {
        case ReadFailureReason::FileNotFound:
            return Reason::no_file;
        case ReadFailureReason::FileIsEmpty:
            return Reason::no_data;
        case ReadFailureReason::IncorrectPath:
            return Reason::invalid_usage;
        default:
            return Reason::read_exception;
    }
}

platform::HandledExceptionReason ReasonOf(WriteFailureReason reason) {
    using Reason = platform::HandledExceptionReason;
    switch (reason) {
        case WriteFailureReason::DataIsEmpty:
            return Reason::no_data;
        case WriteFailureReason::IncorrectPath:
            return Reason::invalid_usage;
        default:
            return Reason::write_exception;
    }
}

// 1536 bytes become "1.50 KB".
std::string Kilobytes(double bytes) {
    return fmt::format("{:.2f} KB", bytes / 1024);
}

}  // namespace

StorageError StorageError::Caught(const std::exception& error) {
    return {error.what(), TraceOfLastThrow()};
}

void AnalyticEvents::SendReadFailure(const ReadResult& result) {
    // A canceled read is no failure, so nothing is reported.
    if (result.FailureReason == ReadFailureReason::OperationCanceled) return;
    Send(ExtractRelativePath(result.FullPath), ReasonOf(result.FailureReason),
         fmt::format("operation: read_failure | failure: {} | backups: {} | {}", EnumName(result.FailureReason),
                     result.FileCount, ErrorText(result.Exception)));
}

// Expects the result of the first attempt, which tells why a backup was needed. The reason is
// info, as the data was recovered.
void AnalyticEvents::SendBackupSuccessfullyRestored(const ReadResult& firstResult) {
    Send(ExtractRelativePath(firstResult.FullPath), Reason::info,
         fmt::format("operation: restore_backup_success | main failure: {}  | {}", EnumName(firstResult.FailureReason),
                     ErrorText(firstResult.Exception)));
}

void AnalyticEvents::SendBackupRestoreFailure(const ReadResult& result) {
    Send(ExtractRelativePath(result.FullPath), ReasonOf(result.FailureReason),
         fmt::format("operation: restore_backup_failure | failure: {}  | {}", EnumName(result.FailureReason),
                     ErrorText(result.Exception)));
}

void AnalyticEvents::SendAllBackupsRestoreFailure(const std::string& fullPath) {
    // The local log gets the full path, the event only the relative one.
    LogWarning(fullPath + ": no earlier save can be read either; it begins anew");
    Send(ExtractRelativePath(fullPath), Reason::read_exception, "operation: all_backups_restore_failure");
}

void AnalyticEvents::SendDeserializationFailure(const std::string& fullPath) {
    LogWarning(fullPath + ": what was saved can't be read; an earlier save is tried");
    Send(ExtractRelativePath(fullPath), Reason::converting_exception, "operation: deserialization_failure");
}

void AnalyticEvents::SendWriteFailure(const WriteResult& result, const std::string& fullPath, size_t fileSizeBytes,
                                      const Disk& disk) {
    if (result.FailureReason == WriteFailureReason::OperationCanceled) return;
    // The message is built before posting, because the disk is only borrowed for this call and its
    // free space should be that of the moment of failure.
    std::string message = fmt::format(
        "operation: write_failure | failure: {} | available: {} | file size: {} | {}", EnumName(result.FailureReason),
        Kilobytes(static_cast<double>(disk.GetAvailableBytes())),
        fileSizeBytes ? Kilobytes(static_cast<double>(fileSizeBytes)) : "undefined", ErrorText(result.Exception));
    OnMainThread([this, result, fullPath, message] {
        // A full disk fails every save from now on.
        bool isDiskFull = result.FailureReason == WriteFailureReason::OutOfDiskSpace;
        // The exchange sets the flag and returns its old value: the first report of a full disk
        // passes, later ones stop here. Other failures don't reach the exchange and leave the flag
        // alone.
        if (isDiskFull && std::exchange(_outOfDiskSpaceEventSent, true)) return;
        Send(ExtractRelativePath(fullPath), ReasonOf(result.FailureReason), message);
    });
}

void AnalyticEvents::SendDeleteFailure(const std::string& error, const std::string& fullPath) {
    Send(ExtractRelativePath(fullPath), Reason::write_exception, "operation: delete_failure | " + error);
}

void AnalyticEvents::SendCreateDirectoryFailure(const std::string& directory, const std::string& error) {
    Send(ExtractRelativePath(directory), Reason::write_exception, "operation: create_directory_failure | " + error);
}

void AnalyticEvents::SendListBackupsFailure(const std::string& directory, const std::string& error) {
    Send(ExtractRelativePath(directory), Reason::read_exception, "operation: list_backups_failure | " + error);
}

void AnalyticEvents::SendDiskSpaceCheckFailure(const std::string& error) {
    // No file belongs to this event, so a fixed word takes the place of the path; the same goes
    // for "task" below.
    Send("disk", Reason::read_exception, "operation: disk_space_check_failure | " + error);
}

void AnalyticEvents::SendUnexpectedTaskException(const StorageError& error) {
    Send("task", Reason::threading_exception,
         "operation: unexpected_task_exception | " + error.Message + " | " + error.StackTrace);
}

void AnalyticEvents::SendIncorrectBackupNamingError(const std::vector<std::string>& files) {
    OnMainThread([this, source = ExtractRelativePaths(files)] {
        ReadLimits();
        // With a limit of 1 the first report finds a count of 0 and is sent; the second finds 1
        // and is dropped. A limit of 0 sends none.
        if (_incorrectNamingSentCount++ >= _incorrectNamingLimit) return;
        Send(source, Reason::converting_exception, "operation: incorrect_backup_naming_failure");
    });
}

void AnalyticEvents::SendIncorrectPathOnDataWrapperCreation(const std::string& directory, const std::string& fileName,
                                                            const std::string& wrapper, const std::string& error) {
    // The message holds the directory as it was given, since the path itself is in question.
    // ValidateMessage still replaces the data folder in it.
    Send(ExtractRelativePath(directory), Reason::invalid_usage,
         "operation: incorrect_path_on_data_wrapper_creation | directory: " + directory + " | file name: " + fileName +
             " | wrapper name: " + wrapper + " | " + error);
}

void AnalyticEvents::SendMigrationFailure(const std::string& targetFileName, const std::string& targetDirectory,
                                          const std::vector<std::string>& files, MigrationFailureReason reason,
                                          const std::string& error) {
    Reason sent = reason == MigrationFailureReason::InvalidMigrationInfo      ? Reason::invalid_usage
                  : reason == MigrationFailureReason::DataAlreadyExistsОnDisk ? Reason::logic_error
                                                                              : Reason::write_exception;
    // A migration may fail before it has any files, and the source is then the word "null".
    Send(files.empty() ? "null" : ExtractRelativePaths(files), sent,
         "operation: migration_failure | failure: " + EnumName(reason) + " | target file name: " + targetFileName +
             " | target directory: " + ExtractRelativePath(targetDirectory) + " | " + error);
}

void AnalyticEvents::Send(std::string source, Reason reason, std::string message) {
    // The strings move into the posted function, which may run after the caller has returned. The
    // message is validated only there, because that reads the limits.
    OnMainThread([this, source = std::move(source), reason, message = std::move(message)] {
        platform::AnalyticsEvents::SendCustomHandledException(LocalStorageConstants::ModuleName, source,
                                                              EnumName(reason), {}, ValidateMessage(message),
                                                              LocalStorageConstants::ModuleVersion);
    });
}

void AnalyticEvents::OnMainThread(Action send) {
    // The posted function shares ownership, so the pointer to this inside send stays valid until
    // it has run. It requires that a shared_ptr owns the object; otherwise shared_from_this
    // throws.
    _mainThread.Post([self = shared_from_this(), send = std::move(send)] { send(); });
}

std::string AnalyticEvents::ValidateMessage(std::string message) {
    ReadLimits();
    constexpr std::string_view Instead = "_persistentDataPath";
    size_t length = _persistentDataPath.size();
    // An empty path would match at every position, hence the check of the length. Going on behind
    // the inserted text keeps the search from looking at its own replacement.
    for (size_t at = 0; length > 0 && (at = message.find(_persistentDataPath, at)) != std::string::npos;) {
        message.replace(at, length, Instead);
        at += Instead.size();
    }
    // Shortening comes last: a path cut in half beforehand would no longer be found and replaced.
    return _isLogLengthLimitEnabled ? platform::StartOfText(message) : message;
}

std::string AnalyticEvents::ExtractRelativePath(const std::string& fullPath) const {
    if (fullPath.empty()) return "";
    // With /data/game as the data folder, /data/game/saves/a.bin becomes saves/a.bin. Only the
    // text is compared, not the disk. Where no relative form exists, as between a relative and an
    // absolute path, the full path is returned.
    std::string relative = std::filesystem::path(fullPath).lexically_relative(_persistentDataPath).string();
    return relative.empty() ? fullPath : relative;
}

std::string AnalyticEvents::ExtractRelativePaths(const std::vector<std::string>& files) const {
    std::string all;
    for (const std::string& file : files) all += (all.empty() ? "" : " | ") + ExtractRelativePath(file);
    return all;
}

// Until the remote configuration is there the defaults hold; its values then stay for the run.
void AnalyticEvents::ReadLimits() {
    // Runs before each use of a limit, so it has to be cheap once the values are loaded and
    // harmless before the project context exists.
    if (_isConfigLoaded || !ProjectContext::IsProjectContext()) return;
    Ref<platform::JexoConfig> config = ProjectContext::GetInstance<platform::JexoConfig>();
    if (!config || !config->IsConfigLoaded()) return;
    // Any value but 1 turns the shortening off.
    _isLogLengthLimitEnabled = config->GetConfigValue("lds_limit_logs", 1) == 1;
    _incorrectNamingLimit = config->GetConfigValue("lds_incorrect_naming_limit", 1);
    _isConfigLoaded = true;
}

}  // namespace vellicor::storage
