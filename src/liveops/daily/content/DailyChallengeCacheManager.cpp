/*
 * Stores pack files on the disk next to an index that lives in the data controller's model. The
 * index maps a month to the entry it plays, holds newer entries that wait for their pack, and
 * describes the files by id. SaveFile writes the bytes first and the index entry second, and
 * ReadChecked repairs the entry if a run ended in between. Disk and index can thus disagree, which
 * is why each has its own existence check.
 */
#include "liveops/daily/content/DailyChallengeCacheManager.h"

#include <filesystem>

#include "core/data/CrcCalculator.h"
#include "engine/Files.h"
#include "liveops/daily/DailyChallengeAnalytics.h"
#include "liveops/daily/data/DailyChallengeDataController.h"

namespace vellicor::daily {

namespace {

// The path depends on the id alone, so a new version of a pack overwrites the old one.
std::string PathOfPack(const DailyChallengeBackendFileModel& file) {
    return DailyChallengeDataProvider::PackPath(file.FileId);
}

bool CheckPackCrc(storage::ByteView data, const DailyChallengeBackendFileModel& file, const char* source) {
    if (CrcCalculator::GetCrc(data) == file.Crc) return true;
    Analytics::SendGameHandledException(source, GameHandledException::read_exception, PathOfPack(file),
                                        "crc is invalid");
    return false;
}

}  // namespace

DailyChallengeCacheManagerDataModel& DailyChallengeCacheManager::Index() const {
    return _dataController->CacheManagerData();
}

// ---- The index ----

void DailyChallengeCacheManager::AddContentToCached(const DailyChallengeBackendContentModel& content) {
    Index().CachedContent[content.Date] = content;
    Index().CachedContentToUpdate.erase(content.Date);  // it is older, and must not be applied later
    _dataController->SaveCacheManagerData();
}

// The month goes on playing its entry in CachedContent until ApplyUpdates moves this one over.
void DailyChallengeCacheManager::AddContentToUpdate(const DailyChallengeBackendContentModel& content) {
    Index().CachedContentToUpdate[content.Date] = content;
    _dataController->SaveCacheManagerData();
}

void DailyChallengeCacheManager::AddFileToCached(const DailyChallengeBackendFileModel& file) {
    Index().CachedFiles[file.FileId] = file;
    _dataController->SaveCacheManagerData();
}

void DailyChallengeCacheManager::ApplyUpdates(const DailyChallengeBackendFileModel& file) {
    // A copy, because the loop erases from the map it would otherwise walk.
    const auto waiting = Index().CachedContentToUpdate;
    if (waiting.size() == 0) return;
    for (const auto& [month, content] : waiting) {
        if (content.FileId != file.FileId) continue;
        Index().CachedContent[month] = content;
        Index().CachedContentToUpdate.erase(month);
    }
    _dataController->SaveCacheManagerData();
}

bool DailyChallengeCacheManager::IsFileDataExists(const PackFile& file) const {
    return file && Index().CachedFiles.contains(file->FileId);
}

// Call DeleteFile first if the file must go too, since that refuses an id the index no longer
// holds.
bool DailyChallengeCacheManager::DeleteFileData(const DailyChallengeBackendFileModel& file) {
    return Index().CachedFiles.erase(file.FileId) > 0;
}

// ---- The files ----

bool DailyChallengeCacheManager::IsFileExists(const PackFile& file) {
    // With an error code the check doesn't throw, and a path that can't be examined counts as
    // missing.
    std::error_code unreadable;
    return file && std::filesystem::exists(PathOfPack(*file), unreadable);
}

bool DailyChallengeCacheManager::IsSameOrNewerFileExists(const DailyChallengeBackendFileModel& file,
                                                         FileCheckFailReason& reason) {
    // Tests from the cheapest to the dearest: entry and file present, then checksum, then age.
    // With a cached UpdatedAt of 200, an offer of 200 gives None and an offer of 300 gives
    // UpdatedAt.
    const DailyChallengeBackendFileModel* cached = Index().CachedFiles.Find(file.FileId);
    if (!cached || !IsFileExists(*cached)) {
        reason = FileCheckFailReason::FileNotExist;
    } else if (!ReadChecked(*cached, "CacheManager.IsSameOrNewerFileExists")) {
        reason = FileCheckFailReason::Crc;
    } else {
        reason = cached->UpdatedAt >= file.UpdatedAt ? FileCheckFailReason::None : FileCheckFailReason::UpdatedAt;
    }
    return reason == FileCheckFailReason::None;
}

bool DailyChallengeCacheManager::SaveFile(storage::ByteView data, const DailyChallengeBackendFileModel& file) {
    // Checked before the disk is touched, so bad bytes can't replace a good pack.
    if (!CheckPackCrc(data, file, "CacheManager")) return false;
    try {
        std::filesystem::create_directories(DailyChallengeDataProvider::CacheResourcesPath());
        WriteWholeFile(PathOfPack(file), data);
    } catch (const std::system_error& error) {
        DailyChallengeAnalytics::DailyChallengeError(ErrorCode::WriteToFile, error.code().message(), ErrorType::os);
        Analytics::SendGameHandledException("CacheManager", GameHandledException::write_exception,
                                            "CacheManager.TrySaveFile", error.what());
        return false;
    }
    // Only after the write has succeeded, or the index would describe bytes that are not there.
    AddFileToCached(file);
    return true;
}

std::optional<storage::Bytes> DailyChallengeCacheManager::ReadChecked(const DailyChallengeBackendFileModel& file,
                                                                      const char* source) {
    try {
        storage::Bytes data = ReadWholeFile(PathOfPack(file));
        // A kill between the two saves of SaveFile has left the offered pack under the entry of the one before.
        const PackFile offered = _dataController->BackendData().Response.FindFile(file.FileId);
        // If the index has checksum 11, the catalogue 22 and the bytes give 22, the catalogue's
        // entry replaces the one in the index. Bytes that give 33 match neither and are reported
        // below.
        if (offered && offered->Crc != file.Crc && offered->Crc == CrcCalculator::GetCrc(data)) {
            AddFileToCached(*offered);
            return data;
        }
        if (CheckPackCrc(data, file, source)) return data;
    } catch (const std::system_error& error) {
        Analytics::SendGameHandledException(source, GameHandledException::read_exception, PathOfPack(file),
                                            error.what());
    }
    return std::nullopt;
}

bool DailyChallengeCacheManager::DeleteFile(const DailyChallengeBackendFileModel& file) {
    if (!IsFileDataExists(file)) return false;
    std::error_code error;
    // Removing a file that is already gone sets no error, so that counts as success. The index
    // entry stays in either case.
    std::filesystem::remove(PathOfPack(file), error);
    if (error) {
        Analytics::SendGameHandledException("CacheManager", GameHandledException::write_exception,
                                            "CacheManager.DeleteFile", error.message());
    }
    return !error;
}

}  // namespace vellicor::daily
