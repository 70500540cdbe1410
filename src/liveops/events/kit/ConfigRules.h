#pragma once

#include <string>
#include <vector>

#include "liveops/events/core/EventsCoreAnalytics.h"

namespace vellicor::events {

struct EventTypeInfo;

enum class ConfigNeed {
    SpecificData,
    Awards,    // at least one
    AwardIds,  // no award has the id 0
    Packages,  // at least one
    Package,   // one of the rule's type
};

// One thing that an entry of the configuration must have, and the report if it hasn't. "{0}" is the event's id.
struct ConfigRule {
    ConfigNeed Need;
    std::string Subject, Message;
    EventPackageType Package{};
    ExceptionReason Reason = ExceptionReason::invalid_value;
    std::string Source = "config";
};

struct ConfigRules {
    std::vector<ConfigRule> Rules;

    // Awards, and one package of each of the four types.
    static ConfigRules FourPackages(bool needsAwardIds);

    // Reports the first rule that is broken; if that is a missing package, also the other missing packages.
    bool Check(const EventTypeInfo& type, const MasterConfigEvent& config) const;
};

// Says when the cached configuration is of no use, since another version of the module has asked for it.
struct VersionRule {
    std::string OldestCompatible;  // if it is empty, every other version is incompatible
    bool ClearsWhenFresh = true;   // the module has never run on this device

    bool NeedsFreshConfig(const std::string& stored, const std::string& current, bool isFresh) const;
};

}  // namespace vellicor::events
