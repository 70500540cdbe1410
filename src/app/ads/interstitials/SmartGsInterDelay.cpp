/*
 * Turns a configuration text into a table of delays and looks up the one that fits a level count.
 * Init subscribes to configuration updates and reads the first text itself; each update then runs
 * through ReadDelays, Format and, if the outcome has changed, the metric. GetDelay reads only the
 * parsed table, so it gives the fallback for as long as that table is empty.
 */
#include "app/ads/interstitials/SmartGsInterDelay.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>

#include "platform/config/IConfigController.h"
#include "platform/metrics/JexoMetrics.h"

namespace vellicor::app {

namespace {

bool IsDigitsOnly(std::string_view text) {
    return !text.empty() && text.find_first_not_of("0123456789") == std::string_view::npos;
}

bool FitsInt(std::string_view digits, int& value) {
    return std::from_chars(digits.data(), digits.data() + digits.size(), value).ec == std::errc();
}

}  // namespace

void SmartGsInterDelay::Init() {
    // Format never returns an empty text, so after the first update this guard keeps a second Init
    // from subscribing again.
    if (!_appliedDelays.empty()) return;
    _config->ConfigUpdated.Add(this, &SmartGsInterDelay::UpdateDelays);
    UpdateDelays();
}

// The walk stops at the first index above curIndex, so it relies on rising order in the text. With
// "1=3600,5=180", 0 gives the fallback, 4 gives 3600 and 5 gives 180.
int SmartGsInterDelay::GetDelay(int curIndex) const {
    int seconds = FallbackDelay;
    for (const Step& step : _delays) {
        if (step.Index > curIndex) break;
        seconds = step.Seconds;
    }
    return seconds;
}

void SmartGsInterDelay::UpdateDelays() {
    ReadDelays(_config->GetConfigValue(Key, DefaultDelays));
    const std::string text = Format();
    // The comparison uses the parsed form, so "01=180" after "1=180" publishes nothing.
    if (text == _appliedDelays) return;
    if (_appliedDelays.empty()) {
        _metrics->RegisterMetrics({platform::Metric::Create(Key, text, platform::MetricType::Lifetime)});
    }
    _appliedDelays = text;
    _metrics->SetMetric(Key, text);
}

// One malformed item leaves the table as it is. An item with several equals signs, too large a number or an index that
// was given before is only skipped.
void SmartGsInterDelay::ReadDelays(std::string_view text) {
    std::vector<Step> delays;
    // The bound includes the text's size, so an empty text or a trailing comma yields one empty
    // item, which counts as malformed.
    for (size_t begin = 0; begin <= text.size();) {
        const std::string_view item = text.substr(begin, text.find(',', begin) - begin);
        begin += item.size() + 1;
        const size_t firstSign = item.find('='), afterSigns = item.find_first_not_of('=', firstSign);
        if (afterSigns == std::string_view::npos) return;
        const std::string_view index = item.substr(0, firstSign), seconds = item.substr(afterSigns);
        if (!IsDigitsOnly(index) || !IsDigitsOnly(seconds)) return;
        Step step{};
        // For "1==20" the first sign is at 1 and the value begins at 3, which is more than 2, so
        // the item is skipped.
        if (afterSigns > firstSign + 1 || !FitsInt(index, step.Index) || !FitsInt(seconds, step.Seconds)) continue;
        if (std::ranges::count(delays, step.Index, &Step::Index) == 0) delays.push_back(step);
    }
    _delays = std::move(delays);
}

std::string SmartGsInterDelay::Format() const {
    if (_delays.empty()) return fmt::format("0={}", FallbackDelay);
    std::string text;
    for (const Step& step : _delays) text += fmt::format("{}{}={}", text.empty() ? "" : ",", step.Index, step.Seconds);
    return text;
}

}  // namespace vellicor::app
