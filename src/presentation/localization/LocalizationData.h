#pragma once

#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Describe.h"

namespace vellicor::presentation {

struct LocalizationItem {
    std::optional<std::string> Key;
    std::string Value;

    static void Describe(auto& fields) {
        fields.template Class<LocalizationItem>(ClassId(2));
        fields("Key", &LocalizationItem::Key, At(1), Public);
        fields("Value", &LocalizationItem::Value, At(2), Public);
    }
};

// The texts of one language: the list as it stands in the language file, and what is looked up in the game.
struct LocalizationData {
    std::vector<LocalizationItem> LocalizationList;
    std::unordered_map<std::string, std::string> LocalizationDictionary;
    bool IsArabic = false;
    bool IsDefault = false;

    static void Describe(auto& fields) {
        fields.template Class<LocalizationData>(ClassId(1), ContainerId(1));
        fields("LocalizationList", &LocalizationData::LocalizationList, At(1), Public);
    }
};

}  // namespace vellicor::presentation
