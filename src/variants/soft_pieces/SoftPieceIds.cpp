/*
 * Sets new ids on the pieces of a picture for a listed level, swapping a number in From for the
 * one at the same index in To.
 */
#include "variants/soft_pieces/SoftPieceIds.h"

#include <algorithm>

#include "game/board/PieceInfo.h"

namespace vellicor::variants {

void SoftPieceIds::Apply(Node& content, int orvilId) const {
    const auto level = std::ranges::find(_levels, orvilId, &Level::LevelOrvilId);
    if (level == _levels.end()) return;
    for (game::PieceInfo* info : content.GetAllInChildren<game::PieceInfo>(true)) {
        // With From {3, 7} and To {5, 9}, 7 becomes 9, while 4 isn't found and keeps its number.
        // Both get the suffix.
        const auto changed = static_cast<size_t>(std::ranges::find(level->From, info->Number()) - level->From.begin());
        info->SetId(changed < level->From.size() ? level->To.at(changed) : info->Number(), level->Suffix);
    }
}

}  // namespace vellicor::variants
