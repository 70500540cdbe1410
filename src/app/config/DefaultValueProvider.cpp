/*
 * Builds the defaults for one platform and install version, and looks them up with a type check. A
 * static table has an Android and an iOS value for each key; the constructor copies one column
 * into its own map and then applies the exceptions for newer iOS installs. Objects are stored
 * without their static type, beside a descriptor that Find compares before it hands out a pointer.
 */
#include "app/config/DefaultValueProvider.h"

#include <stdexcept>

#include "app/common/EDebugUtils.h"
#include "app/config/params/AnalyticsFlagsParams.h"
#include "app/config/params/BestMoveParams.h"
#include "app/config/params/DeckParamsValues.h"
#include "app/config/params/ExtraPieceConfigParams.h"
#include "app/config/params/GsAnimationsParams.h"
#include "app/config/params/IapEconomyParams.h"
#include "app/config/params/LevelsVisibilityParams.h"
#include "app/config/params/SoftHintConfigParams.h"
#include "app/config/params/SoftPiecesParams.h"
#include "app/config/params/StageCelebrationParams.h"

namespace vellicor::app {

namespace {

using DefaultValue = DefaultValueProvider::Value;

struct DefaultsRow {
    ConfigValue Key;
    DefaultValue Android, Ios;
};

// Wraps the parameters together with their type's descriptor, the only record of the class once
// the pointer is one to const void. The shared pointer still destroys them as Params.
template <class Params>
DefaultValue AsDefault(Params params) {
    return DefaultValueProvider::ObjectValue{&TypeOf<Params>(), std::make_shared<Params>(std::move(params))};
}

template <class Params>
DefaultsRow ObjectRow(ConfigValue key) {
    return {key, AsDefault(Params::Android()), AsDefault(Params::Ios())};
}

const std::vector<DefaultsRow>& Defaults() {
    using enum ConfigValue;
    // Built at the first call and then shared by all providers and by ObjectTypeOf. The second
    // column is Android and the third iOS: magnet_force is 20 on the one and 40 on the other.
    static const std::vector<DefaultsRow> rows = {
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
        ObjectRow<ExtraPieceConfigParams>(special_levels),
        ObjectRow<DeckParamsValues>(deck),
        ObjectRow<BestMoveParams>(best_move_animation),
        ObjectRow<IapEconomyParams>(iap_economy),
        ObjectRow<LevelsVisibilityParams>(levels_visibility),
        ObjectRow<SoftHintConfigParams>(soft_hint),
        ObjectRow<GsAnimationsParams>(gs_animations),
        ObjectRow<AnalyticsFlagsParams>(analytics_flags),
        ObjectRow<StageCelebrationParams>(stage_celebration),
        ObjectRow<SoftPiecesParams>(soft_pieces),
    };
    return rows;
}

}  // namespace

DefaultValueProvider::DefaultValueProvider(ConfigPlatform platform, const VersionNumber& installVersion) {
    const bool isAndroid = platform == ConfigPlatform::Android;
    // Copying an object's row copies only the shared pointer, so providers share the instance.
    for (const DefaultsRow& row : Defaults()) _values[row.Key] = isAndroid ? row.Android : row.Ios;
    // This must follow the loop, which would overwrite it. An iOS player who first installed 4.2.0
    // gets deck_params 1 and the dual deck; one who came with 4.1.0 keeps the table's values.
    if (!isAndroid && installVersion >= *VersionNumber::Parse("4.2.0")) {
        _values[ConfigValue::deck_params] = 1;
        _values[ConfigValue::deck] = AsDefault(DeckParamsValues::IosDefaultDualDeck());
    }
}

const ValueType* DefaultValueProvider::ObjectTypeOf(ConfigValue key) {
    auto row = std::ranges::find(Defaults(), key, &DefaultsRow::Key);
    // The Android column can answer for both platforms, because ObjectRow makes both values from
    // the same class.
    const auto* object = row == Defaults().end() ? nullptr : std::get_if<ObjectValue>(&row->Android);
    return object ? object->Type : nullptr;
}

// The result points into this provider's data, so it must not be used after the provider is gone.
const void* DefaultValueProvider::Find(ConfigValue key, const ValueType& type) const {
    auto found = _values.find(key);
    if (found == _values.end()) {
        EDebugUtils::LogToLocalAndAnalytics("config", EnumName(key), "No default value found. Return 0",
                                            GameHandledReason::invalid_value);
        // GetDefaultValue turns null into an empty T, such as 0 or an empty text.
        return nullptr;
    }
    const Value& value = found->second;
    // Numbers are held as int alone, so a caller that wants a bool or a float has to ask for int
    // and convert, as GetDefaultValue does.
    if (auto* number = std::get_if<int>(&value); number && &type == &TypeOf<int>()) return number;
    if (auto* text = std::get_if<std::string>(&value); text && &type == &TypeOf<std::string>()) return text;
    if (auto* object = std::get_if<ObjectValue>(&value); object && &type == object->Type) return object->Instance.get();
    // A key that exists but holds another type is an error in the calling code, so it throws
    // instead of returning null.
    throw std::logic_error("the tunable value " + EnumName(key) + " is read as another type than it has");
}

}  // namespace vellicor::app
