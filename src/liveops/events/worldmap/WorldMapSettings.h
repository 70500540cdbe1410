/*
 * Declares the assets that configure the world map and names their fields for loading. Each
 * Describe ties a quoted name to a member, after naming the class and its base. The settings
 * belong to the game and hold the store's product ids, while the banner and bundle data are the
 * entry points of an event's packages. The checks of those packages load them by AssetName and
 * follow the paths inside to everything else.
 */
#pragma once

#include "liveops/events/kit/MovesEventAssets.h"
#include "liveops/events/kit/ui/EventUiAssets.h"

// The world map's settings in the game, and the assets at which an event's packages begin.
namespace vellicor::worldmap {

class WorldMapSettingsScriptable : public events::MovesEventSettings {
public:
    static constexpr const char* Shipped = "events/WorldMapSettings";

    // The quoted names are separate from the members' names. A new member has to be added here as
    // well, or it keeps its default.
    static void Describe(auto& fields) {
        fields.template Class<WorldMapSettingsScriptable, MovesEventSettings>();
        fields("smallPackProductId", &WorldMapSettingsScriptable::SmallPackProductId);
        fields("bigPackProductId", &WorldMapSettingsScriptable::BigPackProductId);
    }

    // The field is inherited, so it can't be set in an initializer list and is changed in the
    // body.
    WorldMapSettingsScriptable() { UseOpenFade = false; }

    std::string SmallPackProductId, BigPackProductId;  // an empty id takes the pack off sale
};

class WorldMapEventBannerData : public events::EventBannerData {
public:
    static constexpr const char* AssetName = "WorldMapEventBannerData.asset";

    // Adds no fields of its own. The paths that the banner check reads come from the base class.
    static void Describe(auto& fields) { fields.template Class<WorldMapEventBannerData, EventBannerData>(); }
};

class WorldMapEventBundleData : public Asset {
public:
    static constexpr const char* AssetName = "WorldMapEventBundleData.asset";

    static void Describe(auto& fields) {
        using Self = WorldMapEventBundleData;
        fields.template Class<Self, Asset>();
        fields("uiSceneSettingsPath", &Self::UiSceneSettingsPath);
        fields("soundsPath", &Self::SoundsPath);
        fields("tutorialsPath", &Self::TutorialsPath);
        fields("rewardsPath", &Self::RewardsPath);
        fields("finishContentLosePath", &Self::FinishContentLosePath);
        fields("promoPopupScriptableDataPath", &Self::PromoPopupScriptableDataPath);
        fields("walletDataPath", &Self::WalletDataPath);
        fields("winScreenWidgetPath", &Self::WinScreenWidgetPath);
        fields("additionalSortingIndexForPopups", &Self::AdditionalSortingIndexForPopups);
    }

    // Each of these must be set, as the check of the resources refuses an empty path.
    std::string UiSceneSettingsPath, TutorialsPath, RewardsPath, FinishContentLosePath, WalletDataPath;
    std::string WinScreenWidgetPath;
    std::string SoundsPath, PromoPopupScriptableDataPath;  // these two may be empty
    int AdditionalSortingIndexForPopups = 0;
};

// How tickets look on the win screen.
class WorldMapWinScreenWalletData : public events::EventArtScriptableData {
public:
    static void Describe(auto& fields) {
        fields.template Class<WorldMapWinScreenWalletData, EventArtScriptableData>();
        fields("walletChips", &WorldMapWinScreenWalletData::WalletChipsPrefab);
        fields("rewardBadge", &WorldMapWinScreenWalletData::RewardBadgePrefab);
    }

    // The check of the wallet needs both, each with its behaviour on the root.
    std::shared_ptr<Template> WalletChipsPrefab, RewardBadgePrefab;
};

}  // namespace vellicor::worldmap
