#pragma once

#include <memory>
#include <string>

#include "engine/drawing/SpriteRenderer.h"
#include "game/pieces/DraggablePieces.h"

namespace vellicor::game {

class IOriginalPieceInfoProvider;

// One stage of a level: the pieces that have to be placed before the next stage opens, their places, and decoration
// that lights up when the stage is done.
class PieceGroup : public Object {
public:
    using OriginalPieceList = std::vector<std::shared_ptr<IOriginalPieceInfoProvider>>;

    PieceGroup(const std::string& name, const DraggablePieces& pieces);

    const int Number;                                   // stages are played in its order
    OriginalPieceList InitialOriginalPieces;            // all places
    OriginalPieceList OriginalPieces;                   // those still to be filled
    game::DraggablePieces DraggablePieces;              // those still to be placed
    std::vector<Ref<SpriteRenderer>> AdditionalPieces;  // decoration
    bool HasLines = false;                              // which appear with the stage
    int TotalPiecesCount = 0;                           // with those placed early during this stage

    static int GetNumberFromString(const std::string& name);
    static bool IsDecoration(const std::string& name);  // by the name of the place

    bool IsInitialized() const;  // all pieces have arrived in the deck
    void HideGroupForce();
    void GroupCompleted();
    void GroupCompletedInstantly();
    void RemovePiece(DraggablePiece& piece);
    void AddEarlyPiece() { ++TotalPiecesCount; }
    void RemoveEarlyPiece() { --TotalPiecesCount; }
    float CurrentProgress() const;
};

}  // namespace vellicor::game
