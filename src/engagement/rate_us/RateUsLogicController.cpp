/*
 * Decides when a rating prompt is due, from stored counters, the remote configuration laid over
 * the defaults, and the times of the last crash and ANR. RegisterEvent changes the counters, and
 * NeedShowRateUs runs the checks on them and caches the answer. Both first call
 * GetConfigFromNative, which also fits the failure history to the configured length; the checks
 * index that history without testing its size. In it, entry 0 is the level being played, entry 1
 * the last one won, and the rest are older.
 */
#include "engagement/rate_us/RateUsLogicController.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <numeric>

#include "core/extensions/ParseWhole.h"
#include "core/extensions/SplitText.h"
#include "core/extensions/TextExtensions.h"
#include "core/time/ETime.h"
#include "core/time/WrongClock.h"
#include "core/utils/ApplicationUtils.h"
#include "platform/config/IConfigController.h"

namespace vellicor::engagement::rate_us {

namespace {

constexpr int MostOlderLevels = 65'533;  // the record counts the entries of the history in 16 bits
// The mark is the top bit alone and the mask keeps the low 62 bits, so masking a marked time gives
// back its ticks.
constexpr int64_t LocalTimeMark = INT64_MIN, TicksOfStoredTime = (int64_t{1} << 62) - 1;

// Returns nothing if any piece of "3, 10" is no number.
std::optional<std::vector<int>> GetArrayFromString(const std::string& text) {
    std::vector<int> numbers;
    for (const std::string& piece : SplitText(text, ",")) {
        std::string_view digits = Trim(piece);
        // One leading plus is dropped, so "+5" reads as 5. In "+-5" it stays, since dropping it
        // would leave the valid number "-5".
        if (digits.starts_with('+') && !digits.starts_with("+-")) digits.remove_prefix(1);
        if (!ParseWhole(digits, numbers.emplace_back())) return std::nullopt;
    }
    return numbers;
}

bool ReadSwitch(platform::IConfigController& remote, const char* key, bool otherwise) {
    // INT_MIN serves as "not configured". Zero and other negative values are real answers and
    // switch the feature off.
    const int value = remote.GetConfigValue(key, INT_MIN);
    return value == INT_MIN ? otherwise : value > 0;
}

template <class Enum>
Enum ReadChoice(platform::IConfigController& remote, const char* key, Enum otherwise) {
    return static_cast<Enum>(remote.GetConfigValue(key, static_cast<int>(otherwise)));
}

// A zero span means that it has never happened.
bool IsWithinDays(TimeSpan since, int days) {
    // With 3 days, a span of 2.5 days is within and one of exactly 3 is not. Zero or negative days
    // turn the condition off. A negative span, as after the clock is set back, counts as within.
    return days > 0 && std::abs(since.TotalSeconds()) >= 0.1 && since.TotalDays() < days;
}

}  // namespace

RateUsLogicController::RateUsLogicController(std::shared_ptr<RateUsConfig> defaultConfig,
                                             std::shared_ptr<RateUsDataWrapper> record, IDataProvider& preferences,
                                             Ref<platform::IConfigController> remoteConfig,
                                             std::shared_ptr<INativeRateUsProvider> provider)
    : _defaultConfig(std::move(defaultConfig)),
      _record(std::move(record)),
      _remoteConfig(remoteConfig),
      _provider(std::move(provider)) {
    // The migration comes first, because the lines below already read the record.
    _record->MigrateToLocalStorage(preferences);
    const int64_t secondsSincePrompt = TimeSinceLastPrompt().Ticks / TimeSpan::TicksPerSecond;
    const int64_t now = ETime::UtcNow().UnixSeconds();
    // Now minus the elapsed seconds is the moment of the last prompt in Unix time. If the clock
    // makes that moment implausible, the present replaces it, and the wait after a prompt starts
    // over.
    if (IsBelievable(now - secondsSincePrompt, now)) return;
    SaveLastRateShowingTime();
    _record->Write();
}

std::shared_ptr<RateUsConfig> RateUsLogicController::GetConfigFromNative(const RateUsConfig& defaultConfig) {
    static constexpr std::pair<const char*, int RateUsConfig::*> Numbers[] = {
        {"rate_us_interval", &RateUsConfig::Interval},
        {"rate_us_prev_level_counted", &RateUsConfig::PrevLevelCounted},
        {"rate_us_actual_level_error", &RateUsConfig::ActualLevelError},
        {"rate_us_prev_level_error", &RateUsConfig::PrevLevelError},
        {"rate_us_days_after_rate", &RateUsConfig::DaysAfterRate},
        {"rate_us_days_after_crash", &RateUsConfig::DaysAfterCrash},
        {"rate_us_days_after_anr", &RateUsConfig::DaysAfterAnr},
    };
    platform::IConfigController& remote = *_remoteConfig;
    auto config = std::make_shared<RateUsConfig>();
    config->IsEnabled = ReadSwitch(remote, "rate_us_enabled", defaultConfig.IsEnabled);
    config->InterSync = ReadSwitch(remote, "rate_us_inter_sync", defaultConfig.InterSync);
    // One bad piece rejects the whole remote list, and the default list is used instead.
    config->Impressions =
        GetArrayFromString(remote.GetConfigValue("rate_us_impression", "")).value_or(defaultConfig.Impressions);
    // ImpressionsCheck walks the list by index as rising win counts, so it must be in ascending
    // order.
    std::ranges::sort(config->Impressions);
    for (auto [key, number] : Numbers) *config.*number = remote.GetConfigValue(key, defaultConfig.*number);
    // The lower bound keeps at least two entries in the history below, and the upper one keeps its
    // length within 65,535.
    config->PrevLevelCounted = std::clamp(config->PrevLevelCounted, 0, MostOlderLevels);
    config->Mode = ReadChoice(remote, "rate_us_custom_ui", defaultConfig.Mode);
    config->NoButtonMode = ReadChoice(remote, "rate_us_no_button_mode", defaultConfig.NoButtonMode);

    // The two extra entries are the current level and the last one won. With PrevLevelCounted 3
    // the history has 5 entries, of which 2 to 4 are the older levels. Resizing cuts the oldest or
    // appends zeros.
    if (const auto entries = static_cast<size_t>(config->PrevLevelCounted) + 2;
        Data().RateLevelFail.size() != entries) {
        Data().RateLevelFail.resize(entries);
        _record->Write();
    }
    return config;
}

// ---- The decision ----

RateUsResponse RateUsLogicController::NeedShowRateUs() {
    std::shared_ptr<RateUsConfig> config = GetConfigFromNative(*_defaultConfig);
    // A cached yes is tested again, since the connection, the switch or the rated flag may have
    // changed since. A cached no is returned as it is.
    if (!_cachedResponse || (_cachedResponse->Result && !CanShowRateUs(*config))) {
        _cachedResponse = {config, CanShowRateUs(*config) && ConditionsCheck(*config) && ImpressionsCheck(*config)};
    }
    return *_cachedResponse;
}

bool RateUsLogicController::CanShowRateUs(const RateUsConfig& config) const {
    return ApplicationUtils::IsInternetConnection() && !AlreadyRated() && config.IsEnabled;
}

bool RateUsLogicController::ConditionsCheck(const RateUsConfig& config) {
    using enum RateUsAnalytics::RateFailedReason;
    const std::vector<int32_t>& failures = Data().RateLevelFail;
    // Summed in 64 bits, as many 32-bit counts could overflow an int.
    const int64_t olderFailures = std::accumulate(failures.begin() + 2, failures.end(), int64_t{0});
    const std::pair<RateUsAnalytics::RateFailedReason, bool> obstacles[] = {
        {anr, IsWithinDays(_provider->GetLastAnrDateTime(), config.DaysAfterAnr)},
        {crash, IsWithinDays(_provider->GetLastCrashDateTime(), config.DaysAfterCrash)},
        {days_after_rate, IsWithinDays(TimeSinceLastPrompt(), config.DaysAfterRate)},
        {level_failed, config.ActualLevelError >= 0 && failures[1] > config.ActualLevelError},
        {previous_level_failed, config.PrevLevelError >= 0 && olderFailures > config.PrevLevelError},
    };
    _lastFailedReasons.clear();
    // All obstacles are collected, not just the first, so LastFailedReasons can name several at
    // once.
    for (auto [reason, applies] : obstacles) {
        if (applies) _lastFailedReasons.push_back(reason);
    }
    return _lastFailedReasons.empty();
}

// With Impressions 3, 10 and Interval 5, prompts fall due at 3 wins, at 10, and then 5 wins after
// the last showing, so at 15 if that was at 10. Once the list is used up, an Interval of zero or
// less means no more prompts.
bool RateUsLogicController::ImpressionsCheck(const RateUsConfig& config) const {
    const int index = std::max(ActualImpressionIndex(), 0);
    if (index < std::ssize(config.Impressions)) return SuccessCounter() >= config.Impressions[index];
    return config.Interval > 0 && SuccessCounter() - LastShowSuccess() >= config.Interval;
}

bool RateUsLogicController::TryDeferForInterstitial(const RateUsConfig& config) {
    // Without a second planned count or an interval, skipping the first prompt would mean that
    // none ever comes.
    const bool hasLaterPrompt = config.Impressions.size() > 1 || config.Interval > 0;
    if (!config.InterSync || ActualImpressionIndex() != 0 || !InterShownBeforeCheck() || !hasLaterPrompt) return false;
    // The plan advances as if the prompt had been shown, but the time of the last prompt stays, so
    // DaysAfterRate isn't triggered. With Impressions 3 and Interval 5, a prompt skipped at 3 wins
    // is next due at 8.
    Data().ActualImpressionIndex = 1;
    Data().LastShowSuccess = SuccessCounter();
    _record->Write();
    _lastFailedReasons.push_back(RateUsAnalytics::RateFailedReason::inter_shown);
    return true;
}

TimeSpan RateUsLogicController::TimeSinceLastPrompt() const {
    const int64_t stored = Data().TimeAfterShowingRate;
    // A stored zero means no prompt so far and gives a zero span, which IsWithinDays takes as
    // never.
    return TimeSpan(stored == 0 ? 0 : ETime::UtcNow().Ticks() - (stored & TicksOfStoredTime));
}

// ---- What happens ----

void RateUsLogicController::RegisterEvent(RateEventType eventType) {
    // This event needs neither the configuration nor the history, so it is handled apart. It also
    // drops the cached answer, which the other events leave in place.
    if (eventType == RateEventType::InterShown) {
        Data().InterShownBeforeCheck = true;
        _record->Write();
        return ClearCachedResponse();
    }
    // Needed for every event below, not just for its result: it gives the history the entries that
    // pop_back and failures[0] rely on.
    const std::shared_ptr<RateUsConfig> config = GetConfigFromNative(*_defaultConfig);
    std::vector<int32_t>& failures = Data().RateLevelFail;
    switch (eventType) {
        case RateEventType::Success:
            ++Data().SuccessCounter;
            // Shifts the history by one level at constant length: 2, 1, 0 becomes 0, 2, 1.
            failures.pop_back();
            failures.insert(failures.begin(), 0);
            break;
        case RateEventType::Failure:
            ++failures[0];
            break;
        case RateEventType::ShowingRateUs:
            RegisterShowing(*config);
            break;
        case RateEventType::ShowingRateUsWithoutModule:
            // The host's own prompt starts the waiting days but uses up none of the planned ones.
            SaveLastRateShowingTime();
            break;
        default:
            throw std::out_of_range("eventType");
    }
    _record->Write();
}

void RateUsLogicController::RegisterShowing(const RateUsConfig& config) {
    // A showing that the win counts didn't call for leaves the plan and the waiting time alone.
    // The test must precede the update of LastShowSuccess, which it reads.
    if (!ImpressionsCheck(config)) return;
    Data().LastShowSuccess = SuccessCounter();
    SaveLastRateShowingTime();
    // The index stops at the length of the list, where the Interval rule takes over.
    if (ActualImpressionIndex() < std::ssize(config.Impressions)) ++Data().ActualImpressionIndex;
}

void RateUsLogicController::SaveLastRateShowingTime() {
    Data().TimeAfterShowingRate = LocalTimeMark | ETime::UtcNow().Ticks();
}

void RateUsLogicController::ResetInterShownFlag() {
    if (std::exchange(Data().InterShownBeforeCheck, false)) _record->Write();
}

void RateUsLogicController::SetAsRated() {
    // CanShowRateUs refuses from now on, which also overrides a cached yes at the next
    // NeedShowRateUs.
    Data().IsAlreadyRated = true;
    _record->Write();
}

void RateUsLogicController::MigrateFromCustomRate(const RateUsMigrationData& old) {
    RateUsData& data = Data();
    data.SuccessCounter = old.SuccessCounter;
    data.ActualImpressionIndex = old.ActualImpressionIndex;
    data.LastShowSuccess = old.LastShowSuccess;
    data.IsAlreadyRated = old.AlreadyRated;
    data.TimeAfterShowingRate = old.TimeAfterShowingRate;
    // The old history may have another length; GetConfigFromNative fits it before it is next used.
    data.RateLevelFail = old.Failures.value_or(FailedCounter()).Array;
    _record->Write();
}

}  // namespace vellicor::engagement::rate_us
