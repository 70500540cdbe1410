/*
 * Answers whether a feature is on from two tables. The build's configuration gives its state,
 * where a missing entry means AlwaysDisabled; the rules below give the condition that a
 * configurable feature must meet. Answers aren't kept, so each question reads the tunable values
 * again. The same rules also list the keys that the build's features use.
 */
#include "app/features/FeatureExtensions.h"

#include <algorithm>
#include <climits>

#include "app/common/OptionalService.h"
#include "app/config/params/ExtraPieceConfigParams.h"
#include "app/config/params/GsAnimationsParams.h"
#include "app/config/params/IapEconomyParams.h"
#include "app/config/params/LevelsVisibilityParams.h"
#include "app/config/params/SoftHintConfigParams.h"
#include "app/config/params/SoftPiecesParams.h"
#include "app/config/params/StageCelebrationParams.h"
#include "core/screen/ScreenUtils.h"

namespace vellicor::app {

namespace {

// A feature with the values that it looks at, and the answer that they give.
struct Rule {
    Feature Of;
    // This list serves GetUsedConfigValues and isn't derived from IsOn, so both must be changed
    // together. It may name more than the condition reads: DeckParams lists deck, but tests only
    // deck_params.
    std::vector<ConfigValue> Uses;
    std::function<bool()> IsOn;
};

// Both bounds belong to the range. The value is read when the returned function runs, not when it
// is made, and the arguments are captured by copy because the function outlives this call.
std::function<bool()> Between(ConfigValue key, int lowest, int highest) {
    return [=] {
        return FeatureExtensions::MatchesConfigValue<int>(
            key, [=](int value) { return value >= lowest && value <= highest; });
    };
}

// Zero is off, and so is anything above the highest: DailyStreak, with 2, is on for 1 and 2 but
// off for 3.
Rule Simple(Feature feature, ConfigValue key, int highest = 1) {
    return {feature, {key}, Between(key, 1, highest)};
}

// The condition is a plain function pointer, so the lambdas passed here can't capture anything.
// Params must be written out by the caller, since it can't be deduced from a lambda.
template <class Params>
Rule OfParams(Feature feature, ConfigValue key, bool (*isOn)(const Params&)) {
    return {feature, {key}, [=] { return FeatureExtensions::MatchesValidatedConfigValue<Params>(key, isOn); }};
}

const std::vector<Rule>& Rules() {
    using enum ConfigValue;
    // Built once, at the first question. It holds conditions rather than results, so changed
    // values still take effect.
    static const std::vector<Rule> rules = {
        {Feature::None, {}, [] { return false; }},
        {Feature::Error, {}, [] { return false; }},
        {Feature::App, {core_widget_autoscroll, noadsbreak_without_ads, magnet_force}, [] { return true; }},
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
         [] {
             // Reads the value through GetConfigValue, while the rules from OfParams take the
             // validated one.
             return FeatureExtensions::MatchesConfigValue<IapEconomyParams>(
                 iap_economy, [](const auto& params) { return params.IsFeatureEconomyType(); });
         }},
        OfParams<LevelsVisibilityParams>(Feature::LevelsVisibility, levels_visibility,
                                         [](auto& params) { return params.LevelsVisibility == 1; }),
        OfParams<LevelsVisibilityParams>(Feature::LevelsSegmentation, levels_visibility,
                                         [](auto& params) { return params.LevelsSegmentation == 1; }),
        OfParams<SoftHintConfigParams>(Feature::SoftHint, soft_hint,
                                       [](auto& params) { return !ScreenUtils::IsTablet() && params.Enabled == 1; }),
        {Feature::GsAnimations,
         {gs_animations, analytics_flags},
         [] {
             // Written out because OfParams lists a single key, and this feature names
             // analytics_flags as well.
             return FeatureExtensions::MatchesValidatedConfigValue<GsAnimationsParams>(
                 gs_animations, [](const auto& params) { return params.IsAnyOn(); });
         }},
        OfParams<StageCelebrationParams>(Feature::StageCelebration, stage_celebration,
                                         [](auto& params) { return params.Enabled == 1; }),
        OfParams<SoftPiecesParams>(Feature::SoftPieces, soft_pieces,
                                   [](auto& params) { return params.Contourless == 1 || params.Freeplace == 1; }),
    };
    return rules;
}

const Rule* RuleOf(Feature feature) {
    // The table is static and never changes after it is built, so the returned pointer stays
    // valid.
    auto rule = std::ranges::find(Rules(), feature, &Rule::Of);
    return rule == Rules().end() ? nullptr : &*rule;
}

}  // namespace

const FeatureWrapper& FeatureExtensions::Table() {
    return OptionalService<FeatureWrapper>();
}

// Null means either that there is no configuration or that it has no entry for the feature.
// Otherwise the result points into the configuration and lives no longer than its entry.
const FeatureInfo* FeatureExtensions::Find(Feature feature) {
    const FeatureConfig* config = Table().Config();
    return config ? config->Find(feature) : nullptr;
}

FeatureState FeatureExtensions::State(Feature feature) {
    const FeatureInfo* info = Find(feature);
    return info ? info->State : FeatureState::AlwaysDisabled;
}

bool FeatureExtensions::Enabled(Feature feature) {
    return Enabled(feature, [feature] {
        const Rule* rule = RuleOf(feature);
        // A configurable feature without a rule counts as on, so a new one needs a rule above if
        // values are to switch it.
        return !rule || rule->IsOn();
    });
}

bool FeatureExtensions::Enabled(Feature feature, const std::function<bool()>& condition) {
    const FeatureState state = State(feature);
    // The condition is called for configurable features only.
    return state == FeatureState::Configurable ? condition() : state == FeatureState::AlwaysEnabled;
}

bool FeatureExtensions::UsesRewardedWithNoAds() {
    const FeatureConfig* config = Table().Config();
    return config && std::ranges::any_of(config->Features(), [&](const FeatureInfo& info) {
               // Comparing addresses skips repeated entries: Find returns the first for a feature,
               // so the flag of a later one has no effect.
               return info.UsesRewardedWithNoAds && Find(info.Feature) == &info && Enabled(info.Feature);
           });
}

std::string FeatureExtensions::BroltResourceId(Feature feature) {
    const FeatureInfo* info = Find(feature);
    return info ? info->BroltResourceId : std::string();
}

std::string FeatureExtensions::BundleDataAsset(Feature feature) {
    const FeatureInfo* info = Find(feature);
    return info ? info->BundleDataAsset : std::string();
}

std::vector<ConfigValue> FeatureExtensions::GetUsedConfigValues() {
    std::vector<ConfigValue> used;
    const FeatureConfig* config = Table().Config();
    if (!config) return used;
    for (const FeatureInfo& info : config->Features()) {
        // Features that are always enabled are included too, although Enabled never asks their
        // rule.
        const Rule* rule = EnabledOrConfigurable(info.Feature) ? RuleOf(info.Feature) : nullptr;
        if (!rule) continue;
        for (ConfigValue key : rule->Uses) {
            // Features can share a key: LevelsVisibility and LevelsSegmentation both use
            // levels_visibility, which is listed once, where it is first met.
            if (std::ranges::count(used, key) == 0) used.push_back(key);
        }
    }
    return used;
}

}  // namespace vellicor::app
