/*
 * Names and limits that the local storage shares.
 */
#pragma once

namespace vellicor::storage {

struct LocalStorageConstants {
    static constexpr const char* ModuleName = "local_data_storage";
    static constexpr const char* ModuleVersion = "1.3.0";
    static constexpr const char* ModuleTag = "[LocalDataStorage]";
    // The newest version comes on top, so a record has at most 11 files.
    static constexpr int MaxBackupsToKeep = 10;
    static constexpr int DefaultBackupsToKeep = 2;
};

}  // namespace vellicor::storage
