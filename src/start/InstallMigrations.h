#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::start {

// The rows of the start that take over what older versions have stored.
void MigrateLegacySaveFiles(core::ContextBase& context);
void InstallMigrationFlags(core::ContextBase& context);
void RunEarlyMigrations(core::ContextBase& context);
void MigrateContentFolder(core::ContextBase& context);
void RunLateMigrations(core::ContextBase& context);

}  // namespace vellicor::start
