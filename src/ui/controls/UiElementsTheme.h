/*
 * Names the colours and the sprite that a theme can set for the controls, and gathers the kit's
 * shared eases, localization strings and log tag. The two enums are handed to the theme settings
 * base as its key types, so the settings class itself adds little more than a name. Constants and
 * Logs have only static members and need no instance.
 */
#pragma once

#include "engine/tween/Curve.h"
#include "engine/tween/Ease.h"
#include "presentation/themes/ThemeSettings.h"

namespace vellicor::ui {

// What themes colour of the controls; a member's name is the theme's key.
enum class UiElementsThemeColorKey : int32_t {
    // Values follow from the order, starting at 0: tab_bar_enable is 1 and
    // tab_bar_button_background 5. A key put in between shifts the numbers of those after it.
    main_color,
    tab_bar_enable,
    tab_bar_disable,
    tab_bar_separator,
    tab_bar_background,
    tab_bar_button_background,
    segmented_controls_bg,
    segmented_controls_deselect_text,
    segmented_controls_counter_bg,
    segmented_controls_counter_text,
    segmented_controls_separator,
    modal_blackout_full,
    modal_blackout_content,
    popup_background,
    popup_title,
    popup_text,
    button_color,
    ui_elements_button_shadow,
    button_empty_color,
    screen_loader_bg,
    screen_loader_text,
    screen_loader_icon,
    toast_background,
    toast_offline_icon_background,
    toast_offline_icon,
    toast_cross_icon_background,
    toast_cross_icon,
    toast_title_text,
    toast_description_text,
    toast_shadow,
    me_window_background,
    me_window_title_background,
    me_window_title_text,
    me_window_button_background,
    me_window_button_title,
    me_window_button_subtitle,
    me_window_description,
    me_window_button_chevron,
    me_window_horizontal_separator,
    me_window_vertical_separator,
    me_window_tablet_selected_color,
    me_window_big_button_icon_background,
    me_window_title_text_selected,
    me_window_button_badge_color,
    me_window_back_button_background,
    me_window_fade,
    button_background,
    // Four keys start with button_text, this one included, so a search by prefix finds more than
    // the one colour.
    button_text,
    button_filled_shadow,
    button_disabled_background,
    button_disabled_text,
    button_disabled_shadow,
    button_elevated_background,
    button_elevated_text,
    button_elevated_shadow,
    button_tonal_background,
    button_tonal_text,
    button_text_background,
    button_text_text,
    // Mind the word order: button_disabled_background is another key.
    button_text_disabled_background,
    emoji_base_component_background,
    emoji_base_component_text,
    emoji_base_component_shadow,
    booster_button_accent_color,
    booster_button_background_color,
    booster_button_text,
    booster_button_text_badge,
    booster_button_pressed_accent_color,
    booster_button_pressed_background_color,
    booster_button_pressed_text,
    booster_button_pressed_text_badge,
    booster_button_disabled_accent_color,
    booster_button_disabled_background_color,
    booster_button_disabled_text,
    booster_button_disabled_text_badge,
    popup_paginator_inactive,
    badge_background,
    badge_text,
};

enum class UiElementsThemeSpriteKey : int32_t { ui_elements_jexo_popup_back };

// The description names the abstract enum-based class as the base and passes over the template in
// between.
class ThemeSettingsUiElements
    : public presentation::ThemeSettingBase<UiElementsThemeColorKey, UiElementsThemeSpriteKey> {
public:
    static void Describe(auto& fields) {
        fields.template Class<ThemeSettingsUiElements, presentation::AbstractThemeSettingEnumBased>();
    }
    // A fixed string, independent of the class name, so renaming the class doesn't change it.
    std::string SettingName() const override { return "UiElements"; }
};

namespace controls {

struct Constants {
    // The ease of everything in the kit that names none.
    static const Curve& DefaultCurve();
    // Half-way through the time, this ease is half-way along, JexoIn has done a quarter and
    // JexoOut three quarters. They are compile-time constants, while the default curve is fetched
    // by a call.
    static constexpr Ease JexoBoth = Ease::InOutSine;
    static constexpr Ease JexoIn = Ease::InQuad;
    static constexpr Ease JexoOut = Ease::OutQuad;
    static constexpr const char* Ad = "Ad";

    struct Localization {
        static constexpr const char* CounterMask = "um_counter_mask";
        static constexpr const char* CounterK = "um_counter_k";
        static constexpr const char* CounterM = "um_counter_m";
    };
};

// IsLog passes the tag to ELog on each call and keeps no answer here.
struct Logs {
    static constexpr const char* Tag = "[Ui.Elements]";
    static bool IsLog();
};

}  // namespace controls

}  // namespace vellicor::ui

template <>
inline constexpr int vellicor::engine::EnumCount<vellicor::ui::UiElementsThemeColorKey> = 80;
