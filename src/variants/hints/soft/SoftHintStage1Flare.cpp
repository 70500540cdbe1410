/*
 * Plays the first stage as a timed chain: particle flight or pause, then the deck's swing and
 * pulse, then the highlight, whose callback reveals the stage. _schedule and _particle hold what
 * is running, and EndEffects clears both before a new start, an instant completion or a stop.
 * CompleteInstantly still reveals; Stop drops the callback unheard.
 */
#include "variants/hints/soft/SoftHintStage1Flare.h"

#include "game/deck/DeckBase.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/IOriginalPieceInfoProvider.h"
#include "game/window/IGameWindowView.h"

namespace vellicor::variants {

namespace {

constexpr float PauseWithoutFairy = 1;
constexpr float InstantScrollSeconds = 0.1f;
constexpr float FlareDeckSwing = 20;
constexpr Color FlareDeckColor{232 / 255.0f, 216 / 255.0f, 201 / 255.0f, 1};

}  // namespace

SoftHintStage1Flare::SoftHintStage1Flare(const game::HintBoosterData& data, std::shared_ptr<Template> particle)
    : _view(data.View),
      _particleTemplate(std::move(particle)),
      _flourish(std::make_shared<DeckFlourish>(data.View, FlareDeckSwing, FlareDeckColor)) {}

void SoftHintStage1Flare::Play(game::DraggablePiece& piece, Action onComplete) {
    EndEffects();
    _piece = &piece;
    _onComplete = std::move(onComplete);
    game::DeckBase& deck = *_view->Deck();
    _scrollTarget = deck.GetRandomVisibleScrollTargetPosition(piece);
    // Content of 900 in a view of 1000 has nowhere to scroll, so the later steps leave its
    // position alone.
    _canScroll = deck.ScrollContent()->Size().x > deck.GetScrollViewWidth();
    // Set from the start of the flight, even if the deck cannot scroll, so that an interruption
    // can cut the flight short as well.
    _isScrolling = true;

    const Action flourish = WhileAlive(this, &SoftHintStage1Flare::FlourishDeck);
    _particle = HintParticleTrailAnimation::CreateAtHintButton(_particleTemplate.get(), *_view);
    if (_particle) {
        _particle->Play(piece.OriginalPiece()->Position(), {}, flourish);
    } else {
        _schedule = Tween::Call(PauseWithoutFairy, flourish)->SetLink(&deck);
    }
}

void SoftHintStage1Flare::FlourishDeck() {
    game::DeckBase& deck = *_view->Deck();
    auto schedule = Sequence::Make()->SetLink(&deck);
    if (_canScroll) {
        deck.StopScrollMomentum();
        _flourish->Scroll(_scrollTarget, WhileAlive(this, &SoftHintStage1Flare::OnScrolled));
    } else {
        // Without a scroll to report its end, a callback after the same time clears _isScrolling.
        schedule->InsertCallback(DeckFlourish::ScrollSeconds, this, &SoftHintStage1Flare::OnScrolled);
    }
    _flourish->Pulse();
    _schedule = schedule->InsertCallback(DeckFlourish::PulseSeconds, this, [this] {
        _flourish->Highlight(_view->Deck()->GetPartiallyVisiblePieces(),
                             WhileAlive(this, &SoftHintStage1Flare::Reveal));
    });
}

void SoftHintStage1Flare::OnScrolled() {
    _view->Deck()->StopScrollMomentum();
    _isScrolling = false;
}

void SoftHintStage1Flare::CompleteInstantly() {
    if (!_piece) return;
    EndEffects();
    if (_canScroll) {
        game::DeckBase& deck = *_view->Deck();
        deck.StopScrollMomentum();
        // The deck catches up within 0.1 s, while Reveal below runs at once and does not wait for
        // it.
        _schedule = Tween::AnchoredTo(deck.ScrollContent(), _scrollTarget, InstantScrollSeconds)
                        ->SetEase(Ease::OutCubic)
                        ->OnComplete(&deck, &game::DeckBase::StopScrollMomentum);
    }
    // Reveal empties _onComplete before calling it, so one Play reports at most once.
    Reveal();
}

void SoftHintStage1Flare::Stop() {
    EndEffects();
    _onComplete = {};
    _piece = nullptr;
}

void SoftHintStage1Flare::EndEffects() {
    _isScrolling = false;
    SafeKill(std::exchange(_schedule, nullptr));
    _flourish->Reset();
    if (const auto particle = std::exchange(_particle, nullptr)) {
        particle->Kill();
        particle->GetNode()->Destroy();
    }
}

}  // namespace vellicor::variants
