#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::savedata {

// Binds the save files; then the player's data, which must be started once before anything of it is changed.
void InstallLocalStorage(core::ContextBase& context);
void InstallSaveFiles(core::ContextBase& context);
void InstallPlayerData(core::ContextBase& context);
void StartPlayerData(core::ContextBase& context);

}  // namespace vellicor::savedata
