#pragma once

#include <functional>

#include "engagement/progress/LiveOpsController.h"
#include "savedata/migration/MigrationFlagsWrapper.h"

namespace vellicor::adapters {

// Hands the progress of the old live events to the postcard event. It is offered at every start, until the event says
// that it has taken it over.
class LiveOpsEventsCoreMigration {
public:
    using SetMigrationData = std::function<void(engagement::PostcardMigrationData data, Action onApplied)>;

    LiveOpsEventsCoreMigration(Ref<savedata::MigrationFlagsWrapper> migrationFlags,
                               Ref<engagement::LiveOpsController> oldLiveOpsController)
        : _migrationFlags(std::move(migrationFlags)), _oldLiveOpsController(std::move(oldLiveOpsController)) {}

    void TryToSetMigrationData(const SetMigrationData& setMigrationData) const {
        constexpr savedata::MigrationFlag Migrated = &savedata::MigrationFlagsContainer::LiveOpsToEventsCoreMigrated;
        if (_migrationFlags->IsSet(Migrated)) return;
        setMigrationData(_oldLiveOpsController->GetPostcardMigrationData(),
                         [flags = _migrationFlags] { flags->Set(Migrated); });
    }

private:
    Ref<savedata::MigrationFlagsWrapper> _migrationFlags;
    Ref<engagement::LiveOpsController> _oldLiveOpsController;
};

}  // namespace vellicor::adapters
