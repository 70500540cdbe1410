#pragma once

#include <set>
#include <vector>

#include "app/analytics/IGameEventsSender.h"
#include "app/time/PauseConditionedTimer.h"
#include "platform/ads/IAdsManager.h"
#include "platform/metrics/JexoMetrics.h"

namespace vellicor::platform {
class IJexoAppController;
}

namespace vellicor::app {

class IApplicationPauseProvider;

struct MetricClient {
    std::string Key;
    int Value = 0;
    platform::MetricType MetricType = platform::MetricType::Session;
};

// Keeps the counters by which the device paces its adverts: levels begun and finished, and minutes of play.
class MetricsWrapper : public IMetricsWrapper {
public:
    void Initialize(IApplicationPauseProvider& pauseProvider, platform::IAdsManager& adsManager,
                    Ref<platform::IJexoMetrics> jexoMetrics, Ref<platform::IJexoAppController> jexoAppController);

    void OnLevelStart() override;
    void OnLevelFinish() override;

    // A feature's own counters. Registering a name twice throws std::invalid_argument and changes nothing.
    void RegisterAdditionalMetric(const MetricClient& metric) { RegisterAdditionalMetrics({metric}); }
    void RegisterAdditionalMetrics(const std::vector<MetricClient>& metrics);
    void UnregisterAdditionalMetric(const std::string& name);
    void UpdateAdditionalMetric(const std::string& name, int value);

private:
    void OnInterstitialStateChanged(platform::AdState state);
    void OnAwayChanged(TimerFreezeFactors factor, bool isAway);

    Ref<platform::IJexoMetrics> _jexoMetrics;
    Ref<platform::IJexoAppController> _jexoAppController;
    std::set<std::string> _additionalMetrics;
    std::shared_ptr<PauseConditionedTimer> _sessionNsTimer;
    int _currentSessionNs = 0;
};

}  // namespace vellicor::app
