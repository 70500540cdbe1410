/*
 * Declares the assets that configure the event. Each class has a static Describe, which tells the
 * visitor it is given the class, its base and a string key for each data member the class adds.
 * The two package entries also carry a fixed asset name, and the resources entry consists mostly
 * of paths to further assets.
 */
#pragma once

#include "engine/text/Font.h"
#include "liveops/events/kit/MovesEventAssets.h"

namespace vellicor::teamgoal {

// What the game itself says about the team goal.
class TeamGoalSettingsScriptable : public events::MovesEventSettings {
public:
    static constexpr const char* Shipped = "events/TeamGoalSettings";

    // The template keyword is needed because the type of fields is deduced: without it, the
    // compiler would read the < after Class as a comparison.
    static void Describe(auto& fields) {
        fields.template Class<TeamGoalSettingsScriptable, MovesEventSettings>();
        fields("namesUrl", &TeamGoalSettingsScriptable::NamesUrl);
        fields("mediumFont", &TeamGoalSettingsScriptable::MediumFont);
    }

    std::string NamesUrl;              // of the service that names the team-mates
    std::shared_ptr<Font> MediumFont;  // of those names
};

// The entry of an event's banner package.
class TeamGoalEventBannerData : public events::MovesEventBannerData {
public:
    static constexpr const char* AssetName = "TeamGoalEventBannerData.asset";

    // Adds no keys of its own; it just names the class and its base.
    static void Describe(auto& fields) { fields.template Class<TeamGoalEventBannerData, MovesEventBannerData>(); }
};

// The entry of an event's resources package: where in it everything else is.
class TeamGoalEventBundleData : public Asset {
public:
    static constexpr const char* AssetName = "TeamGoalEventBundleData.asset";

    // A new member needs a line here as well as its declaration, or the visitor never learns of
    // it. The key is a separate string, so renaming a member leaves the key as it was, while
    // editing the string changes the name under which the value is known.
    static void Describe(auto& fields) {
        using Self = TeamGoalEventBundleData;
        fields.template Class<Self, Asset>();
        fields("uiSceneSettingsPath", &Self::UiSceneSettingsPath);
        fields("themesPath", &Self::ThemesPath);
        fields("soundsPath", &Self::SoundsPath);
        fields("eventScreenScriptableDataPath", &Self::EventScreenScriptableDataPath);
        fields("animalVideoScriptableDataPath", &Self::AnimalVideoScriptableDataPath);
        fields("tutorialsPath", &Self::TutorialsPath);
        fields("rewardsPath", &Self::RewardsPath);
        fields("finishContentLosePath", &Self::FinishContentLosePath);
        fields("moreCurrencyPopupScriptableDataPath", &Self::MoreCurrencyPopupScriptableDataPath);
        fields("promoPopupScriptableDataPath", &Self::PromoPopupScriptableDataPath);
        fields("appIconScriptableDataPath", &Self::AppIconScriptableDataPath);
        fields("gradualLaunchLockedPopupContent", &Self::GradualLaunchLockedPopupContent);
        fields("gradualLaunchLockedPopupBackgroundSettingsPath", &Self::GradualLaunchLockedPopupBackgroundSettingsPath);
        fields("winScreenWidgetPath", &Self::WinScreenWidgetPath);
        fields("widgetDataPath", &Self::WidgetDataPath);
        fields("promoWidgetPath", &Self::PromoWidgetPath);
        fields("walletWidgetPath", &Self::WalletWidgetPath);
        fields("walletWidgetDataPath", &Self::WalletWidgetDataPath);
        fields("additionalSortingIndexForPopups", &Self::AdditionalSortingIndexForPopups);
        fields("useRewardedModuleAds", &Self::UseRewardedModuleAds);
        fields("useCustomPopupIconFromBundle", &Self::UseCustomPopupIconFromBundle);
        fields("enableRewardedForWalletWidget", &Self::EnableRewardedForWalletWidget);
    }

    std::string UiSceneSettingsPath, ThemesPath, SoundsPath;
    std::string EventScreenScriptableDataPath, AnimalVideoScriptableDataPath;
    std::string TutorialsPath, RewardsPath, FinishContentLosePath, MoreCurrencyPopupScriptableDataPath;
    std::string PromoPopupScriptableDataPath, AppIconScriptableDataPath;
    // Without both of these, the event is never locked.
    std::string GradualLaunchLockedPopupContent, GradualLaunchLockedPopupBackgroundSettingsPath;
    std::string WinScreenWidgetPath, WidgetDataPath, PromoWidgetPath, WalletWidgetPath, WalletWidgetDataPath;
    // These four start with a value of their own. The strings above start empty, so a path that
    // nothing fills in reads as an empty string.
    int AdditionalSortingIndexForPopups = 110;
    bool UseRewardedModuleAds = true;
    bool UseCustomPopupIconFromBundle = false;
    bool EnableRewardedForWalletWidget = true;
};

}  // namespace vellicor::teamgoal
