#pragma once

#include <memory>
#include <string>
#include <vector>

namespace vellicor::storage {

class AnalyticEvents;

// A record's files from before the storage kept several versions.
struct MigrationInfo {
    std::string TargetFileName;
    std::string TargetDirectory;
    std::vector<std::string> FullPathsFromEarlyToLate;

    bool IsValid() const;
};

// Takes such files over as the record's versions, as many of the latest as are kept. Either all of them move or none.
class Migration {
public:
    Migration(int saveFilesCount, std::shared_ptr<AnalyticEvents> analytic)
        : _saveFilesCount(saveFilesCount), _analytic(std::move(analytic)) {}

    bool TryMigrate(const MigrationInfo& info);
    // Copies the latest of the files beside the versions that are there, as the newest of them. Nothing is moved or
    // deleted, so this also works in a folder that allows neither.
    bool TryAddLatest(const MigrationInfo& info) const;

private:
    void Move(const MigrationInfo& info, const std::vector<std::string>& targets);

    int _saveFilesCount;
    std::shared_ptr<AnalyticEvents> _analytic;
};

}  // namespace vellicor::storage
