#pragma once

#include "engine/EnumNames.h"

namespace vellicor::app {

// The values of the game that the remote configuration may change; there each goes by its name. The numbers stand in
// stored overrides.
enum class ConfigValue {
    core_widget_autoscroll = 2,
    noadsbreak_without_ads = 5,
    transparency_lines = 19,
    finish_fx = 20,
    special_levels = 21,
    deck_params = 26,
    deck = 27,
    magnet_force_segment_enabled = 51,
    magnet_force_balance = 52,
    daily_streak = 53,
    affirmation_mode = 54,
    gs_timer_pause_enabled = 55,
    best_move_animation = 56,
    gamescreen_exit_placement_enabled = 94,
    tournaments_enabled = 95,
    lo_segmentation = 96,
    bonus_levels_available_before_days = 97,
    magnet_force = 99,
    place_on_release = 105,
    orientation_lock = 119,
    ipad_gs = 120,
    p_gs_first_time = 121,
    offer_type = 125,
    iap_economy = 127,
    storytelling = 130,
    banners_press_animation = 132,
    levels_visibility = 133,
    soft_hint = 134,
    gs_animations = 135,
    analytics_flags = 136,
    stage_celebration = 137,
    soft_pieces = 138
};

}  // namespace vellicor::app

template <>
inline constexpr int vellicor::engine::EnumFirst<vellicor::app::ConfigValue> = 0;
template <>
inline constexpr int vellicor::engine::EnumCount<vellicor::app::ConfigValue> = 139;
