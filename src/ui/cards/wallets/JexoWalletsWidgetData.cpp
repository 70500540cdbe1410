/*
 * Holds the lookup of a multiplier's looks and the check whether there is anything to collect, on
 * which the card's display and animation depend.
 */
#include "ui/cards/wallets/JexoWalletsWidgetData.h"

#include <algorithm>

namespace vellicor::ui::cards {

const JexoWidgetsRewardedMultipliersSettings::MultiplierSettings* JexoWidgetsRewardedMultipliersSettings::Find(
    float value) const {
    // Float values are compared with a tolerance, since an exact comparison could miss an equal
    // value that was computed differently. The returned pointer is valid only while Multipliers
    // stays unchanged.
    auto found =
        std::ranges::find_if(Multipliers, [&](const auto& entry) { return Approximately(entry.Value, value); });
    return found == Multipliers.end() ? nullptr : &*found;
}

JexoWalletsWidgetData::JexoWalletsWidgetData(core::JexoId id, float fullScreenWidth,
                                             std::vector<JexoWalletDataPair> walletsData,
                                             JexoWalletWidgetRewardedData rewardedData,
                                             std::shared_ptr<JexoWidgetAnalyticsData> analyticsData)
    : JexoAbstractWidgetControllerData(id, std::move(analyticsData)),
      WalletsData(std::move(walletsData)),
      RewardedData(std::move(rewardedData)),
      FullScreenWidth(fullScreenWidth) {}

bool JexoWalletsWidgetData::HasEarnings() const {
    // One wallet with an earning is enough, even a hidden one. An empty list gives false.
    return std::ranges::any_of(WalletsData, [](const JexoWalletDataPair& pair) { return pair.Data->HasEarning(); });
}

}  // namespace vellicor::ui::cards
