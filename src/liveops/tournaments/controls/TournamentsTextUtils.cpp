/*
 * Measures label text and checks that format masks hold their numbered placeholders.
 */
#include "liveops/tournaments/controls/TournamentsTextUtils.h"

#include "engine/text/Text.h"

namespace vellicor::tournaments {

float TournamentsTextUtils::GetTextWidth(const Text* label, std::string_view text) {
    return label && !text.empty() ? label->PreferredSizeOf(text).x : 0;
}

bool TournamentsTextUtils::CheckMaskArguments(std::string_view input, int argsCount) {
    // For two arguments "{1} of {0}" passes and "{0}" fails at index 1. A count of zero accepts
    // any mask.
    for (int index = 0; index < argsCount; ++index) {
        if (input.find("{" + std::to_string(index) + "}") == input.npos) return false;
    }
    return true;
}

}  // namespace vellicor::tournaments
