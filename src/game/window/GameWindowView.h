/*
 * Holds the parts of the game screen and gives others access to them. The references down to
 * _abObjects are filled from the template through Describe, while those after them are set by
 * Initialize, so the accessors for the level, the board and the controller have nothing to return
 * before it. The level in play reaches the deck, the board and the bars through the
 * IGameWindowView overrides, and the window system drives the screen through the show, hide and
 * unload overrides. Several small methods just hand the call to a controller.
 */
#pragma once

#include "engine/assets/Template.h"
#include "engine/drawing/Canvas.h"
#include "game/analytics/DeckSwipeAnalyticsController.h"
#include "game/hints/TutorialView.h"
#include "game/window/GameTimeTracker.h"
#include "game/window/GameWindowProgressController.h"
#include "game/window/GameWindowTransitionController.h"
#include "game/window/GameWindowViewAbObjects.h"
#include "game/window/IGameWindowView.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::game {

// The declaration is enough here because a shared_ptr can hold an incomplete type. Only the place
// that makes the tracker needs the full class.
class PulledPieceTracker;

// The game screen: board and deck, and around them what belongs to playing a level. It makes the level in play from the
// level's content.
class GameWindowView : public ui::AbstractWindowView, public ui::IShowAnimation, public IGameWindowView {
public:
    // The strings are the keys under which the template sets each reference, so a key can't be
    // renamed without changing the templates too. Objects made at run time have no entry.
    static void Describe(auto& fields) {
        fields.template Class<GameWindowView, AbstractWindowView>();
        fields("gameField", &GameWindowView::_gameFieldTemplate);
        fields("gameFieldRect", &GameWindowView::_gameFieldRect);
        fields("timeTracker", &GameWindowView::_gameTimeTracker);
        fields("backgroundController", &GameWindowView::_backgroundController);
        fields("navBars", &GameWindowView::_navBars);
        fields("progressController", &GameWindowView::_progressController);
        fields("finalButtons", &GameWindowView::_finalButtons);
        fields("orientationController", &GameWindowView::_orientationController);
        fields("transitionController", &GameWindowView::_transitionController);
        fields("fieldMistake", &GameWindowView::_fieldMistakeTemplate);
        fields("fieldMistakeParent", &GameWindowView::_fieldMistakeParent);
        fields("raycasters", &GameWindowView::_raycasters);
        fields("swipeWatchers", &GameWindowView::_swipeWatchers);
        fields("infoMessageContainer", &GameWindowView::_infoMessageContainer);
        fields("tutorialView", &GameWindowView::_tutorialView);
        fields("hand", &GameWindowView::_hand);
        fields("deck", &GameWindowView::_deck);
        fields("abObjects", &GameWindowView::_abObjects);
    }

    // `levelObject` is a copy that belongs to the screen.
    void Initialize(Node* levelObject, IGameWindowController& controller);
    // Call it after Initialize, since it reads the current level's data and the stored events. Its
    // name would hide the base's Subscribe, which is why the using declaration follows.
    void Subscribe(Action onBack, std::function<void(HintButtonPlacement)> onBoosterButton, Action onContinueButton);
    using AbstractWindowView::Subscribe;

    void OnMatch();
    void ShowMistakeOnGameField(Vec3 position);  // in the world
    // Also the handler of the deck's HintLockAnimationPlaying event between Subscribe and
    // OnUnsubscribe.
    void LockHintButton(bool isLocked);
    void PlayFlashFxAnimation();
    void SetActiveBackButton(bool active) { _navBars->SetActiveBackButton(active); }
    void SetBackButtonInteractable(bool interactable) { _navBars->SetBackButtonInteractable(interactable); }
    // Does the same update as OnMatch, but without first checking that a group is current.
    void UpdatePiecesCountForDebug() { _progressController->UpdatePiecesCount(); }
    // Null until Initialize. It returns a reference to the field, so copy the pointer if the level
    // has to outlive the view.
    const std::shared_ptr<LevelPlay>& Level() const { return _level; }

