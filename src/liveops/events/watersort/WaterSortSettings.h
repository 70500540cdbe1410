/*
 * Defines the assets that water sort reads: the game's own settings, and the entries of an event's
 * banner and resources packages. In each, Describe() lists the names used in the data with the
 * members they fill, and names the base class so that its fields are covered as well. The bundle
 * holds mostly paths, which the event checks before it keeps the bundle and which lead to the rest
 * of the package.
 */
#pragma once

#include <memory>
#include <string>

#include "liveops/events/kit/MovesEventAssets.h"

namespace vellicor::watersort {

// What the game itself says about water sort.
class WaterSortSettingsScriptable : public events::MovesEventSettings {
public:
    // A path without an extension, unlike the asset names of the package entries below.
    static constexpr const char* Shipped = "events/WaterSortSettings";

    // Works with whatever visitor is passed in, as long as it offers Class and can be called with
    // a name and a member. The quoted names are part of the data format: changing one cuts it off
    // from existing assets, while a member can be renamed freely.
    static void Describe(auto& fields) {
        using Self = WaterSortSettingsScriptable;
        fields.template Class<Self, MovesEventSettings>();
        fields("bannerEnableDefaultValue", &Self::BannerEnableDefaultValue);
        fields("interstitialEnableDefaultValue", &Self::InterstitialEnableDefaultValue);
    }

    // IsAllowed() passes true on as 1 and false as 0, for use when the remote config has no value
    // of its own.
    bool BannerEnableDefaultValue = true, InterstitialEnableDefaultValue = true;  // of the adverts' remote switches
};

// The entry of an event's banner package.
class WaterSortEventBannerData : public events::MovesEventBannerData {
public:
    static constexpr const char* AssetName = "WaterSortEventBannerData.asset";

    // Adds no fields of its own to those of the base.
    static void Describe(auto& fields) { fields.template Class<WaterSortEventBannerData, MovesEventBannerData>(); }
};

// The entry of an event's resources package: where in it everything else is.
class WaterSortEventBundleData : public Asset {
public:
    // CheckResources() looks for the entry under exactly this name, so the package has to use it
    // too.
    static constexpr const char* AssetName = "WaterSortEventBundleData.asset";

    // A new path needs a member and a line here, and a check in CheckResources() if the event
    // can't do without it.
    static void Describe(auto& fields) {
        using Self = WaterSortEventBundleData;
        fields.template Class<Self, Asset>();
        fields("uiSceneSettingsPath", &Self::UiSceneSettingsPath);
        fields("themesPath", &Self::ThemesPath);
        fields("soundsPath", &Self::SoundsPath);
        fields("tutorialsPath", &Self::TutorialsPath);
        fields("rewardsPath", &Self::RewardsPath);
        fields("finishContentLosePath", &Self::FinishContentLosePath);
        fields("winScreenWidgetPath", &Self::WinScreenWidgetPath);
        fields("walletWidgetDataPath", &Self::WalletWidgetDataPath);
        fields("widgetDataPath", &Self::WidgetDataPath);
        fields("promoWidgetDataPath", &Self::PromoWidgetDataPath);
        fields("appIconScriptableDataPath", &Self::AppIconScriptableDataPath);
        fields("moreMovesPopupContentPath", &Self::MoreMovesPopupContentPath);
        fields("gradualLaunchLockedPopupScriptable", &Self::GradualLaunchLockedPopupScriptable);
        fields("eventScreenScriptableDataPath", &Self::EventScreenScriptableDataPath);
        fields("eventScreenFlowerScriptableDataPath", &Self::EventScreenFlowerScriptableDataPath);
        fields("promoPopupScriptableDataPath", &Self::PromoPopupScriptableDataPath);
        fields("additionalSortingIndexForPopups", &Self::AdditionalSortingIndexForPopups);
        fields("useCustomPopupIconFromBundle", &Self::UseCustomPopupIconFromBundle);
        fields("enableRewardedForWalletWidget", &Self::EnableRewardedForWalletWidget);
        fields("useRewardedModule", &Self::UseRewardedModule);
    }

    // CheckResources() asks for each path in this group and the next two lines, so a registered
    // bundle has them all.
    std::string UiSceneSettingsPath, ThemesPath, SoundsPath, TutorialsPath, RewardsPath, FinishContentLosePath;
    std::string WinScreenWidgetPath, WalletWidgetDataPath, WidgetDataPath, PromoWidgetDataPath;
    std::string AppIconScriptableDataPath, MoreMovesPopupContentPath;
    std::string GradualLaunchLockedPopupScriptable;  // without it, the event is never locked
    // The event screen's two paths are required as well. The promo popup's path is not, so code
    // that uses it has to allow for an empty one.
    std::string EventScreenScriptableDataPath, EventScreenFlowerScriptableDataPath, PromoPopupScriptableDataPath;
    // This and the switches below are the values a bundle has before its fields are read.
    int AdditionalSortingIndexForPopups = 110;
    bool UseCustomPopupIconFromBundle = false;
    bool EnableRewardedForWalletWidget = true;
    bool UseRewardedModule = false;
};

}  // namespace vellicor::watersort
