/*
 * Runs the level's entrance and its fade to the bare picture. PlayShow anchors the board, waits
 * out a delay in a sequence, and then lets the background and the deck report back in turn until
 * OnPiecesSpawned announces the pieces. PlayPreWin and FadeOutToPreWin take away the UI, the deck
 * and the draggable pieces and move the level to its centred place. Both directions share
 * _showSequence: fading the deck kills it, so a deck still waiting out its delay isn't brought in.
 * Initialize has to come first, because it stores the events, the provider and the level used
 * later.
 */
#include "game/window/GameWindowTransitionController.h"

#include "core/di/ProjectContext.h"
#include "game/board/GameField.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/events/PieceEvents.h"
#include "game/pieces/DraggablePiece.h"

namespace vellicor::game {

namespace {

// At once when there is no time for it: a tween would show a frame of before.
template <class T>
void Fade(T* target, float alpha, float duration) {
    if (duration <= 0) {
        target->SetAlpha(alpha);
    } else {
        Tween::FadeTo(target, alpha, duration)->SetEase(Ease::InOutSine)->SetLink(target);
    }
}

}  // namespace

void GameWindowTransitionController::Initialize(GameField& gameField, std::shared_ptr<LevelPlay> level) {
    _pieceEvents = ProjectContext::GetInstance<PieceEvents>();
    _showAnimationProvider = ProjectContext::GetInstance<BackgroundShowAnimationProvider>();
    _gameField = &gameField;
    _level = std::move(level);
}

void GameWindowTransitionController::UnInitialize() {
    StopShowAnimation();
    if (_uiCanvasGroup) Tween::KillAll(_uiCanvasGroup.Get());
}

// ---- The level comes ----

void GameWindowTransitionController::PlayShow(Action onComplete) {
    if (!_hasStarted) {
        _pieceEvents->ShowGroupOnLevelStartEvent(_level->GetLevelData()->Groups()->CurrentLevelGroup().get());
    }
    _orientationController->UpdateUiAnchors(
        WhileAlive(this, [this, onComplete = std::move(onComplete)] { OnAnchored(onComplete); }));
}

void GameWindowTransitionController::OnAnchored(const Action& onComplete) {
    // Stands before the early return, so the caller's completion runs on a return to the screen as
    // well as on the first show.
    Call(onComplete);
    if (std::exchange(_hasStarted, true)) return;  // from under another screen it comes back as it was left
    const auto animation = _showAnimationProvider->Current();
    const float delay = animation ? animation->DeckShowDelay() : BackgroundShowAnimationProvider::DefaultDeckShowDelay;
    _showSequence = Sequence::Make()
                        ->AppendInterval(delay)
                        ->AppendCallback(this, &GameWindowTransitionController::ShowDeck)
                        ->SetLink(this);
    _showSequence->OnComplete(this, [this] { _showSequence = nullptr; });
}

void GameWindowTransitionController::ShowDeck() {
    _level->OnPreShow();
    _backgroundController->RequestDeckShow(WhileAlive(this, [this] {
        _deck->OnLevelShown(WhileAlive(this, &GameWindowTransitionController::OnPiecesSpawned));
    }));
}

void GameWindowTransitionController::OnPiecesSpawned() {
    // Set before the event goes out, so a listener that reads the flag already finds it true.
    PiecesAddedToScroll = true;
    _pieceEvents->PiecesAddedToScroll();
}

// ---- Only the picture stays ----

void GameWindowTransitionController::PlayPreWin(bool animated, Action onFadeComplete) {
    // Without animation nothing is faded here, yet the wait below still lasts UiFadeDuration, so
    // onFadeComplete comes after the same delay either way.
    if (animated) FadeOutToPreWin(true, false);
    _finalButtons->ShowContinueButton();
    Tween::Call(UiFadeDuration, this,
                [this, onFadeComplete = std::move(onFadeComplete)] {
                    _finalButtons->SetContinueButtonActive(true);
                    Call(onFadeComplete);
                })
        ->SetUnscaled()
        ->SetLink(this);
}

void GameWindowTransitionController::FadeOutToPreWin(bool animated, bool previewMode) {
    FadeUi(FadeType::Out, animated);
    _deck->Hide();
    for (const Ref<Node>& object : _objectsToHideBeforeWin) {
        if (object) object->SetActive(false);
    }
    if (!_gameFieldCenteredRect) return;
    if (previewMode) {
        _level->InstantAttachToRectTransform(_gameFieldCenteredRect.Get());
    } else {
        _level->AttachLevelToRectTransform(_gameFieldCenteredRect.Get(), false, {});
    }
}

void GameWindowTransitionController::FadeUi(FadeType fadeType, bool animated) {
    // _fadeType starts as In, so a first FadeUi(In) does nothing. A repeated call leaves a running
    // fade alone.
    if (fadeType == _fadeType) return;
    const float duration = animated ? UiFadeDuration : 0;
    // A fade in the other direction may still be running, and both would write the same alpha.
    Tween::KillAll(_uiCanvasGroup.Get());
    Fade(_uiCanvasGroup.Get(), fadeType == FadeType::Out ? 0 : 1, duration);
    FadeDeck(fadeType, duration);
    // Only FadeUi records the state. FadeDeck can be called by itself without changing what the
    // next FadeUi compares with.
    _fadeType = fadeType;
}

void GameWindowTransitionController::FadeDeck(FadeType fadeType, float duration) {
    StopShowAnimation();
    const float alpha = fadeType == FadeType::Out ? 0 : 1;
    Tween::KillAll(_scrollCanvasGroup.Get());
    Fade(_scrollCanvasGroup.Get(), alpha, duration);
    for (const Ref<DraggablePiece>& piece : _level->GetLevelData()->Groups()->GetAllDraggablePieces()) {
        if (piece && piece->Renderer()) Fade(piece->Renderer(), alpha, duration);
    }
}

}  // namespace vellicor::game
