/*
 * Runs tables of migration steps and reports what fails. Each step that is not yet flagged gets a
 * MigrationRun of its own in TryStep, where exceptions end as a report and a false, so one failure
 * doesn't keep the following steps from running.
 */
#include "savedata/migration/MigrationStep.h"

#include <cerrno>
#include <system_error>

#include "app/common/EDebugUtils.h"

namespace vellicor::savedata {

namespace {

bool TryStep(const MigrationStep& step, const MigrationServices& services) {
    // The services are copied as references and pointers, so all runs work on the same objects,
    // while FailureText starts afresh.
    MigrationRun run{services, step.Name};
    try {
        return step.Migrate(run);
    } catch (const std::exception& error) {
        // For example: Migration step 'TooltipPrefsMigrationStep' failed 1. and then the
        // exception's message.
        run.Report(run.FailureText + error.what());
        return false;
    }
}

}  // namespace

void MigrationRun::Report(const std::string& failure) const {
    LogMigrationError(std::string("Migration step '") + StepName + failure);
}

void MigrationRun::ThrowUnlessSaved(const storage::WriteResult& result, const std::string& fileName) {
    if (result.IsSuccess) return;
    std::string cause = result.Exception ? result.Exception->Message : EnumName(result.FailureReason);
    // The log knows a full disk by the system's words for it, and tells the player once.
    if (result.FailureReason == storage::WriteFailureReason::OutOfDiskSpace) {
        cause = std::generic_category().message(ENOSPC);
    }
    throw std::runtime_error(fileName + " was not saved: " + cause);
}

bool RunMigrationSteps(std::span<const MigrationStep> steps, const MigrationServices& services) {
    bool areAllDone = true;
    for (const MigrationStep& step : steps) {
        if (services.Flags.IsSet(step.Flag)) continue;
        if (TryStep(step, services)) {
            // A kill before this line makes the step run again over data that it has changed
            // already.
            services.Flags.Set(step.Flag);
        } else {
            areAllDone = false;
        }
    }
    return areAllDone;
}

void LogMigrationError(const std::string& message) {
    app::EDebugUtils::LogToLocalAndAnalytics("[Migration Manager]", "prefs_migration", message,
                                             app::GameHandledReason::invalid_value);
}

}  // namespace vellicor::savedata
