/*
 * Renders the condition records as text and looks up entries in the saved progress. The lookups
 * return pointers into the vectors, so adding or erasing entries there can leave an earlier result
 * dangling.
 */
#include "engagement/gradual/GradualConditionsRecords.h"

#include <fmt/format.h>

namespace vellicor::engagement {

std::string GradualConditionsCondition::ToString() const {
    return fmt::format("id: {}, value: {}", ConditionId, ConditionValue);
}

std::string GradualConditionsEventCondition::ToString() const {
    const std::string banner = BannerShowCondition ? BannerShowCondition->ToString() : "";
    // Doubled braces print as one. A set with Count 1 gives {BannerCond:'id: 4, value: 10',
    // Count:'1', Conditions:['id: 5, value: 3', ]}, with the separator left after the last
    // condition.
    std::string text = fmt::format("{{BannerCond:'{}', Count:'{}', Conditions:[", banner, Count);
    for (const auto& condition : Conditions) text += fmt::format("'{}', ", condition.ToString());
    return text + "]}";
}

std::string GradualConditionsMasterConfig::ToString() const {
    std::string text = "{EventsConfig:[";
    for (const auto& set : EventsConfig) text += set.ToString() + " ,";
    return text + "]}";
}

// Searches from the front, so the first entry would win if an id occurred twice.
GradualConditionsSubItem* GradualConditionsCommonDataModel::FindSub(uint32_t subId) {
    const auto found = std::ranges::find(InProgress, subId, &GradualConditionsSubItem::SubId);
    return found == InProgress.end() ? nullptr : &*found;
}

GradualConditionsEventItem* GradualConditionsCommonDataModel::FindEvent(uint32_t subId, uint32_t eventId) {
    GradualConditionsSubItem* sub = FindSub(subId);
    if (!sub) return nullptr;
    const auto found = std::ranges::find(sub->Events, eventId, &GradualConditionsEventItem::EventId);
    return found == sub->Events.end() ? nullptr : &*found;
}

}  // namespace vellicor::engagement
