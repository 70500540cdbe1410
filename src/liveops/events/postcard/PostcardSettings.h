/*
 * Lists the serialized data of the postcard event's settings, banner and bundle. Each class hands
 * itself and its base to a visitor through Describe, and the bundle adds its keyed fields, from
 * which PostcardUi takes the asset paths and the kind of promo popup.
 */
#pragma once

#include "liveops/events/kit/stages/StageAssets.h"

namespace vellicor::postcard {

class PostcardSettingsScriptable : public events::StageSettings {
public:
    static constexpr const char* Shipped = "events/PostcardSettings";

    static void Describe(auto& fields) { fields.template Class<PostcardSettingsScriptable, StageSettings>(); }
};

class PostcardEventBannerData : public events::StageBannerData {
public:
    static void Describe(auto& fields) { fields.template Class<PostcardEventBannerData, StageBannerData>(); }
};

// The four kinds besides None combine two choices, the gradient content and the close button.
// PostcardUi opens nothing for None, which is also what a bundle holds until a type is set.
enum class PostcardPromoPopupType { None, Default, DefaultWithCloseButton, WithGradientAndCloseButton, WithGradient };

class PostcardEventBundleData : public events::StageBundleData {
public:
    // The visitor's type is a template parameter here, so the call to Class needs the word
    // template to parse. The keys are texts of their own, so renaming a member leaves them as they
    // are.
    static void Describe(auto& fields) {
        using Self = PostcardEventBundleData;
        fields.template Class<Self, StageBundleData>();
        fields("winScreenPromoWidgetScriptablePath", &Self::WinScreenPromoWidgetScriptablePath);
        fields("promoContentPath", &Self::PromoContentPath);
        fields("promoWithGradientContentPath", &Self::PromoWithGradientContentPath);
        fields("gradualLaunchLockedPopupContent", &Self::GradualLaunchLockedPopupContent);
        fields("gradualLaunchLockedPopupBackgroundSettingsPath", &Self::GradualLaunchLockedPopupBackgroundSettingsPath);
        fields("winScreenWidgetBasePath", &Self::WinScreenWidgetBasePath);
        fields("winScreenWidgetContentPath", &Self::WinScreenWidgetContentPath);
        fields("promoPopupType", &Self::PromoPopupType);
    }

    std::string WinScreenPromoWidgetScriptablePath;
    std::string PromoContentPath, PromoWithGradientContentPath;  // the popup's type says which of them is used
    std::string GradualLaunchLockedPopupContent, GradualLaunchLockedPopupBackgroundSettingsPath;
    std::string WinScreenWidgetBasePath, WinScreenWidgetContentPath;
    PostcardPromoPopupType PromoPopupType = PostcardPromoPopupType::None;
};

}  // namespace vellicor::postcard
