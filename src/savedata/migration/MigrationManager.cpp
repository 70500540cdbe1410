/*
 * Takes over events, catalogues, daily challenge data and the folder of downloaded content, and
 * clears away the old world map. Migrate and MigrateLate hand their tables to RunMigrationSteps,
 * which passes over steps whose flag is set and sets the flag after a success. A step that lets
 * exceptions escape sets FailureText before its main work, so that the report tells what was under
 * way. The folder move stands apart: it goes by the old folder's presence and runs again as long
 * as that exists.
 */
#include "savedata/migration/MigrationManager.h"

#include <algorithm>
#include <filesystem>

#include "app/common/EDebugUtils.h"
#include "app/common/OptionalService.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Files.h"
#include "net/brolt/ResourcesProvider.h"
#include "net/vunt/VuntCacheController.h"
#include "savedata/migration/IDailyChallengeMigrator.h"
#include "savedata/migration/PrefsMigrationSteps.h"
#include "savedata/player/EventsCleanerDataProvider.h"
#include "savedata/records/WorldMapDataContainer.h"

namespace vellicor::savedata {

namespace {

namespace fs = std::filesystem;

bool MergeLegacyEvents(MigrationRun& run) {
    // A record that is not on disk has no old events, and going on would write a file just to hold
    // an empty one.
    if (!run.IsStored<EventLevelsIdsWrapper>()) return true;
    run.FailureText = "' Migrate data from LO to Postcard type failed. ";
    run.Change<EventLevelsIdsWrapper>([](EventLevelsIdsContainer& data) {
        // The extracted node owns the old events, so they stay valid while the same map gets new
        // entries below. On a second run there is no such entry left, and the events stay as they
        // are.
        auto legacy = data.Events.extract(EnumName(EventType::LiveOps));
        if (!legacy) return;
        std::vector<EventModel>& events = data.Events[EnumName(EventType::EventCore)];
        for (const EventModel& event : legacy.mapped()) {
            // An event that is in the new list already wins over an old one with the same EventId:
            // ids 5, 7 and old ids 7, 9 give 5, 7, 9.
            if (std::ranges::count(events, event.EventId, &EventModel::EventId) == 0) events.push_back(event);
        }
    });
    return true;
}

// A catalogue that lies in the new folder already is the later one, and stays.
bool MoveCatalogs(MigrationRun& run) {
    constexpr const char* Files[] = {"OrvilSavedCatalog", "OrvilSavedBonusCatalog"};
    const fs::path source = ApplicationUtils::PersistentDirectory();
    const fs::path destination = fs::path(ApplicationUtils::GameResources()) / "orvil";
    run.FailureText = "'; Error during file migration: ";
    fs::create_directories(destination);
    bool areAllMoved = true;
    for (const std::string file : Files) {
        // After a partial failure the files that were moved have no source any more, so a new run
        // takes up only the rest.
        if (!fs::exists(source / file) || fs::is_regular_file(destination / file)) continue;
        std::error_code error;
        // A rename that fails, as it does between two file systems, is reported, and the next file
        // still gets its turn.
        fs::rename(source / file, destination / file, error);
        if (!error) continue;
        run.Report("'; Failed to move file '" + file + "': " + error.message());
        areAllMoved = false;
    }
    // No source is deleted until this point, so a file that could not be moved is still there for
    // the next start.
    if (!areAllMoved) return false;
    // Only a source whose destination was there before can be left now. Removing a file that was
    // renamed away finds nothing, which is not an error.
    for (const std::string file : Files) {
        std::error_code error;
        fs::remove(source / file, error);
        if (!error) continue;
        LogMigrationError("Failed to delete original file '" + file + "': " + error.message() +
                          ". But it's ok, non critical.");
    }
    return true;
}

bool MigrateDailyChallenge(MigrationRun& run) {
    run.FailureText = "' Migrate dc data to 3.0.0 failed with message. ";
    if (app::OptionalService<IDailyChallengeMigrator>().Migrate(*run.Preferences)) return true;
    run.Report("' Migrate dc data to 3.0.0 failed without any messages. Try to see dc module logs for details");
    return false;
}

// The record goes last, since it tells what else there is to remove.
void RemoveWorldMap(MigrationRun& run, WorldMapDataWrapper& wrapper) {
    const std::shared_ptr<WorldMapDataContainer> data = wrapper.Data();
    for (const EventProgressItemData& item : data->Event.Progress) run.RemoveCachedLevel(item.LevelId);
    const std::string resources[] = {"world_map_resources", data->BalanceName, "world_map_balance_18d"};
    for (const std::string& id : resources) {
        // BalanceName comes from the record, so it may be empty and is then left out.
        if (!id.empty() && run.Resources->IsResourceCached(id)) run.Resources->InvalidateResource(id);
    }
    wrapper.Delete();
    // The disk is checked again after the delete. The exception makes CleanUpWorldMap return
    // false, so the flag stays unset and the cleanup is repeated at a later start.
    if (wrapper.IsExistsOnDisk())
        throw std::runtime_error("save file 'world_map_data_v2' is still on disk after delete");
}

bool CleanUpWorldMap(MigrationRun& run) {
    // Exceptions are caught here and not left to TryStep, which puts them under a source of their
    // own in the reports.
    try {
        const auto wrapper = WorldMapDataWrapper::Create(run.Storage);
        if (wrapper->IsExistsOnDisk()) RemoveWorldMap(run, *wrapper);
        return true;
    } catch (const std::exception& error) {
        app::EDebugUtils::LogToLocalAndAnalytics("world_map_legacy_cleanup", run.StepName, error,
                                                 app::GameHandledReason::write_exception);
        return false;
    }
}

// Turns the list in the preferences into the index file of the given folder. An empty list writes
// nothing, and a failure is only reported, so the move goes on in both cases.
void WriteContentIndex(IDataProvider& preferences, const fs::path& folder) {
    try {
        const net::VuntCachedContentData index{preferences.GetValue<std::vector<std::string>>("vunt.cached_content")};
        if (index.CachedData.empty()) return;
        WriteWholeFile(folder / net::VuntCacheController::IndexName, storage::JexoSerializer::Serialize(index));
    } catch (const std::exception& error) {
        app::EDebugUtils::LogToLocalAndAnalytics("Vunt Migration", "Vunt Binary File", error,
                                                 app::GameHandledReason::write_exception);
    }
}

}  // namespace

void MigrationManager::Migrate(const MigrationServices& services) {
    using Flags = MigrationFlagsContainer;
    static constexpr MigrationStep Steps[] = {
        {"PrefsMigrationStep", &Flags::AllPrefsMigrated, MigratePreferences},
        {"LiveOpsLegacyEventsCleanerMigrationStep", &Flags::LiveOpsCleanerMigrated, MergeLegacyEvents},
        {"OrvilCatalogsMoveMigrationStep", &Flags::OrvilCatalogsMoveMigrated, MoveCatalogs},
        {"Dc300MigrationStep", &Flags::Dc300Migrated, MigrateDailyChallenge},
    };
    RunMigrationSteps(Steps, services);
}

void MigrationManager::MigrateLate(const MigrationServices& services) {
    static constexpr MigrationStep Steps[] = {
        {"WorldMapLegacyCleanupStep", &MigrationFlagsContainer::WorldMapLegacyCleared, CleanUpWorldMap},
    };
    RunMigrationSteps(Steps, services);
}

// The index is written before the move, so that a kill never leaves the content in its new place without one.
void ContentFilesFolderMigration::Migrate(IDataProvider& preferences) {
    const fs::path source = fs::path(ApplicationUtils::PersistentDirectory()) / "vunt_cache";
    const fs::path destination = fs::path(ApplicationUtils::GameResources()) / "vunt_cache";
    std::error_code error;  // after a failure the old folder is still there, and the next start tries again
    if (!fs::is_directory(source, error)) return;
    WriteContentIndex(preferences, source);
    // Only the parent is created, since the rename brings the last folder along. If this fails,
    // the rename fails too and overwrites the error.
    fs::create_directories(destination.parent_path(), error);
    fs::rename(source, destination, error);
    // These are the errors for a target that is a folder with content or a plain file. After
    // others, such as a missing permission, both places stay as they are.
    const bool isNewerInTheWay = error == std::errc::directory_not_empty || error == std::errc::file_exists ||
                                 error == std::errc::not_a_directory;
    // Clears the target for one more rename. A successful removal resets the error, so the second
    // attempt depends on the removal alone; if it fails, the source stays for the next start.
    if (isNewerInTheWay) fs::remove_all(destination, error);
    if (isNewerInTheWay && !error) fs::rename(source, destination, error);
}

}  // namespace vellicor::savedata
