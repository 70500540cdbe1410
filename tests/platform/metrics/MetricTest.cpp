/*
 * Checks the exact JSON text of metrics, down to the space after each colon.
 */
#include <gtest/gtest.h>

#include "platform/metrics/Metric.h"

namespace vellicor::platform {
namespace {

TEST(Metric, IsWrittenByTheKindOfItsValue) {
    EXPECT_EQ(MetricConversions::ConvertMetricsToJson({}), "[]");
    // A bool has no type of its own: true is written as 1 with the type Int.
    EXPECT_EQ(MetricConversions::ConvertMetricsToJson(
                  {Metric::Create("a", 3, MetricType::Lifetime), Metric::Create("b", true, MetricType::Session),
                   Metric::Create("c", "x", MetricType::SessionNs), Metric::Create("d", 0.5, MetricType::Session)}),
              R"([{"key": "a","value": 3,"ttl": "lifetime","type": "Int"},)"
              R"({"key": "b","value": 1,"ttl": "session","type": "Int"},)"
              R"({"key": "c","value": "x","ttl": "sessionNs","type": "String"},)"
              R"({"key": "d","value": 0.5,"ttl": "session","type": "Float"}])");
    // No ttl name exists for the type 3, so the conversion throws instead of writing a metric
    // without one.
    EXPECT_THROW(MetricConversions::ConvertMetricToJson({"a", "1", Metric::Kind::Int, static_cast<MetricType>(3)}),
                 std::out_of_range);
}

}  // namespace
}  // namespace vellicor::platform
