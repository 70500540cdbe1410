/*
 * Declares the described data of the preparation: its settings, the data of the banner and
 * resources packages, and the gradient of the promo popup, along with the ids of its sounds. Each
 * described type has a static Describe that pairs stored keys with member pointers and names the
 * base class, if there is one. EventPreparationData carries the most: it adds paths to those it
 * inherits, holds the gradient by value and answers which assets a levels mode needs.
 */
#pragma once

#include "liveops/events/kit/lasting/LastingAssets.h"
#include "liveops/events/kit/lasting/LastingSettings.h"

// The settings assets of the preparation: the game's own, and the entries of an event's bundles.
namespace vellicor::preparation {

class EventPreparationSettings : public events::LastingSettings {
public:
    static constexpr const char* Shipped = "events/PreparationSettings";

    // The parameter is a template, so whatever offers Class and a call with a key and a member
    // pointer can walk the fields. The keys are separate from the member names: a member can be
    // renamed freely, but a changed key no longer matches data already stored.
    static void Describe(auto& fields) {
        fields.template Class<EventPreparationSettings, LastingSettings>();
        fields("isOverridePopupsSorting", &EventPreparationSettings::IsOverridePopupsSorting);
        fields("popupsSortingIndex", &EventPreparationSettings::PopupsSortingIndex);
    }

    bool IsOverridePopupsSorting = false;
    int PopupsSortingIndex = 0;
};

// The ids of the sounds that an event brings. The click is in its banner package, and the others in its resources.
struct PreparationSounds {
    static constexpr const char* Click = "um_ev_preparation_click";
    static constexpr const char* Animation = "um_ev_preparation_animation";
    static constexpr const char* BoxOpening = "um_ev_preparation_box_opening";
    static constexpr const char* ItemPlacement = "um_ev_preparation_item_placement";
    // The package types are cast to plain numbers here, so code that pairs a sound id with its
    // package needs no cast.
    static constexpr auto BannerPart = static_cast<uint32_t>(events::EventPackageType::Banner);
    static constexpr auto ResourcesPart = static_cast<uint32_t>(events::EventPackageType::Resources);
};

// Adds no fields of its own. Describe only ties it to its base, which holds the paths that
// IsDataValid checks.
class EventPreparationBannerData : public events::LastingBannerData {
public:
    static constexpr const char* AssetName = "EventPreparationBannerData";

    static void Describe(auto& fields) { fields.template Class<EventPreparationBannerData, LastingBannerData>(); }

    bool IsDataValid(std::string& error) const override;
};

// The colour is held as a key and not as a value, so it has to be looked up before it can be
// drawn.
struct EventPreparationGradientPoint {
    float Position = 0;
    std::string ColorKey;

    static void Describe(auto& fields) {
        fields.template Class<EventPreparationGradientPoint>();
        fields("position", &EventPreparationGradientPoint::Position);
        fields("key", &EventPreparationGradientPoint::ColorKey);
    }
};

struct EventPreparationGradientSettings {
    std::vector<EventPreparationGradientPoint> GradientPoints;
    float Angle = 0;

    static void Describe(auto& fields) {
        fields.template Class<EventPreparationGradientSettings>();
        fields("points", &EventPreparationGradientSettings::GradientPoints);
        fields("angle", &EventPreparationGradientSettings::Angle);
    }
};

class EventPreparationData : public events::LastingResourcesData {
public:
    static constexpr const char* AssetName = "EventPreparationData";

    // Lists only the fields that this class adds. Other paths that IsDataValid checks, such as
    // TutorialsPath, are inherited. A new member needs an entry here as well, or it keeps its
    // default.
    static void Describe(auto& fields) {
        using Self = EventPreparationData;
        fields.template Class<Self, LastingResourcesData>();
        fields("finishContentWinPath", &Self::FinishContentWinPath);
        fields("fieldSettingsPath", &Self::FieldSettingsPath);
        fields("soundEngineSettingsPath", &Self::SoundEngineSettingsPath);
        fields("gradualLaunchLockedPopupContent", &Self::GradualLaunchLockedPopupContent);
        fields("gradualLaunchLockedPopupBackgroundSettingsPath", &Self::GradualLaunchLockedPopupBackgroundSettingsPath);
        fields("walletAnimationSettingsPath", &Self::WalletAnimationSettingsPath);
        fields("needCustomActionSheet", &Self::NeedCustomActionSheet);
        fields("promoPopupGradientSettings", &Self::PromoPopupGradientSettings);
    }

    // IsDataValid demands these three in every mode.
    std::string FinishContentWinPath, FieldSettingsPath, SoundEngineSettingsPath;
    // Unless both of these are set, the event is never locked.
    std::string GradualLaunchLockedPopupContent, GradualLaunchLockedPopupBackgroundSettingsPath;
    std::string WalletAnimationSettingsPath;  // only the mode Currency needs it
    // PreparationEvent copies this into its stored package flags when the resources are accepted,
    // and afterwards answers from there.
    bool NeedCustomActionSheet = false;
    EventPreparationGradientSettings PromoPopupGradientSettings;

    bool IsDataValid(std::string& error) const override;
    // Returns the name of a member and not a path, or an empty string if nothing is missing.
    std::string MissingPath(events::LevelsMode mode) const override;
    std::vector<std::string> RequiredAssets(events::LevelsMode mode) const override;
    bool HasGradualPopup() const override {
        return !GradualLaunchLockedPopupContent.empty() && !GradualLaunchLockedPopupBackgroundSettingsPath.empty();
    }
};

}  // namespace vellicor::preparation
