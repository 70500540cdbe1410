#pragma once

#include "engine/Event.h"
#include "game/deck/DeckBase.h"
#include "game/window/GameViewAnchorsUpdater.h"
#include "game/window/GameWindowBackgroundController.h"
#include "game/window/GameWindowLayoutController.h"
#include "game/window/GameWindowNavBarsController.h"
#include "ui/windows/core/JexoScreenOrientation.h"

namespace vellicor::app {
class LoadingWindow;
}  // namespace vellicor::app
namespace vellicor::ui {
class SafeAreaBase;
}

namespace vellicor::game {

class DeckInputController;

// Lays the game screen out anew when the screen has turned or got another size. That takes some frames. After a turn,
// in which everything changes its place, they pass behind the loading window.
class GameWindowOrientationController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GameWindowOrientationController, Component>();
        fields("layoutRoot", &GameWindowOrientationController::_layoutRoot);
        fields("layoutController", &GameWindowOrientationController::_layoutController);
        fields("anchorsUpdater", &GameWindowOrientationController::_anchorsUpdater);
        fields("deck", &GameWindowOrientationController::_deck);
        fields("backgroundController", &GameWindowOrientationController::_backgroundController);
        fields("navBars", &GameWindowOrientationController::_navBars);
    }

    Event<> OnFullyChanged;  // everything is in its new place

    void Initialize(std::shared_ptr<levels::LevelModel> level, ui::SafeAreaBase* safeArea, GameField& gameField,
                    DeckInputController* deckInputController);
    void OnOrientationChanged(ui::JexoScreenOrientation orientation);
    void Cancel();
    void SetFollowsScreen(bool follows);  // while it is seen
    void UpdateUiAnchors(Action onComplete);

    void OnCreated() override;

private:
    void Change(ui::JexoScreenOrientation orientation);
    void Uncover();
    Routine LayOut(ui::JexoScreenOrientation orientation);
    void OnScreenChanged();
    Routine WaitForResize();

    Ref<Rectangle> _layoutRoot;
    Ref<GameWindowLayoutController> _layoutController;
    Ref<GameViewAnchorsUpdater> _anchorsUpdater;
    Ref<DeckBase> _deck;
    Ref<GameWindowBackgroundController> _backgroundController;
    Ref<GameWindowNavBarsController> _navBars;
    Ref<app::LoadingWindow> _loadingWindow;
    Ref<ui::SafeAreaBase> _safeArea;
    Ref<GameField> _gameField;
    Ref<DeckInputController> _deckInputController;
    RoutineHandle _changing;
    bool _isCovered = false;
    bool _followsScreen = false;
    Vec2 _laidOutFor;         // the size of the screen, in pixels
    RoutineHandle _resizing;  // waits for the end of a resize
};

}  // namespace vellicor::game
