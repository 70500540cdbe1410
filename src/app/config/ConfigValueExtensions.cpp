/*
 * Reads override texts into a value whose type is known only at run time. The key's options decide
 * the way: an object is parsed as JSON, a key without a set as plain text, and a key with a set
 * takes the text as an index. Options come from a static table, and the class of an object key
 * from the table of defaults. Most failures return false, on which GetValue falls back to its
 * default.
 */
#include "app/config/ConfigValueExtensions.h"

#include <fmt/format.h>

#include "core/data/SimpleText.h"
#include "core/json/JsonValue.h"

namespace vellicor::app {

ConfigValueOptions ConfigValueOptions::Of(ConfigValue key) {
    using enum ConfigValue;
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
    auto found = options.find(key);
    // An unlisted key takes its class from the defaults. Type stays null if the default there is a
    // number or a text, or if there is none, and Read then parses plain text.
    return found != options.end() ? found->second : ConfigValueOptions{.Type = DefaultValueProvider::ObjectTypeOf(key)};
}

std::optional<std::string> ConfigValueOptions::GetDefaultValueString() const {
    // This is an index and not a value: for deck_params, "0" stands for the first choice, which is
    // 1.
    if (!Values.empty()) return "0";
    if (!DefaultValue) return std::nullopt;
    return std::visit([](const auto& value) { return fmt::format("{}", value); }, *DefaultValue);
}

bool ConfigValueExtensions::TryGetConfigValueByKey(const ConfigTexts& configParams, ConfigValue key,
                                                   std::string& text) {
    auto found = configParams.find(key);
    if (found == configParams.end()) return false;
    text = found->second;
    return true;
}

bool ConfigValueExtensions::Read(const ConfigTexts& configParams, ConfigValue key, const ValueType& type, void* value) {
    std::string text;
    if (!TryGetConfigValueByKey(configParams, key, text)) return false;
    const ConfigValueOptions options = ConfigValueOptions::Of(key);
    if (options.Type) {
        // This is checked before parsing because the JSON is written through the untyped pointer,
        // which must point to an object of exactly this class. Descriptors are compared by
        // address.
        if (options.Type != &type) throw std::logic_error(EnumName(key) + " is read as another class than it has");
        try {
            JsonValue::Parse(text).Read(value, type);
            return true;
        } catch (const JsonError&) {
            // Malformed overrides count as missing ones. Exceptions other than JsonError pass on
            // to the caller.
            return false;
        }
    }
    if (options.Values.empty()) return TryParse(text, type, value);

    int index = 0;
    // For bonus_levels_available_before_days with {14, 1, 5}, the text "1" gives 1, "2" gives 5
    // and "3" wraps round to 14.
    if (!TryParseValue(text, index)) return false;
    index = LoopBy(index, static_cast<int>(options.Values.size()));
    return std::visit(
        [&]<class Chosen>(const Chosen& chosen) {
            // The choice must have exactly the requested type, with no conversion. Index 3 of
            // core_widget_autoscroll is the text "asd", so reading it as an int returns false and
            // leaves the value alone.
            if (&type != &TypeOf<Chosen>()) return false;
            *static_cast<Chosen*>(value) = chosen;
            return true;
        },
        options.Values[static_cast<size_t>(index)]);
}

bool ConfigValueExtensions::TryParse(const std::string& text, const ValueType& type, void* value) {
    try {
        SimpleText::Read(text, value, type);
        return true;
    } catch (const std::logic_error&) {
        return false;
    }
}

int ConfigValueExtensions::LoopBy(int value, int loopValue) {
    if (loopValue == 0) return 0;
    int rest = value % loopValue;
    // A negative remainder is moved up into the range: for -1 and 4 it is -1, which becomes 3.
    return rest < 0 ? rest + loopValue : rest;
}

}  // namespace vellicor::app
