#pragma once

#include <string>

namespace vellicor::economy {

struct StoreCurrencyFormatter {
    // Writes 999 as it is and 1250 as "1.2k", with the language's separators. It never rounds up.
    static std::string Format(int value);
};

}  // namespace vellicor::economy
