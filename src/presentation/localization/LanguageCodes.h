#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace vellicor::presentation {

// How language codes are written: in lower case and without separators, "ptbr".
struct LanguageCodes {
    static std::string Join(const std::vector<std::string>& codes);  // with commas
    // "pt-BR" and "pt_br" become "ptbr"; the pieces are returned too.
    static std::string Format(std::string_view code, std::vector<std::string>& parts);
};

}  // namespace vellicor::presentation
