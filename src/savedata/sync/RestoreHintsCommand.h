#pragma once

#include "platform/config/IConfigController.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::savedata {

// Grants the hints that the remote configuration gives back to a player, once for each amount.
class RestoreHintsCommand {
public:
    // The cache is the amount of the last restore that the caller knows of.
    RestoreHintsCommand(PlayerData& playerData, platform::IConfigController& config, int restoredHintsCache)
        : _playerData(playerData), _jexoConfig(config), _restoredHintsCache(restoredHintsCache) {}

    bool IsDone() { return Hints() > 0 && Hints() == _restoredHintsCache; }
    void Execute() {
        if (Hints() > 0 && !IsDone()) _playerData.RestoreHints(Hints());
    }

private:
    int Hints() { return _jexoConfig.GetConfigValue("hints_add", 0); }

    PlayerData& _playerData;
    platform::IConfigController& _jexoConfig;
    int _restoredHintsCache;
};

}  // namespace vellicor::savedata
