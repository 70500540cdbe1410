#include "presentation/localization/LanguageCodes.h"

namespace vellicor::presentation {

std::string LanguageCodes::Lower(std::string_view text) {
    std::string lower(text);
    for (char& c : lower) {
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    }
    return lower;
}

std::string_view LanguageCodes::Trim(std::string_view text) {
    constexpr std::string_view spaces = " \t\r\n";
    size_t first = text.find_first_not_of(spaces);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(spaces) - first + 1);
}

std::vector<std::string> LanguageCodes::Split(std::string_view text, std::string_view delimiters) {
    std::vector<std::string> pieces;
    for (size_t start = 0;;) {
        size_t end = text.find_first_of(delimiters, start);
        pieces.emplace_back(text.substr(start, end - start));
        if (end == std::string_view::npos) return pieces;
        start = end + 1;
    }
}

std::string LanguageCodes::Join(const std::vector<std::string>& codes) {
    std::string joined;
    for (const std::string& code : codes) {
        if (&code != &codes.front()) joined += ',';
        joined += code;
    }
    return joined;
}

std::string LanguageCodes::Format(std::string_view code, std::vector<std::string>& parts) {
    parts = Split(Lower(code), " -_");
    return parts.size() > 1 ? parts[0] + parts[1] : parts[0];
}

}  // namespace vellicor::presentation
