#pragma once

#include <memory>
#include <string>

#include "engine/DateTime.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/input/BoxCollider.h"
#include "game/board/LevelGroups.h"
#include "game/pieces/IOriginalPieceInfoProvider.h"
#include "game/pieces/IPieceAnimations.h"
#include "game/pieces/IPieceDragOffset.h"
#include "game/pieces/IPiecePutHandler.h"
#include "ui/SortingOrders.h"

namespace vellicor::game {

class PieceEvents;
class VellicorGameEvents;

enum class ColliderFitsType { Vertical = 0, Horizontal = 1 };

// A loose piece: it waits in the deck, follows the finger, and snaps into its place on the board as soon as it comes
// close enough to it at a time when it may be placed.
class DraggablePiece : public Component {
public:
    static constexpr int PieceOrderInDeck = ui::SortingOrders::Deck + 1;
    static constexpr int PieceOrderOutOfDeck = ui::SortingOrders::Deck + 5;
    static void Describe(auto& fields) { fields.template Class<DraggablePiece, Component>(); }

    // `groups` are the level's current ones, shared by all of its pieces: the first is being played.
    void Initialize(Node* levelTransform, std::shared_ptr<PieceGroups> groups,
                    std::shared_ptr<FieldPiecesOrder> fieldOrder,
                    std::shared_ptr<IOriginalPieceInfoProvider> originalPiece,
                    std::shared_ptr<IPiecePutHandler> piecePutHandler, Rectangle* gameFieldRect);
    void AssignPieceAnimations(std::shared_ptr<IPieceAnimations> animations) {
        _pieceAnimations = std::move(animations);
    }
    void AssignDragOffset(std::shared_ptr<IPieceDragOffset> dragOffset) { _dragOffset = std::move(dragOffset); }
    // What counts the piece once it has come to its place, and tells everybody: the level in play.
    void AssignMatch(std::function<void(DraggablePiece&)> match) { _match = std::move(match); }

    DraggablePieceState State = DraggablePieceState::InDeck;
    const std::shared_ptr<IOriginalPieceInfoProvider>& OriginalPiece() const { return _originalPiece; }
    SpriteRenderer* Renderer() const { return _spriteRenderer.Get(); }
    std::string PieceId() const;
    bool IsDragged() const { return State == DraggablePieceState::Dragged; }
    bool IsOverField() const;
    bool IsInitialized() const { return _initialized && _enabled; }  // and has arrived in the deck
    bool IsMovedInScroll() const { return _isMovedInScroll; }
    float MagnetizeDistance() const;
    DateTime LastTimePulled;  // out of the deck; local time
    float DragBaseMultiplier = 0.3f;

    // ---- In the deck ----
    void EnablePiece(Vec2 targetPosition, Vec2 spawnPosition, float delay, Rectangle* parent, Vec2 scale,
                     std::function<void(DraggablePiece&)> onEnabled, Vec2 anchorMin = {0, 0.5f},
                     Vec2 anchorMax = {0, 0.5f});
    void MoveLinearInScroll(Vec2 targetPosition, Vec2 targetScale, float duration, float delay, const Curve& curve,
                            Action onComplete = {});
    void MoveInScrollWithLineSwitch(Vec2 targetPosition, Vec2 pathPoint, Vec2 targetScale, float duration, float delay,
                                    const Curve& curve, Action onComplete = {});
    void ReturnToDeck(Vec2 anchorPosition, Vec2 targetScale, bool pieceWasOverGameField,
                      MaskInteraction maskInteraction);
    void PutToDeckCurved(Vec2 anchorPosition, Vec2 targetScale, MaskInteraction maskInteraction, Action onComplete);

    // ---- Under the finger; positions in the world ----
    void OnDragStarted(MaskInteraction maskInteraction);
    void OnDragMoved(Vec2 position, bool canAttachOnDrag);
    void OnTouchUp();
    void TryMatch(Vec2 position);
    bool CanPlaceNow() const;
    void MoveOnField(Vec3 worldPosition, float duration) { _pieceAnimations->MoveOnField(worldPosition, duration); }
    void ForceCompleteAllAnimations() { _pieceAnimations->ForceCompleteAllAnimations(); }
    void CancelMoveAnimations() { _pieceAnimations->CancelMoveAnimations(); }
    void SetMultiplier(float multiplier) { _dragOffset->SetMultiplier(multiplier); }

    // ---- Drawing order and touch area ----
    void BringToFront();
    int GetFrontEffectOrder(int defaultOrder, int offset) const;
    void UseFieldCollider(bool use);
    void UpdateColliderSize(float deckShortSide, ColliderFitsType fitsType);
    void UpdateColliderSize(float deckShortSide, ColliderFitsType fitsType, Vec2 deckScale);
    void UpdateColliderSize(Vec2 cellSize);
    void UpdateColliderSize(Vec2 cellSize, Vec2 deckScale);
    void OnOrientationChanged(float deckShortSide, ColliderFitsType fitsType);
    // A turn of the screen takes a piece that lay beside the picture out of sight: this brings it back.
    void StayInSight();

    // ---- Geometry ----
    Vec2 GetPieceWorldSize() const;
    Vec2 GetCenterLocalPosition() const;
    Vec2 TransformPointToPivot(Vec2 centerPosition, Vec2 targetScale) const;

    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    void Prepare();
    Action EndOfMoveInScroll(const std::shared_ptr<bool>& ended, Action onComplete);
    // What follows when the piece is back in the deck; it may run several times.
    Action EndOfReturn(const std::shared_ptr<bool>& ended, MaskInteraction maskInteraction, Action onComplete);
    void DoMatch();
    void Apply();
    void FeelPlaced();
    void SetDeckColliderSize(Vec2 touchSize, Vec2 deckScale);
    void ApplyColliderSize();

    void OnLevelWon();
    void OnHintUseStarted(DraggablePiece* piece);
    void ResetMagnetizeDistance(DraggablePiece* piece);
    void StopListening();

    std::shared_ptr<IPieceAnimations> _pieceAnimations;
    std::shared_ptr<IPieceDragOffset> _dragOffset;
    std::shared_ptr<IOriginalPieceInfoProvider> _originalPiece;
    std::shared_ptr<IPiecePutHandler> _piecePutHandler;
    std::function<void(DraggablePiece&)> _match;
    std::shared_ptr<PieceGroups> _groups;
    std::shared_ptr<FieldPiecesOrder> _fieldOrder;
    Ref<Node> _levelTransform;
    Ref<Rectangle> _parent, _gameFieldRect;  // the deck's content; the board
    Ref<SpriteRenderer> _spriteRenderer;
    Ref<BoxCollider> _collider;
    Ref<PieceEvents> _pieceEvents;
    Ref<VellicorGameEvents> _gameEvents;
    Vec2 _deckColliderSize, _fieldColliderSize;
    float _magnetizeDistance = 0;  // in force; a hint widens it
    bool _fieldColliderUsed = false;
    bool _takesInput = true;  // until it is matched
    bool _initialized = false, _enabled = false, _isMovedInScroll = false;
};

}  // namespace vellicor::game
