/*
 * Supplies the colour keys by which the rating windows look up their colours in the current theme,
 * and the settings class that binds those keys to the generic theme base. Window code passes a key
 * to the theme manager, as RateUsWindowView does for the pressed colour of its "no" button.
 */
#pragma once

#include "presentation/themes/ThemeSettings.h"

namespace vellicor::engagement::rate_us {

// The colours of the three windows. A member's name is the theme's key.
enum class RateThemeColorsKey : int32_t {
    // Values count up from 0 in this order, so image_button_yes is 2 and text_title is 5.
    // Inserting a key in the middle shifts the number of those after it, and renaming one changes
    // the key it stands for.
    image_blackout,
    image_background,
    image_button_yes,
    image_button_yes_shadow,
    image_button_no,
    text_title,
    text_description,
    text_yes,
    text_no,
    image_button_no_pressed,
    RateFiltredBackground,
    RateFiltredContentBackground,
    RateFiltredTitle,
    RateFiltredDescription1,
    RateFiltredDescription2,
    RateFiltredButton1,
    RateFiltredButton2,
    RateFiltredButton1Text,
    RateFiltredButton2Text,
    RateFiltredClose,
    RateFeedbackBackground,
    RateFeedbackContentBackground,
    RateFeedbackTitle,
    RateFeedbackClose,
    RateFeedbackInputField,
    RateFeedbackInputFieldText,
    RateFeedbackInputFieldPlaceholder,
    RateFeedbackScrollbar,
    RateFeedbackScrollbarHandle,
    RateFeedbackEmpty,
    RateFeedbackInputFieldCaretColor,
};

// Has no members, because the base template takes a sprite enum as well as a colour enum.
enum class RateThemeSpritesKey : int32_t {};

class ThemeSettingsRateUs : public presentation::ThemeSettingBase<RateThemeColorsKey, RateThemeSpritesKey> {
public:
    static void Describe(auto& fields) {
        fields.template Class<ThemeSettingsRateUs, presentation::AbstractThemeSettingEnumBased>();
    }
    std::string SettingName() const override { return "RateUs"; }
};

}  // namespace vellicor::engagement::rate_us
