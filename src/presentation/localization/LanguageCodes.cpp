#include "presentation/localization/LanguageCodes.h"

#include "core/extensions/TextExtensions.h"

namespace vellicor::presentation {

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
    parts = Split(ToLowerInvariant(code), " -_");
    return parts.size() > 1 ? parts[0] + parts[1] : parts[0];
}

}  // namespace vellicor::presentation
