/*
 * Keeps the ordered faults in one object shared through the application. Two of them are plain
 * flags in memory; the one for listing backups is also written to the preferences, and counts in a
 * later run once it is loaded from there.
 */
#include "storage/local/LocalStorageDebugFaults.h"

#include <utility>

#include "engine/Application.h"
#include "engine/Preferences.h"

namespace vellicor::storage {

namespace {
constexpr const char* ForceListBackupsFailureKey = "lds_debug_force_list_backups_failure";
}

LocalStorageDebugFaults& LocalStorageDebugFaults::Current() {
    return App().Shared<LocalStorageDebugFaults>();
}

void LocalStorageDebugFaults::SetForceListBackupsFailure(bool isForced) {
    _forceListBackupsFailure = isForced;
    App().GetPreferences().Set(ForceListBackupsFailureKey, isForced ? 1 : 0);
    App().GetPreferences().Save();
}

void LocalStorageDebugFaults::LoadForceListBackupsFailureFromPrefs() {
    // A missing key counts as 0, which means not forced.
    _forceListBackupsFailure = App().GetPreferences().Number(ForceListBackupsFailureKey).value_or(0) == 1;
}

bool LocalStorageDebugFaults::ConsumeListBackupsFailureTrigger() {
    if (!_forceListBackupsFailure) return false;
    // Clears the stored value too, or the fault would come back after the next load.
    SetForceListBackupsFailure(false);
    return true;
}

bool LocalStorageDebugFaults::Consume(bool& flag) {
    return std::exchange(flag, false);
}

}  // namespace vellicor::storage
