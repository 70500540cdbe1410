/*
 * Keeps three shared objects, a feature table, a source of values and a source of groups, which
 * are set and dropped together. The accessors differ while nothing is set: the table comes back as
 * null, the groups as an empty list, and the value provider throws because a reference can't be
 * null.
 */
#pragma once

#include "app/config/AbGroupsWrapper.h"
#include "app/config/IConfigValueProvider.h"
#include "app/features/FeatureConfig.h"

namespace vellicor::app {

// Holds what FeatureExtensions answers from. Until it is initialised, every feature is off.
class FeatureWrapper : public Object {
public:
    void Initialize(std::shared_ptr<const FeatureConfig> config, std::shared_ptr<IConfigValueProvider> values,
                    std::shared_ptr<IActualGroupsProvider> groups) {
        _config = std::move(config);
        _values = std::move(values);
        _groups = std::move(groups);
    }
    // Drops this object's share of all three. A pointer from Config() holds no share, so it
    // mustn't be kept across this call.
    void UnInitialize() { Initialize(nullptr, nullptr, nullptr); }

    const FeatureConfig* Config() const { return _config.get(); }  // null until initialised
    IConfigValueProvider& ConfigValueProvider() const {
        if (!_values) throw std::logic_error("the feature table is not initialised");
        return *_values;
    }
    std::vector<std::string> ActualGroups() const {
        return _groups ? _groups->ActualGroups() : std::vector<std::string>();
    }

private:
    std::shared_ptr<const FeatureConfig> _config;
    std::shared_ptr<IConfigValueProvider> _values;
    std::shared_ptr<IActualGroupsProvider> _groups;
};

}  // namespace vellicor::app
