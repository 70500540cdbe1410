#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "ui/cards/JexoWidgetId.h"

namespace vellicor::engine {
class Sprite;
class Template;
}  // namespace vellicor::engine

namespace vellicor::ui::cards {

struct JexoWalletData;

using WalletCallback = std::function<void(JexoWalletData&)>;
// The earning is in the balance already. This runs for boosted wallets only, and the module adds the extra:
// ceil((RewardedMultiplier - 1) * amount).
using WalletCollectRewardDelegate = WalletCallback;
// Returns the current balance, or a negative number when there is none to report.
using WalletUpdateAmountDelegate = std::function<int(JexoWalletData&)>;

// The size classes of chips and badges.
enum class JexoWalletLayoutType : int32_t { Small = 0, Medium = 1, Large = 2 };

// Something that adds to an earning, such as a bonus.
struct JexoWalletModifierData {
    core::JexoId JexoId;
    uint32_t Amount = 0;

    JexoWidgetId Id() const { return JexoWidgetId::FromJexoId(JexoId); }
};

// The collect screen calls the callbacks, after it has filled in the other fields.
struct JexoWalletAnalyticsData {
    WalletCallback ShowCollectWindow;
    WalletCallback ClickOnReward;
    WalletCallback RewardCompleted;
    WalletCallback ClickOnCollect;
    int GameMode = 0;
    int WalletScreenPosition = 0;  // from 1
    bool IsRewardedEnableFromWidget = false;
};

// What the player has earned of one currency.
struct JexoWalletData {
    core::JexoId JexoId;
    std::shared_ptr<Sprite> Icon;
    int StartAmount = 0;  // the balance before the earning
    int Amount = 0;       // the earning; a wallet with less than 1 is not shown
    bool RewardedEnable = false;
    bool IsHidden = false;  // the wallet gets a badge, but its chip is not shown
    WalletCollectRewardDelegate WalletCollectReward;
    WalletUpdateAmountDelegate UpdateAmountRequest;
    std::shared_ptr<JexoWalletAnalyticsData> AnalyticsData;
    std::vector<JexoWalletModifierData> ModifiersData;
    Action OnUnload;  // runs when the wallets card is destroyed

    // The collect screen writes these.
    bool IsRewardedClosed = false;     // the offer is over
    bool IsRewardedCollected = false;  // the boost was credited
    float RewardedMultiplier = 0;

    JexoWidgetId Id() const { return JexoWidgetId::FromJexoId(JexoId); }
    bool HasEarning() const { return Amount >= 1; }
    bool CanBeBoosted() const { return RewardedEnable && !IsRewardedClosed; }
    void OnWalletCollectReward(float rewardedMultiplier);
    // Calls one of the analytics callbacks, if it is set.
    void Report(WalletCallback JexoWalletAnalyticsData::*callback);
};

// A wallet with the templates of its chip on the card and of its badge on the collect screen.
struct JexoWalletDataPair {
    std::shared_ptr<Template> WalletChipsPrefab;
    std::shared_ptr<Template> RewardBadgePrefab;
    std::shared_ptr<JexoWalletData> Data;

    // With the game's own chip and badge.
    static JexoWalletDataPair Standard(JexoWalletData wallet);
};

}  // namespace vellicor::ui::cards
