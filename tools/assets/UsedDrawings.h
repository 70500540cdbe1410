#pragma once

#include <optional>
#include <string>

#include "Drawing.h"

namespace vellicor::tools {

// Lets an SVG file show drawings of the colourful art set, which the repository doesn't hold:
//
//     <use href="noto:bird" x="10" y="20" width="36" height="36"/>
class UsedDrawings {
public:
    // The art sets are installed side by side, so the path of the icons leads to this one too.
    explicit UsedDrawings(const std::string& iconSet);

    // Returns the text with a symbol for each drawing that it uses. Throws a Mistake for an unknown name.
    std::string AddTo(std::string svg, const std::string& place);

private:
    std::string _path;
    std::optional<ArtSet> _set;  // it is large, and read on first use
};

}  // namespace vellicor::tools
