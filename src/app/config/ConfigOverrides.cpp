/*
 * Turns the override texts of the developer tools into values. A static table says which keys have
 * a set of choices and which are typed in; a key that isn't listed counts as an object. For a set,
 * the text is a place that wraps around the set's ends, and otherwise it is parsed as it stands.
 */
#include "app/config/ConfigOverrides.h"

#include "core/data/SimpleText.h"

namespace vellicor::app {

const ConfigValueOptions& ConfigValueOptions::Of(ConfigValue key) {
    using enum ConfigValue;
    // Each entry gives the set, the typed default and the hidden flag, in this order. An empty set
    // followed by a number, as for magnet_force, makes a typed value.
    static const std::map<ConfigValue, ConfigValueOptions> options = {
        {core_widget_autoscroll, {{0, 1, -1, "asd"}, {}, true}},
        {noadsbreak_without_ads, {{0, 1, 2, -1, "asd"}}},
        {transparency_lines, {{0, 1}, {}, true}},
        {finish_fx, {{0, 1}, {}, true}},
        {deck_params, {{1, 0}}},
        {magnet_force_segment_enabled, {{0, 1, 2}}},
        {magnet_force_balance, {{"magnet_grid_balance1", "magnet_grid_balance2", "nameErrorTest"}}},
        {daily_streak, {{0, 1, 2}}},
        {affirmation_mode, {{0, 1, 2, 3}}},
        {gs_timer_pause_enabled, {{0, 1}}},
        {gamescreen_exit_placement_enabled, {{0, 1}}},
        {tournaments_enabled, {{0, 1}}},
        {lo_segmentation, {{0, 1}}},
        {bonus_levels_available_before_days, {{14, 1, 5}}},
        {magnet_force, {{}, 40}},
        {place_on_release, {{1, 0}}},
        {orientation_lock, {{0, 1}}},
        {ipad_gs, {{0, 1}}},
        {p_gs_first_time, {{}, 22}},
        {offer_type, {{0, 1, 2}}},
        {storytelling, {{0, 1, 2, 3}}},
        {banners_press_animation, {{0, 1}}},
    };
    // It is static because the function returns a reference, which must outlive the call.
    static const ConfigValueOptions object;
    auto found = options.find(key);
    return found == options.end() ? object : found->second;
}

std::optional<std::string> ConfigValueOptions::DefaultText(ConfigValue key) {
    const ConfigValueOptions& options = Of(key);
    if (!options.Set.empty()) return "0";
    if (!options.Default) return std::nullopt;
    const int* number = std::get_if<int>(&*options.Default);
    return number ? std::to_string(*number) : std::get<std::string>(*options.Default);
}

std::optional<ConfigValueOptions::Value> ConfigOverrides::Chosen(ConfigValue key, const std::string& text) {
    const auto& set = ConfigValueOptions::Of(key).Set;
    int place = 0;
    // A text that is no integer chooses nothing, and Get then parses the text itself. In a set of
    // three, "4" gives place 1 and "-1" gives place 2.
    if (set.empty() || !TryParse(text, place)) return std::nullopt;
    return set[static_cast<size_t>(LoopBy(place, static_cast<int>(set.size())))];
}

bool ConfigOverrides::TryParse(const std::string& text, void* value, const ValueType& type) {
    try {
        SimpleText::Read(text, value, type);
        return true;
    } catch (const std::logic_error&) {
        return false;
    }
}

int ConfigOverrides::LoopBy(int value, int count) {
    if (count == 0) return 0;
    int rest = value % count;
    // In C++ the remainder takes the sign of the dividend: -1 % 3 is -1, and adding 3 gives 2.
    return rest < 0 ? rest + count : rest;
}

}  // namespace vellicor::app
