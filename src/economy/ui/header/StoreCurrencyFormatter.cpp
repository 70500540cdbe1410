/*
 * Shortens a count for display: below 1000 it is written whole, from there on in thousands with
 * one decimal and a "k".
 */
#include "economy/ui/header/StoreCurrencyFormatter.h"

#include "presentation/localization/CultureNumberFormatter.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::economy {

std::string StoreCurrencyFormatter::Format(int value) {
    constexpr int Threshold = 1000;
    const auto& numbers = *Ref(presentation::LocalizationControllerBase::Instance())->NumberFormatter();
    if (value < Threshold) return numbers.FormatNumber(value, "N0");
    // Integer division cuts the last two digits before the formatter could round them: 1999
    // becomes 19 and then "1.9k".
    const int hundreds = value / 100;
    return numbers.FormatNumber(hundreds / 10.0, "N1") + "k";
}

}  // namespace vellicor::economy
