/*
 * Runs a hint's visual from start to stop around one chosen piece. OnStartUse picks the piece,
 * subscribes to events, prepares and locks the deck and plays the effect; OnStopUse undoes this
 * through Dispose. In between, the effect is played again when the piece settles in the deck or
 * the orientation changes, if CanReplay allows it. The beam appears after a delay, while the spark
 * starts at once and a schedule makes the deck follow.
 */
#include "variants/hints/effects/HintEffectVisuals.h"

#include "app/common/EDebugUtils.h"
#include "app/common/ListExtensions.h"
#include "game/deck/DeckBase.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/IOriginalPieceInfoProvider.h"
#include "game/window/GameWindowOrientationController.h"
#include "game/window/IGameWindowView.h"
#include "ui/SortingOrders.h"
#include "variants/hints/effects/HintParticleTrailAnimation.h"

namespace vellicor::variants {

namespace {

constexpr float LightsDelay = 0.3f;  // until the deck has scrolled
constexpr float SheenLengthPerDistance = 1.1f;

constexpr float SparkFlourishDelay = 1.7f, SparkDeckSwing = 40;
constexpr Color SparkDeckColor{239 / 255.0f, 215 / 255.0f, 199 / 255.0f, 1};
constexpr size_t MostCandidates = 4;

}  // namespace

// ---- What both have in common ----

void HintEffectVisualBase::OnStartUse(game::HintVisualUseData* use) {
    _pieceInUse = use && use->SelectPiece ? use->SelectPiece() : nullptr;
    if (_pieceInUse) {
        _data.PieceEvents->PieceOccupyInDeckEvent.Add(this, &HintEffectVisualBase::OnPieceOccupy);
        if (auto* orientation = _data.View->OrientationController()) {
            orientation->OnFullyChanged.Add(this, &HintEffectVisualBase::OnOrientationChanged);
        }
        _data.GameEvents->StartHintUse(_pieceInUse.Get());
        PrepareDeck();
        _data.View->Deck()->SetScrollLocked(true);
        // A piece still on its way into the deck gets its effect later, from OnPieceOccupy.
        if (!_pieceInUse->IsMovedInScroll()) PlayEffect();
    } else {
        app::EDebugUtils::LogToLocalAndAnalytics(
            "hint", "no_visual", "visual was not shown as no piece to show visual found; btw hint was used",
            app::GameHandledReasonClient::invalid_usage);
    }
    // This tells that the start is done, not that the effect is over, and it is called without a
    // piece too.
    if (use) Call(use->OnComplete);
}

void HintEffectVisualBase::OnStopUse(game::HintVisualUseData* use) {
    Dispose();
    _pieceInUse = nullptr;
    _data.GameEvents->EndHintUse();
    if (use) Call(use->OnComplete);
}

// Can run without OnStopUse and more than once: the handlers are removed by owner, and StopEffect
// empties what it stops.
void HintEffectVisualBase::Dispose() {
    if (_data.PieceEvents) _data.PieceEvents->PieceOccupyInDeckEvent.RemoveAll(this);
    StopEffect();
    if (!_data.View) return;
    if (auto* deck = _data.View->Deck()) deck->SetScrollLocked(false);
    if (auto* orientation = _data.View->OrientationController()) orientation->OnFullyChanged.RemoveAll(this);
}

void HintEffectVisualBase::OnPieceOccupy(game::DraggablePiece* piece) {
    if (piece && _pieceInUse == piece && CanReplay()) PlayEffect();
}

void HintEffectVisualBase::OnOrientationChanged() {
    if (!_pieceInUse || !CanReplay()) return;
    // The deck and the piece's place may have moved, so the effect starts anew from the new
    // positions.
    _data.View->Deck()->ScrollTo(*_pieceInUse);
    PlayEffect();
}

// ---- The beam ----

void HintLightsEffectVisual::PrepareDeck() {
    _data.View->Deck()->ScrollTo(*_pieceInUse);
}

bool HintLightsEffectVisual::CanReplay() const {
    return !_pieceInUse->IsMovedInScroll() && !_pieceInUse->IsDragged();
}

void HintLightsEffectVisual::PlayEffect() {
    if (!_effect) return;
    // Plays in quick succession leave one pending spawn, and the old beam stays until Spawn
    // removes it.
    SafeKill(_delayedSpawn);
    _delayedSpawn = Tween::Call(LightsDelay, this, &HintLightsEffectVisual::Spawn)->SetLink(_pieceInUse);
}

void HintLightsEffectVisual::Spawn() {
    StopEffect();
    _lights = &HintLightsAnimation::CreateFor(*_pieceInUse, *_effect, ui::SortingOrders::Deck);
    const Vec3 from = _pieceInUse->GetNode()->WorldPosition();
    const Vec3 way = _pieceInUse->OriginalPiece()->Position() - from;
    _lights->GetNode()->SetWorldPosition(from);
    // The beam is a tenth longer than the distance: 4 gives 4.4.
    _lights->PointTo(way, SheenLengthPerDistance * way.Length());
    _lights->Play();
    _lights->Show();
}

void HintLightsEffectVisual::StopEffect() {
    SafeKill(std::exchange(_delayedSpawn, nullptr));
    // The field is emptied at once, while the old beam fades out and destroys its own node.
    if (const auto lights = std::exchange(_lights, nullptr)) lights->Dismiss();
}

// ---- The spark ----

HintParticleEffectVisual::HintParticleEffectVisual(const game::HintBoosterData& data,
                                                   std::shared_ptr<Template> particle)
    : HintEffectVisualBase(data, std::move(particle)),
      _flourish(std::make_shared<DeckFlourish>(data.View, SparkDeckSwing, SparkDeckColor)) {}

void HintParticleEffectVisual::PlayEffect() {
    auto* spark = HintParticleTrailAnimation::CreateAtHintButton(_effect.get(), *_data.View);
    if (!spark) return;
    // The spark is not kept here, so StopEffect leaves it alone; its callback stops the hint if
    // the game events are still alive.
    spark->Play(_pieceInUse->OriginalPiece()->Position(),
                WhileAlive(_data.GameEvents, &game::VellicorGameEvents::ForceStopHint));
    StopEffect();
    // The flourish comes at 1.7 seconds and the highlight at 1.7 + 0.667 = 2.367, when the pulse,
    // which uses the same glow slot, has run its course.
    _schedule = Sequence::Make()
                    ->AppendInterval(SparkFlourishDelay)
                    ->AppendCallback(this, &HintParticleEffectVisual::FlourishDeck)
                    ->AppendInterval(DeckFlourish::PulseSeconds)
                    ->AppendCallback(this, &HintParticleEffectVisual::HighlightCandidates)
                    ->SetLink(_pieceInUse);
}

void HintParticleEffectVisual::FlourishDeck() {
    _flourish->Scroll(_data.View->Deck()->GetScrollTargetPosition(*_pieceInUse), {});
    _flourish->Pulse();
}

void HintParticleEffectVisual::HighlightCandidates() {
    // The scroll takes 0.499 seconds and this comes 0.667 after its start, so the visible pieces
    // are those at the new position.
    game::DraggablePieces candidates = _data.View->Deck()->GetVisiblePieces();
    app::ListExtensions::ShuffleInPlace(candidates);
    const auto hinted = std::ranges::find(candidates, _pieceInUse);
    // The hinted piece goes to the front to survive the cut: with 7 visible, it and 3 random
    // others glow. If it is not visible, the 4 are random.
    if (hinted != candidates.end()) std::iter_swap(hinted, candidates.begin());
    candidates.resize(std::min(candidates.size(), MostCandidates));
    _flourish->Highlight(candidates, {});
}

void HintParticleEffectVisual::StopEffect() {
    SafeKill(std::exchange(_schedule, nullptr));
    _flourish->Reset();
}

}  // namespace vellicor::variants
