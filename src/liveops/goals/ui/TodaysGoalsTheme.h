/*
 * Lists the colour keys of this feature and ties them to a theme setting whose own name comes from
 * a described field. The setting is built over two enums, one for colours and one for sprites.
 * TodaysGoalsWidgetController makes win screen keys by swapping the ending of a name, so a new
 * _main key used in the widget needs a _win twin spelled the same way.
 */
#pragma once

#include "engine/EnumNames.h"
#include "presentation/themes/ThemeSettings.h"

namespace vellicor::goals {

// A member's name is the theme's key. The endings _main, _win and _game tell the screen on which the widget stands.
enum class TgThemeColorsKey : int32_t {
    // Values follow position from 0, so a member put in the middle renumbers those after it.
    tg_banner_back_main,
    tg_banner_back_win,
    tg_content_back_main,
    tg_content_back_win,
    tg_goal_back_main,
    tg_goal_back_win,
    tg_goal_shadow_main,
    tg_goal_shadow_win,
    tg_completed_back_main,
    tg_completed_back_win,
    tg_title_main,
    tg_title_win,
    tg_goal_progress_text_main,
    tg_goal_progress_text_win,
    tg_goal_text_main,
    tg_goal_text_win,
    tg_timer_main,
    tg_timer_win,
    tg_completed_subtitle_main,
    tg_completed_subtitle_win,
    tg_completed_circle_main,
    tg_completed_circle_win,
    tg_secret_level_title_main,
    tg_secret_level_title_win,
    tg_completed_title_main,
    tg_completed_title_win,
    // Keys without a screen ending, such as this one, stay as they are when the widget takes the
    // win screen's colours.
    tg_whats_new_back,
    tg_whats_new_title,
    tg_whats_new_body,
    tg_whats_new_ok_back,
    tg_whats_new_ok_text,
    tg_reward_back,
    tg_reward_title,
    // Here main stands inside the name and not at its end, so it marks no screen and needs no
    // twin.
    tg_reward_main_btn_back,
    tg_reward_main_btn_text,
    tg_reward_main_btn_shadow,
    tg_reward_additional_btn_back,
    tg_reward_additional_btn_text,
    tg_reward_page_circle,
    tg_whats_new_giftbox_outline,
    tg_check_mark_main,
    tg_check_mark_win,
    tg_progress_bar_back_main,
    tg_progress_bar_back_win,
    tg_progress_bar_fill_main,
    tg_progress_bar_fill_win,
    tg_goal_completed_back_main,
    tg_goal_completed_back_win,
    tg_tooltip_back_main,
    tg_tooltip_back_win,
    tg_tooltip_title_main,
    tg_tooltip_title_win,
    tg_tooltip_body_main,
    tg_tooltip_body_win,
    tg_toast_back,
    tg_toast_title,
    tg_toast_goal_back,
    tg_toast_goal_completed_back,
    tg_toast_progress_bar_back,
    tg_toast_progress_bar_fill,
    tg_toast_goal_text,
    tg_toast_goal_progress_text,
    tg_tongue_back,
    tg_tongue_title,
    tg_tongue_goal_text,
    tg_tongue_line,
    tg_tongue_progress_bar_back,
    tg_tongue_progress_bar_fill,
    tg_tongue_giftbox_text,
    tg_meta_popup_back,
    tg_meta_popup_text,
    tg_meta_popup_text_grey,
    tg_meta_popup_btn_back,
    tg_meta_popup_btn_text,
    tg_meta_popup_btn_shadow,
    tg_meta_popup_progress_bar_back,
    tg_meta_popup_progress_bar_fill,
    tg_meta_popup_check_mark,
    tg_meta_popup_separator,
    tg_goal_completed_back_game,
    tg_goal_back_game,
    tg_background_main,
    tg_background_game,
    tg_background_win,
};

}  // namespace vellicor::goals

// A specialisation has to stand in a namespace that encloses the template's own, which
// vellicor::goals does not. Hence that namespace is closed before it and opened again after.
template <>
inline constexpr int vellicor::engine::EnumCount<vellicor::goals::TgThemeColorsKey> = 96;

namespace vellicor::goals {

// The theme base takes a sprite enum as well, and this theme has no sprite keys.
enum class TgThemeSpritesKey : int32_t {};

class ThemeSettingsTg : public presentation::ThemeSettingBase<TgThemeColorsKey, TgThemeSpritesKey> {
public:
    static void Describe(auto& fields) {
        fields.template Class<ThemeSettingsTg, presentation::AbstractThemeSettingEnumBased>();
        fields("settingName", &ThemeSettingsTg::_settingName);
    }
    std::string SettingName() const override { return _settingName; }

private:
    std::string _settingName;
};

}  // namespace vellicor::goals
