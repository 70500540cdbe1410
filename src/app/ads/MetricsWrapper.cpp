/*
 * Turns level events and the passing of play time into metrics. A timer adds a minute to the
 * session metric at each tick and stands still while the app is paused, out of focus or covered by
 * an interstitial. Changes of pause and focus are also the moments at which a new session is
 * noticed. Initialize must come before the other calls, since they use the metrics service and the
 * timer it sets up.
 */
#include "app/ads/MetricsWrapper.h"

#include "app/time/IApplicationPauseProvider.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::app {

using platform::Metric;
using platform::MetricType;

namespace {
constexpr float SecondsAMetricMinute = 60;
// The value counts minutes. The ending "ns" goes with MetricType::SessionNs and is no unit of
// time.
constexpr const char* SessionMinutesMetric = "p_session_time_ns";
}  // namespace

void MetricsWrapper::Initialize(IApplicationPauseProvider& pauseProvider, platform::IAdsManager& adsManager,
                                Ref<platform::IJexoMetrics> jexoMetrics,
                                Ref<platform::IJexoAppController> jexoAppController) {
    _jexoMetrics = std::move(jexoMetrics);
    _jexoAppController = std::move(jexoAppController);
    adsManager.InterstitialStateChanged.Add(this, &MetricsWrapper::OnInterstitialStateChanged);
    pauseProvider.OnApplicationPauseStatusChanged.AddCall(
        this, [this](bool isPaused) { OnAwayChanged(TimerFreezeFactors::ApplicationPaused, isPaused); });
    pauseProvider.OnApplicationFocusChanged.AddCall(
        this, [this](bool hasFocus) { OnAwayChanged(TimerFreezeFactors::ApplicationNotFocused, !hasFocus); });
    _jexoMetrics->RegisterMetrics({
        Metric::Create("p_lev_start_s", 0, MetricType::Session),
        Metric::Create("p_lev_start_ns", 0, MetricType::SessionNs),
        Metric::Create("p_lev_finish_s", 0, MetricType::Session),
        Metric::Create("p_lev_finish_ns", 0, MetricType::SessionNs),
        Metric::Create("p_lev_start", 0, MetricType::Lifetime),
        Metric::Create("p_lev_finish", 0, MetricType::Lifetime),
        Metric::Create(SessionMinutesMetric, 0, MetricType::SessionNs),
    });
    // One factor is enough to freeze the timer, and it runs again only when all are gone. If the
    // app is paused and loses focus, regaining focus alone does not restart the count.
    _sessionNsTimer = std::make_shared<PauseConditionedTimer>(
        [](TimerFreezeFactors factors) { return factors != TimerFreezeFactors::None; }, SecondsAMetricMinute, false);
    _sessionNsTimer->Tick.AddCall(this, [this](float) { _jexoMetrics->IncrementMetric(SessionMinutesMetric, 1); });
    _sessionNsTimer->Start();
    // Remembered so that OnAwayChanged can tell a new session from a mere return to the same one.
    _currentSessionNs = _jexoAppController->SessionNs();
}

void MetricsWrapper::OnLevelStart() {
    // One level counts in three metrics, which differ in the span they cover: Session, SessionNs
    // and Lifetime.
    for (const char* name : {"p_lev_start_s", "p_lev_start_ns", "p_lev_start"}) _jexoMetrics->IncrementMetric(name, 1);
}

void MetricsWrapper::OnLevelFinish() {
    for (const char* name : {"p_lev_finish_s", "p_lev_finish_ns", "p_lev_finish"}) {
        _jexoMetrics->IncrementMetric(name, 1);
    }
}

// The freeze begins at showing, before the advert is up, and ends at closed or noads. Other states
// leave the timer as it is, so an advert that fails to appear must end in noads to release it.
void MetricsWrapper::OnInterstitialStateChanged(platform::AdState state) {
    using enum platform::AdState;
    const bool isShown = state == showing || state == shown;
    if (isShown || state == noads || state == closed) {
        _sessionNsTimer->SetTimerFreezeFactor(TimerFreezeFactors::AdsShown, isShown);
    }
}

void MetricsWrapper::OnAwayChanged(TimerFreezeFactors factor, bool isAway) {
    _sessionNsTimer->SetTimerFreezeFactor(factor, isAway);
    const int sessionNs = _jexoAppController->SessionNs();
    // The exchange stores the new number and yields the old one. If session 4 has become 5, the
    // timer is reset and started, so that the minute begun in session 4 is not credited to session
    // 5.
    if (std::exchange(_currentSessionNs, sessionNs) == sessionNs) return;
    _sessionNsTimer->Reset();
    _sessionNsTimer->Start();
}

void MetricsWrapper::RegisterAdditionalMetrics(const std::vector<MetricClient>& metrics) {
    // Names are checked against a copy, which replaces the set only when the whole list has
    // passed. For the keys a, b, a the third insert fails and throws, and neither a nor b is
    // registered.
    std::set<std::string> names = _additionalMetrics;
    std::vector<Metric> added;
    for (const MetricClient& metric : metrics) {
        if (!names.insert(metric.Key).second) throw std::invalid_argument("the metric " + metric.Key + " exists");
        added.push_back(Metric::Create(metric.Key, metric.Value, metric.MetricType));
    }
    _additionalMetrics = std::move(names);
    _jexoMetrics->RegisterMetrics(added);
}

void MetricsWrapper::UnregisterAdditionalMetric(const std::string& name) {
    // Forgetting the name lets it be registered again later.
    _additionalMetrics.erase(name);
    _jexoMetrics->UnregisterMetric(name);
}

void MetricsWrapper::UpdateAdditionalMetric(const std::string& name, int value) {
    // An update also takes the name, so registering it afterwards throws.
    _additionalMetrics.insert(name);
    _jexoMetrics->SetMetric(name, value);
}

}  // namespace vellicor::app
