#pragma once

#include "engine/Event.h"
#include "engine/Rectangle.h"
#include "game/pieces/DeckEmptySpace.h"
#include "game/pieces/DraggablePieces.h"

namespace vellicor::game {

class IBoosterPreparationStep;
class LevelPlay;

enum class DeckType { Default = 0, Vertical3Line = 1 };

// The strip at the edge of the game screen in which the loose pieces wait.
class DeckBase : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<DeckBase, Component>(); }

    Event<bool> HintLockAnimationPlaying;                             // while true, the hint button rests
    std::shared_ptr<IBoosterPreparationStep> BoosterPreparationStep;  // may be null

    virtual DeckType GetDeckType() const = 0;
    virtual bool IsLocked() const = 0;  // takes no touch now
    virtual void Initialize(LevelPlay& level) = 0;
    virtual void OnLevelShown(Action onDraggablePiecesSpawned) = 0;
    virtual void OnOutOfScroll(DraggablePiece& piece) = 0;  // it is being taken out
    virtual void OverrideOutOfDeckIndex(int index) = 0;     // where the piece that is out comes back to
    virtual void AddEmptySpace(const DeckEmptySpace& emptySpace) = 0;
    virtual void RemoveEmptySpace(const DeckEmptySpace& emptySpace) = 0;
    virtual bool TryGetEmptySpaceForPosition(Vec3 worldPosition, DeckEmptySpace& emptySpace) = 0;
    virtual int GetPiecesCountScrollViewFits() = 0;
    virtual float GetScrollViewHeight() = 0;
    virtual float GetScrollViewWidth() = 0;
    virtual void OnTouchUp() = 0;
    virtual void ScrollTo(DraggablePiece& piece) = 0;
    virtual void SetScrollLocked(bool locked) = 0;
    virtual Rectangle* ScrollContent() = 0;
    // Positions of the content that bring a piece to the middle, or to any visible place.
    virtual Vec2 GetScrollTargetPosition(DraggablePiece& piece) = 0;
    virtual Vec2 GetRandomVisibleScrollTargetPosition(DraggablePiece& piece) = 0;
    virtual void ScrollToPosition(Vec2 targetAnchoredPosition, Action onComplete) = 0;
    virtual void StopScrollMomentum() = 0;
    virtual const DraggablePieces& CurrentPieces() = 0;  // in their order
    virtual DraggablePieces GetVisiblePieces() = 0;
    virtual DraggablePieces GetPartiallyVisiblePieces() = 0;
    virtual void OnOrientationChanged() = 0;
    virtual void AnimateMove() = 0;
    virtual bool NeedToExtractPiece(Vec2 currentPosition, Vec2 attachPosition, DraggablePiece& piece) = 0;
    virtual void OnEarlyOrientationChanged() = 0;
    virtual void Hide() = 0;
    virtual void Reorder(const DraggablePieces& newOrder) = 0;

    // At once, without animation.
    void Warp(DraggablePiece& piece);
    void WarpToPosition(Vec2 targetAnchoredPosition);
    bool ContainsWorldPosition(Vec3 worldPosition);
    void OnHintLockAnimationPlaying(bool playing) { HintLockAnimationPlaying(playing); }

    static DraggablePieces CollectPiecesInViewport(Rectangle& viewport, const DraggablePieces& pieces,
                                                   bool fullyVisibleOnly);
    static bool IsPartiallyVisibleInViewport(Rectangle& viewport, DraggablePiece& piece);
    static bool IsFullyVisibleInViewport(Rectangle& viewport, DraggablePiece& piece);
    static Area GetPieceBoundsInViewport(Rectangle& viewport, DraggablePiece& piece);
};

}  // namespace vellicor::game
