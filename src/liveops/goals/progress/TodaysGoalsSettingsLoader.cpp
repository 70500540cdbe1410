/*
 * Turns a map of text settings into typed numbers and a list of percentages. Each key is looked
 * up, trimmed and parsed by itself, so one bad number doesn't stop the others from being read.
 */
#include "liveops/goals/progress/TodaysGoalsSettingsLoader.h"

#include <cmath>

#include "core/extensions/ParseWhole.h"
#include "core/extensions/SplitText.h"
#include "core/extensions/TextExtensions.h"

namespace vellicor::goals {

TodaysGoalsServerSettings TodaysGoalsSettingsLoader::LoadSettings(const OrderedMap<std::string, std::string>& content) {
    const auto text = [&](const char* key) {
        const std::string* value = content.Find(key);
        // An absent key reads as empty text, just like a blank one.
        return value ? Trim(*value) : std::string_view();
    };
    TodaysGoalsServerSettings settings{.ProgressBarPercents = TryParsePercents(text("tdg_progress_bar_percents"))};
    ParseWhole(text("tdg_min_levels"), settings.MinLevels);
    ParseWhole(text("tdg_min_days"), settings.MinDays);
    ParseWhole(text("tdg_allotted_time"), settings.AllottedTime);
    ParseWhole(text("tdg_start_time"), settings.StartTime);
    return settings;
}

std::vector<float> TodaysGoalsSettingsLoader::TryParsePercents(std::string_view percentsString) {
    std::vector<float> percents;
    for (const std::string& piece : SplitText(percentsString, ",")) {
        const std::string_view part = Trim(piece);
        float percent = 0;
        // One bad part discards the percentages already read. The finite check also refuses words
        // that can parse as a float: "50, nan" gives an empty list, not a list of 50.
        if (!ParseWhole(part, percent) || !std::isfinite(percent)) return {};
        percents.push_back(percent);
    }
    return percents;
}

}  // namespace vellicor::goals
