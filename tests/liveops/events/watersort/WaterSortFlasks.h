#pragma once

#include <sstream>

#include "liveops/events/watersort/game/WaterSortRules.h"

namespace vellicor::tests {

using WaterSortFlasks = std::vector<watersort::WaterSortLevelFlaskDataModel>;

// Reads "0011 1 -": each word is a flask from the bottom up, each digit a colour, and a dash is an empty flask.
inline WaterSortFlasks FlasksOf(const std::string& text, uint32_t capacity = 4) {
    WaterSortFlasks flasks;
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        auto& flask = flasks.emplace_back();
        for (char digit : word == "-" ? "" : word) flask.Colors.push_back(static_cast<uint32_t>(digit - '0'));
        flask.IsCompleted = watersort::WaterSortRules::CheckOnComplete(flask, capacity);
        flask.Id = static_cast<int32_t>(flasks.size()) - 1;
    }
    return flasks;
}

inline std::string TextOf(const WaterSortFlasks& flasks) {
    std::string text;
    for (const auto& flask : flasks) {
        if (!text.empty()) text += ' ';
        if (flask.Colors.empty()) text += '-';
        for (uint32_t color : flask.Colors) text += std::to_string(color);
    }
    return text;
}

}  // namespace vellicor::tests
