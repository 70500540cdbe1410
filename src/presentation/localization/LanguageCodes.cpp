/*
 * Joins language codes with commas, and brings a single code into lower case without separators.
 */
#include "presentation/localization/LanguageCodes.h"

#include <fmt/format.h>

#include "core/extensions/SplitText.h"
#include "core/extensions/TextExtensions.h"

namespace vellicor::presentation {

std::string LanguageCodes::Join(const std::vector<std::string>& codes) {
    return fmt::format("{}", fmt::join(codes, ","));
}

std::string LanguageCodes::Format(std::string_view code, std::vector<std::string>& parts) {
    parts = SplitText(ToLowerInvariant(code), " -_");
    // Only two pieces count: "zh-Hant-TW" gives "zhhant", and "tw" stays in `parts`.
    return parts.size() > 1 ? parts[0] + parts[1] : parts[0];
}

}  // namespace vellicor::presentation
