#pragma once

#include <set>
#include <string>

namespace vellicor::variants {

// Lists, for some levels, the pieces that need no contour to be placed.
struct ContourlessPiecesMap {
    using PieceIds = std::set<std::string>;

    static const PieceIds* PieceIdsFor(int orvilId);  // null for any other level
};

}  // namespace vellicor::variants
