#include "storage/local/IO.h"

#include <fcntl.h>

#include <algorithm>
#include <filesystem>

#include "engine/Files.h"
#include "engine/MainThread.h"
#include "storage/local/KeepUnreadable.h"

namespace vellicor::storage {

namespace fs = std::filesystem;

namespace {

struct Canceled : std::exception {};

ReadResult Failed(const std::string& fullPath, ReadFailureReason reason, size_t fileCount = 0) {
    ReadResult result;
    result.FailureReason = reason;
    result.FullPath = fullPath;
    result.FileCount = fileCount;
    return result;
}

// What hasn't changed needs no save, and a slow disk would hold up the end of the game for it. Files that are still set
// aside tell that the newest one has not reached the disk yet.
bool IsSafelyIn(const Backups& backups, ByteView bytes) {
    const std::vector<std::string> files = backups.NewestFirst();
    if (!backups.SetAside.empty() || files.empty()) return false;
    try {
        return fs::file_size(files.front()) == bytes.size() &&
               std::ranges::equal(File::Open(files.front(), O_RDONLY).ReadAll(), bytes);
    } catch (const std::system_error&) {
        return false;
    }
}

}  // namespace

IO::IO(int saveFilesCount, MainThread& mainThread, std::shared_ptr<AnalyticEvents> analytic, std::shared_ptr<Disk> disk)
    : _saveFilesCount(saveFilesCount),
      _mainThread(mainThread),
      _analytic(std::move(analytic)),
      _disk(std::move(disk)),
      _flusher(
          *_disk,
          [this](const std::string& record, const std::exception& error) {
              Report(ExplainFailure(0, error), record, 0);
          },
          [this](const std::vector<std::string>& files) { Delete(files); }),
      _failedSaves(_processingFiles,
                   [this](const std::string& record, ByteView bytes) { Save(*PathData::Create(record), bytes, {}); }) {}

ReadResult IO::Read(const std::string& fullPath) {
    std::optional<PathData> record = PathData::Create(fullPath);
    if (record) return _processingFiles.RunNow(fullPath, [&] { return ReadRecord(*record, {}); });
    ReadResult failure = Failed(fullPath, ReadFailureReason::IncorrectPath);
    _analytic->SendReadFailure(failure);
    return failure;
}

void IO::ReadAsync(const std::string& fullPath, std::stop_token token, std::function<void(ReadResult)> done) {
    std::optional<PathData> record = PathData::Create(fullPath);
    if (!record) return done(Read(fullPath));
    _processingFiles.RunInQueue(
        fullPath, [=, this] { RunOnWorker(fullPath, [done, result = ReadRecord(*record, token)] { done(result); }); });
}

ReadResult IO::ReadRecord(const PathData& record, const std::stop_token& token) {
    if (token.stop_requested()) return Failed(record.FullPath, ReadFailureReason::OperationCanceled);
    Backups backups = List(record);
    std::vector<std::string> files = backups.NewestFirst();
    if (files.empty()) {
        ReadResult missing = Failed(record.FullPath, ReadFailureReason::FileNotFound);
        _analytic->SendReadFailure(missing);
        return missing;
    }
    ReadResult first = ReadFile(record, files.front(), backups.Count());
    if (!first.IsSuccess) _analytic->SendReadFailure(first);
    ReadResult result = first;
    size_t tried = 1;
    while (!result.IsSuccess && tried < files.size()) {
        result = ReadFile(record, files[tried++], backups.Count());
        if (result.IsSuccess) {
            _analytic->SendBackupSuccessfullyRestored(first);
        } else {
            _analytic->SendBackupRestoreFailure(result);
        }
    }
    files.erase(files.begin(), files.begin() + static_cast<ptrdiff_t>(tried));
    if (result.IsSuccess) {
        result.NextBackup = OlderFiles(record, std::move(files), backups.Count());
    } else {
        _analytic->SendAllBackupsRestoreFailure(record.FullPath);
    }
    return result;
}

ReadResult IO::ReadFile(const PathData& record, const std::string& path, size_t fileCount) {
    ReadResult result = Failed(record.FullPath, ReadFailureReason::None, fileCount);
    try {
        result.Bytes = File::Open(path, O_RDONLY).ReadAll();
        result.IsSuccess = !result.Bytes.empty();
        if (!result.IsSuccess) result.FailureReason = ReadFailureReason::FileIsEmpty;
    } catch (const std::exception& error) {
        result.FailureReason = ReadFailureReason::Undefined;
        result.Exception = StorageError::Caught(error);
    }
    return result;
}

// One at a time, when what was read before it didn't decode.
std::function<std::optional<ReadResult>()> IO::OlderFiles(const PathData& record, std::vector<std::string> paths,
                                                          size_t fileCount) {
    auto self = Shared(this);
    return [self, record, paths = std::move(paths), fileCount, next = size_t{0},
            before = std::optional<ReadResult>()]() mutable -> std::optional<ReadResult> {
        if (before) {
            self->_analytic->SendBackupRestoreFailure(*before);
        } else {
            self->_analytic->SendDeserializationFailure(record.FullPath);
        }
        while (next < paths.size()) {
            ReadResult result = self->_processingFiles.RunNow(
                record.FullPath, [&] { return self->ReadFile(record, paths[next++], fileCount); });
            if (result.IsSuccess) return before = result;
            self->_analytic->SendBackupRestoreFailure(result);
        }
        self->_analytic->SendAllBackupsRestoreFailure(record.FullPath);
        return std::nullopt;
    };
}

WriteResult IO::Write(const std::string& fullPath, ByteView bytes) {
    std::optional<PathData> record = PathData::Create(fullPath);
    if (!record) return Report({false, WriteFailureReason::IncorrectPath, {}}, fullPath, bytes.size());
    if (_mainThread.IsCurrent() && BeforeChange) BeforeChange(fullPath);
    WriteResult result = _processingFiles.RunNow(fullPath, [&] { return WriteRecord(*record, bytes, {}); });
    // Not before the record is free again: whoever is told may use it.
    if (result.FailureReason == WriteFailureReason::OutOfDiskSpace) {
        _mainThread.IsCurrent() ? OutOfDiskSpace() : TellOutOfDiskSpace();
    }
    return result;
}

void IO::WriteAsync(const std::string& fullPath, Bytes bytes, std::stop_token token,
                    std::function<void(WriteResult)> done) {
    std::optional<PathData> record = PathData::Create(fullPath);
    if (!record) return done(Write(fullPath, bytes));
    _processingFiles.RunInQueue(fullPath, [=, this, bytes = std::move(bytes)] {
        WriteResult result = WriteRecord(*record, bytes, token);
        if (result.FailureReason == WriteFailureReason::OutOfDiskSpace) TellOutOfDiskSpace();
        RunOnWorker(fullPath, [done, result] { done(result); });
    });
}

void IO::RunOnWorker(const std::string& fullPath, Action work) {
    _processingFiles.RunInQueue("\n" + fullPath, std::move(work));
}

WriteResult IO::WriteRecord(const PathData& record, ByteView bytes, const std::stop_token& token) {
    WriteResult result{true, WriteFailureReason::None, {}};
    try {
        if (bytes.empty()) return Report({false, WriteFailureReason::DataIsEmpty, {}}, record.FullPath, 0);
        Save(record, bytes, token);
        _failedSaves.Retry();
    } catch (const Canceled&) {
        result = {false, WriteFailureReason::OperationCanceled, {}};
    } catch (const std::exception& error) {
        result = ExplainFailure(bytes.size(), error);
        _failedSaves.Add(record.FullPath, bytes);
    }
    return Report(std::move(result), record.FullPath, bytes.size());
}

void IO::Save(const PathData& record, ByteView bytes, const std::stop_token& token) {
    CreateDirectory(record.PathToDirectory);
    Backups backups = List(record);
    if (!_failedSaves.Contains(record.FullPath) && IsSafelyIn(backups, bytes)) return;
    Backups::WritePlan plan = backups.PlanWrite();
    std::string unfinished = backups.UnfinishedFile();
    std::vector<std::string> outdated = std::move(backups.SetAside);
    std::optional<File> file;
    size_t moved = 0;
    try {
        if (token.stop_requested()) throw Canceled();
        fs::remove(unfinished);  // a killed game's, or somebody's link
        file = File::Open(unfinished, O_WRONLY | O_CREAT | O_EXCL);
        file->Write(bytes);
        if (token.stop_requested()) throw Canceled();
        // First the gap, then the file that ends before it: at any moment the numbers tell the newest.
        for (; moved < plan.Outdated.size(); ++moved) {
            const auto& [path, aside] = plan.Outdated[moved];
            fs::rename(path, aside);
            outdated.push_back(aside);
        }
        fs::rename(unfinished, plan.File);
    } catch (...) {
        std::error_code ignored;
        for (; moved > 0; --moved) fs::rename(plan.Outdated[moved - 1].second, plan.Outdated[moved - 1].first, ignored);
        fs::remove(unfinished, ignored);
        throw;
    }
    _flusher.Add(record.FullPath, record.PathToDirectory, std::move(*file), std::move(outdated));
    _failedSaves.Remove(record.FullPath);
}

void IO::Close() {
    _failedSaves.Retry();
    _processingFiles.Close();
}

WriteResult IO::ExplainFailure(size_t size, const std::exception& error) {
    WriteResult result{false, WriteFailureReason::Undefined, StorageError::Caught(error)};
    if (IsFullDisk(error)) ReportFullDisk();  // a quota, say, which the free bytes do not show
    if (static_cast<uint64_t>(_disk->GetAvailableBytes()) >= size) return result;
    return {false, WriteFailureReason::OutOfDiskSpace, {}};
}

WriteResult IO::Report(WriteResult result, const std::string& fullPath, size_t size) {
    if (result.FailureReason == WriteFailureReason::OutOfDiskSpace) ReportFullDisk();
    if (!result.IsSuccess) _analytic->SendWriteFailure(result, fullPath, size, *_disk);
    return result;
}

void IO::DeleteFileWithBackups(const std::string& fullPath) {
    std::optional<PathData> record = PathData::Create(fullPath);
    if (!record) return;
    if (_mainThread.IsCurrent() && BeforeChange) BeforeChange(fullPath);
    _processingFiles.RunNow(fullPath, [&] {
        Delete(Backups(*record, _saveFilesCount).All());
        _failedSaves.Remove(fullPath);
    });
}

bool IO::IsExists(const std::string& fullPath) {
    std::optional<PathData> record = PathData::Create(fullPath);
    return record && _processingFiles.RunNow(fullPath, [&] { return !List(*record).IsEmpty(); });
}

std::string IO::NewestFile(const std::string& fullPath) {
    std::optional<PathData> record = PathData::Create(fullPath);
    if (!record) return {};
    const auto files = _processingFiles.RunNow(fullPath, [&] { return List(*record).NewestFirst(); });
    return files.empty() ? std::string() : files.front();
}

void IO::KeepUnreadableFiles(const std::string& fullPath) {
    std::optional<PathData> record = PathData::Create(fullPath);
    if (!record) return;
    _processingFiles.RunNow(fullPath, [&] {
        for (const std::string& file : List(*record).NewestFirst()) KeepUnreadable(file);
    });
}

Backups IO::List(const PathData& record) {
    Backups backups(record, _saveFilesCount);
    if (!backups.ListingError.empty()) {
        _analytic->SendListBackupsFailure(record.PathToDirectory, backups.ListingError);
    }
    if (!backups.Misnamed.empty()) _analytic->SendIncorrectBackupNamingError(backups.Misnamed);
    Delete(backups.TakeSurplus());
    return backups;
}

void IO::CreateDirectory(const std::string& directory) {
    std::error_code error;
    if (fs::is_directory(directory, error)) return;
    fs::create_directories(directory, error);
    if (error) _analytic->SendCreateDirectoryFailure(directory, error.message());
}

void IO::Delete(const std::vector<std::string>& files) {
    for (const std::string& file : files) {
        std::error_code error;
        fs::remove(file, error);
        if (error) _analytic->SendDeleteFailure(error.message(), file);
    }
}

void IO::TellOutOfDiskSpace() {
    _mainThread.Post([weak = weak_from_this()] {
        if (auto self = std::static_pointer_cast<IO>(weak.lock())) self->OutOfDiskSpace();
    });
}

}  // namespace vellicor::storage
