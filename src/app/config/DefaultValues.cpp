/*
 * Holds the number and text defaults for one platform and install version. The constructor takes
 * the platform's column from a static table, then lets the overrides for later iOS installs
 * replace single values. Lookups report an unknown key and give 0 or an empty text.
 */
#include "app/config/DefaultValues.h"

#include "app/common/EDebugUtils.h"

namespace vellicor::app {

namespace {

using Value = std::variant<int, std::string>;

struct Row {
    ConfigValue Key;
    Value Android, Ios;
};

const std::vector<Row>& Rows() {
    using enum ConfigValue;
    // Android comes before iOS in each row: place_on_release is 0 on Android and 1 on iOS.
    static const std::vector<Row> rows = {
        {core_widget_autoscroll, 0, 0},
        {noadsbreak_without_ads, 0, 0},
        {transparency_lines, 0, 0},
        {finish_fx, 0, 0},
        {deck_params, 0, 0},
        {magnet_force_segment_enabled, 0, 0},
        {magnet_force_balance, "", ""},
        {daily_streak, 0, 0},
        {affirmation_mode, 0, 0},
        {gs_timer_pause_enabled, 0, 0},
        {gamescreen_exit_placement_enabled, 0, 0},
        {tournaments_enabled, 1, 1},
        {lo_segmentation, 1, 1},
        {bonus_levels_available_before_days, 14, 14},
        {magnet_force, 20, 40},
        {place_on_release, 0, 1},
        {orientation_lock, 0, 0},
        {ipad_gs, 0, 0},
        {p_gs_first_time, 0, 0},
        {offer_type, 0, 0},
        {storytelling, 0, 0},
        {banners_press_animation, 0, 0},
    };
    return rows;
}

// For players who came with a version or a later one.
struct Override {
    const char* Since;
    ConfigValue Key;
    Value Ios;
};
// Has an iOS value only, since the constructor returns before this list on Android.
const Override Overrides[] = {{"4.2.0", ConfigValue::deck_params, 1}};

}  // namespace

DefaultValues::DefaultValues(ConfigPlatform platform, const VersionNumber& installVersion)
    : _platform(platform), _installVersion(installVersion) {
    bool isAndroid = platform == ConfigPlatform::Android;
    for (const Row& row : Rows()) _values[row.Key] = isAndroid ? row.Android : row.Ios;
    if (isAndroid) return;
    for (const Override& override : Overrides) {
        // Overrides are applied in list order on top of the table, so a later one for the same key
        // would win. Installing 4.2.0 itself already counts.
        if (installVersion >= *VersionNumber::Parse(override.Since)) _values[override.Key] = override.Ios;
    }
}

// The pointer leads into this object's map and is valid only as long as the object is.
const DefaultValues::Value* DefaultValues::Find(ConfigValue key) const {
    auto found = _values.find(key);
    if (found != _values.end()) return &found->second;
    EDebugUtils::LogToLocalAndAnalytics("config", EnumName(key), "No default value found. Return 0",
                                        GameHandledReason::invalid_value);
    return nullptr;
}

int DefaultValues::Number(ConfigValue key) const {
    const Value* value = Find(key);
    // A key that holds a text makes std::get throw std::bad_variant_access; 0 is only for a key
    // without a default.
    return value ? std::get<int>(*value) : 0;
}

std::string DefaultValues::Text(ConfigValue key) const {
    const Value* value = Find(key);
    return value ? std::get<std::string>(*value) : std::string();
}

}  // namespace vellicor::app
