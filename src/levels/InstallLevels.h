#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::levels {

// Tells the assets about the settings of levels.
void InstallLevelClasses();

// Binds the levels that there are, before the player's data, which wants to know the bonus levels.
void InstallLevelCatalog(core::ContextBase& context);
// Binds everything around them: where the player is, and how levels are opened and completed.
void InstallLevels(core::ContextBase& context);
// Once the player's data, the board's services and the screens are bound.
void StartLevels(core::ContextBase& context);

}  // namespace vellicor::levels
