#pragma once

#include <string>
#include <string_view>

#include "engine/Namespaces.h"

namespace vellicor::engine {
class Text;
}

namespace vellicor::tournaments {

struct TournamentsTextUtils {
    // Returns the width of a text in the label's font, or 0 without a label.
    static float GetTextWidth(const Text* label, std::string_view text);
    // Returns true if the mask has all the placeholders from {0} on for that many arguments.
    static bool CheckMaskArguments(std::string_view input, int argsCount);
};

}  // namespace vellicor::tournaments
