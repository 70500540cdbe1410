#pragma once

#include <stop_token>

#include "engine/Event.h"
#include "storage/local/AnalyticEvents.h"
#include "storage/local/Backups.h"
#include "storage/local/Disk.h"
#include "storage/local/FailedSaves.h"
#include "storage/local/Flusher.h"
#include "storage/local/Results.h"

namespace vellicor::storage {

// Reads and writes the files of records (see Backups), so that whatever happens in the middle of a save leaves the
// newest version or the one before it, whole: the bytes go beside the others, get their name when they are complete,
// and the oldest version goes when they have reached the disk. Reading falls back to older versions. What can't be saved,
// most likely because the disk is full, is tried again whenever another save succeeds, and at the end.
//
// Failures are reported and returned, never thrown. Any thread; the work on one record runs in order.
class IO : public Object {
public:
    IO(int saveFilesCount, MainThread& mainThread, std::shared_ptr<AnalyticEvents> analytic,
       std::shared_ptr<Disk> disk);

    ReadResult Read(const std::string& fullPath);
    // Returns as soon as the save would outlive the process; a worker brings it to the disk.
    WriteResult Write(const std::string& fullPath, ByteView bytes);
    // On a worker, where they also answer, in order.
    void ReadAsync(const std::string& fullPath, std::stop_token token, std::function<void(ReadResult)> done);
    void WriteAsync(const std::string& fullPath, Bytes bytes, std::stop_token token,
                    std::function<void(WriteResult)> done);
    void DeleteFileWithBackups(const std::string& fullPath);
    bool IsExists(const std::string& fullPath);
    std::string NewestFile(const std::string& fullPath);    // empty if the record has no file
    void KeepUnreadableFiles(const std::string& fullPath);  // for a record of which no file can be used

    void RunOnWorker(const std::string& fullPath, Action work);  // in order, beside that on the record

    void Flush() { _flusher.Finish(); }  // waits until every save is on the disk
    void Close();                        // waits for what is queued
    // A disk that is busy with one save holds up the next, so those in quick succession go there together, afterwards.
    void PauseFlushing(bool isPaused) { _flusher.Pause(isPaused); }
    void ForgetFailedSaves() { _failedSaves.Clear(); }  // for whoever deletes the files of records

    // For developers.
    void DebugLogFilesInfo();
    void DebugDeleteAllFiles();  // of all records, wherever they are
    void DebugForceCreateDirectoryFailure();
    void DebugForceListBackupsFailure();
    void DebugForceDiskSpaceCheckFailure();

    // Called before the main thread writes or deletes a record.
    std::function<void(const std::string& fullPath)> BeforeChange;
    Event<> OutOfDiskSpace;  // on the main thread, after each write that failed for it

private:
    ReadResult ReadRecord(const PathData& record, const std::stop_token& token);
    ReadResult ReadFile(const PathData& record, const std::string& path, size_t fileCount);
    std::function<std::optional<ReadResult>()> OlderFiles(const PathData& record, std::vector<std::string> paths,
                                                          size_t fileCount);
    WriteResult WriteRecord(const PathData& record, ByteView bytes, const std::stop_token& token);
    void Save(const PathData& record, ByteView bytes, const std::stop_token& token);
    WriteResult ExplainFailure(size_t size, const std::exception& error);
    WriteResult Report(WriteResult result, const std::string& fullPath, size_t size);
    Backups List(const PathData& record);
    void CreateDirectory(const std::string& directory);
    void Delete(const std::vector<std::string>& files);
    void TellOutOfDiskSpace();  // in the main thread's next frame

    const int _saveFilesCount;
    MainThread& _mainThread;
    std::shared_ptr<AnalyticEvents> _analytic;
    std::shared_ptr<Disk> _disk;
    Flusher _flusher;
    FailedSaves _failedSaves;
    ProcessingFiles _processingFiles;  // ends first
};

}  // namespace vellicor::storage
