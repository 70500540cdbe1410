#pragma once

#include <span>

#include "game/board/LevelGroups.h"
#include "retention/extra_pieces/pieces/ExtraPiecesSelection.h"

namespace vellicor::game {
class GameField;
}

namespace vellicor::retention {

// Makes loose pieces of the extra ones. They belong to no stage, and their place lies so far away that no drop reaches
// it; nothing else tells them apart on the board.
struct ExtraPiecesGroupsInitializer {
    static game::DraggablePieces AddToLevelAsDraggable(game::GameField& gameField, std::span<const ExtraPiece> pieces,
                                                       Rectangle* gameFieldRect,
                                                       const std::shared_ptr<game::FieldPiecesOrder>& fieldOrder);

    // These convert between a piece's id in its special level and its id on the board of a regular one.
    static std::string GetExtraPieceIdByOriginal(const std::string& id);
    static std::string GetExtraPieceOriginalId(std::string boardId);
};

}  // namespace vellicor::retention
