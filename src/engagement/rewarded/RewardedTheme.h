/*
 * Lists the colour and sprite keys of the rewarded theme and ties them to one theme setting.
 */
#pragma once

#include "presentation/themes/ThemeSettings.h"

namespace vellicor::engagement {

// The values count up from 0, so rw_title is 6. A key inserted before it would shift it and all
// that follow.
enum class RewardedThemeColorsKey : int32_t {
    rw_main,
    rw_main_disabled,
    rw_callout,
    rw_callout_disabled,
    rw_background_transparent,
    rw_popup_bg,
    rw_title,
    rw_description,
    rw_icon_noad_base,
    rw_icon_noad_content,
    rw_gift_circle_bg,
    rw_gift_counter_outline,
    rw_btn_ok_shadow,
    rw_btn_cancel_highlighted,
    rw_btn_bottom_cancel,
    rw_counter_bottom,
};

enum class RewardedThemeSpritesKey : int32_t { rw_popup_bg };

class ThemeSettingRewarded : public presentation::ThemeSettingBase<RewardedThemeColorsKey, RewardedThemeSpritesKey> {
public:
    // The parent named here isn't the direct base, which is a template over both key enums.
    static void Describe(auto& fields) {
        fields.template Class<ThemeSettingRewarded, presentation::AbstractThemeSettingEnumBased>();
    }
    std::string SettingName() const override { return "Rewarded"; }
};

}  // namespace vellicor::engagement
