#pragma once

#include <string>

#include "app/common/Currencies.h"
#include "engine/Object.h"
#include "savedata/records/BoosterType.h"

namespace vellicor::levels {
class LevelModelData;
class MainModel;
}  // namespace vellicor::levels
namespace vellicor::savedata {
class PlayerData;
}

namespace vellicor::game {

// Reports every hint, skip and focus pass that the player gains, and every skip and focus pass that is spent. The hint
// booster reports its own use.
class BoosterAnalyticsObserver : public Object {
public:
    BoosterAnalyticsObserver(Ref<savedata::PlayerData> playerData, Ref<levels::MainModel> mainModel)
        : _playerData(std::move(playerData)), _mainModel(std::move(mainModel)) {}

    void Initialize();

private:
    void OnBoosterAdded(savedata::BoosterType type, int count, const std::string& reason);
    void OnCurrencyAdded(app::PurchaseItemCurrencyId currency, int amount, int currentCount, app::PurchaseSource source,
                         app::PurchasePlacement placement, const std::string& bundleName, const std::string& reason);
    void OnCurrencyRemoved(app::PurchaseItemCurrencyId currency, int amount, int currentCount, const std::string& type);
    const levels::LevelModelData* OpenLevelIf(bool belongsToLevel) const;

    Ref<savedata::PlayerData> _playerData;
    Ref<levels::MainModel> _mainModel;
};

}  // namespace vellicor::game
