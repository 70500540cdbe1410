/*
 * Passes wallet events on to the host's callbacks, each of which receives the wallet itself, and
 * pairs a wallet with the standard templates.
 */
#include "ui/cards/wallets/JexoWalletData.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"

namespace vellicor::ui::cards {

void JexoWalletData::OnWalletCollectReward(float rewardedMultiplier) {
    RewardedMultiplier = rewardedMultiplier;
    // The callback receives only the wallet, so the multiplier must be stored before the call. The
    // collected flag follows it.
    if (WalletCollectReward) WalletCollectReward(*this);
    IsRewardedCollected = true;
}

void JexoWalletData::Report(WalletCallback JexoWalletAnalyticsData::*callback) {
    if (AnalyticsData && (*AnalyticsData).*callback) ((*AnalyticsData).*callback)(*this);
}

JexoWalletDataPair JexoWalletDataPair::Standard(JexoWalletData wallet) {
    Assets& assets = App().GetAssets();
    return {assets.Get<Template>("cards/WalletChip"), assets.Get<Template>("cards/RewardBadge"),
            std::make_shared<JexoWalletData>(std::move(wallet))};
}

}  // namespace vellicor::ui::cards
