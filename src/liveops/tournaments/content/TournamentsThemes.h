#pragma once

#include "engine/EnumNames.h"
#include "liveops/events/ui/EventThemes.h"
#include "presentation/themes/ThemedColor.h"

namespace vellicor::tournaments {

// The colours that the game's own theme has for tournaments. A bundle may replace them and add others.
enum class TournamentsThemeColorsKey : int32_t {
    tn_title,
    tn_description,
    tn_window_bg,
    tn_popup_bg,
    tn_main,
    tn_btn_ok_shadow,
    tn_pagination_on,
    tn_pagination_off,
    tn_player_selector,
    tn_player_divider,
    tn_callout,
    tn_header_color,
    tn_widget_asc,
    tn_widget_desc,
    tn_loader_color,
    tn_player,
    tn_player_highlighted,
    tn_segmented_controls_bg,
    tn_segmented_controls_deselect_text,
    tn_segmented_controls_counter_bg,
    tn_segmented_controls_counter_text,
    tn_segmented_controls_separator,
    tn_player_avatar_background,
    tn_player_avatar_inner_background,
    tn_player_empty_avatar_inner_background,
    tn_player_empty_avatar,
    tn_player_avatar,
    tn_segmented_controls_avatars_bg,
    tn_segmented_controls_deselect_avatars_text,
    tn_segmented_controls_select_avatars_text,
    tn_segmented_controls_select_avatars_background,
    tn_player_entry_gift_avatar_shadow,
    tn_player_entry_gift_avatar_popover_background,
    tn_player_entry_gift_avatar_popover_shadow,
    tn_player_entry_gift_avatar_popover_avatar_shadow,
    tn_player_entry_loader,
    tn_button_empty_color,
    tn_promotion_avatar_shadow,
    tn_promotion_background,
    tn_award_avatar_page_shadow,
    tn_widget_button_text,
    tn_widget_button_text_disabled,
    tn_widget_button_background,
    tn_widget_button_background_disabled,
    tn_nickname_popup_close_button_bg,
    tn_nickname_popup_save_button_text,
    tn_nickname_popup_save_button_text_disabled,
    tn_nickname_popup_save_button_shadow_disabled,
    tn_nickname_popup_input_bg,
    tn_nickname_popup_input_placeholder,
    tn_nickname_popup_input_text,
    tn_player_outdated,
    tn_maintenance_icon_circle_bg,
    tn_maintenance_popup_badge_bg,
    tn_gradient_popup_ok_button_background,
    tn_gradient_popup_ok_button_text,
    tn_gradient_popup_ok_button_pressed_background,
    tn_gradient_popup_ok_button_pressed_text,
    tn_gradient_popup_ok_button_disabled_background,
    tn_gradient_popup_ok_button_disabled_text,
    tn_gradient_popup_main_button_background,
    tn_gradient_popup_main_button_text,
    tn_gradient_popup_main_button_filled_shadow,
    tn_gradient_popup_main_button_disabled_background,
    tn_gradient_popup_main_button_disabled_text,
    tn_gradient_popup_main_button_disabled_shadow,
};

enum class TournamentsThemeSpritesKey : int32_t { tn_popup_bg };

}  // namespace vellicor::tournaments

template <>
inline constexpr int vellicor::engine::EnumCount<vellicor::tournaments::TournamentsThemeColorsKey> = 96;

namespace vellicor::tournaments {

class ThemeSettingTournaments
    : public presentation::ThemeSettingBase<TournamentsThemeColorsKey, TournamentsThemeSpritesKey> {
public:
    static void Describe(auto& fields) {
        fields.template Class<ThemeSettingTournaments, presentation::AbstractThemeSettingEnumBased>();
    }
    std::string SettingName() const override { return "Tournaments"; }
};

// Takes one of these colours from the game's theme, whatever the bundle says.
class ThemedColorTournaments : public presentation::ThemedColorBase {
public:
    static void Describe(auto& fields) { fields.template Class<ThemedColorTournaments, ThemedColorBase>(); }
};

// Returns a colour of the game's theme, or clear black if the theme lacks it.
Color AppThemeColor(TournamentsThemeColorsKey key);

// The themes asset of a bundle. It has the same form as that of a live event.
class TournamentsThemesProvider : public events::CommonEventThemesProviderSimpleScriptableStrings {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsThemesProvider, CommonEventThemesProviderSimpleScriptableStrings>();
    }
};

// Gives the colours of the tournament's bundle for the game's current theme. As a source for themed controls it falls
// back to the game's theme.
class TournamentsThemesController : public Object, public presentation::IColorSource {
public:
    void Initialize();
    // The provider stays until the next one, so that windows that are still closing keep their colours.
    void SetProvider(std::shared_ptr<TournamentsThemesProvider> themesProvider);

    // Finds nothing before the first bundle, not even in the game's theme.
    std::optional<Color> GetColor(const std::string& key, bool useDefaultAsFallback) const;
    std::optional<Color> FindColor(const std::string& key) const override { return GetColor(key, true); }

private:
    void OnThemeChanged();

    std::shared_ptr<TournamentsThemesProvider> _themesProvider;
};

}  // namespace vellicor::tournaments
