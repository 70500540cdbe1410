#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::levels {

void InstallLevelClasses();
// Binds what keeps the content of levels on the device.
void InstallLevelAssets(core::ContextBase& context);
void InstallLevelStartConditions(core::ContextBase& context);
// Binds the catalogue. The player's data is installed after it, since it needs the bonus levels.
void InstallLevelCatalog(core::ContextBase& context);
// Binds where the player is, and how levels are opened and completed.
void InstallLevels(core::ContextBase& context);

void StartLevelAssets(core::ContextBase& context);
void StartCrashLevelReloader(core::ContextBase& context);
void StartLevelCatalog(core::ContextBase& context);
void StartLevelStrategies(core::ContextBase& context);
void StartLevelHistory(core::ContextBase& context);

void InstallEventLevelsCleaner(core::ContextBase& context);
void StartEventLevelsCleaner(core::ContextBase& context);

}  // namespace vellicor::levels
