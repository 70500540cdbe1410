/*
 * Answers questions about the stages still to be played by walking one shared list, whose front is
 * the stage in play. A finished stage leaves that list, so a position in it shifts as the level
 * goes on, while a stage's Number doesn't depend on it. Lookups that find nothing give null.
 */
#include "game/board/LevelGroups.h"

#include <algorithm>

#include "game/pieces/DraggablePiece.h"

namespace vellicor::game {

std::shared_ptr<PieceGroup> LevelGroups::CurrentLevelGroup() const {
    return CurrentLevelGroups->empty() ? nullptr : CurrentLevelGroups->front();
}

std::shared_ptr<PieceGroup> LevelGroups::GroupOf(const DraggablePiece& piece) const {
    for (const auto& group : *CurrentLevelGroups) {
        auto isPiece = [&](const Ref<DraggablePiece>& other) { return other == &piece; };
        if (std::ranges::any_of(group->DraggablePieces, isPiece)) return group;
    }
    return nullptr;
}

std::shared_ptr<PieceGroup> LevelGroups::GroupByNumber(int number) const {
    auto found = std::ranges::find_if(*CurrentLevelGroups, [&](const auto& g) { return g->Number == number; });
    return found == CurrentLevelGroups->end() ? nullptr : *found;
}

void LevelGroups::Remove(const PieceGroup& group) {
    std::erase_if(*CurrentLevelGroups, [&](const auto& other) { return other.get() == &group; });
}

// The index must be at least 0 and below the count, as erasing at the end is undefined. Removing
// index 0 makes the next stage the current one.
void LevelGroups::RemoveAt(int index) {
    CurrentLevelGroups->erase(CurrentLevelGroups->begin() + index);
}

DraggablePieces LevelGroups::GetAllDraggablePieces() const {
    DraggablePieces pieces;
    for (const auto& group : *CurrentLevelGroups) {
        pieces.insert(pieces.end(), group->DraggablePieces.begin(), group->DraggablePieces.end());
    }
    pieces.insert(pieces.end(), ExtraPieces.begin(), ExtraPieces.end());
    return pieces;
}

// Has to cover the same two sources as GetAllDraggablePieces: stages of 3 and 2 pieces with 1
// extra give 6.
int LevelGroups::GetAllDraggablePiecesCount() const {
    size_t count = ExtraPieces.size();
    for (const auto& group : *CurrentLevelGroups) count += group->DraggablePieces.size();
    return static_cast<int>(count);
}

}  // namespace vellicor::game
