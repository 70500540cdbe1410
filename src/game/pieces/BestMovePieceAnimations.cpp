/*
 * Replaces the usual match effect of a piece with a glow, particles and a word of praise when the
 * wrapper calls the placement a best move. ShowMatchEffect picks the way; the best-move way snaps
 * the piece to its place, plays the first part of the match and then runs the glowing sequence,
 * whose end hands over to FinishMatch. The caller's onComplete is passed along through all these
 * steps.
 */
#include "game/pieces/BestMovePieceAnimations.h"

#include "engine/drawing/Particles.h"
#include "game/board/GameMaterials.h"
#include "game/pieces/BestMoveAnimationView.h"
#include "game/pieces/BestMoveWrapper.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/MatchBurst.h"

namespace vellicor::game {

using app::OptionalObjectType;

namespace {
// Together they make the sequence last 1 + 1 = 2 seconds.
constexpr float GlowSeconds = 1, RestSeconds = 1;
constexpr const char* GlowProgressName = "_GlowProgress";
}  // namespace

BestMovePieceAnimations::BestMovePieceAnimations(game::DraggablePiece& piece, PieceEvents& events,
                                                 std::shared_ptr<game::GameMaterials> gameMaterials,
                                                 GameWindowViewAbObjects* abObjects, BestMoveWrapper& bestMoveWrapper)
    : PieceAnimations(piece, events, std::move(gameMaterials), abObjects), _bestMoveWrapper(&bestMoveWrapper) {}

BestMovePieceAnimations::~BestMovePieceAnimations() = default;

bool BestMovePieceAnimations::IsBestMovePiece() {
    return _bestMoveWrapper && _bestMoveWrapper->IsBestMove(*DraggablePiece);
}

void BestMovePieceAnimations::ShowMatchEffect(Action onComplete) {
    // Asked once, before the praise is reported: OnBestMoveShown restarts the delay, so a later
    // question could get another answer for the same piece.
    if (IsBestMovePiece()) {
        ShowBestMoveAnimation(std::move(onComplete));
    } else {
        PieceAnimations::ShowMatchEffect(std::move(onComplete));
    }
}

void BestMovePieceAnimations::ShowBestMoveAnimation(Action onComplete) {
    // Reported at the start of the effect, so the delay until the next praise runs from here and
    // not from the end of the glow.
    _bestMoveWrapper->OnBestMoveShown(*DraggablePiece);
    Replace(_bestMoveSequence);
    SnapToPlace();
    PlayMatchPartOne([this, onComplete = std::move(onComplete)] { ShowBestMoveEffect(onComplete); });
}

void BestMovePieceAnimations::ShowBestMoveEffect(const Action& onComplete) {
    TakeColorOfPlace();
    StartGlowing();
    SpriteRenderer->SetSortingOrder(DraggablePiece->OriginalPiece()->GetOrder());
    // The particles are started while this list is built, so they play even if no view can be made
    // for the praise. The offsets put the first burst one step above the second when pieces can
    // lie freely on the field.
    ShowPraise({PlayBurst(OptionalObjectType::BestMoveParticlesOne, 1),
                PlayBurst(OptionalObjectType::BestMoveParticlesTwo, 0), PlayRays()});

    auto sequence = Sequence::Make();
    if (_bestMoveMaterial) sequence->Append(Tween::MaterialTo(_bestMoveMaterial, GlowProgressName, 1, GlowSeconds));
    // The empty callback stretches the sequence to its full length. It also keeps the match
    // waiting for those 2 seconds when there is no material to animate.
    sequence->InsertCallback(GlowSeconds + RestSeconds, [] {})->SetLink(PieceNode);
    sequence->OnComplete(this, [this, onComplete] {
        // Cleared before FinishMatch, so that code called from there no longer finds a running
        // sequence.
        _bestMoveSequence = nullptr;
        FinishMatch(onComplete);
    });
    Replace(_bestMoveSequence, sequence);
}

void BestMovePieceAnimations::StartGlowing() {
    static const PropertyName spriteArea("_SpriteUVRect"), glowProgress(GlowProgressName);
    // The copy is made once and reused. The glow progress is written into the material, so a
    // shared one would make other pieces with it glow too.
    if (!_bestMoveMaterial) {
        const auto& authored = GameMaterials->BestMoveMaterial();
        if (!authored) return;
        _bestMoveMaterial = authored->Copy();
    }
    if (const auto& sprite = SpriteRenderer->GetSprite()) {
        const Area area = sprite->FrameInTexture();
        // Passed as the two corners, not as corner and size: a frame at (0.25, 0.5) of size 0.25
        // by 0.25 gives (0.25, 0.5, 0.5, 0.75).
        _bestMoveMaterial->SetVector(spriteArea, {area.x, area.y, area.MaxX(), area.MaxY()});
    }
    // The copy may still hold the end value of an earlier glow, and the tween to 1 would then have
    // nothing to show.
    _bestMoveMaterial->SetFloat(glowProgress, 0);
    SpriteRenderer->SetSharedMaterial(_bestMoveMaterial);
}

Ref<Particles> BestMovePieceAnimations::PlaceParticles(OptionalObjectType type) {
    // Made under the parent of the piece and not under the piece itself, then moved to where the
    // piece is.
    Particles* particles = _bestMoveWrapper->GetParticles(type, PieceNode->Parent());
    if (particles) particles->GetNode()->SetWorldPosition(PieceNode->WorldPosition());
    return particles;
}

Ref<Particles> BestMovePieceAnimations::PlayBurst(OptionalObjectType type, int orderOffset) {
    const Ref<Particles> particles = PlaceParticles(type);
    if (!particles) return nullptr;
    // The order that the particles bring along is the fallback, used when pieces cannot lie freely
    // on the field.
    particles->SetSortingOrder(DraggablePiece->GetFrontEffectOrder(particles->SortingOrder(), orderOffset));
    MatchBurst::FitTo(*particles, PieceSize());
    particles->Play();
    return particles;
}

Ref<Particles> BestMovePieceAnimations::PlayRays() {
    const Ref<Particles> particles = PlaceParticles(OptionalObjectType::BestMoveParticlesRays);
    if (!particles) return nullptr;
    particles->SetSortingOrder(DraggablePiece->OriginalPiece()->GetOrder() - 1);  // from behind the piece
    particles->Play();
    return particles;
}

void BestMovePieceAnimations::ShowPraise(std::vector<Ref<Particles>> particles) {
    Rectangle* container = _bestMoveWrapper->GetInfoMessageContainer();
    _view = container ? _bestMoveWrapper->InstantiateView(container) : nullptr;
    // The view takes over the particles, so that cutting the praise short stops them too. Without
    // a view they simply play on.
    if (_view) _view->Play(_bestMoveWrapper->GetRandomTextKey(), std::move(particles));
}

void BestMovePieceAnimations::ForceCompleteAllAnimations() {
    // The local copy keeps the sequence alive while its completion clears the field. Completing it
    // runs FinishMatch, so the waiting onComplete is not lost.
    if (const SequencePointer running = _bestMoveSequence) running->Complete();
    if (_view) _view->ForceHide();
    PieceAnimations::ForceCompleteAllAnimations();
}

void BestMovePieceAnimations::Dispose() {
    Replace(_bestMoveSequence);
    PieceAnimations::Dispose();
}

// ---- Factory ----

BestMoveAnimationFactory::BestMoveAnimationFactory(BestMoveWrapper& bestMoveWrapper)
    : PieceAnimationFactoryBase(0), _bestMoveWrapper(&bestMoveWrapper) {}

std::shared_ptr<IPieceAnimations> BestMoveAnimationFactory::CreateNewPieceAnimation(
    DraggablePiece& piece, PieceEvents& pieceEvents, std::shared_ptr<GameMaterials> materials,
    GameWindowViewAbObjects* abObjects, levels::LevelModelData& level) {
    return std::make_shared<BestMovePieceAnimations>(piece, pieceEvents, std::move(materials), abObjects,
                                                     *_bestMoveWrapper);
}

}  // namespace vellicor::game
