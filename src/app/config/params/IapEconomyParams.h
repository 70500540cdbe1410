/*
 * Holds the amounts, times and switches of the economy, with the same defaults on both platforms.
 * Describe ties the configuration's keys to the fields, and two queries derive from IapEconomy
 * what its form brings. Validate resets the fields it checks one by one, without reporting them.
 */
#pragma once

#include "engine/Describe.h"

namespace vellicor::app {

// The economy of the game, as the configuration has it.
struct IapEconomyParams {
    int IapEconomy = 0;  // which form it has; 1 to 4 are on
    int CoinsPerLevel = 75;
    int StartingCoins = 0, StartingSkipits = 1, StartingFocusPass = 0;
    int StarterPackDurationHours = 24;
    int StarterPackStartSession = 2;
    int HintsOnlyShop = 0, HintsShopNewDesign = 0;  // 1 is on
    int ShopActivationDelayHours = 0;               // after the first start with the economy
    int FocusModeEnabled = 1;

    static void Describe(auto& fields) {
        fields.template Class<IapEconomyParams>();
        fields("iap_economy", &IapEconomyParams::IapEconomy, Public);
        fields("coins_per_level", &IapEconomyParams::CoinsPerLevel, Public);
        fields("starting_coins", &IapEconomyParams::StartingCoins, Public);
        fields("starting_skipits", &IapEconomyParams::StartingSkipits, Public);
        fields("starting_focus_pass", &IapEconomyParams::StartingFocusPass, Public);
        fields("starter_pack_duration_hours", &IapEconomyParams::StarterPackDurationHours, Public);
        fields("starter_pack_start_session", &IapEconomyParams::StarterPackStartSession, Public);
        fields("hints_only_shop", &IapEconomyParams::HintsOnlyShop, Public);
        fields("hints_shop_new_design", &IapEconomyParams::HintsShopNewDesign, Public);
        fields("shop_activation_delay_hours", &IapEconomyParams::ShopActivationDelayHours, Public);
        fields("focus_mode_enabled", &IapEconomyParams::FocusModeEnabled, Public);
    }
    static IapEconomyParams Android() { return {}; }
    static IapEconomyParams Ios() { return {}; }

    // Any other number, such as 0, -1 or 5, counts as off, so an unknown form doesn't turn the
    // economy on.
    bool IsFeatureEconomyType() const { return IapEconomy >= 1 && IapEconomy <= 4; }
    // Form 4 also passes the test above, so it is a feature economy with this in addition.
    bool HasAutoCollectWinScreen() const { return IapEconomy == 4; }

    void Validate(const IapEconomyParams& defaults) {
        // Taking a member pointer lets one check read the same field here and in the defaults.
        // Both bounds are allowed values.
        auto check = [&](int IapEconomyParams::*field, int lowest, int highest) {
            if (this->*field < lowest || this->*field > highest) this->*field = defaults.*field;
        };
        // 0 is valid and gives no coins, while -5 or 10001 goes back to the default of 75.
        check(&IapEconomyParams::CoinsPerLevel, 0, 10000);
        check(&IapEconomyParams::StartingCoins, 0, 10000);
        check(&IapEconomyParams::StartingSkipits, 0, 10000);
        check(&IapEconomyParams::StartingFocusPass, 0, 10000);
        // 48 hours still pass; 49 become the default 24.
        check(&IapEconomyParams::StarterPackDurationHours, 0, 48);
        // The lowest value is 1 here, so a 0 becomes the default 2.
        check(&IapEconomyParams::StarterPackStartSession, 1, 10000);
        check(&IapEconomyParams::FocusModeEnabled, 0, 1);
    }
};

}  // namespace vellicor::app
