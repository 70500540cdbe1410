/*
 * An asset with a single number, which LocalStorage reads at its construction.
 */
#pragma once

#include "engine/assets/Asset.h"
#include "storage/local/LocalStorageConstants.h"

namespace vellicor::storage {

// How many older versions of each record are kept.
class LocalStorageConfig : public Asset {
public:
    // Takes the number as it is; LocalStorage::SaveFilesCount replaces one outside 0 to 10 with
    // the default.
    static std::shared_ptr<LocalStorageConfig> Create(int backupsToKeep) {
        auto config = std::make_shared<LocalStorageConfig>();
        config->_backupsToKeep = backupsToKeep;
        return config;
    }

    int BackupsToKeep() const { return _backupsToKeep; }

    static void Describe(auto& fields) {
        fields.template Class<LocalStorageConfig, Asset>();
        // Ties the field to its name in the asset's data.
        fields("_backupsToKeep", &LocalStorageConfig::_backupsToKeep);
    }

private:
    int _backupsToKeep = LocalStorageConstants::DefaultBackupsToKeep;
};

}  // namespace vellicor::storage
