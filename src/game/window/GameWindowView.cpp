/*
 * Wires the game screen's controllers to one level and passes calls between them. Initialize
 * builds the level in play and the board, then hands them to the transition, the deck, the
 * progress display and others. Subscribe and OnUnsubscribe switch the input and the event handlers
 * on and off. The handlers for matches, mistakes, pulled pieces and the win flash rely on what
 * Initialize stored. The last part answers the window's own steps: show, hide, change of
 * orientation and unload.
 */
#include "game/window/GameWindowView.h"

#include "app/ads/IAdsVellicorManager.h"
#include "app/common/OptionalService.h"
#include "engine/Log.h"
#include "engine/ui/CanvasScaler.h"
#include "game/board/GameField.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/deck/DeckInputController.h"
#include "game/deck/IDeckParams.h"
#include "game/deck/ISoftPieces.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/GameFieldMistake.h"
#include "game/pieces/PulledPieceTracker.h"
#include "game/win/IFinishFx.h"
#include "game/window/GameFieldMistakeOverrideProvider.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::game {

using app::OptionalService;

// ---- The level comes in ----

void GameWindowView::Initialize(Node* levelObject, IGameWindowController& controller) {
    _controller = &controller;
    _mainModel = ProjectContext::GetInstance<levels::MainModel>();
    _pieceEvents = ProjectContext::GetInstance<PieceEvents>();
    // Takes the model and the events by reference, so both must be fetched before this line.
    _pulledPieceTracker = std::make_shared<PulledPieceTracker>(*_mainModel, *_pieceEvents);
    std::shared_ptr<levels::LevelModel> model = _mainModel->CurrentLevelModel;
    IDeckParamsController& deckParams = OptionalService<IDeckParams>().Controller();

    _navBars->Initialize(*_mainModel, OptionalService<app::IAdsVellicorManager>(),
                         *ProjectContext::GetInstance<savedata::PlayerData>(), _deck->GetDeckType());
    _deckInputController = levelObject->Add<DeckInputController>();
    _deckInputController->Init(*this, {deckParams.GetDeckHover(*_deck)});
    OptionalService<ISoftPieces>().NamePieces(*levelObject, model->Data->OrvilId);
    // The board, transition, tutorial, deck and final buttons below are given this level, so it
    // has to exist before them.
    _level = std::make_shared<LevelPlay>(levelObject, *this);
    _gameField = _gameFieldTemplate->Instantiate<game::GameField>();
    // The board gets a function instead of a value, so the resolution is read from the canvas
    // whenever it is asked for and not fixed at this moment.
    _gameField->Initialize(_level, model, [view = Ref(this)] { return view->GetReferenceResolution(); });

    _gameTimeTracker->Initialize(*_mainModel, *ProjectContext::GetInstance<VellicorGameEvents>());
    _orientationController->Initialize(model, SafeArea(), *_gameField, _deckInputController.Get());
    _transitionController->Initialize(*_gameField, _level);
    if (_tutorialView) _tutorialView->Initialize(*_level);
    _deck->Initialize(*_level);
    _abObjects->Initialize(_level->GetLevelData());
    _backgroundController->Initialize(*model, _level->LevelBorder(),
                                      [bars = _navBars](const Color& progressBack, const Color& deck) {
                                          if (bars) bars->PaintProgressBar(progressBack, deck);
                                      });
    _progressController->Initialize(model, deckParams.GetProgressTextIndex(*model),
                                    _level->GetLevelData()->TotalPiecesCount());
    _finalButtons->Initialize(_level);
    UpdateHintButton();
    for (const auto& watcher : _swipeWatchers) watcher->Initialize(model);
}

Rectangle* GameWindowView::WindowsRoot() {
    auto* manager = GetInParents<ui::WindowsManager>();
    return manager ? manager->GetRectangle() : nullptr;
}

Vec2 GameWindowView::GetReferenceResolution() {
    return GetInParents<CanvasScaler>()->ReferenceResolution();
}

// ---- Input ----

void GameWindowView::Subscribe(Action onBack, std::function<void(HintButtonPlacement)> onBoosterButton,
                               Action onContinueButton) {
    // Takes back the reason that OnUnsubscribe adds. Only this one is removed, so input stays
    // disabled if another reason is still set.
    DeckInputDisableReasons::Get().Remove(DeckInputDisableReason::Unsubscribed);
    _gameTimeTracker->StartTracking();
    _navBars->Subscribe(onBack, onBoosterButton, _mainModel->CurrentLevelModel->Data->IsTutorial());
    _finalButtons->Subscribe(std::move(onContinueButton));
    _pieceEvents->RewardEvent.Add(this, &GameWindowView::PlayFlashFxAnimation);
    _progressController->Subscribe();
    _pulledPieceTracker->Subscribe();
    _level->Subscribe();
    _deck->HintLockAnimationPlaying.Add(this, &GameWindowView::LockHintButton);
    for (const auto& watcher : _swipeWatchers) watcher->Subscribe();
    // Comes last, so the extra canvases take no touches before the handlers above are in place.
    SetRaycasts(true);
}

