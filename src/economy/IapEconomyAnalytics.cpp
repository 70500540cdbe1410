/*
 * Turns calls from the economy into analytics events, by naming an event, adding its parameters
 * and sending it at once. Nothing is kept between calls, so whether an event may go out again is
 * the caller's concern. Screen displays alone take another path, through the app's own sender of
 * screen events.
 */
#include "economy/IapEconomyAnalytics.h"

#include "app/analytics/EventsSenders.h"
#include "app/common/OptionalService.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::economy {

using platform::TalvenorAnalytics;

void IapEconomyAnalytics::SendShopUnlocked() {
    TalvenorAnalytics::Create("g_segment_change")
        .AddParam("new_value", "unlocked")
        .AddParam("name", "hybrid monetization")
        .Send();
}

void IapEconomyAnalytics::SendScreenDisplay(const std::string& screen, const std::string& placeholder) {
    app::OptionalService<app::IScreenEventsSender>().SendDisplay(screen, placeholder);
}

void IapEconomyAnalytics::SendScreenAction(const std::string& screen, const std::string& action,
                                           const std::string& itemName, const std::string& mode,
                                           const std::string& type) {
    // Held by reference because the optional parameters are added one by one before the single
    // Send().
    TalvenorAnalytics& event = TalvenorAnalytics::Create("g_screen_action");
    event.AddParam("screen", screen).AddParam("action", action);
    if (!itemName.empty()) event.AddParam("item_name", itemName);
    if (!mode.empty()) event.AddParam("mode", mode);
    if (!type.empty()) event.AddParam("type", type);
    event.Send();
}

// Expects the gain and the balance that results from it: 50 coins on top of 200 are sent as
// coins_get 50 and coins_volume 250.
void IapEconomyAnalytics::SendGotGameCurrency(int coinsGet, int coinsVolume, const std::string& type,
                                              const std::string& bundle) {
    TalvenorAnalytics& event = TalvenorAnalytics::Create("g_got_game_currency");
    event.AddParam("coins_get", coinsGet).AddParam("coins_volume", coinsVolume).AddParam("type", type);
    if (!bundle.empty()) event.AddParam("bundle", bundle);
    event.Send();
}

// The volume is the positive number of coins spent, and coins_volume the balance left: 30 spent
// out of 250 gives 30 and 220.
void IapEconomyAnalytics::SendSpentGameCurrency(int volume, int coinsVolume, const std::string& type) {
    TalvenorAnalytics::Create("g_spent_game_currency")
        .AddParam("volume", volume)
        .AddParam("coins_volume", coinsVolume)
        .AddParam("type", type)
        .Send();
}

void IapEconomyAnalytics::SendCurrencyStatus(int coins, int hints, int skipits, int focusPasses) {
    TalvenorAnalytics::Create("g_currency_status")
        .AddParam("coins_volume", coins)
        .AddParam("hint", hints)
        .AddParam("skipit", skipits)
        .AddParam("focus_pass", focusPasses)
        .Send();
}

}  // namespace vellicor::economy
