/*
 * Joins a path and an id into one text and takes either half out again, cutting at the first
 * comma.
 */
#pragma once

#include <optional>
#include <string>
#include <string_view>

// Settings refer to a shipped file by its path, a comma and its id.
namespace vellicor::core::StreamingAssetPath {

inline constexpr char PathDelimiter = ',';

inline std::optional<std::string> GetPath(std::string_view value) {
    size_t comma = value.find(PathDelimiter);
    if (comma == 0 || comma == std::string_view::npos) return std::nullopt;
    return std::string(value.substr(0, comma));
}

inline std::optional<std::string> GetGuid(std::string_view value) {
    size_t comma = value.find(PathDelimiter);
    if (comma == std::string_view::npos || comma + 1 == value.size()) return std::nullopt;
    return std::string(value.substr(comma + 1));
}

// The path must hold no comma, because both getters cut at the first one: "a,b" with "7f" would
// read back as "a" and "b,7f".
inline std::string ValueFromPathAndGuid(std::string_view path, std::string_view guid) {
    return std::string(path) + PathDelimiter + std::string(guid);
}

}  // namespace vellicor::core::StreamingAssetPath
