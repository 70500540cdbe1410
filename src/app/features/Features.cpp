/*
 * Decides whether a feature is on. State() takes the build's answer from the feature table, and
 * only where that is Configurable does IsEnabled() look for a Rule and run it on the current
 * values. The same rules tell GetUsedConfigValues() which values matter to this build. The rules
 * are built once, but no answer is stored, so a changed value shows in the next call.
 */
#include "app/features/Features.h"

#include <algorithm>
#include <climits>

#include "app/common/OptionalService.h"
#include "core/screen/ScreenUtils.h"
#include "economy/IapEconomyParams.h"
#include "retention/ExtraPieceConfigParams.h"
#include "screens/main/LevelsVisibilityParams.h"
#include "variants/animations/GsAnimationsParams.h"
#include "variants/animations/StageCelebrationParams.h"
#include "variants/deck/SoftPiecesParams.h"
#include "variants/hints/SoftHintConfigParams.h"

namespace vellicor::app {

using namespace variants;
using economy::IapEconomyParams;
using retention::ExtraPieceConfigParams;
using screens::LevelsVisibilityParams;

namespace {

// A feature with the values that it looks at, and the answer that they give.
struct Rule {
    Feature Of;
    // Listed by hand and reported by GetUsedConfigValues(). It may hold more than IsOn reads: the
    // rule of DeckParams lists deck too, but tests only deck_params. A key that a new IsOn reads
    // must be added here as well.
    std::vector<ConfigValue> Uses;
    std::function<bool(IConfigValues&)> IsOn;
};

// Both bounds are inclusive. The key and bounds are captured by copy, because the function
// outlives this call.
std::function<bool(IConfigValues&)> Between(ConfigValue key, int lowest, int highest) {
    return [=](IConfigValues& values) {
        int value = values.Get<int>(key);
        return value >= lowest && value <= highest;
    };
}

// For a switch where 0 means off and each number from 1 to highest is a variant that counts as on.
// DailyStreak has highest 2, so 1 and 2 turn it on while 0 and 3 don't. With INT_MAX every
// positive number does.
Rule Simple(Feature feature, ConfigValue key, int highest = 1) {
    return {feature, {key}, Between(key, 1, highest)};
}

// Params must be named at the call, since it can't be deduced from a lambda. isOn is a plain
// function pointer, so the lambdas passed here can't capture anything.
template <class Params>
Rule OfParams(Feature feature, ConfigValue key, bool (*isOn)(const Params&)) {
    return {feature, {key}, [=](IConfigValues& values) { return isOn(values.GetValidated<Params>(key)); }};
}

// Built on the first call and kept until the program ends, so that RuleOf() can hand out pointers
// into it. Several features may share a key, as LevelsVisibility and LevelsSegmentation do, but
// for each feature only the first rule is found.
const std::vector<Rule>& Rules() {
    using enum ConfigValue;
    static const std::vector<Rule> rules = {
        {Feature::None, {}, [](IConfigValues&) { return false; }},
        {Feature::Error, {}, [](IConfigValues&) { return false; }},
        {Feature::App,
         {core_widget_autoscroll, noadsbreak_without_ads, magnet_force},
         [](IConfigValues&) { return true; }},
        Simple(Feature::TransparencyLines, transparency_lines),
        Simple(Feature::FinishFx, finish_fx),
        {Feature::DeckParams, {deck_params, deck}, Between(deck_params, 1, 1)},
        Simple(Feature::DailyStreak, daily_streak, 2),
        Simple(Feature::Affirmations, affirmation_mode, 3),
        Simple(Feature::GsPauseTimer, gs_timer_pause_enabled),
        Simple(Feature::LevelsStorytelling, storytelling, 3),
        Simple(Feature::BannerAnimation, banners_press_animation),
        Simple(Feature::PlaceOnRelease, place_on_release),
        Simple(Feature::OrientationLock, orientation_lock),
        Simple(Feature::IpadGameScreens, ipad_gs),
        Simple(Feature::FirstTimeInter, p_gs_first_time, INT_MAX),
        Simple(Feature::HintOffer, offer_type, 2),
        {Feature::MagnetGrid,
         {magnet_force_segment_enabled, magnet_force_balance},
         Between(magnet_force_segment_enabled, 1, 1)},
        OfParams<ExtraPieceConfigParams>(Feature::ExtraPieces, special_levels,
                                         [](auto& params) { return params.LevelsAvailability > 0; }),
        {Feature::IapEconomy,
         {iap_economy},
         [](IConfigValues& values) { return values.Get<IapEconomyParams>(iap_economy).IsFeatureEconomyType(); }},
        OfParams<LevelsVisibilityParams>(Feature::LevelsVisibility, levels_visibility,
                                         [](auto& params) { return params.LevelsVisibility == 1; }),
        OfParams<LevelsVisibilityParams>(Feature::LevelsSegmentation, levels_visibility,
                                         [](auto& params) { return params.LevelsSegmentation == 1; }),
        OfParams<SoftHintConfigParams>(Feature::SoftHint, soft_hint,
                                       [](auto& params) { return !ScreenUtils::IsTablet() && params.Enabled == 1; }),
        {Feature::GsAnimations,
         {gs_animations, analytics_flags},
         [](IConfigValues& values) { return values.GetValidated<GsAnimationsParams>(gs_animations).IsAnyOn(); }},
        OfParams<StageCelebrationParams>(Feature::StageCelebration, stage_celebration,
                                         [](auto& params) { return params.Enabled == 1; }),
        OfParams<SoftPiecesParams>(Feature::SoftPieces, soft_pieces,
                                   [](auto& params) { return params.Contourless == 1 || params.Freeplace == 1; }),
    };
    return rules;
}

const Rule* RuleOf(Feature feature) {
    auto rule = std::ranges::find(Rules(), feature, &Rule::Of);
    return rule == Rules().end() ? nullptr : &*rule;
}

}  // namespace

// A feature that the table doesn't list counts as AlwaysDisabled, and so does every feature when
// there is no table.
FeatureState Features::State(Feature feature) const {
    const FeatureInfo* info = Find(feature);
    return info ? info->State : FeatureState::AlwaysDisabled;
}

bool Features::IsEnabled(Feature feature) const {
    FeatureState state = State(feature);
    // The build's fixed answers end here without touching _values, which may be null until a
    // Configurable feature with a rule is asked about.
    if (state != FeatureState::Configurable) return state == FeatureState::AlwaysEnabled;
    const Rule* rule = RuleOf(feature);
    // A Configurable feature without a rule is off.
    return rule && rule->IsOn(*_values);
}

bool Features::UsesRewardedWithNoAds() const {
    // Comparing addresses counts only the entry that Find() picks. If the table lists a feature
    // twice, the flag of the other entry has no effect.
    return _config && std::ranges::any_of(_config->Features(), [&](const FeatureInfo& info) {
               return info.UsesRewardedWithNoAds && Find(info.Feature) == &info && IsEnabled(info.Feature);
           });
}

std::string Features::BroltResourceId(Feature feature) const {
    const FeatureInfo* info = Find(feature);
    return info ? info->BroltResourceId : std::string();
}

std::string Features::BundleDataAsset(Feature feature) const {
    const FeatureInfo* info = Find(feature);
    return info ? info->BundleDataAsset : std::string();
}

std::vector<ConfigValue> Features::GetUsedConfigValues() const {
    std::vector<ConfigValue> used;
    if (!_config) return used;
    for (const FeatureInfo& info : _config->Features()) {
        // Features that are AlwaysEnabled count too, since their values still matter although they
        // don't decide the answer: App is on whatever its three values say.
        const Rule* rule = IsEnabledOrConfigurable(info.Feature) ? RuleOf(info.Feature) : nullptr;
        if (!rule) continue;
        for (ConfigValue key : rule->Uses) {
            // Keeps the order in which keys are first met. With both LevelsVisibility and
            // LevelsSegmentation in the build, levels_visibility is added once.
            if (std::ranges::count(used, key) == 0) used.push_back(key);
        }
    }
    return used;
}

bool IsEnabled(Feature feature) {
    return OptionalService<Features>().IsEnabled(feature);
}

}  // namespace vellicor::app
