#pragma once

#include <algorithm>
#include <functional>

#include "app/features/FeatureWrapper.h"

namespace vellicor::app {

// Tells whether a feature is on for this player now. The build decides first; a configurable feature follows its
// tunable values, so ask again when those change.
//
//     if (FeatureExtensions::Enabled(Feature::FinishFx)) …
class FeatureExtensions {
public:
    static FeatureState State(Feature feature);
    static bool Configurable(Feature feature) { return State(feature) == FeatureState::Configurable; }
    static bool EnabledOrConfigurable(Feature feature) { return State(feature) != FeatureState::AlwaysDisabled; }
    // Nothing changes a state at run time, so these two return the same as the above.
    static FeatureState RuntimeState(Feature feature) { return State(feature); }
    static bool RuntimeEnabledOrConfigurable(Feature feature) { return EnabledOrConfigurable(feature); }
    static bool Enabled(Feature feature);
    // The same, with the caller's condition in place of the feature's own.
    static bool Enabled(Feature feature, const std::function<bool()>& condition);
    static bool Disabled(Feature feature) { return !Enabled(feature); }

    // Returns true if an enabled feature needs rewarded videos even when adverts are switched off.
    static bool UsesRewardedWithNoAds();
    static std::string BroltResourceId(Feature feature);
    static std::string BundleDataAsset(Feature feature);
    // Returns the keys that the features of this build read, each once.
    static std::vector<ConfigValue> GetUsedConfigValues();

    // ---- For conditions ----
    template <class T>
    static bool MatchesConfigValue(ConfigValue key, auto comparer) {
        return comparer(Table().ConfigValueProvider().GetConfigValue<T>(key));
    }
    template <class T>
    static bool MatchesValidatedConfigValue(ConfigValue key, auto comparer) {
        return comparer(Table().ConfigValueProvider().GetValidatedConfigValue<T>(key));
    }
    // A group is a text, or a member of an enumeration that has the group's name.
    template <class T>
    static bool MatchesAbGroup(const T& group) {
        if constexpr (std::is_enum_v<T>) {
            return MatchesAbGroup(EnumName(group));
        } else {
            return std::ranges::count(Table().ActualGroups(), std::string(group)) > 0;
        }
    }
    static bool MatchesOneOfAbGroups(const auto&... groups) { return (MatchesAbGroup(groups) || ...); }

private:
    static const FeatureWrapper& Table();
    static const FeatureInfo* Find(Feature feature);
};

}  // namespace vellicor::app
