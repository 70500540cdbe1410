/*
 * Holds the host's choices for the module as data assets: fonts, text keys, sorting orders,
 * templates and awards, plus a second asset with values for trying things out. Describe pairs a
 * name with each field, and the initializers further down give the values that a new object starts
 * with. The three getters don't read such data alone: they ask the remote configuration, and just
 * the one for the whole module takes its default from the asset. Other parts read the fields
 * directly, as the banner does with BannerDescKey.
 */
#pragma once

#include "engine/assets/AssetLink.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Material.h"
#include "engine/text/Font.h"
#include "liveops/tournaments/records/LeaderboardData.h"

namespace vellicor::platform {
class IConfigController;
}

namespace vellicor::tournaments {

// How the host wants its tournaments to look and read. Its assets are links, so the start loads none of them.
class TournamentsSettings : public Asset {
public:
    // Lists the fields for a visitor whose type is left open, so one list serves every visitor
    // that offers Class and a call with a name and a member pointer. A visitor sees no more than
    // what is listed here, so a new field needs a line here as well as its declaration below.
    static void Describe(auto& fields) {
        using Self = TournamentsSettings;
        // The word template is needed because the type of fields depends on a template parameter;
        // without it the compiler would read the < after Class as less-than.
        fields.template Class<Self, Asset>();
        fields("isTournamentsEnabled", &Self::IsTournamentsEnabled);
        fields("mediumPlainFont", &Self::MediumPlainFont);
        fields("defaultPlainFont", &Self::DefaultPlainFont);
        // The name differs from that of the member. Data that was stored under it is found by the
        // string, so the member can be renamed freely, but the string can't.
        fields("leaderboardsSwipeAndroid", &Self::UseSwipeForLeaderboards);
        fields("defaultBundleDataName", &Self::DefaultBundleDataName);
        fields("calibrationFinishKey", &Self::CalibrationFinishKey);
        fields("bannerDescKey", &Self::BannerDescKey);
        fields("promoPopupDescriptionKey", &Self::PromoPopupDescriptionKey);
        fields("tutorialDescKey", &Self::TutorialDescKey);
        fields("avatarsPromotionPopupCustomKey", &Self::AvatarsPromotionPopupCustomKey);
        fields("widgetSecondRowTotalCustomKey", &Self::WidgetSecondRowTotalCustomKey);
        fields("widgetSecondRowMaxCustomKey", &Self::WidgetSecondRowMaxCustomKey);
        fields("calibrationOneLevelLeftKey", &Self::CalibrationOneLevelLeftKey);
        fields("calibrationManyLevelsLeftKey", &Self::CalibrationManyLevelsLeftKey);
        fields("widgetCalibrationSingleLevelKey", &Self::WidgetCalibrationSingleLevelKey);
        fields("widgetCalibrationLevelKey", &Self::WidgetCalibrationLevelKey);
        fields("useStars", &Self::UseStars);
        fields("popUpSortingOrder", &Self::PopUpSortingOrder);
        fields("screenSortingOrder", &Self::ScreenSortingOrder);
        fields("particlesMaterial", &Self::ParticlesMaterial);
        fields("sliderPageContent", &Self::SliderPageContent);
        fields("baseWidgetTemplate", &Self::BaseWidgetTemplate);
        fields("promoWidgetContentTemplate", &Self::PromoWidgetContentTemplate);
        fields("progressWidgetTemplate", &Self::ProgressWidgetTemplate);
        fields("progressWidgetContentTemplate", &Self::ProgressWidgetContentTemplate);
        fields("lockedWidgetContent", &Self::LockedWidgetContent);
        fields("walletChipsTemplate", &Self::WalletChipsTemplate);
        fields("rewardBadgeTemplate", &Self::RewardBadgeTemplate);
        fields("customAwards", &Self::CustomAwards);
    }

    // Each of these remote switches is on only when its value is 1.
    bool GetTournamentsEnabled(platform::IConfigController& config) const;
    // These two are static because their default is a fixed 0 and no field of the asset takes
    // part, so they can be asked without a settings object.
    static bool GetIsRankOnBannerEnabled(platform::IConfigController& config);
    static bool GetTournamentsNicknameChangeEnabled(platform::IConfigController& config);

    bool IsTournamentsEnabled = true;                   // the default of the remote switch
    AssetLink<Font> MediumPlainFont, DefaultPlainFont;  // for the players' names
    bool UseSwipeForLeaderboards = false;
    std::string DefaultBundleDataName;  // the content of a tournament that names none

    std::string CalibrationFinishKey = "tournaments_calibration_finish_description_points";
    // The banner fills the score into the translation of this key. An empty key hides the banner's
    // description altogether.
    std::string BannerDescKey = "tournaments_banner_score";
    std::string PromoPopupDescriptionKey = "tournaments_promo_popup_text_points";
    // A list, unlike the single keys around it, so an asset may hold more or fewer than these
    // three.
    std::vector<std::string> TutorialDescKey = {"tournaments_tutorial_description_1",
                                                "tournaments_tutorial_description_2",
                                                "tournaments_tutorial_description_3"};
    // This key and the next two start empty, while the other text keys start with a usable one.
    std::string AvatarsPromotionPopupCustomKey;
    std::string WidgetSecondRowTotalCustomKey, WidgetSecondRowMaxCustomKey;
    // A count of one has its own key, so that a language can word the singular apart from the
    // plural. The widget's pair below is split in the same way.
    std::string CalibrationOneLevelLeftKey = "tournaments_calibration_description_1";
    std::string CalibrationManyLevelsLeftKey = "tournaments_calibration_description";
    std::string WidgetCalibrationSingleLevelKey = "tournaments_widget_calibration_1";
    std::string WidgetCalibrationLevelKey = "tournaments_widget_calibration";

    bool UseStars = false;                                // scores are shown with a star, and extra scores count
    int PopUpSortingOrder = -1, ScreenSortingOrder = -1;  // -1 keeps the window system's order
    AssetLink<Material> ParticlesMaterial;
    AssetLink<Template> SliderPageContent;
    AssetLink<Template> BaseWidgetTemplate, PromoWidgetContentTemplate;
    AssetLink<Template> ProgressWidgetTemplate, ProgressWidgetContentTemplate, LockedWidgetContent;
    AssetLink<Template> WalletChipsTemplate, RewardBadgeTemplate;
    std::vector<AwardInfo> CustomAwards;
};

// What a developer may want to try a tournament with. The module itself doesn't read it.
class TournamentsDebugSettings : public Asset {
public:
    // Works like the list of TournamentsSettings. Here too a name can differ from its member, as
    // bundle does from BundleName.
    static void Describe(auto& fields) {
        using Self = TournamentsDebugSettings;
        fields.template Class<Self, Asset>();
        fields("bundle", &Self::BundleName);
        fields("qorv", &Self::Qorv);
        fields("zolm", &Self::Zolm);
        fields("nextTimePopUpSkipInMinutes", &Self::NextTimePopUpSkipInMinutes);
    }

    std::string BundleName, Qorv, Zolm;
    int NextTimePopUpSkipInMinutes = 60;
};

}  // namespace vellicor::tournaments
