#include "liveops/events/kit/ConfigRules.h"

#include "core/extensions/TextMask.h"
#include "core/utils/ApplicationUtils.h"
#include "liveops/events/kit/EventTypeInfo.h"

namespace vellicor::events {

namespace {

bool MeetsRule(const MasterConfigEvent& config, const ConfigRule& rule) {
    switch (rule.Need) {
        case ConfigNeed::SpecificData:
            return !config.SpecificConfigData.empty();
        case ConfigNeed::Awards:
            return !config.Awards.empty();
        case ConfigNeed::AwardIds:
            return std::ranges::count(config.Awards, 0u, &MasterConfigEventAward::AwardId) == 0;
        case ConfigNeed::Packages:
            return !config.Packages.empty();
        case ConfigNeed::Package:
            return GetPackage(config.Packages, rule.Package).has_value();
    }
    return false;
}

}  // namespace

ConfigRules ConfigRules::FourPackages(bool needsAwardIds) {
    std::vector<ConfigRule> rules = {{ConfigNeed::Awards, "awards", "awards are null. ev id: {0}"}};
    if (needsAwardIds) rules.push_back({ConfigNeed::AwardIds, "MasterConfigEvent", "Award are null. EventId: {0}"});
    rules.push_back({ConfigNeed::Packages, "packages", "packages are null. ev id: {0}"});
    using enum EventPackageType;
    for (EventPackageType type : {Banner, Resources, Localization, Levels}) {
        rules.push_back({ConfigNeed::Package, "packages", EnumName(type) + " package null. ev id: {0}", type});
    }
    return {std::move(rules)};
}

bool ConfigRules::Check(const EventTypeInfo& type, const MasterConfigEvent& config) const {
    bool isValid = true;
    for (const ConfigRule& rule : Rules) {
        if (MeetsRule(config, rule)) continue;
        isValid = false;
        type.ReportFailure(rule.Source, rule.Reason, FillMask(rule.Subject, config.Id()),
                           FillMask(rule.Message, config.Id()));
        if (rule.Need != ConfigNeed::Package) break;
    }
    return isValid;
}

bool VersionRule::NeedsFreshConfig(const std::string& stored, const std::string& current, bool isFresh) const {
    if (isFresh) return ClearsWhenFresh;
    if (stored == current) return false;
    if (OldestCompatible.empty()) return true;
    const int older = ApplicationUtils::CompareVersions(stored, OldestCompatible);
    // "2.8" comes before "2.8.0" here.
    return older > 0 || (older == 0 && std::ranges::count(stored, '.') < std::ranges::count(OldestCompatible, '.'));
}

}  // namespace vellicor::events
