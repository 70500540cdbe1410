#pragma once

#include "savedata/migration/MigrationStep.h"

namespace vellicor::savedata {

// Takes over what older versions have stored, at two points of the start. Failures are reported and never thrown.
struct MigrationManager {
    static void Migrate(const MigrationServices& services);      // before the owners of the records open them
    static void MigrateLate(const MigrationServices& services);  // once the caches of content are there
};

// Moves the cache of downloaded levels to the game's resources. It needs no flag: afterwards the old folder is gone.
struct ContentFilesFolderMigration {
    static void Migrate(IDataProvider& preferences);
};

}  // namespace vellicor::savedata
