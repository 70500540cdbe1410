#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace vellicor::storage {

// A record's path, which is no file itself but the stem of the record's files.
struct PathData {
    std::string FullPath;
    std::string PathToDirectory;
    std::string FileName;

    static std::optional<PathData> Create(const std::string& fullPath);  // none when there is nothing to split
};

// The files of one record as they lie in its directory. Each save goes to a new file, "name_back00" and on, and a few
// are kept. The numbers go round: one more than there are files, so that the gap tells where the newest ends.
//
// A file that a save has pushed out is set aside under a name of its own, "name_back00~7", until the new one has safely
// reached the disk.
class Backups {
public:
    static constexpr const char* BackupPostfix = "_back";

    Backups(const PathData& record, int saveFilesCount);

    size_t Count() const { return _ids.size(); }
    bool IsEmpty() const { return _ids.empty() && SetAside.empty(); }
    std::vector<std::string> NewestFirst() const;  // also those set aside, which are older
    std::vector<std::string> All() const;          // whatever belongs to the record, well named or not
    std::vector<std::string> TakeSurplus();        // the oldest, beyond the number that is kept

    struct WritePlan {
        std::string File;
        std::vector<std::pair<std::string, std::string>> Outdated;  // files that make room first, and their names aside
    };
    WritePlan PlanWrite() const;
    std::string UnfinishedFile() const { return _stem + "~new"; }

    std::vector<std::string> SetAside;  // oldest first
    std::vector<std::string> Misnamed;
    std::string ListingError;  // empty when the directory could be listed, or isn't there

private:
    void List(const PathData& record);
    std::string PathOf(int id) const;

    std::string _stem;
    int _saveFilesCount;
    std::vector<int> _ids;  // oldest first
    int64_t _lastNumberAside = 0;
};

}  // namespace vellicor::storage
