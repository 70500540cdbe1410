/*
 * Builds the playable stages from parsed content in a single pass. One object serves one level:
 * the list of groups is made with it, and a second Initialize would add to the same list.
 */
#pragma once

#include "game/board/GroupsParser.h"
#include "game/board/LevelGroups.h"

namespace vellicor::engine {
class Rectangle;
}
namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::game {

class GameField;
class IPiecePutHandler;
class SetupModifierCollection;

// Builds the stages of a level, with a loose copy of every piece.
class GroupsInitializer {
public:
    GroupsInitializer(const GroupsParser::Result& content, GameField& gameField, Rectangle* gameFieldRect)
        : _content(content), _gameField(gameField), _gameFieldRect(gameFieldRect) {}

    std::shared_ptr<LevelGroups> Initialize(SetupModifierCollection* setupModifiers, levels::LevelModel& level,
                                            int& totalPieces);

    // Puts a loose, inactive copy of a piece into the level.
    static DraggablePiece* CopyPiece(const Node& object, Node& level);

private:
    DraggablePieces MakePieces(const std::vector<Ref<Node>>& objects, int orvilId);
    DraggablePiece* MakePiece(Node& object);
    std::shared_ptr<PieceGroup> MakeGroup(const std::string& name, const DraggablePieces& pieces);

    // Kept as a reference, so the parser's result must stay alive and unchanged until Initialize
    // is done.
    const GroupsParser::Result& _content;
    GameField& _gameField;
    Rectangle* _gameFieldRect;
    // Shared with the pieces and the LevelGroups, so it can live on after this builder.
    std::shared_ptr<PieceGroups> _groups = std::make_shared<PieceGroups>();
    std::shared_ptr<FieldPiecesOrder> _fieldOrder = std::make_shared<FieldPiecesOrder>();
    // Empty until Initialize fetches it.
    std::shared_ptr<IPiecePutHandler> _piecePutHandler;
};

}  // namespace vellicor::game
