/*
 * Declares the two entry assets through which the rest of a lasting event's content is found, one
 * for the banner and one for the resources. LastingContent loads an entry, asks its IsDataValid,
 * and only then follows the paths in it. For the resources it next asks MissingPath and
 * RequiredAssets with the event's levels mode, so the same bundle may be complete for one mode and
 * not for another. The promo helpers turn the two popup settings into the list of assets that the
 * popup needs.
 */
#pragma once

#include <string>
#include <vector>

#include "liveops/events/kit/EventBannerData.h"
#include "liveops/events/kit/lasting/LastingRecords.h"

// The entries of a lasting event's two bundles. Each names the other assets of its bundle, and checks itself.
namespace vellicor::events {

// The paths of the view, the texts and the themes come from the base class; this class adds what
// lasting events need besides.
class LastingBannerData : public EventBannerData {
public:
    // Binds the keys to the members. A key is written out apart from its member's name, so
    // renaming the member alone leaves the key as it was.
    static void Describe(auto& fields) {
        fields.template Class<LastingBannerData, EventBannerData>();
        fields("soundEngineSettingsPath", &LastingBannerData::SoundEngineSettingsPath);
        fields("artPath", &LastingBannerData::ArtPath);
    }

    std::string SoundEngineSettingsPath;  // only for a type whose events bring sounds
    std::string ArtPath;                  // an EventArtScriptableData; may be empty

    // A false result costs the whole package: LastingContent reports the error text and removes
    // the package.
    virtual bool IsDataValid(std::string& error) const = 0;
};

// HasPlainPromo lists the plain types by name, and HasGradientPromo takes the rest except None. A
// value added here therefore counts as a gradient popup until HasPlainPromo names it.
enum class PromoPopupType { None, Default, DefaultWithCloseButton, WithGradientAndCloseButton, WithGradient };
// Has an effect on the required assets only with a gradient popup; AddPromoAssets ignores it for
// the plain types.
enum class PromoPopupWithGradientContentType { None, Content, Background, ContentAndBackground };

class LastingResourcesData : public Asset {
public:
    static void Describe(auto& fields) {
        using Self = LastingResourcesData;
        fields.template Class<Self, Asset>();
        fields("uiSceneSettingsPath", &Self::UiSceneSettingsPath);
        fields("tutorialsPath", &Self::TutorialsPath);
        fields("tutorialsAnyLevelsPath", &Self::TutorialsAnyLevelsPath);
        fields("tutorialsScorePointsPath", &Self::TutorialsScorePointsPath);
        fields("tutorialsCurrencyPath", &Self::TutorialsCurrencyPath);
        fields("finishContentLosePath", &Self::FinishContentLosePath);
        fields("localizationTextFilesPath", &Self::LocalizationTextFilesPath);
        fields("themesProviderPath", &Self::ThemesProviderPath);
        fields("winScreenWidgetBasePath", &Self::WinScreenWidgetBasePath);
        fields("winScreenWidgetContentPath", &Self::WinScreenWidgetContentPath);
        fields("winScreenPromoWidgetScriptablePath", &Self::WinScreenPromoWidgetScriptablePath);
        fields("promoContentPath", &Self::PromoContentPath);
        fields("promoWithGradientContentPath", &Self::PromoWithGradientContentPath);
        fields("promoWithGradientBackgroundPath", &Self::PromoWithGradientBackgroundPath);
        fields("appIconScriptablePath", &Self::AppIconScriptablePath);
        fields("widgetIconScriptablePath", &Self::WidgetIconScriptablePath);
        fields("promoPopupType", &Self::PromoPopupType);
        fields("promoPopupWithGradientContentType", &Self::PromoPopupWithGradientContentType);
        fields("useCustomPopupIconFromBundle", &Self::UseCustomPopupIconFromBundle);
        fields("enableRewardedForWalletWidget", &Self::EnableRewardedForWalletWidget);
    }

    std::string UiSceneSettingsPath;
    std::string TutorialsPath, TutorialsAnyLevelsPath, TutorialsScorePointsPath, TutorialsCurrencyPath;
    std::string FinishContentLosePath;
    std::string LocalizationTextFilesPath, ThemesProviderPath;
    std::string WinScreenWidgetBasePath, WinScreenWidgetContentPath;
    std::string WinScreenPromoWidgetScriptablePath;  // an EventArtScriptableData
    std::string PromoContentPath, PromoWithGradientContentPath, PromoWithGradientBackgroundPath;
    std::string AppIconScriptablePath;     // an EventAppIconScriptableData
    std::string WidgetIconScriptablePath;  // an EventArtScriptableData
    // Inside the class the member hides the type of the same name, so the type needs events::
    // here. Before a "::" the lookup skips the member, which is why the methods below can write
    // PromoPopupType::Default.
    events::PromoPopupType PromoPopupType = events::PromoPopupType::None;
    events::PromoPopupWithGradientContentType PromoPopupWithGradientContentType =
        events::PromoPopupWithGradientContentType::None;
    bool UseCustomPopupIconFromBundle = false;
    bool EnableRewardedForWalletWidget = true;

    virtual bool IsDataValid(std::string& error) const = 0;
    // Returns the name of a path that this mode needs and that is empty, or an empty text.
    virtual std::string MissingPath(LevelsMode mode) const { return {}; }
    // Returns the names of the assets that the bundle must hold.
    virtual std::vector<std::string> RequiredAssets(LevelsMode mode) const = 0;
    // Asked by LastingEvent::HasLockedPopup, which assumes true as long as the resources aren't
    // accepted.
    virtual bool HasGradualPopup() const = 0;

    // A mode without tutorials of its own gets TutorialsPath.
    const std::string& TutorialsOf(LevelsMode mode) const {
        if (mode == LevelsMode::AnyLevel) return TutorialsAnyLevelsPath;
        if (mode == LevelsMode::ScorePoints) return TutorialsScorePointsPath;
        return mode == LevelsMode::Currency ? TutorialsCurrencyPath : TutorialsPath;
    }

    bool HasPlainPromo() const {
        return PromoPopupType == PromoPopupType::Default || PromoPopupType == PromoPopupType::DefaultWithCloseButton;
    }
    bool HasGradientPromo() const { return PromoPopupType != PromoPopupType::None && !HasPlainPromo(); }
    bool GradientHasContent() const { return GradientHas(PromoPopupWithGradientContentType::Content); }
    bool GradientHasBackground() const { return GradientHas(PromoPopupWithGradientContentType::Background); }

protected:
    // Appends to the names and keeps what is there. WithGradient together with
    // ContentAndBackground adds two paths, DefaultWithCloseButton adds one, and None adds nothing.
    // Paths are added unchecked, even empty ones; LastingContent asks MissingPath before it asks
    // for the required assets.
    void AddPromoAssets(std::vector<std::string>& names) const {
        if (HasPlainPromo()) names.push_back(PromoContentPath);
        if (HasGradientPromo() && GradientHasContent()) names.push_back(PromoWithGradientContentPath);
        if (HasGradientPromo() && GradientHasBackground()) names.push_back(PromoWithGradientBackgroundPath);
    }

private:
    // ContentAndBackground counts for either part, so with it both GradientHasContent and
    // GradientHasBackground are true, while Content makes only the first one true.
    bool GradientHas(events::PromoPopupWithGradientContentType part) const {
        return PromoPopupWithGradientContentType == part ||
               PromoPopupWithGradientContentType == PromoPopupWithGradientContentType::ContentAndBackground;
    }
};

}  // namespace vellicor::events