    // ---- For the level in play ----
    IGameWindowController* Controller() override { return _controller.Get(); }
    DeckBase* Deck() override { return _deck.Get(); }
    game::GameField* GetGameField() override { return _gameField.Get(); }
    Rectangle* GameFieldRect() override { return _gameFieldRect.Get(); }
    Rectangle* WindowsRoot() override;
    // Null in two cases: there is no _abObjects, or its template lacks the place. Only the second
    // logs an error.
    Rectangle* ContentAreaRect() override { return _abObjects ? _abObjects->ZoomRenderRect() : nullptr; }
    Rectangle* InfoMessageContainer() override { return _infoMessageContainer.Get(); }
    GameWindowViewAbObjects* AbObjectsContainer() override { return _abObjects.Get(); }
    // Looks for the CanvasScaler above the view, so the view must already stand under one.
    Vec2 GetReferenceResolution();  // of the canvas
    void UpdateHintButton() override { _navBars->UpdateHintButton(); }
    // True means that the drag has started, the deck has let the piece go and the pull has been
    // recorded.
    bool TryToExtractPieceFromDeck(Vec2 currentPosition, Vec2 attachPosition, DraggablePiece& piece) override;
    // The qualified name reaches the base's version. Without it the method would call itself.
    ui::SafeAreaBase* SafeArea() const override { return AbstractWindowView::SafeArea(); }
    // Returns a reference, so the template must set the controller. The same holds for Transition
    // and FinalButtons, while the pointer accessors can answer null.
    GameWindowBackgroundController& BackgroundController() override { return *_backgroundController; }
    GameWindowTransitionController& Transition() { return *_transitionController; }
    GameWindowFinalButtonsController& FinalButtons() { return *_finalButtons; }
    GameWindowOrientationController* OrientationController() override { return _orientationController.Get(); }
    GameWindowNavBarsController* NavBars() override { return _navBars.Get(); }
    // The method has the same name as the type, so inside this class the type must be written with
    // its namespace. HintView is written so for the same reason.
    game::GameTimeTracker* GameTimeTracker() { return _gameTimeTracker.Get(); }
    game::HintView* HintView() override { return _navBars->HintView(); }
    HandAnimation* Hand() override { return _hand.Get(); }

    // ---- As a window ----
    void PlayShow(Action showLogic, Action onComplete) override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;

protected:
    void OnUnsubscribe() override;
    void OnUnload() override;
    void ShowLogic(Action onComplete) override;
    void HideLogic(Action onComplete) override;

private:
    void SetRaycasts(bool raycasts);

    std::shared_ptr<Template> _gameFieldTemplate;
    Ref<Rectangle> _gameFieldRect;
    Ref<game::GameTimeTracker> _gameTimeTracker;
    Ref<GameWindowBackgroundController> _backgroundController;
    Ref<GameWindowNavBarsController> _navBars;
    Ref<GameWindowProgressController> _progressController;
    Ref<GameWindowFinalButtonsController> _finalButtons;
    Ref<GameWindowOrientationController> _orientationController;
    Ref<GameWindowTransitionController> _transitionController;
    // The default marker. ShowMistakeOnGameField prefers the template of
    // GameFieldMistakeOverrideProvider if there is one.
    std::shared_ptr<Template> _fieldMistakeTemplate;
    Ref<Node> _fieldMistakeParent;
    std::vector<Ref<Canvas>> _raycasters;  // beside the window's own
    std::vector<Ref<DeckSwipeAnalyticsController>> _swipeWatchers;
    Ref<Rectangle> _infoMessageContainer;
    // Optional: Initialize passes the level to it only if it is set.
    Ref<TutorialView> _tutorialView;
    Ref<HandAnimation> _hand;
    Ref<DeckBase> _deck;
    Ref<GameWindowViewAbObjects> _abObjects;

    Ref<IGameWindowController> _controller;
    Ref<levels::MainModel> _mainModel;
    Ref<PieceEvents> _pieceEvents;
    std::shared_ptr<PulledPieceTracker> _pulledPieceTracker;
    Ref<game::GameField> _gameField;
    // The transition controller keeps a share of its own, so the level can live on after this
    // pointer is gone.
    std::shared_ptr<LevelPlay> _level;
    Ref<DeckInputController> _deckInputController;
};

}  // namespace vellicor::game
