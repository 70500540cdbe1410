#pragma once

#include <functional>

#include "engine/Math.h"
#include "engine/tween/Curve.h"

namespace vellicor::game {

// How one piece moves and shows itself. Variants bring their own.
class IPieceAnimations {
public:
    virtual ~IPieceAnimations() = default;
    virtual void DragStep(Vec3 target, float deltaTime) = 0;  // in the world
    virtual void MoveInScroll(Vec2 targetPosition, float duration, float delay, const Curve& curve, Action onEnd) = 0;
    virtual void MoveInScrollWithLineSwitch(Vec2 targetPosition, Vec2 pathPoint, float duration, float delay,
                                            const Curve& curve, Action onEnd) = 0;
    virtual void CapturePiece() = 0;  // a drag begins
    // The completion may be called more than once.
    virtual void ReturnToDeck(Vec2 position, float initialScale, int spriteOrder, Action onComplete,
                              bool pieceWasOverGameField) = 0;
    virtual void PutToDeckCurved(Vec2 position, float initialScale, int spriteOrder, Action onComplete) = 0;
    virtual void ReleaseOnField() = 0;
    virtual void MoveOnField(Vec3 worldPosition, float duration) = 0;
    virtual void CompleteTouchUpAnimation() = 0;
    virtual void ShowMatchEffect(Action onComplete) = 0;
    virtual void ForceCompleteAllAnimations() = 0;
    virtual void CancelMoveAnimations() = 0;
    virtual void Dispose() = 0;
};

// Timing of pieces that make room or close up in the deck, in seconds.
struct PieceMoveAnimationParams {
    float Duration = 0.5f;
    engine::Curve Curve;
    float StartDelayMovingRight = 0, PerObjectDelayMovingRight = 0;
    float StartDelayMovingLeft = 0, PerObjectDelayMovingLeft = 0;

    static PieceMoveAnimationParams Default();
};

}  // namespace vellicor::game
