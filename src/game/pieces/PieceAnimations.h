#pragma once

#include "engine/drawing/SpriteRenderer.h"
#include "engine/tween/Sequence.h"
#include "game/pieces/IPieceAnimations.h"

namespace vellicor::engine {
class Particles;
}

namespace vellicor::game {

class DraggablePiece;
class GameMaterials;
class GameWindowViewAbObjects;
class PieceEvents;

// The standard animations of a piece: it glides in the deck, follows the finger, and snaps to its place in a burst of
// stars, after which the place itself is shown.
class PieceAnimations : public Object, public IPieceAnimations {
public:
    PieceAnimations(DraggablePiece& piece, PieceEvents& events, std::shared_ptr<GameMaterials> gameMaterials,
                    GameWindowViewAbObjects* abObjects);

    void DragStep(Vec3 target, float deltaTime) override;
    void MoveInScroll(Vec2 targetPosition, float duration, float delay, const Curve& curve, Action onEnd) override;
    void MoveInScrollWithLineSwitch(Vec2 targetPosition, Vec2 pathPoint, float duration, float delay,
                                    const Curve& curve, Action onEnd) override;
    void CapturePiece() override;
    void ReturnToDeck(Vec2 position, float initialScale, int spriteOrder, Action onComplete,
                      bool pieceWasOverGameField) override;
    void PutToDeckCurved(Vec2 position, float initialScale, int spriteOrder, Action onComplete) override;
    void ReleaseOnField() override { HideHighlight(); }
    void MoveOnField(Vec3 worldPosition, float duration) override;
    void CompleteTouchUpAnimation() override;
    void ShowMatchEffect(Action onComplete) override;
    void ForceCompleteAllAnimations() override;
    void CancelMoveAnimations() override;
    void Dispose() override;

protected:
    using TweenPointer = std::shared_ptr<Tween>;
    using SequencePointer = std::shared_ptr<Sequence>;

    virtual void AnimationFinished() {}  // at the very end of the match effect

    SequencePointer CreateScaleSequence(float targetScale, float duration);
    void ReturnToDeckDefaultAnimation(Vec2 position, float initialScale, int spriteOrder, Action onComplete);
    void ShowDefaultAnimation(Action onComplete);
    // The piece lies exactly where it belongs, and whatever moved it has stopped.
    void SnapToPlace();
    // Scales it to its size on the board; at the end it is drawn in its place's order, clipped by the board.
    void PlayMatchPartOne(Action onScaled);
    // Ends the match: everybody is told, and the place takes over.
    void FinishMatch(const Action& onComplete);
    void TakeColorOfPlace();
    Vec2 PieceSize() const;
    // Puts another animation in the place of a running one, which ends without completing.
    template <class T>
    static void Replace(std::shared_ptr<T>& running, std::type_identity_t<std::shared_ptr<T>> next = nullptr) {
        SafeKill(std::exchange(running, std::move(next)));
    }

    Ref<engine::SpriteRenderer> SpriteRenderer;
    Ref<PieceEvents> Events;
    Ref<Node> PieceNode;
    Ref<game::DraggablePiece> DraggablePiece;
    std::shared_ptr<game::GameMaterials> GameMaterials;
    std::shared_ptr<engine::Material> Material;  // the piece's own
    Ref<GameWindowViewAbObjects> AbObjects;
    SequencePointer ScaleSequence, MoveSequence, MatchAnimationSequencePartOne;

private:
    void StartMove(const SequencePointer& move, Action onEnd);
    // Into the deck. `wasTakenOut`: by the player, so that it is told as a return.
    void StartReturn(const SequencePointer& scale, const TweenPointer& way, int spriteOrder, bool wasTakenOut,
                     Action onComplete);
    void AnimateContrast(float value, float duration);
    void HideHighlight();
    void SetupStarParticles();
    void ReleaseStarParticles();

    TweenPointer _contrastTweener, _particleWait;
    Ref<Particles> _starParticles;
};

}  // namespace vellicor::game
