#pragma once

#include "engine/text/Font.h"

namespace vellicor::devtools {

// Keeps the menu's font loaded. The menu's templates name it themselves.
struct PirkFontController {
    static constexpr const char* FontName = "PirkFontRelease";

    static const std::shared_ptr<Font>& CurrentFont();  // returns null if the font is not shipped
    static void PreloadFont() { CurrentFont(); }
};

}  // namespace vellicor::devtools
