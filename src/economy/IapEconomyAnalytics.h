/*
 * Declares the static, stateless functions through which the economy sends its analytics events.
 */
#pragma once

#include <string>

namespace vellicor::economy {

// The economy's events. Optional texts are left out when they are empty.
struct IapEconomyAnalytics {
    static void SendShopUnlocked();
    static void SendScreenDisplay(const std::string& screen, const std::string& placeholder);
    static void SendScreenAction(const std::string& screen, const std::string& action, const std::string& itemName = {},
                                 const std::string& mode = {}, const std::string& type = {});
    // The bundle has no default, so a caller passes an empty text for coins that came from no
    // bundle.
    static void SendGotGameCurrency(int coinsGet, int coinsVolume, const std::string& type, const std::string& bundle);
    static void SendSpentGameCurrency(int volume, int coinsVolume, const std::string& type);
    static void SendCurrencyStatus(int coins, int hints, int skipits, int focusPasses);
};

}  // namespace vellicor::economy
