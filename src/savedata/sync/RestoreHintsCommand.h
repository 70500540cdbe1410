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

    void Execute() {
        const int hints = _jexoConfig.GetConfigValue("hints_add", 0);
        if (hints > 0 && hints != _restoredHintsCache) _playerData.RestoreHints(hints);
    }

private:
    PlayerData& _playerData;
    platform::IConfigController& _jexoConfig;
    int _restoredHintsCache;
};

}  // namespace vellicor::savedata
