#pragma once

#include "engagement/rate_us/NativeRateUsProvider.h"
#include "engagement/rate_us/RateUsAnalytics.h"
#include "engagement/rate_us/RateUsConfig.h"
#include "engagement/rate_us/RateUsData.h"

namespace vellicor::platform {
class IConfigController;
}  // namespace vellicor::platform

namespace vellicor::engagement::rate_us {

enum class RateEventType {
    Success = 0,
    Failure = 1,
    ShowingRateUs = 2,               // the module reports this itself
    ShowingRateUsWithoutModule = 3,  // the host has shown a prompt of its own
    InterShown = 4,
};

struct RateUsResponse {
    std::shared_ptr<RateUsConfig> Config;  // that the decision was made with
    bool Result = false;                   // a prompt is due
};

// Counts the player's wins and failures, and decides when a prompt is due.
class RateUsLogicController {
public:
    using FailedReasons = std::vector<RateUsAnalytics::RateFailedReason>;

    RateUsLogicController(std::shared_ptr<RateUsConfig> defaultConfig, std::shared_ptr<RateUsDataWrapper> record,
                          core::IDataProvider& preferences, Ref<platform::IConfigController> remoteConfig,
                          std::shared_ptr<INativeRateUsProvider> provider);

    // A negative answer holds until the cache is cleared, whatever happens meanwhile.
    RateUsResponse NeedShowRateUs();
    void ClearCachedResponse() { _cachedResponse.reset(); }
    void RegisterEvent(RateEventType eventType);  // throws std::out_of_range for an unknown type

    // Returns the defaults with the remote configuration's changes, and fits the history of failures to them.
    std::shared_ptr<RateUsConfig> GetConfigFromNative(const RateUsConfig& defaultConfig);
    bool CanShowRateUs(const RateUsConfig& config) const;
    // Skips the first planned prompt if an interstitial came before it and another prompt will follow.
    bool TryDeferForInterstitial(const RateUsConfig& config);
    void ResetInterShownFlag();
    void SetAsRated();
    void MigrateFromCustomRate(const RateUsMigrationData& old);

    int SuccessCounter() const { return Data().SuccessCounter; }
    bool AlreadyRated() const { return Data().IsAlreadyRated; }
    int ActualImpressionIndex() const { return Data().ActualImpressionIndex; }
    int LastShowSuccess() const { return Data().LastShowSuccess; }
    bool InterShownBeforeCheck() const { return Data().InterShownBeforeCheck; }
    const FailedReasons& LastFailedReasons() const { return _lastFailedReasons; }

private:
    RateUsData& Data() const { return *_record->Data(); }
    bool ConditionsCheck(const RateUsConfig& config);
    bool ImpressionsCheck(const RateUsConfig& config) const;
    void RegisterShowing(const RateUsConfig& config);
    void SaveLastRateShowingTime();
    TimeSpan TimeSinceLastPrompt() const;

    std::shared_ptr<RateUsConfig> _defaultConfig;
    std::shared_ptr<RateUsDataWrapper> _record;
    Ref<platform::IConfigController> _remoteConfig;
    std::shared_ptr<INativeRateUsProvider> _provider;
    std::optional<RateUsResponse> _cachedResponse;
    FailedReasons _lastFailedReasons;
};

}  // namespace vellicor::engagement::rate_us
