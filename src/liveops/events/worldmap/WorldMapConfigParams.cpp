/*
 * Reads the world map's remote settings, repairs them field by field, and turns a number of
 * finished pictures into a segment. One bad field doesn't discard the others.
 */
#include "liveops/events/worldmap/WorldMapConfigParams.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "engine/Application.h"
#include "liveops/events/worldmap/WorldMapType.h"
#include "platform/config/IConfigController.h"

namespace vellicor::worldmap {

namespace {

constexpr int SegmentDaysMax = 30;

struct ReportedConfigFields {
    std::set<std::string> Names;
};

void ReportRejectedField(const std::string& field, const std::string& message) {
    // The set is keyed by field name, not by value, so a second bad value of the same field goes
    // unreported.
    if (!App().Shared<ReportedConfigFields>().Names.insert(field).second) return;
    const events::EventTypeInfo& type = WorldMapType().Type;
    type.ReportFailure("config", events::ExceptionReason::invalid_value, type.EnableKey + "." + field, message);
}

void KeepInRange(const std::string& field, int& value, int least, int most, int otherwise) {
    if (value >= least && value <= most) return;
    ReportRejectedField(field, fmt::format("value={}", value));
    value = otherwise;
}

void KeepSegmentBounds(std::vector<int>& bounds, const std::vector<int>& otherwise) {
    const bool isRising = std::ranges::adjacent_find(bounds, std::greater_equal()) == bounds.end();
    // The size is compared first, so front() isn't reached with an empty list as long as the
    // defaults have bounds. Equal neighbours count as not rising: 5, 10, 10, 40 is refused.
    if (bounds.size() == otherwise.size() && bounds.front() >= 1 && isRising) return;
    // An empty list is what remains when the remote object names no bounds, so it takes the
    // defaults without a report.
    if (!bounds.empty()) ReportRejectedField("segment_max", fmt::format("values={}", fmt::join(bounds, ",")));
    bounds = otherwise;
}

}  // namespace

WorldMapConfigParams WorldMapConfigParams::Read(platform::IConfigController* config, bool isEnabledByDefault) {
    const WorldMapConfigParams defaults{.Enabled = isEnabledByDefault ? 1 : 0};
    WorldMapConfigParams withoutBounds = defaults, params;
    withoutBounds.SegmentMax.clear();  // a merge joins arrays, but remote bounds must replace these
    if (!config || !config->TryGetMergedValue(WorldMapType().Type.EnableKey, withoutBounds, params)) return defaults;

    KeepInRange("enabled", params.Enabled, 0, 1, defaults.Enabled);
    KeepInRange("widget_enabled", params.WidgetEnabled, 0, 1, defaults.WidgetEnabled);
    KeepInRange("promo_widget_enabled", params.PromoWidgetEnabled, 0, 1, defaults.PromoWidgetEnabled);
    // Too many days are cut silently, so the next check reports only values below 1: 45 becomes
    // 30, while 0 is reported and becomes 5.
    params.SegmentDays = std::min(params.SegmentDays, SegmentDaysMax);
    KeepInRange("segment_days", params.SegmentDays, 1, SegmentDaysMax, defaults.SegmentDays);
    KeepSegmentBounds(params.SegmentMax, defaults.SegmentMax);
    return params;
}

// Finds the first bound that is not below the count, which works only on rising bounds. With 5,
// 10, 20, 40, a count of 5 gives segment 1, 6 gives 2 and 41 gives 5.
uint8_t WorldMapConfigParams::GetSegment(int finishes) const {
    return static_cast<uint8_t>(1 + (std::ranges::lower_bound(SegmentMax, finishes) - SegmentMax.begin()));
}

}  // namespace vellicor::worldmap
