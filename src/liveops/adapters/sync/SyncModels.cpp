/*
 * Guards the collecting and applying of sync records. Both public calls check for a project
 * context before they enter the derived class, whose hooks can therefore look up services there.
 */
#include "liveops/adapters/sync/SyncModels.h"

#include <fmt/format.h>

#include "app/common/EDebugUtils.h"
#include "core/di/ProjectContext.h"
#include "engine/Log.h"

namespace vellicor::adapters {

void SyncModelBase::Collect() {
    if (HasProjectContext("Collect")) CollectInternal();
}

void SyncModelBase::Apply() {
    // Validity is tested first, so an empty record is skipped silently and only a missing context
    // gets reported.
    if (IsValid() && HasProjectContext("Apply")) ApplyInternal();
}

bool SyncModelBase::HasProjectContext(const char* action) const {
    if (ProjectContext::IsProjectContext()) return true;
    app::EDebugUtils::LogToLocalAndAnalytics(_name, "ProjectContext",
                                             fmt::format("Can't {}: ProjectContext.IsProjectContext = false", action),
                                             app::GameHandledReason::invalid_value);
    return false;
}

// The cause goes to the log, while the exception carries just the model's name.
void SyncModelBase::ThrowSyncException(const std::string& cause) const {
    LogInfo(fmt::format("[{}] {}", _name, cause));  // the report has no room for it
    throw SyncDataException(fmt::format("[{}] deserialize failed!", _name));
}

}  // namespace vellicor::adapters
