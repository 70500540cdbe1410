#pragma once

#include "engine/drawing/Sprite.h"
#include "engine/tween/Ease.h"
#include "liveops/events/kit/EventBannerData.h"
#include "liveops/events/kit/EventPackages.h"
#include "liveops/events/kit/KitController.h"

// The assets that the types with a game of their own, which is played with moves, have in common.
namespace vellicor::events {

// What the game itself says about such a type.
class MovesEventSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<MovesEventSettings, Asset>();
        fields("appIconForPopups", &MovesEventSettings::AppIconForPopups);
        fields("useOpenFade", &MovesEventSettings::UseOpenFade);
        fields("openFadeEase", &MovesEventSettings::OpenFadeEase);
        fields("openFadeDuration", &MovesEventSettings::OpenFadeDuration);
        fields("clickSoundId", &MovesEventSettings::ClickSoundId);
    }

    std::shared_ptr<Sprite> AppIconForPopups;
    bool UseOpenFade = true;
    Ease OpenFadeEase = Ease::InOutQuad;
    float OpenFadeDuration = 0.3f;
    std::string ClickSoundId;

    KitSetup Complete(KitSetup setup) const {
        setup.ClickSoundId = ClickSoundId;
        return setup;
    }
};

// The entry of a banner package that keeps the banner's art apart from its template.
class MovesEventBannerData : public EventBannerData {
public:
    static void Describe(auto& fields) {
        fields.template Class<MovesEventBannerData, EventBannerData>();
        fields("bannerPhonePath", &MovesEventBannerData::BannerPhonePath);
        fields("bannerTabletPath", &MovesEventBannerData::BannerTabletPath);
        fields("bannerPhoneSettingsPath", &MovesEventBannerData::BannerPhoneSettingsPath);
        fields("bannerTabletSettingsPath", &MovesEventBannerData::BannerTabletSettingsPath);
    }

    std::string BannerPhonePath, BannerTabletPath;  // of banners for a holder instead of the carousel
    std::string BannerPhoneSettingsPath, BannerTabletSettingsPath;

    const std::string& GetBannerDataPath() const {
        return ForDevice(BannerPhoneSettingsPath, BannerTabletSettingsPath);
    }

    // Checks a banner package whose entry is a T. If the package is registered, `kept` receives the entry.
    template <class T>
    static PackageContent Check(const PackageCheck& check, std::shared_ptr<T>& kept) {
        auto banner = check.Load<T>(T::AssetName, "Has no BannerData");
        check.NeedPath(banner->GetBannerPath(), "Has no BannerView path");
        check.NeedPath(banner->GetBannerDataPath(), "Has no BannerData path");
        return {.Texts = check.LoadTexts(banner->LocalizationsPath),
                .Themes = check.LoadThemes(banner->ThemesPath),
                .Keep = [&kept, banner] { kept = banner; }};
    }
};

}  // namespace vellicor::events
