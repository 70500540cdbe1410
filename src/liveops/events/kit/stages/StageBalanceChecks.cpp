/*
 * Checks a stage balance rule by rule and describes what is wrong as text, where an empty text
 * means no fault.
 */
#include "liveops/events/kit/stages/StageBalanceChecks.h"

#include <fmt/format.h>

namespace vellicor::events::StageBalanceChecks {

std::string RewardFaults(const StageBalance& balance) {
    std::vector<std::string> faults;
    for (size_t index = 0; index < balance.Rewards.size(); ++index) {
        // Indexes count from 0: amounts of 5, 0 and 0 give
        // "reward-1-amount-is-zero,reward-2-amount-is-zero".
        if (balance.Rewards[index].Amount == 0) faults.push_back(fmt::format("reward-{}-amount-is-zero", index));
    }
    return fmt::format("{}", fmt::join(faults, ","));
}

std::string PaymentFaults(const StageBalance& balance) {
    // Other modes don't use payments, so an empty list is no fault there.
    if (balance.Meta.LevelsMode != ThroughProgressMode) return {};
    if (balance.Payments.empty()) return "payments-list-is-null-or-empty";
    std::string faults;
    for (const StagePayment& payment : balance.Payments) {
        if (payment.Value > 0) continue;
        faults += fmt::format("payment-for-gamemode-{}-difficulty-{}-is-zero, ", payment.Mode, payment.Difficulty);
    }
    return faults;
}

std::string MissingListFault(const StageBalance& balance) {
    // If both lists are empty, only the awards are named.
    if (balance.Awards.empty()) return "awards-list-is-null-or-empty";
    return balance.Stages.empty() ? "stages-list-is-null-or-empty" : "";
}

std::string Join(std::initializer_list<std::string> faults) {
    std::vector<std::string> found = faults;
    // Empty texts are dropped first, or rules without faults would leave stray commas.
    std::erase(found, "");
    return fmt::format("{}", fmt::join(found, ","));
}

}  // namespace vellicor::events::StageBalanceChecks
