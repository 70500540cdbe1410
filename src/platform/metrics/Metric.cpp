/*
 * Writes metrics as the JSON text that is handed over when they are registered. The list form
 * joins the single form of each metric, and an unknown lifetime stops the whole conversion with an
 * exception.
 */
#include "platform/metrics/Metric.h"

#include <fmt/format.h>

#include <stdexcept>

namespace vellicor::platform {

namespace {

const char* GetMetricTtl(MetricType type) {
    switch (type) {
        case MetricType::Session:
            return "session";
        case MetricType::SessionNs:
            return "sessionNs";
        case MetricType::Lifetime:
            return "lifetime";
    }
    throw std::out_of_range(fmt::format("type: {}", static_cast<int>(type)));
}

}  // namespace

std::string MetricConversions::ConvertMetricToJson(const Metric& metric) {
    // Only a String value is put in quotes: a number 3 is written as 3, while the text easy
    // becomes "easy".
    const char* quote = metric.ValueType == Metric::Kind::String ? "\"" : "";
    return fmt::format(R"({{"key": "{}","value": {}{}{},"ttl": "{}","type": "{}"}})", metric.Key, quote, metric.Value,
                       quote, GetMetricTtl(metric.MetricType), EnumName(metric.ValueType));
}

std::string MetricConversions::ConvertMetricsToJson(const std::vector<Metric>& metrics) {
    std::string json = "[";
    for (const Metric& metric : metrics) {
        // A length above 1 means that an entry already follows the bracket. No metrics at all give
        // [].
        if (json.size() > 1) json += ',';
        json += ConvertMetricToJson(metric);
    }
    return json + ']';
}

}  // namespace vellicor::platform
