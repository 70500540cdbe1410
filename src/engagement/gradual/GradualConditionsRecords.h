#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/Describe.h"

namespace vellicor::engagement {

// One of the host's counts, and the value that it must reach.
struct GradualConditionsCondition {
    uint32_t ConditionId = 0;
    uint32_t ConditionValue = 0;

    bool operator==(const GradualConditionsCondition&) const = default;
    std::string ToString() const;

    static void Describe(auto& fields) {
        fields.template Class<GradualConditionsCondition>(ClassId(8));
        fields("ConditionId", &GradualConditionsCondition::ConditionId, At(1));
        fields("ConditionValue", &GradualConditionsCondition::ConditionValue, At(2));
    }
};

// A condition set: when an event shows its banner, and when it unlocks.
struct GradualConditionsEventCondition {
    std::vector<GradualConditionsCondition> Conditions;
    uint32_t Count = 0;  // how many of the conditions unlock the event; 0 counts as 1
    // Only damaged data lacks it. Such a set is refused when it is read.
    std::optional<GradualConditionsCondition> BannerShowCondition;

    bool operator==(const GradualConditionsEventCondition&) const = default;
    std::string ToString() const;

    static void Describe(auto& fields) {
        using Set = GradualConditionsEventCondition;
        fields.template Class<Set>(ClassId(2));
        fields("Conditions", &Set::Conditions, At(1), Array);
        fields("Count", &Set::Count, At(2));
        fields("BannerShowCondition", &Set::BannerShowCondition, At(3));
    }
};

struct GradualConditionsMasterConfig {
    std::vector<GradualConditionsEventCondition> EventsConfig;  // in the order in which sub-modules are bound to them

    bool operator==(const GradualConditionsMasterConfig&) const = default;
    std::string ToString() const;

    // Returns the first mistake, or an empty text. It is inline because the packer of served content calls it, too.
    std::string Check() const {
        if (EventsConfig.empty()) return "array is null or empty";
        for (const GradualConditionsEventCondition& set : EventsConfig) {
            if (set.Conditions.empty()) return "Conditions is null or empty";
            if (set.Count > set.Conditions.size()) return "Count is greater than the number of conditions";
            const auto zero = std::ranges::find(set.Conditions, 0u, &GradualConditionsCondition::ConditionValue);
            if (zero != set.Conditions.end()) {
                return "Condition with id:'" + std::to_string(zero->ConditionId) + "' is zero";
            }
            if (!set.BannerShowCondition) return "BannerShowCondition is null";
        }
        return {};
    }

    static void Describe(auto& fields) {
        fields.template Class<GradualConditionsMasterConfig>(ClassId(1), ContainerId(1));
        fields("EventsConfig", &GradualConditionsMasterConfig::EventsConfig, At(1), Array);
    }
};

// An event keeps the set with which its banner first showed, whatever the configuration says later.
struct GradualConditionsEventItem {
    uint32_t EventId = 0;
    int64_t CreationDate = 0;  // a UTC file time
    GradualConditionsEventCondition Conditions;

    static void Describe(auto& fields) {
        fields.template Class<GradualConditionsEventItem>(ClassId(5));
        fields("EventId", &GradualConditionsEventItem::EventId, At(1));
        fields("CreationDate", &GradualConditionsEventItem::CreationDate, At(2));
        fields("Conditions", &GradualConditionsEventItem::Conditions, At(3));
    }
};

// A sub-module and the set to which it is bound.
struct GradualConditionsSubItem {
    uint32_t SubId = 0;
    uint32_t ConditionsIndex = 0;
    std::vector<GradualConditionsEventItem> Events;

    static void Describe(auto& fields) {
        fields.template Class<GradualConditionsSubItem>(ClassId(4));
        fields("SubId", &GradualConditionsSubItem::SubId, At(1));
        fields("ConditionsIndex", &GradualConditionsSubItem::ConditionsIndex, At(2));
        fields("Events", &GradualConditionsSubItem::Events, At(3));
    }
};

// The player's saved progress.
struct GradualConditionsCommonDataModel {
    std::vector<uint32_t> Done;  // the sub-modules that are unlocked for good
    std::vector<GradualConditionsSubItem> InProgress;
    uint32_t CurrentConditionsIndex = 0;  // of the set that the next sub-module gets

    bool IsDone(uint32_t subId) const { return std::ranges::count(Done, subId) > 0; }
    // These return null if there is no such entry.
    GradualConditionsSubItem* FindSub(uint32_t subId);
    GradualConditionsEventItem* FindEvent(uint32_t subId, uint32_t eventId);

    static void Describe(auto& fields) {
        using Data = GradualConditionsCommonDataModel;
        fields.template Class<Data>(ClassId(3), ContainerId(2));
        fields("Done", &Data::Done, At(1));
        fields("InProgress", &Data::InProgress, At(2));
        fields("CurrentConditionsIndex", &Data::CurrentConditionsIndex, At(3));
    }
};

}  // namespace vellicor::engagement
