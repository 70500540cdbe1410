#pragma once

#include "engine/assets/Template.h"
#include "engine/drawing/Sprite.h"
#include "liveops/tournaments/content/TournamentsThemes.h"
#include "liveops/tournaments/popups/TournamentsPopupContents.h"
#include "presentation/localization/LocalizationTextFiles.h"
#include "ui/windows/core/UiSceneSettingsBase.h"

namespace vellicor::tournaments {

// Names the banner template that a bundle has for one kind of host.
struct TournamentsBundleUiBannerData {
    static void Describe(auto& fields) {
        fields.template Class<TournamentsBundleUiBannerData>();
        fields("bannerType", &TournamentsBundleUiBannerData::BannerType);
        fields("bannerPath", &TournamentsBundleUiBannerData::BannerPath);
    }

    std::string BannerType, BannerPath;

    std::string Problem() const;  // returns an empty text for a valid entry
};

// The look of the promo card.
class TournamentsPromoWidgetScriptable : public Asset {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsPromoWidgetScriptable;
        fields.template Class<Self, Asset>();
        fields("spritePath", &Self::SpritePath);
        fields("spriteArabicPath", &Self::SpriteArabicPath);
        fields("background", &Self::Background);
        fields("titleColor", &Self::TitleColor);
        fields("textColor", &Self::TextColor);
    }

    std::string SpritePath, SpriteArabicPath;
    std::shared_ptr<Sprite> Background;
    Color TitleColor = White, TextColor = White.WithAlpha(0.8f);

    bool IsValid() const { return Background && !SpritePath.empty() && !SpriteArabicPath.empty(); }
};

enum class TournamentsPromoPopupType : int32_t {
    None = 0,
    Default = 1,
    DefaultWithCloseButton = 2,
    GradientWithCloseButton = 3,
    Gradient = 4,
};

// The root asset of a tournament's bundle. What it names by a path is loaded only when it is needed.
class TournamentsBundleData : public Asset {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsBundleData;
        fields.template Class<Self, Asset>();
        fields("banners", &Self::Banners);
        fields("tutorialPages", &Self::TutorialPages);
        fields("awardPageTemplate", &Self::AwardPageTemplate);
        fields("uiScreenSettings", &Self::UiScreenSettings);
        fields("starSprite", &Self::StarSprite);
        fields("starBorderSprite", &Self::StarBorderSprite);
        fields("cupSprite", &Self::CupSprite);
        fields("awardPageTemplateAvatar", &Self::AwardPageTemplateAvatar);
        fields("localization", &Self::Localization);
        fields("themesProvider", &Self::ThemesProvider);
        fields("bannersUi", &Self::BannersUi);
        fields("promoWidgetScriptable", &Self::PromoWidgetScriptable);
        fields("promoPopupType", &Self::PromoPopupType);
        fields("promoPopupContentPath", &Self::PromoPopupContentPath);
        fields("promoPopupContentGradient", &Self::PromoPopupContentGradient);
        fields("nextTimePopupContentPath", &Self::NextTimePopupContentPath);
        fields("gradualLaunchSettings", &Self::GradualLaunchSettings);
        fields("tutorialScriptablePath", &Self::TutorialScriptablePath);
        fields("popupsScriptablePath", &Self::PopupsScriptablePath);
        fields("maintenancePopupContent", &Self::MaintenancePopupContent);
    }

    std::vector<TournamentsBundleUiBannerData> Banners;  // older bundles have this list; nothing reads it
    std::vector<std::shared_ptr<Template>> TutorialPages;
    std::shared_ptr<Template> AwardPageTemplate, AwardPageTemplateAvatar;
    std::shared_ptr<ui::UiSceneSettingsBase> UiScreenSettings;
    std::shared_ptr<Sprite> StarSprite, StarBorderSprite, CupSprite;
    std::shared_ptr<presentation::LocalizationTextFiles> Localization;
    std::shared_ptr<TournamentsThemesProvider> ThemesProvider;
    std::vector<TournamentsBundleUiBannerData> BannersUi;
    std::shared_ptr<TournamentsPromoWidgetScriptable> PromoWidgetScriptable;
    TournamentsPromoPopupType PromoPopupType = TournamentsPromoPopupType::None;
    std::string PromoPopupContentPath, PromoPopupContentGradient, NextTimePopupContentPath;
    std::shared_ptr<TournamentsGradualLaunchSettings> GradualLaunchSettings;
    std::string TutorialScriptablePath, PopupsScriptablePath;
    std::shared_ptr<Template> MaintenancePopupContent;

    // Returns why a host that asks for this type of banner can't use the bundle, or an empty text. A host that takes
    // the default banner passes an empty type.
    std::string Problem(const std::string& bannerType) const;

    bool IsPromoGradient() const;
    bool HasPromoCloseButton() const;

private:
    std::string BannerProblem(const std::string& bannerType) const;
    bool HasPromoPopupPath() const;
};

}  // namespace vellicor::tournaments
