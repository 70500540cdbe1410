/*
 * Declares the values that describe an action on the wallet widget and the call that reports it.
 */
#pragma once

#include <optional>

namespace vellicor::ui::cards {

// The event "wallet_widget_action".
struct JexoWidgetAnalytics {
    enum class ActionType { boost = 0, claim = 1 };
    // Boosters are sent by name, so renaming one changes the event.
    enum class BoosterType { default_ = 0, x2_all = 1, x2_random = 2, xN_all = 3, x2_certain = 4 };
    enum class PaymentType { rewarded = 0, skipit = 1 };

    static void WidgetAction(ActionType action, BoosterType booster, float rewardedMultiplier,
                             std::optional<PaymentType> paymentType = std::nullopt);
};

}  // namespace vellicor::ui::cards
