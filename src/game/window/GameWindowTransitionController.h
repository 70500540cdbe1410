#pragma once

#include "game/window/GameWindowFinalButtonsController.h"
#include "game/window/GameWindowOrientationController.h"

namespace vellicor::game {

class PieceEvents;

// Brings the level on screen, first the board and then the deck, and fades everything but the picture at its end.
class GameWindowTransitionController : public Component {
public:
    enum class FadeType { In = 0, Out = 1 };

    static void Describe(auto& fields) {
        fields.template Class<GameWindowTransitionController, Component>();
        fields("uiGroup", &GameWindowTransitionController::_uiCanvasGroup);
        fields("scrollGroup", &GameWindowTransitionController::_scrollCanvasGroup);
        fields("uiFadeDuration", &GameWindowTransitionController::UiFadeDuration);
        fields("gameFieldCenteredRect", &GameWindowTransitionController::_gameFieldCenteredRect);
        fields("hiddenBeforeWin", &GameWindowTransitionController::_objectsToHideBeforeWin);
        fields("deck", &GameWindowTransitionController::_deck);
        fields("backgroundController", &GameWindowTransitionController::_backgroundController);
        fields("orientationController", &GameWindowTransitionController::_orientationController);
        fields("finalButtons", &GameWindowTransitionController::_finalButtons);
    }

    float UiFadeDuration = 0.4f;       // seconds
    bool PiecesAddedToScroll = false;  // the deck has got its pieces

    void Initialize(GameField& gameField, std::shared_ptr<LevelPlay> level);
    void UnInitialize();
    // The completion follows the first anchoring of the board; the deck comes some seconds later.
    void PlayShow(Action onComplete);
    void StopShowAnimation() { SafeKill(_showSequence); }
    void PlayPreWin(bool animated, Action onFadeComplete);
    void FadeOutToPreWin(bool animated, bool previewMode);
    void FadeUi(FadeType fadeType, bool animated);
    void FadeDeck(FadeType fadeType, float duration);

private:
    void OnAnchored(const Action& onComplete);
    void ShowDeck();
    void OnPiecesSpawned();

    Ref<CanvasGroup> _uiCanvasGroup, _scrollCanvasGroup;  // everything but board and deck; the deck
    Ref<Rectangle> _gameFieldCenteredRect;                // where the finished picture stands
    std::vector<Ref<Node>> _objectsToHideBeforeWin;
    Ref<DeckBase> _deck;
    Ref<GameWindowBackgroundController> _backgroundController;
    Ref<GameWindowOrientationController> _orientationController;
    Ref<GameWindowFinalButtonsController> _finalButtons;
    Ref<PieceEvents> _pieceEvents;
    Ref<BackgroundShowAnimationProvider> _showAnimationProvider;
    Ref<GameField> _gameField;
    std::shared_ptr<LevelPlay> _level;
    std::shared_ptr<Sequence> _showSequence;
    FadeType _fadeType = FadeType::In;
    bool _hasStarted = false;  // to bring the level
};

}  // namespace vellicor::game
