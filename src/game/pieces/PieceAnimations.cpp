/*
 * Runs the tweens that carry a piece between deck, finger and place, and reports their ends
 * through Events. Moves share MoveSequence and contrast changes share _contrastTweener, so
 * starting one kills its predecessor, and a killed deck move still sends its deck events. A match
 * goes from ShowMatchEffect through PlayMatchPartOne and ShowDefaultAnimation to FinishMatch: the
 * piece snaps to its place, scales for 0.3 seconds, waits 2 seconds under the stars, and is then
 * replaced by the place. Dispose kills whatever still runs and hands back the stars.
 */
#include "game/pieces/PieceAnimations.h"

#include "app/common/Constants.h"
#include "engine/Application.h"
#include "engine/Random.h"
#include "engine/Rectangle.h"
#include "engine/drawing/Particles.h"
#include "game/board/GameMaterials.h"
#include "game/board/ShaderConstants.h"
#include "game/events/PieceEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/MatchBurst.h"
#include "game/window/GameWindowViewAbObjects.h"

namespace vellicor::game {

namespace {
constexpr float FollowSpeed = 25;  // share of the way to the finger, a second
constexpr float CaptureSeconds = 0.5f, ReturnSeconds = 0.5f, MatchScaleSeconds = 0.3f, ParticleSeconds = 2;
constexpr float LowestJump = -60, HighestJump = 100;
}  // namespace

PieceMoveAnimationParams PieceMoveAnimationParams::Default() {
    PieceMoveAnimationParams params;
    params.Curve = app::Constants::Curves::DefaultTween();
    return params;
}

PieceAnimations::PieceAnimations(game::DraggablePiece& piece, PieceEvents& events,
                                 std::shared_ptr<game::GameMaterials> gameMaterials, GameWindowViewAbObjects* abObjects)
    : SpriteRenderer(piece.Renderer()),
      Events(&events),
      PieceNode(piece.GetNode()),
      DraggablePiece(&piece),
      GameMaterials(std::move(gameMaterials)),
      AbObjects(abObjects) {
    // The shared material is set before OwnMaterial is asked for, so that the piece's own material
    // starts from it and the values below are set on that one.
    SpriteRenderer->SetSharedMaterial(GameMaterials->PieceActiveMultiply());
    Material = SpriteRenderer->OwnMaterial();
    Material->SetFloat(ShaderConstants::Intensity, 1);
    Material->SetFloat(ShaderConstants::Contrast, 1);
}

// ---- Moving ----

void PieceAnimations::DragStep(Vec3 target, float deltaTime) {
    const Vec3 position = PieceNode->WorldPosition();
    // A step of 0.02 seconds covers half of the remaining way, 0.02 * 25 = 0.5. From 0.04 seconds
    // on the clamp holds the share at 1, so a slow frame lands on the target and not beyond it.
    PieceNode->SetWorldPosition(Lerp(position, target, Clamp01(deltaTime * FollowSpeed)));
}

// onEnd hangs on the kill of the move, so it also runs when another move takes over or
// CancelMoveAnimations stops this one. It is called even if the piece is gone; the deck event
// needs the piece and is then left out.
void PieceAnimations::StartMove(const SequencePointer& move, Action onEnd) {
    move->SetLink(PieceNode)->OnComplete(this, [this] { MoveSequence = nullptr; });
    move->OnKill(this, [this, onEnd = std::move(onEnd)] {
        Call(onEnd);
        if (DraggablePiece) Events->PieceOccupyInDeckEvent(DraggablePiece.Get());
    });
    // Replace stores the new move before it kills the old one, so the old onEnd already finds this
    // move in MoveSequence.
    Replace(MoveSequence, move);
}

void PieceAnimations::MoveInScroll(Vec2 targetPosition, float duration, float delay, const Curve& curve, Action onEnd) {
    auto move = Tween::AnchoredTo(PieceNode, targetPosition, duration)->SetEase(curve);
    // The delay is part of the sequence, so a move that is still waiting can be cancelled or
    // replaced like one under way.
    StartMove(Sequence::Make()->AppendInterval(delay)->Append(move), std::move(onEnd));
}

void PieceAnimations::MoveInScrollWithLineSwitch(Vec2 targetPosition, Vec2 pathPoint, float duration, float delay,
                                                 const Curve& curve, Action onEnd) {
    auto move = Tween::PathTo(PieceNode, {pathPoint, targetPosition}, duration, Tween::PathKind::CatmullRom);
    StartMove(Sequence::Make()->AppendInterval(delay)->Append(move->SetEase(curve)), std::move(onEnd));
}

// Doesn't go through StartMove, because a piece on the field must not be reported as occupying the
// deck when its move is killed.
void PieceAnimations::MoveOnField(Vec3 worldPosition, float duration) {
    auto move = Tween::MoveTo(PieceNode, worldPosition, duration, Tween::Space::World)->SetEase(Ease::OutSine);
    auto sequence = Sequence::Make()->Append(move)->SetLink(PieceNode);
    sequence->OnComplete(this, [this] { MoveSequence = nullptr; });
    Replace(MoveSequence, sequence);
}

void PieceAnimations::CancelMoveAnimations() {
    Replace(MoveSequence);
}

void PieceAnimations::CompleteTouchUpAnimation() {
    // The braces copy the pointers. Completing a sequence makes its callback clear the member, and
    // the copy keeps the sequence alive until Complete returns.
    for (const SequencePointer& running : {ScaleSequence, MoveSequence}) {
        if (running) running->Complete();
    }
}

// ---- Taking and giving back ----

PieceAnimations::SequencePointer PieceAnimations::CreateScaleSequence(float targetScale, float duration) {
    auto scale = Tween::ScaleTo(PieceNode, targetScale, duration)->SetEase(Ease::InOutSine);
    return Sequence::Make()->Append(scale)->SetLink(PieceNode);
}

void PieceAnimations::AnimateContrast(float value, float duration) {
    if (!Material->Has(ShaderConstants::Contrast)) return;
    Replace(_contrastTweener,
            Tween::MaterialTo(Material, ShaderConstants::ContrastPropertyName, value, duration)->SetLink(PieceNode));
}

void PieceAnimations::HideHighlight() {
    Material->SetFloat(ShaderConstants::Emission, 0);
}

void PieceAnimations::CapturePiece() {
    Events->GetPieceEvent(DraggablePiece.Get());
    Replace(MoveSequence);
    // Only the x of the place's scale is read, since the tween takes a single number; places are
    // taken to be scaled evenly.
    auto scale = CreateScaleSequence(DraggablePiece->OriginalPiece()->LocalScale().x, CaptureSeconds);
    Replace(ScaleSequence, scale->OnComplete(this, [this] { ScaleSequence = nullptr; }));
    AnimateContrast(0, CaptureSeconds);
}

void PieceAnimations::ReturnToDeck(Vec2 position, float initialScale, int spriteOrder, Action onComplete,
                                   bool pieceWasOverGameField) {
    ReturnToDeckDefaultAnimation(position, initialScale, spriteOrder, std::move(onComplete));
}

void PieceAnimations::ReturnToDeckDefaultAnimation(Vec2 position, float initialScale, int spriteOrder,
                                                   Action onComplete) {
    StartReturn(CreateScaleSequence(initialScale, ReturnSeconds), Tween::AnchoredTo(PieceNode, position, ReturnSeconds),
                spriteOrder, true, std::move(onComplete));
}

void PieceAnimations::PutToDeckCurved(Vec2 position, float initialScale, int spriteOrder, Action onComplete) {
    // Drawn anew for each piece, so that several put back at once take different ways. A height
    // below zero bends the jump downwards.
    const float height = App().GetRandom().Range(LowestJump, HighestJump);
    StartReturn(CreateScaleSequence(initialScale, ReturnSeconds)->SetEase(Ease::OutExpo),
                Tween::AnchoredJumpTo(PieceNode, position, height, ReturnSeconds), spriteOrder, false,
                std::move(onComplete));
}

// Scale, contrast and way run side by side for the same half second. The piece keeps its present
// sorting order on the way and gets spriteOrder at the end, also when the move is killed. Only a
// return that the player caused sends PieceReturnToDeckEvent, and a kill after the piece is gone
// tells nobody and skips onComplete.
void PieceAnimations::StartReturn(const SequencePointer& scale, const TweenPointer& way, int spriteOrder,
                                  bool wasTakenOut, Action onComplete) {
    HideHighlight();
    AnimateContrast(1, ReturnSeconds);
    Replace(ScaleSequence, scale->OnComplete(this, [this] { ScaleSequence = nullptr; }));

    auto move = Sequence::Make()->Append(way)->SetLink(PieceNode);
    move->OnComplete(this, [this, spriteOrder, onComplete] {
        MoveSequence = nullptr;
        SpriteRenderer->SetSortingOrder(spriteOrder);
        Events->PieceFinishedReturningToDeck(DraggablePiece.Get());
        Call(onComplete);
    });
    move->OnKill(this, [this, spriteOrder, wasTakenOut, onComplete] {
        if (!DraggablePiece) return;
        SpriteRenderer->SetSortingOrder(spriteOrder);
        Events->PieceOccupyInDeckEvent(DraggablePiece.Get());
        if (wasTakenOut) Events->PieceReturnToDeckEvent(DraggablePiece.Get());
        Events->PieceKilledReturningToDeck(DraggablePiece.Get());
        Call(onComplete);
    });
    Replace(MoveSequence, move);
}

// ---- The match ----

void PieceAnimations::SnapToPlace() {
    // The tweens are stopped before the position is set, as a running move would pull the piece
    // away again. Killing a deck move runs its kill callback, so its events go out before the
    // piece lies on its place.
    Replace(ScaleSequence);
    Replace(MoveSequence);
    Replace(MatchAnimationSequencePartOne);
    PieceNode->SetWorldPosition(DraggablePiece->OriginalPiece()->Position());
}

// At its end the piece looks as its place does, so that nobody sees them change.
void PieceAnimations::PlayMatchPartOne(Action onScaled) {
    SpriteRenderer->SetMaskInteraction(MaskInteraction::VisibleInsideMask);
    AnimateContrast(1, MatchScaleSeconds);
    auto scale = CreateScaleSequence(1, MatchScaleSeconds);
    // Tied to completion alone: if this scaling is killed by SnapToPlace or Dispose, onScaled
    // isn't called and the match goes no further.
    scale->OnComplete(this, [this, onScaled = std::move(onScaled)] {
        MatchAnimationSequencePartOne = nullptr;
        SpriteRenderer->SetSortingOrder(DraggablePiece->OriginalPiece()->GetOrder());
        onScaled();
    });
    Replace(MatchAnimationSequencePartOne, scale);
}

void PieceAnimations::ShowMatchEffect(Action onComplete) {
    // An effect still waiting for its stars is dropped first, otherwise its timer would finish the
    // match a second time.
    Replace(_particleWait);
    ReleaseStarParticles();
    SnapToPlace();
    PlayMatchPartOne([this, onComplete = std::move(onComplete)] { ShowDefaultAnimation(onComplete); });
}

void PieceAnimations::TakeColorOfPlace() {
    const auto* place = DraggablePiece->OriginalPiece()->GetSpriteRenderer();
    // Takes the tint of the place but not its transparency, so the piece stays opaque whatever
    // alpha the place has at the moment.
    if (place) SpriteRenderer->SetColor(place->GetColor().WithAlpha(1));
}

void PieceAnimations::ShowDefaultAnimation(Action onComplete) {
    // The contrast tween has to stop before the values are copied, or its next step would
    // overwrite them. Intensity is set after the copy for the same reason.
    Replace(_contrastTweener);
    if (auto active = GameMaterials->PieceActiveMultiply()) Material->CopyValues(*active);
    TakeColorOfPlace();
    Material->SetFloat(ShaderConstants::Intensity, 1);
    SpriteRenderer->SetSortingOrder(DraggablePiece->OriginalPiece()->GetOrder());

    Replace(_particleWait);
    ReleaseStarParticles();
    SetupStarParticles();
    // The timer and not the particles ends the match, so it also finishes when there were no stars
    // to show. Counted from ShowMatchEffect this is 0.3 + 2 = 2.3 seconds.
    _particleWait = Tween::Call(ParticleSeconds, this, [this, onComplete = std::move(onComplete)] {
                        _particleWait = nullptr;
                        ReleaseStarParticles();
                        FinishMatch(onComplete);
                        AnimationFinished();
                    })->SetLink(PieceNode);
}

// The place and the node are held in locals because listeners and onComplete may do away with the
// piece; after onComplete no member is used. The events go out while the piece is still active,
// and it is switched off only once the place shows.
void PieceAnimations::FinishMatch(const Action& onComplete) {
    const auto place = DraggablePiece->OriginalPiece();
    const Ref<Node> node = PieceNode;
    SpriteRenderer->SetMaskInteraction(MaskInteraction::VisibleInsideMask);
    Contain([&] { Events->PieceMatchedAnimationCompletedEvent(place->GetPieceInfo()); });
    Contain([&] { Events->MatchAnimationFinished(DraggablePiece.Get()); });
    Call(onComplete);
    place->ForceShow();
    if (node) node->SetActive(false);
}

Vec2 PieceAnimations::PieceSize() const {
    return DraggablePiece->GetRectangle()->Size();
}

void PieceAnimations::SetupStarParticles() {
    // The stars are borrowed and go back through ReleaseStarParticles. Without a source, or with
    // none free, the match goes on without them.
    _starParticles = AbObjects ? AbObjects->GetFreeStarParticles(PieceNode->Parent()) : nullptr;
    if (!_starParticles) return;
    _starParticles->GetNode()->SetWorldPosition(PieceNode->WorldPosition());
    _starParticles->SetSortingOrder(DraggablePiece->GetFrontEffectOrder(_starParticles->SortingOrder(), 0));
    // Cleared before duration and size are set, so that nothing of an earlier burst remains in
    // this one.
    _starParticles->StopAndClear();
    _starParticles->Duration = ParticleSeconds;
    MatchBurst::FitTo(*_starParticles, PieceSize());
    _starParticles->Play();
}

void PieceAnimations::ReleaseStarParticles() {
    // The member is emptied before the stars are handed back, so a second call finds nothing and
    // they are returned once.
    const Ref<Particles> held = std::exchange(_starParticles, nullptr);
    if (held && AbObjects) AbObjects->ReleaseStarParticles(held.Get());
}

void PieceAnimations::ForceCompleteAllAnimations() {
    // Works on copies taken at the start. Completing the match scaling starts the wait for the
    // stars, which isn't completed here and runs its 2 seconds.
    for (const SequencePointer& running : {ScaleSequence, MoveSequence, MatchAnimationSequencePartOne}) {
        if (running) running->Complete();
    }
}

void PieceAnimations::Dispose() {
    // Everything is killed, not completed. The wait goes first, so a match cut off here doesn't
    // reach FinishMatch.
    Replace(_particleWait);
    ReleaseStarParticles();
    Replace(MatchAnimationSequencePartOne);
    Replace(ScaleSequence);
    Replace(MoveSequence);
    Replace(_contrastTweener);
}

}  // namespace vellicor::game
