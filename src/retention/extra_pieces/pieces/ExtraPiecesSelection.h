#pragma once

#include <span>

#include "engine/Node.h"
#include "savedata/records/ExtraPiecesData.h"

namespace vellicor::game {
class PieceInfo;
}

namespace vellicor::retention {

// A piece of the special level that is ready to be hidden in a regular one.
struct ExtraPiece {
    std::shared_ptr<Node> ViewReference;  // a copy of what is shown, so that the rest of the level can go
    std::string ViewId;                   // differs from Id if the picture is borrowed from a collected piece
    std::string Id;                       // the piece that it counts as
    int Number = 0;
    std::string IdByTime;
    Vec2 OriginalLevelSize;
};

// Reads the pieces of a level's content, which it does not change.
struct ExtraPiecesGroupsParser {
    using PieceList = std::vector<game::PieceInfo*>;
    struct Result {
        PieceList Pieces;
        std::vector<PieceList> PiecesByAtlases;
        Vec2 LevelSize;
    };

    static Result Parse(const Node& level);
    static Vec2 MeasureLevel(const Node& level);
};

// Picks pieces that are not collected yet. A regular level should carry only one texture more, so all pictures come
// from one atlas if they can: a piece of another atlas borrows the picture of a collected piece.
std::vector<ExtraPiece> SelectExtraPieces(const ExtraPiecesGroupsParser::Result& level, int levelId,
                                          std::span<const std::string> completedIds, int count);

// Finds the pieces of a stored selection. It reports and skips those that the level no longer has.
std::vector<ExtraPiece> RestoreExtraPieces(const ExtraPiecesGroupsParser::Result& level,
                                           std::span<const savedata::SelectedPieceData> selection);

// Copies all pieces' pictures that need no texture but those of the selected ones.
std::vector<std::shared_ptr<Node>> CopyLooks(const ExtraPiecesGroupsParser::Result& level,
                                             std::span<const ExtraPiece> selected);

}  // namespace vellicor::retention
