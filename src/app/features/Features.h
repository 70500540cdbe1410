#pragma once

#include "app/config/IConfigValues.h"
#include "app/features/FeatureConfig.h"

namespace vellicor::app {

// Answers whether a feature is on for this player now: by the build, or else by its tunable values. Ask again when
// those change. Unbound, everything is off.
//
//     if (IsEnabled(Feature::FinishFx)) …
class Features : public Object {
public:
    Features() = default;
    Features(std::shared_ptr<const FeatureConfig> config, std::shared_ptr<IConfigValues> values)
        : _config(std::move(config)), _values(std::move(values)) {}

    FeatureState State(Feature feature) const;
    bool IsEnabled(Feature feature) const;
    bool IsEnabledOrConfigurable(Feature feature) const { return State(feature) != FeatureState::AlwaysDisabled; }

    // Some feature that is on needs rewarded videos whatever the player has bought.
    bool UsesRewardedWithNoAds() const;
    std::string BroltResourceId(Feature feature) const;
    std::string BundleDataAsset(Feature feature) const;
    // The values that the features of this build look at, each once.
    std::vector<ConfigValue> GetUsedConfigValues() const;

private:
    const FeatureInfo* Find(Feature feature) const { return _config ? _config->Find(feature) : nullptr; }

    std::shared_ptr<const FeatureConfig> _config;
    std::shared_ptr<IConfigValues> _values;
};

bool IsEnabled(Feature feature);

}  // namespace vellicor::app
