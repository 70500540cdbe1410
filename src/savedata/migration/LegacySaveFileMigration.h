#pragma once

#include <span>
#include <string>
#include <vector>

namespace vellicor::storage {
class Migration;
}

namespace vellicor::savedata {

// Older versions kept each record as a plain file with one "_backup" beside it. This moves such files into the local
// storage, unless its own copies are newer. It runs at every start, before any record is opened.
class LegacySaveFileMigration {
public:
    LegacySaveFileMigration(storage::Migration& migration, std::string directory)
        : _migration(migration), _directory(std::move(directory)) {}

    // Throws if a record can be neither moved nor found in the storage: to play on would replace it with a blank one.
    void MigrateAll();

    static std::span<const char* const> FileNames();
    static bool HasLegacyFiles(const std::string& directory, const std::string& fileName);

private:
    using Paths = std::vector<std::string>;

    void Migrate(const std::string& key);
    bool ShouldMigrateOverStorageBackups(const std::string& key, const Paths& legacyFiles);
    Paths StorageCopies(const std::string& key) const;  // throws if they cannot be listed
    void DeleteRetired(const std::string& key);

    storage::Migration& _migration;
    std::string _directory;
};

}  // namespace vellicor::savedata
