#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/drawing/Sprite.h"
#include "liveops/events/kit/EventBannerData.h"

// The settings and the package entries that both stage types have. Each derives its own from these.
namespace vellicor::events {

// What the game itself says about a stage type.
class StageSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<StageSettings, Asset>();
        fields("appIconForPopups", &StageSettings::AppIconForPopups);
        fields("clickSoundId", &StageSettings::ClickSoundId);
        fields("useOpenFade", &StageSettings::UseOpenFade);
        fields("postcardWinDelay", &StageSettings::PostcardWinDelay);
    }

    std::shared_ptr<Sprite> AppIconForPopups;
    std::string ClickSoundId;
    bool UseOpenFade = true;
    float PostcardWinDelay = 0;  // seconds before a finished card is celebrated

    std::string Faults() const;  // empty if the settings are valid
};

// The entry of a banner package.
class StageBannerData : public EventBannerData {
public:
    static void Describe(auto& fields) {
        fields.template Class<StageBannerData, EventBannerData>();
        fields("bannerPhonePath", &StageBannerData::BannerPhonePath);
        fields("bannerTabletPath", &StageBannerData::BannerTabletPath);
    }

    std::string BannerPhonePath, BannerTabletPath;  // of banners for a holder instead of the carousel
};

// The entry of a resources package: where in it everything else is.
class StageBundleData : public Asset {
public:
    static void Describe(auto& fields) {
        using Self = StageBundleData;
        fields.template Class<Self, Asset>();
        fields("uiSceneSettingsPath", &Self::UiSceneSettingsPath);
        fields("eventScreenSettingsPath", &Self::EventScreenSettingsPath);
        fields("themesPath", &Self::ThemesPath);
        fields("soundsPath", &Self::SoundsPath);
        fields("tutorialsPath", &Self::TutorialsPath);
        fields("tutorialsPathThroughProgress", &Self::TutorialsPathThroughProgress);
        fields("rewardsPath", &Self::RewardsPath);
        fields("postcardsPath", &Self::PostcardsPath);
        fields("finishContentLosePath", &Self::FinishContentLosePath);
        fields("finishContentWinPath", &Self::FinishContentWinPath);
        fields("walletWidgetDataPath", &Self::WalletWidgetDataPath);
        fields("getMorePopupDataPath", &Self::GetMorePopupDataPath);
        fields("appIconScriptableDataPath", &Self::AppIconScriptableDataPath);
        fields("useCustomActionSheet", &Self::UseCustomActionSheet);
        fields("useCustomPopupIconFromBundle", &Self::UseCustomPopupIconFromBundle);
        fields("useRewardedModuleAds", &Self::UseRewardedModuleAds);
        fields("enableRewardedForWalletWidget", &Self::EnableRewardedForWalletWidget);
    }

    std::string UiSceneSettingsPath, EventScreenSettingsPath, ThemesPath, SoundsPath;
    std::string TutorialsPath, TutorialsPathThroughProgress, RewardsPath;
    std::string PostcardsPath;  // a PostcardEventPostcardSpritesScriptable
    std::string FinishContentLosePath, FinishContentWinPath;
    std::string WalletWidgetDataPath, GetMorePopupDataPath, AppIconScriptableDataPath;
    bool UseCustomActionSheet = false, UseCustomPopupIconFromBundle = false;
    bool UseRewardedModuleAds = true, EnableRewardedForWalletWidget = true;
};

// The picture of each stage.
class PostcardEventPostcardSpritesScriptable : public Asset {
public:
    struct QualityAward {
        int32_t Quality = 0;  // the stage's index
        std::shared_ptr<engine::Sprite> Sprite;

        static void Describe(auto& fields) {
            fields.template Class<QualityAward>();
            fields("quality", &QualityAward::Quality);
            fields("sprite", &QualityAward::Sprite);
        }
    };

    static void Describe(auto& fields) {
        fields.template Class<PostcardEventPostcardSpritesScriptable, Asset>();
        fields("awardsSprites", &PostcardEventPostcardSpritesScriptable::AwardsSprites);
    }

    std::vector<QualityAward> AwardsSprites;
};

inline std::string StageSettings::Faults() const {
    std::string faults = ClickSoundId.empty() ? "ClickSoundId didn't setted up" : "";
    if (PostcardWinDelay < 0) faults += std::string(faults.empty() ? "" : ", ") + "PostcardWinDelay less than 0";
    return faults;
}

}  // namespace vellicor::events
