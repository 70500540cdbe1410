/*
 * Turns each metric operation into one static call on the native metrics plugin, with the
 * arguments sent as texts. The operations go through one shared gate that throws before
 * initialization, so a call that comes too early is neither queued nor dropped silently.
 */
#include "platform/metrics/JexoMetrics.h"

#include "core/di/Exceptions.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::platform {

void JexoMetrics::Initialize() {
    // Set before the event is raised, so that a listener can use the metrics from inside its
    // handler.
    _isInitialized = true;
    Initialized(*this);
}

void JexoMetrics::Call(const char* method, const std::vector<std::string>& args) const {
    if (!_isInitialized) throw ENotInitializedException(ServiceType::Of<JexoMetrics>());
    AndroidInvoker::CallStatic(AndroidModule::MetricsPlugin, method, Tag, NativeArgs(args.begin(), args.end()));
}

void JexoMetrics::RegisterMetrics(const std::vector<Metric>& metrics) {
    Call("RegisterMetrics", {MetricConversions::ConvertMetricsToJson(metrics)});
}
void JexoMetrics::UnregisterMetric(const std::string& key) {
    Call("UnregisterMetric", {key});
}
void JexoMetrics::Increment(const std::string& key, const std::string& increment) {
    Call("IncMetric", {key, increment});
}
void JexoMetrics::Set(const std::string& key, const std::string& value) {
    Call("SetMetric", {key, value});
}
void JexoMetrics::ResetMetrics() {
    Call("ResetMetrics");
}

}  // namespace vellicor::platform
