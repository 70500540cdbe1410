#pragma once

#include "engine/Component.h"
#include "game/deck/DeckInputDisableReasons.h"
#include "game/deck/IPieceHover.h"
#include "game/pieces/DraggablePieces.h"

namespace vellicor::game {

class IGameWindowView;

// Brings touches to the pieces. A touch on a waiting piece stays with the deck, which scrolls, until it pulls the piece
// out; from then on it moves the piece.
class DeckInputController : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<DeckInputController, Component>(); }

    void Init(IGameWindowView& gameWindowView, std::vector<std::shared_ptr<IPieceHover>> hovers);
    static bool IsEnabled() { return DeckInputDisableReasons::Get().IsEnabled(); }
    bool HasAttachedPiece() const { return _attachedPiece != nullptr; }
    void OnOrientationChanged() { DetachPiece(); }

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;

    // Returns the piece that is drawn on top at a point of the world, and rather one at rest than one that flies past;
    // null if there is none.
    static DraggablePiece* FindPieceAt(Vec2 position);

private:
    static constexpr int NoFinger = -1;

    void OnFocusChanged(bool) { DetachPiece(); }
    Vec2 FingerPosition();  // in the world
    bool IsFingerUp() const;
    void TryToAttachPiece();
    void ProcessAttachedPiece();
    void UpdateHovers(Vec2 position);
    void UpdatePieceState();
    void TryReturnPieceToDeckOnDrag();
    void DetachPiece();

    Ref<IGameWindowView> _gameWindowView;
    std::vector<std::shared_ptr<IPieceHover>> _pieceHovers;
    Ref<DraggablePiece> _attachedPiece;
    bool _isHolding = false;  // also when the piece is gone by now
    Vec2 _attachPosition;     // where the touch began
    Vec2 _fingerPosition;     // as last seen
    int _attachedFinger = NoFinger;
    bool _pieceWasOverDeck = false;
};

}  // namespace vellicor::game
