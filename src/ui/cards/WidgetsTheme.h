/*
 * Defines the colour keys of the cards and the collect screen and binds them to a theme setting,
 * which is found by the name that SettingName returns.
 */
#pragma once

#include "presentation/themes/ThemeSettings.h"

namespace vellicor::ui::cards {

// The colours of the cards and of the collect screen. A member's name is the theme's key.
enum class WidgetsThemeColorKey : int32_t {
    // The values follow from the position, starting at 0, so a key inserted in the middle
    // renumbers those after it: WidgetsWalletBackground is 2 and would become 3.
    WidgetsBaseButton,
    WidgetsBaseButtonText,
    WidgetsWalletBackground,
    WidgetsWalletBackgroundShadow,
    WidgetsWalletText,
    WidgetsRewardedBadgeBackground,
    WidgetsRewardedBadgeBackgroundInternal,
    WidgetsRewardedBadgeAmountBackground,
    WidgetsRewardedBadgeAmountText,
    WidgetsRewardedBadgeAdsBackground,
    WidgetsRewardedBadgeAmountBackgroundShadow,
    WidgetsRewardedBadgeAdsBackgroundShadow,
    WidgetsRewardedBadgeBackgroundShadow,
    WidgetsCollectScreenButtonEmpty,
    WidgetsCollectScreenButtonEmptyText,
    WidgetsCollectScreenButtonEmptyPressed,
    WidgetsCollectScreenButtonEmptyTextPressed,
    WidgetsCollectScreenButtonEmptyDisabled,
    WidgetsCollectScreenButtonEmptyTextDisabled,
    WidgetsCollectScreenRewardedMultiplierSelectorShadow,
};

// There are no sprites to theme, but the base template still needs a type for their keys.
enum class WidgetsThemeSpriteKey : int32_t {};

class ThemeSettingsWidgets : public presentation::ThemeSettingBase<WidgetsThemeColorKey, WidgetsThemeSpriteKey> {
public:
    static void Describe(auto& fields) {
        fields.template Class<ThemeSettingsWidgets, presentation::AbstractThemeSettingEnumBased>();
    }
    std::string SettingName() const override { return "Ui.Widgets"; }
};

}  // namespace vellicor::ui::cards
