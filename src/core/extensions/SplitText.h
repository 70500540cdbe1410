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

}  // namespace vellicor::core
