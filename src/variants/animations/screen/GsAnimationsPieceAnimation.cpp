/*
 * Plays a pooled visual for a piece that has landed in its place, then lets the place take over
 * from the piece. The factory gives each animation a copy of the shared effects, whose pools are
 * therefore common to all pieces. ShowMatchEffect picks the visual and starts it, and Finish runs
 * at its end to raise the match events and swap piece for place. With no visual the base class
 * plays its own effect, and a visual that throws on starting is replaced by the default animation.
 */
#include "variants/animations/screen/GsAnimationsPieceAnimation.h"

#include "engine/drawing/SpriteRenderer.h"
#include "game/events/PieceEvents.h"
#include "game/pieces/BestMoveWrapper.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/IOriginalPieceInfoProvider.h"
#include "variants/animations/screen/GsAnimationsWrapper.h"

namespace vellicor::variants {

// The base is constructed before the members, so effects.BestMove is read before effects is moved
// from.
GsAnimationsPieceAnimation::GsAnimationsPieceAnimation(game::DraggablePiece& piece, game::PieceEvents& events,
                                                       std::shared_ptr<game::GameMaterials> materials,
                                                       game::GameWindowViewAbObjects* abObjects, GsPieceEffects effects)
    : BestMovePieceAnimations(piece, events, std::move(materials), abObjects, *effects.BestMove),
      _effects(std::move(effects)) {}

std::shared_ptr<GsAnimationsPieceVisual> GsAnimationsPieceAnimation::CreateVisual(bool isBestMove) const {
    GsAnimationsWrapper& wrapper = *_effects.Wrapper;
    // The switches are checked again for each piece because the factory, and with it a pool, can
    // outlive a change of the configuration. A best move whose glow is off gets null here, not the
    // wave.
    if (isBestMove && wrapper.IsBestMoveEnabled() && _effects.BestMovePool) {
        return std::make_shared<GsAnimationsBestMoveGlow>(*DraggablePiece, wrapper, _effects.BestMovePool,
                                                          *_effects.BestMove);
    }
    if (!isBestMove && wrapper.IsPiecePlacedEnabled() && _effects.PiecePlacedPool) {
        return std::make_shared<GsAnimationsPiecePlacedWave>(*DraggablePiece, wrapper, _effects.PiecePlacedPool);
    }
    return nullptr;
}

void GsAnimationsPieceAnimation::ShowMatchEffect(Action onComplete) {
    const bool isBestMove = IsBestMovePiece();
    if (_visual) _visual->Dispose();
    _visual = CreateVisual(isBestMove);
    if (!_visual) return BestMovePieceAnimations::ShowMatchEffect(std::move(onComplete));

    // The base class's ShowMatchEffect is not run on this path, so the best move is reported here.
    if (isBestMove) _effects.BestMove->OnBestMoveShown(*DraggablePiece);
    SnapToPlace();
    SpriteRenderer->SetSortingOrder(DraggablePiece->OriginalPiece()->GetOrder());
    // The callback is empty because the end of the visual, not of this part, completes the match.
    PlayMatchPartOne([] {});
    try {
        // The lambda copies onComplete instead of moving it, since the catch block below still
        // needs it.
        _visual->Play(WhileAlive(this, [this, onComplete] { Finish(onComplete); }));
    } catch (const std::exception& error) {
        ReportAnimationFailure(_visual->Name(), error.what());
        // Clearing the member keeps a later ForceCompleteAllAnimations or Dispose from touching
        // the failed visual.
        std::exchange(_visual, nullptr)->Dispose();
        ShowDefaultAnimation(std::move(onComplete));
    }
}

// The place takes over from the piece, even if a listener fails.
void GsAnimationsPieceAnimation::Finish(const Action& onComplete) {
    // Place and node are taken before any outside code runs, as a listener or onComplete may bring
    // down the piece. That is also why the node is checked again at the end.
    const auto place = DraggablePiece->OriginalPiece();
    const Ref<Node> node = PieceNode;
    try {
        SpriteRenderer->SetMaskInteraction(MaskInteraction::VisibleInsideMask);
        Events->PieceMatchedAnimationCompletedEvent(place->GetPieceInfo());
        Events->MatchAnimationFinished(DraggablePiece.Get());
    } catch (const std::exception& error) {
        ReportAnimationFailure("GsAnimationsPieceAnimation", error.what());
    }
    Call(onComplete);
    place->ForceShow();
    if (node) node->SetActive(false);
}

void GsAnimationsPieceAnimation::ForceCompleteAllAnimations() {
    // The local copy keeps the visual alive and reachable even if the base call leads to Dispose,
    // which clears the member.
    const auto visual = _visual;
    BestMovePieceAnimations::ForceCompleteAllAnimations();
    if (visual) visual->ForceComplete();
}

void GsAnimationsPieceAnimation::Dispose() {
    if (const auto visual = std::exchange(_visual, nullptr)) visual->Dispose();
    BestMovePieceAnimations::Dispose();
}

// ---- Factory ----

GsAnimationsPieceAnimationFactory::GsAnimationsPieceAnimationFactory(game::BestMoveWrapper& bestMove,
                                                                     GsAnimationsWrapper& wrapper,
                                                                     const std::shared_ptr<Template>& bestMoveEffect,
                                                                     const std::shared_ptr<Template>& piecePlacedEffect)
    : game::PieceAnimationFactoryBase(0),
      _effects{&wrapper, &bestMove, bestMoveEffect ? std::make_shared<EffectPool>(bestMoveEffect) : nullptr,
               piecePlacedEffect ? std::make_shared<EffectPool>(piecePlacedEffect) : nullptr} {}

std::shared_ptr<game::IPieceAnimations> GsAnimationsPieceAnimationFactory::CreateNewPieceAnimation(
    game::DraggablePiece& piece, game::PieceEvents& pieceEvents, std::shared_ptr<game::GameMaterials> materials,
    game::GameWindowViewAbObjects* abObjects, levels::LevelModelData&) {
    return std::make_shared<GsAnimationsPieceAnimation>(piece, pieceEvents, std::move(materials), abObjects, _effects);
}

void GsAnimationsPieceAnimationFactory::WarmUp() {
    for (const auto& pool : {_effects.BestMovePool, _effects.PiecePlacedPool}) {
        if (pool) pool->Clear();
    }
}

}  // namespace vellicor::variants
