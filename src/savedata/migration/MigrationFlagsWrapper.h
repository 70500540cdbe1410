#pragma once

#include "savedata/records/MigrationFlagsContainer.h"

namespace vellicor::savedata {

using MigrationFlag = bool MigrationFlagsContainer::*;

// Remembers which migrations are done. Set writes at once.
//
//     if (!flags.IsSet(&MigrationFlagsContainer::LiveOpsToEventsCoreMigrated)) HandOver();
class MigrationFlagsWrapper : public StoredDataController<MigrationFlagsContainer, MigrationFlagsDataWrapper> {
public:
    explicit MigrationFlagsWrapper(SaveDataStorage& storage) : StoredDataController(storage) {}

    bool IsSet(MigrationFlag flag) { return Data().*flag; }
    void Set(MigrationFlag flag) {
        Data().*flag = true;
        Save();
    }
};

}  // namespace vellicor::savedata
