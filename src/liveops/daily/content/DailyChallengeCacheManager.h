#pragma once

#include "engine/Object.h"
#include "liveops/daily/content/DailyChallengeMessages.h"
#include "storage/Bytes.h"

namespace vellicor::daily {

class DailyChallengeDataController;
struct DailyChallengeCacheManagerDataModel;

enum class FileCheckFailReason { None, FileNotExist, Crc, UpdatedAt };

// The packs on the device and their index. A pack's checksum is checked whenever it is written or read.
class DailyChallengeCacheManager : public Object {
public:
    explicit DailyChallengeCacheManager(Ref<DailyChallengeDataController> dataController)
        : _dataController(std::move(dataController)) {}

    // These change the index and save it.
    void AddContentToCached(const DailyChallengeBackendContentModel& content);
    void AddContentToUpdate(const DailyChallengeBackendContentModel& content);
    void AddFileToCached(const DailyChallengeBackendFileModel& file);
    void ApplyUpdates(const DailyChallengeBackendFileModel& file);  // the months that wait for this pack now play it

    static bool IsFileExists(const PackFile& file);     // on the disk
    bool IsFileDataExists(const PackFile& file) const;  // in the index
    bool IsFileAndDataExists(const PackFile& file) const { return IsFileDataExists(file) && IsFileExists(file); }
    bool IsSameOrNewerFileExists(const DailyChallengeBackendFileModel& file, FileCheckFailReason& reason);

    // Returns false if the bytes are not the file's or can't be written. The pack from before then stays.
    bool SaveFile(storage::ByteView data, const DailyChallengeBackendFileModel& file);
    // Returns nothing for a pack that is damaged, and reports it under this source.
    std::optional<storage::Bytes> ReadChecked(const DailyChallengeBackendFileModel& file, const char* source);
    bool DeleteFile(const DailyChallengeBackendFileModel& file);      // only one that the index knows
    bool DeleteFileData(const DailyChallengeBackendFileModel& file);  // does not save the index

private:
    DailyChallengeCacheManagerDataModel& Index() const;

    Ref<DailyChallengeDataController> _dataController;
};

}  // namespace vellicor::daily
