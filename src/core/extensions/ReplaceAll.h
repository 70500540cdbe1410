#pragma once

#include <string>
#include <string_view>

namespace vellicor::core {

// Replaces every occurrence of the part. An empty part occurs nowhere.
inline std::string ReplaceAll(std::string text, std::string_view part, std::string_view by) {
    if (part.empty()) return text;
    for (size_t at = text.find(part); at != std::string::npos; at = text.find(part, at + by.size())) {
        text.replace(at, part.size(), by);
    }
    return text;
}

}  // namespace vellicor::core
