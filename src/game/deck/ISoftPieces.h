#pragma once

#include <string>

#include "engine/Object.h"

namespace vellicor::engine {
class Node;
}

namespace vellicor::game {

class IOriginalPieceInfoProvider;

// Pieces that may lie on the board away from their place, or be placed before their stage. On its own it answers for
// levels without them.
class ISoftPieces : public Object {
public:
    // Gives the pieces of a level's fresh copy the ids that they have in that level.
    virtual void NamePieces(Node& content, int orvilId) {}
    virtual bool IsFreeplaceEnabled() { return false; }
    virtual bool CanPlaceEarly(IOriginalPieceInfoProvider&) { return false; }
    virtual float GetMagnetMultiplier(IOriginalPieceInfoProvider&) { return 1; }
    virtual bool ShouldStayOnField(bool pieceIsOverGameField) { return false; }
    virtual void OnPieceLeftOnField(const std::string& pieceId) {}
    virtual void OnPieceReturnedFromField(const std::string& pieceId) {}
};

}  // namespace vellicor::game
