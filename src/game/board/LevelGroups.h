#pragma once

#include "game/pieces/FieldPiecesOrder.h"
#include "game/pieces/PieceGroup.h"

namespace vellicor::game {

using PieceGroups = std::vector<std::shared_ptr<PieceGroup>>;

// The stages of a level that are still to be played, in their order.
class LevelGroups : public Object {
public:
    LevelGroups(std::shared_ptr<PieceGroups> groups, std::shared_ptr<FieldPiecesOrder> fieldOrder)
        : CurrentLevelGroups(std::move(groups)), FieldOrder(std::move(fieldOrder)) {}

    const std::shared_ptr<PieceGroups> CurrentLevelGroups;  // the level's pieces see the same list
    DraggablePieces ExtraPieces;                            // that belong to no stage
    const std::shared_ptr<FieldPiecesOrder> FieldOrder;

    int LevelGroupsCount() const { return static_cast<int>(CurrentLevelGroups->size()); }
    // These return null when there is none.
    std::shared_ptr<PieceGroup> CurrentLevelGroup() const;
    std::shared_ptr<PieceGroup> GroupOf(const DraggablePiece& piece) const;
    std::shared_ptr<PieceGroup> GroupByNumber(int number) const;

    void Remove(const PieceGroup& group);
    void RemoveAt(int index);
    DraggablePieces GetAllDraggablePieces() const;  // the extra ones last
    int GetAllDraggablePiecesCount() const;
};

}  // namespace vellicor::game
