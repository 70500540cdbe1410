#pragma once

#include <algorithm>
#include <string_view>

namespace vellicor::net {

// Whether a name from a server may be joined to a cache's folder: "a/b.c", but nothing rooted, and no part that is
// empty, "." or "..". So the name stays inside the folder, and no two names mean the same file.
inline bool IsPlainPath(std::string_view path) {
    if (path.find('\0') != std::string_view::npos) return false;
    for (size_t start = 0; start <= path.size();) {
        size_t end = std::min(path.find('/', start), path.size());
        std::string_view part = path.substr(start, end - start);
        if (part.empty() || part == "." || part == "..") return false;
        start = end + 1;
    }
    return true;
}

inline std::string_view FirstPartOf(std::string_view path) {
    return path.substr(0, path.find('/'));
}

}  // namespace vellicor::net
