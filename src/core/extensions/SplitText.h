#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace vellicor::core {

// Cuts a text at each of the delimiters. Empty pieces are kept, so the result has at least one.
inline std::vector<std::string> SplitText(std::string_view text, std::string_view delimiters) {
    std::vector<std::string> pieces;
    for (size_t start = 0;;) {
        const size_t end = text.find_first_of(delimiters, start);
        pieces.emplace_back(text.substr(start, end - start));
        if (end == std::string_view::npos) return pieces;
        start = end + 1;
    }
}

// Cuts a text into its lines, which may end in the way of Windows.
inline std::vector<std::string> SplitLines(std::string_view text) {
    std::vector<std::string> lines = SplitText(text, "\n");
    for (size_t i = 0; i + 1 < lines.size(); ++i) {
        if (lines[i].ends_with('\r')) lines[i].pop_back();
    }
    return lines;
}

}  // namespace vellicor::core
