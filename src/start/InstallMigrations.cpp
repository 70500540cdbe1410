/*
 * Brings data saved in older forms up to date, in steps spread over the start. Each step can use
 * only what the container holds by then, so the early run works with the save storage, flags,
 * analytic parameters and preferences, while the late run adds resources and cached levels.
 * InstallMigrationFlags must come before both runs, since they share the flags it binds.
 */
#include "start/InstallMigrations.h"

#include "core/data/PrefsDataProvider.h"
#include "core/di/ContextBase.h"
#include "core/json/LibraryJsonProvider.h"
#include "core/utils/ApplicationUtils.h"
#include "levels/assets/AssetsManager.h"
#include "net/brolt/ResourcesProvider.h"
#include "savedata/migration/LegacySaveFileMigration.h"
#include "savedata/migration/MigrationManager.h"
#include "savedata/player/AnalyticParamsController.h"

namespace vellicor::start {

namespace {

// Fills in the two records that both runs need; the callers add the optional services by name.
savedata::MigrationServices RecordsToMigrate(ContextBase& context) {
    return {*context.GetInstance<savedata::MigrationFlagsWrapper>(), *context.GetInstance<savedata::SaveDataStorage>()};
}

}  // namespace

void MigrateLegacySaveFiles(ContextBase& context) {
    storage::Migration& mover = context.GetInstance<storage::LocalStorage>()->Migration();
    savedata::LegacySaveFileMigration(mover, ApplicationUtils::SaveDirectory()).MigrateAll();
}

void InstallMigrationFlags(ContextBase& context) {
    auto& storage = *context.GetInstance<savedata::SaveDataStorage>();
    context.Bind<savedata::MigrationFlagsWrapper>(std::make_shared<savedata::MigrationFlagsWrapper>(storage));
}

void RunEarlyMigrations(ContextBase& context) {
    // This provider lives only as long as the function, which suffices because services, holding
    // its address, is local too and Migrate is called before both go.
    PrefsDataProvider preferences(std::make_shared<LibraryJsonProvider>());  // the game's own is bound later
    savedata::MigrationServices services = RecordsToMigrate(context);
    services.Preferences = &preferences;
    services.AnalyticParams = context.GetInstance<savedata::AnalyticParamsController>();
    savedata::MigrationManager::Migrate(services);
}

void MigrateContentFolder(ContextBase& context) {
    // Reads the bound IDataProvider, so it has to wait until InstallPreferences has run.
    savedata::ContentFilesFolderMigration::Migrate(*context.GetInstance<IDataProvider>());
}

void RunLateMigrations(ContextBase& context) {
    savedata::MigrationServices services = RecordsToMigrate(context);
    services.Resources = context.GetInstance<net::ResourcesProvider>();
    // The migration gets a callable instead of the assets manager itself, so removing a cached
    // level is all it can ask of it.
    services.RemoveCachedLevel =
        WhileAlive(context.GetInstance<levels::AssetsManager>(), &levels::AssetsManager::TryToForceRemoveCachedLevel);
    savedata::MigrationManager::MigrateLate(services);
}

}  // namespace vellicor::start
