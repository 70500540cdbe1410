#pragma once

#include <memory>
#include <string>

#include "engine/drawing/Sprite.h"
#include "engine/tween/Ease.h"
#include "liveops/events/kit/EventBannerData.h"

namespace vellicor::watersort {

// What the game itself says about water sort.
class WaterSortSettingsScriptable : public Asset {
public:
    static constexpr const char* Shipped = "events/WaterSortSettings";

    static void Describe(auto& fields) {
        using Self = WaterSortSettingsScriptable;
        fields.template Class<Self, Asset>();
        fields("appIconForPopups", &Self::AppIconForPopups);
        fields("useOpenFade", &Self::UseOpenFade);
        fields("openFadeEase", &Self::OpenFadeEase);
        fields("openFadeDuration", &Self::OpenFadeDuration);
        fields("clickSoundId", &Self::ClickSoundId);
        fields("bannerEnableDefaultValue", &Self::BannerEnableDefaultValue);
        fields("interstitialEnableDefaultValue", &Self::InterstitialEnableDefaultValue);
    }

    std::shared_ptr<Sprite> AppIconForPopups;
    bool UseOpenFade = true;
    Ease OpenFadeEase = Ease::InOutQuad;
    float OpenFadeDuration = 0.3f;
    std::string ClickSoundId;
    bool BannerEnableDefaultValue = true, InterstitialEnableDefaultValue = true;  // of the adverts' remote switches
};

// The entry of an event's banner package.
class WaterSortEventBannerData : public events::EventBannerData {
public:
    static constexpr const char* AssetName = "WaterSortEventBannerData.asset";

    static void Describe(auto& fields) {
        using Self = WaterSortEventBannerData;
        fields.template Class<Self, EventBannerData>();
        fields("bannerPhonePath", &Self::BannerPhonePath);
        fields("bannerTabletPath", &Self::BannerTabletPath);
        fields("bannerPhoneSettingsPath", &Self::BannerPhoneSettingsPath);
        fields("bannerTabletSettingsPath", &Self::BannerTabletSettingsPath);
    }

    std::string BannerPhonePath, BannerTabletPath;  // of banners for a holder instead of the carousel
    std::string BannerPhoneSettingsPath, BannerTabletSettingsPath;

    const std::string& GetBannerDataPath() const {
        return ForDevice(BannerPhoneSettingsPath, BannerTabletSettingsPath);
    }
};

// The entry of an event's resources package: where in it everything else is.
class WaterSortEventBundleData : public Asset {
public:
    static constexpr const char* AssetName = "WaterSortEventBundleData.asset";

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

    std::string UiSceneSettingsPath, ThemesPath, SoundsPath, TutorialsPath, RewardsPath, FinishContentLosePath;
    std::string WinScreenWidgetPath, WalletWidgetDataPath, WidgetDataPath, PromoWidgetDataPath;
    std::string AppIconScriptableDataPath, MoreMovesPopupContentPath;
    std::string GradualLaunchLockedPopupScriptable;  // without it, the event is never locked
    std::string EventScreenScriptableDataPath, EventScreenFlowerScriptableDataPath, PromoPopupScriptableDataPath;
    int AdditionalSortingIndexForPopups = 110;
    bool UseCustomPopupIconFromBundle = false;
    bool EnableRewardedForWalletWidget = true;
    bool UseRewardedModule = false;
};

}  // namespace vellicor::watersort
