/*
 * Turns text entries into rewards. ParseReward splits an entry at its colons and chooses the kind
 * by the number of fields: one or two make a level, more go to ParseItems. It then sets the id and
 * the repeat flag, which both kinds share. A bad field gives null, and TryParseRewards gives up
 * the whole list at the first null.
 */
#include "liveops/goals/rewards/TodaysGoalsRewardsParser.h"

#include "core/extensions/ParseWhole.h"
#include "core/extensions/SplitText.h"
#include "liveops/goals/rewards/TodaysGoalsLevelsProvider.h"

namespace vellicor::goals {

namespace {

// Only "0" and "1" succeed; a failed call leaves the value false.
bool TryParseBoolFromString(std::string_view text, bool& value) {
    value = text == "1";
    return value || text == "0";
}

}  // namespace

TodaysGoalsRewardsParser::Reward TodaysGoalsRewardsParser::ParseReward(std::string_view entry) const {
    const std::vector<std::string> parts = SplitText(entry, ":");
    bool isRepeatable = false;
    // This needs SplitText to return at least one part, even for an empty entry.
    if (parts[0].empty() || (parts.size() > 1 && !TryParseBoolFromString(parts[1], isRepeatable))) return nullptr;
    const Reward reward = parts.size() > 2 ? ParseItems(parts)
                                           : std::make_shared<TodaysGoalsLevelReward>(
                                                 _host.AppStateSender, _levelsProvider->GetActualPackageId(),
                                                 _levelsProvider->GetActualLevelProgress());
    if (!reward) return nullptr;
    reward->Id = parts[0];
    reward->IsRepeatable = isRepeatable;
    return reward;
}

TodaysGoalsRewardsParser::Reward TodaysGoalsRewardsParser::ParseItems(const std::vector<std::string>& parts) const {
    int goalOrder = 0;
    bool isMultipliedAll = false;
    // Six fields are the least: the order, two flags and one item of three.
    if (parts.size() < 6 || !ParseWhole(parts[0], goalOrder) || !TryParseBoolFromString(parts[2], isMultipliedAll)) {
        return nullptr;
    }
    const auto reward = std::make_shared<TodaysGoalsInGameRewardItem>(
        _host.RewardsAdapter, _host.Settings->UiSettings.RewardPopupSettings, goalOrder, isMultipliedAll);
    // In 7:1:0:coins:50:1:hint:2:0 there are nine parts, so items start at 3 and 6. One or two
    // fields left over at the end are ignored.
    for (size_t first = 3; first + 2 < parts.size(); first += 3) {
        InGameRewardItem item{parts[first]};
        if (!ParseWhole(parts[first + 1], item.Count) || !TryParseBoolFromString(parts[first + 2], item.IsMultiplied)) {
            return nullptr;
        }
        // An item with no name or no positive count is dropped without failing the entry.
        reward->AddReward(std::move(item));
    }
    return reward;
}

bool TodaysGoalsRewardsParser::TryParseRewards(const std::vector<std::string>& entries,
                                               std::vector<Reward>& rewards) const {
    rewards.clear();
    for (const std::string& entry : entries) {
        Reward reward = ParseReward(entry);
        // The rewards read before the bad entry stay in the list, so the caller must not use it
        // after a failure.
        if (!reward) return false;
        rewards.push_back(std::move(reward));
    }
    return true;
}

}  // namespace vellicor::goals
