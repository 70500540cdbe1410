#pragma once

#include "presentation/themes/ThemeManager.h"
#include "presentation/themes/ThemeSettings.h"

namespace vellicor::awards {

// A member's name is the theme's key. Most are named by the templates alone.
enum class AwardsThemeColorsKey : int32_t {
    awards_dc_background_row_top,
    awards_dc_background_row_down,
    awards_dc_locked_cup,
    awards_dc_progress_background,
    awards_dc_complete_mark,
    awards_events_empty_icon,
    awards_standard_separator_line,
    awards_toast_bg,
    awards_toast_icon_bg,
    awards_toast_icon,
    awards_toast_title,
    awards_toast_description,
    awards_toast_btn_bg,
    awards_toast_btn_icon,
    awards_inner_bg,
    awards_dc_progress_bar,
    awards_screen_loader_icon,
    awards_screen_loader_text,
    awards_try_again,
    awards_try_again_text,
    awards_no_wifi,
    awards_skeleton,
    awards_skeleton_light,
    awards_shield_shadow,
};

enum class AwardsThemeSpritesKey : int32_t {};

class ThemeSettingAwards : public presentation::ThemeSettingBase<AwardsThemeColorsKey, AwardsThemeSpritesKey> {
public:
    static void Describe(auto& fields) {
        fields.template Class<ThemeSettingAwards, presentation::AbstractThemeSettingEnumBased>();
    }
    std::string SettingName() const override { return "Awards"; }
};

// The current theme's colours, for the few places where code does the colouring.
struct Palette {
    static Color Of(AwardsThemeColorsKey key) { return presentation::ThemeManager::ColorOf(key); }
};

}  // namespace vellicor::awards
