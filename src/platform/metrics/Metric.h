#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <vector>

#include "platform/analytics/EventValue.h"

namespace vellicor::platform {

// How long the native side keeps a metric's value.
enum class MetricType : uint8_t { Session = 0, SessionNs = 1, Lifetime = 2 };

// The text form of a metric's value: numbers in plain decimal form, texts as they are.
template <class T>
std::string MetricText(const T& value) {
    if constexpr (std::is_convertible_v<const T&, std::string_view>) {
        return std::string(std::string_view(value));
    } else if constexpr (std::is_enum_v<T>) {
        return EnumName(value);
    } else {
        std::string text;
        WriteEventValue(text, value);
        return text;
    }
}

// A metric to register, with the value it starts from.
struct Metric {
    enum class Kind : uint8_t { Int, Float, String };

    std::string Key;
    std::string Value;
    Kind ValueType = Kind::Int;
    platform::MetricType MetricType = platform::MetricType::Session;

    // Booleans count as 1 and 0.
    template <class T>
    static Metric Create(std::string key, const T& value, platform::MetricType metricType) {
        if constexpr (std::same_as<T, bool>) {
            return Create(std::move(key), value ? 1 : 0, metricType);
        } else {
            Kind kind = std::is_integral_v<T> && !std::same_as<T, char> ? Kind::Int
                        : std::is_floating_point_v<T>                   ? Kind::Float
                                                                        : Kind::String;
            return {std::move(key), MetricText(value), kind, metricType};
        }
    }
};

class MetricConversions {
public:
    static std::string ConvertMetricToJson(const Metric& metric);  // throws for an unknown lifetime
    static std::string ConvertMetricsToJson(const std::vector<Metric>& metrics);
};

}  // namespace vellicor::platform
