#pragma once

#include <string>
#include <vector>

#include "app/features/Feature.h"
#include "core/extensions/TextExtensions.h"
#include "engine/assets/Asset.h"

namespace vellicor::app {

// A feature that is named in the table, whatever the case of its letters.
struct NamedFeature {
    Feature Value = Feature::Error;

    NamedFeature(Feature value = Feature::Error) : Value(value) {}
    operator Feature() const { return Value; }
};

// What is settled about a feature when the game is built.
struct FeatureInfo {
    static void Describe(auto& fields) {
        fields.template Class<FeatureInfo>();
        fields("feature", &FeatureInfo::Feature);
        fields("state", &FeatureInfo::State);
        fields("usesRewardedWithNoAds", &FeatureInfo::UsesRewardedWithNoAds);
        fields("broltResourceId", &FeatureInfo::BroltResourceId);
        fields("bundleDataAsset", &FeatureInfo::BundleDataAsset);
    }

    NamedFeature Feature;
    FeatureState State = FeatureState::AlwaysDisabled;
    bool UsesRewardedWithNoAds = false;  // it offers rewarded videos also to players without other adverts
    std::string BroltResourceId;         // its content on the resource server
    std::string BundleDataAsset;         // its data in that content
};

// The features of this build; those that are missing are off. Of several entries for one the first counts.
class FeatureConfig : public Asset {
public:
    static constexpr const char* Shipped = "features/Features";

    static void Describe(auto& fields) {
        fields.template Class<FeatureConfig, Asset>();
        fields("features", &FeatureConfig::_features);
    }

    FeatureConfig() = default;
    explicit FeatureConfig(std::vector<FeatureInfo> features) : _features(std::move(features)) {}

    const std::vector<FeatureInfo>& Features() const { return _features; }
    const FeatureInfo* Find(Feature feature) const {
        for (const FeatureInfo& info : _features) {
            if (info.Feature == feature) return &info;
        }
        return nullptr;
    }

private:
    std::vector<FeatureInfo> _features;
};

}  // namespace vellicor::app

template <>
struct vellicor::engine::TextForm<vellicor::app::NamedFeature> {
    static bool Parse(std::string_view text, app::NamedFeature& value) {
        for (const EnumTable::Member& member : EnumTableOf<app::Feature>().members) {
            if (!core::EqualsIgnoringCase(member.name, text)) continue;
            value = static_cast<app::Feature>(member.value);
            return true;
        }
        return false;
    }
    static std::string Print(const app::NamedFeature& value) { return EnumName(value.Value); }
};
