#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace vellicor::presentation {

class ILocalizationFileProvider;

// Writes numbers with the separators of the current language.
class CultureNumberFormatter {
public:
    explicit CultureNumberFormatter(const ILocalizationFileProvider* provider) : _provider(provider) {}

    void ConfigureCultureInfo();  // after each change of the language

    // "N0" groups the digits by thousands, "N1" adds one decimal, and so on.
    std::string FormatNumber(int32_t value, std::string_view pattern) const {
        return FormatNumber(int64_t{value}, pattern);
    }
    std::string FormatNumber(int64_t value, std::string_view pattern) const;
    std::string FormatNumber(float value, std::string_view pattern) const;
    std::string FormatNumber(double value, std::string_view pattern) const;

private:
    std::string Separated(std::string digits) const;

    const ILocalizationFileProvider* _provider;
    std::string _groupSeparator = ",";
    std::string _decimalSeparator = ".";
};

}  // namespace vellicor::presentation