void GameWindowView::OnUnsubscribe() {
    // Initialize sets _level after the events and the tracker used below. While it is null there
    // is nothing to undo.
    if (!_level) return;
    _pieceEvents->RewardEvent.Remove(this, &GameWindowView::PlayFlashFxAnimation);
    _progressController->Unsubscribe();
    _pulledPieceTracker->Unsubscribe();
    _level->UnSubscribe();
    _navBars->Unsubscribe();
    _finalButtons->Unsubscribe();
    _deck->HintLockAnimationPlaying.Remove(this, &GameWindowView::LockHintButton);
    DeckInputDisableReasons::Get().Add(DeckInputDisableReason::Unsubscribed);
    for (const auto& watcher : _swipeWatchers) watcher->Unsubscribe();
    SetRaycasts(false);
}

void GameWindowView::SetRaycasts(bool raycasts) {
    for (const Ref<Canvas>& canvas : _raycasters) {
        if (canvas) canvas->SetRaycasts(raycasts);
    }
}

bool GameWindowView::TryToExtractPieceFromDeck(Vec2 currentPosition, Vec2 attachPosition, DraggablePiece& piece) {
    // The deck decides from the two positions. On false the piece isn't changed here and the
    // tracker hears nothing.
    if (!_deck->NeedToExtractPiece(currentPosition, attachPosition, piece)) return false;
    // Read before the calls below, which work on the piece, so the tracker learns the state the
    // piece had when it was pulled.
    const bool wasInDeck = piece.State == DraggablePieceState::InDeck;
    piece.OnDragStarted(MaskInteraction::None);
    _deck->OnOutOfScroll(piece);
    _pulledPieceTracker->OnPiecePulled(piece, wasInDeck);
    return true;
}

void GameWindowView::LockHintButton(bool isLocked) {
    _navBars->SetHintInteractable(!isLocked);
}

// ---- What happens in the level ----

void GameWindowView::OnMatch() {
    // A completed level has forgotten its matched pieces, and the counter would fall to 0.
    if (_level->GetLevelData()->Groups()->CurrentLevelGroup()) {
        Contain([this] { _progressController->UpdatePiecesCount(); });
    }
    // Outside the check, so it also runs when there is no current group.
    _level->TryToCompleteGroup();
}

void GameWindowView::ShowMistakeOnGameField(Vec3 position) {
    // Falls back to the default marker in two cases: there is no provider, or the provider has no
    // template.
    auto variant = ProjectContext::GetInstance<GameFieldMistakeOverrideProvider>();
    auto marker = variant && variant->Template() ? variant->Template() : _fieldMistakeTemplate;
    marker->Instantiate<GameFieldMistake>(_fieldMistakeParent.Get())->Show(position);
}

void GameWindowView::PlayFlashFxAnimation() {
    const Vec3 size = _level->InitialLevelSize();
    OptionalService<IFinishFx>().PlayAnimation({size.x, size.y}, *_abObjects);
}

// ---- As a window ----

void GameWindowView::PlayShow(Action showLogic, Action onComplete) {
    Call(showLogic);
    // onComplete isn't called here. The transition calls it once the board is anchored, before the
    // wait for the deck begins.
    _transitionController->PlayShow(std::move(onComplete));
}

void GameWindowView::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    _orientationController->OnOrientationChanged(orientation);
}

void GameWindowView::ShowLogic(Action onComplete) {
    // Pairs with HideLogic, which switches this off again, so a hidden screen doesn't follow the
    // device.
    _orientationController->SetFollowsScreen(true);
    AbstractWindowView::ShowLogic(std::move(onComplete));
}

void GameWindowView::HideLogic(Action onComplete) {
    _orientationController->SetFollowsScreen(false);
    _orientationController->Cancel();
    AbstractWindowView::HideLogic(std::move(onComplete));
}

void GameWindowView::OnUnload() {
    // Repeats the cancel of HideLogic for an unload that comes without a hide before it.
    _orientationController->Cancel();
    _progressController->UnInitialize();
    _backgroundController->UnInitialize();
    _transitionController->UnInitialize();
    // Initialize instantiates the board without giving it a parent, so the view destroys it
    // itself. The check covers an unload before any board was made.
    if (_gameField) _gameField->GetNode()->Destroy();
}

}  // namespace vellicor::game
