/*
 * Turns a widget action into the arguments of one analytics event and sends it.
 */
#include "ui/cards/collect/JexoWidgetAnalytics.h"

#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::ui::cards {

void JexoWidgetAnalytics::WidgetAction(ActionType action, BoosterType booster, float rewardedMultiplier,
                                       std::optional<PaymentType> paymentType) {
    // The enumerator has an underscore because `default` is a C++ keyword; the event carries the
    // plain word.
    std::string boosterName = booster == BoosterType::default_ ? "default" : EnumName(booster);
    platform::EventArgs args{
        {"action", action}, {"boosters", boosterName}, {"currency_multiplier", rewardedMultiplier}};
    if (paymentType) args.emplace_back("source", *paymentType);
    platform::TalvenorAnalytics::SendEvent("wallet_widget_action", args);
}

}  // namespace vellicor::ui::cards
