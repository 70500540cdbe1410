/*
 * Lays the game screen out anew after a turn or a resize. Both end in Change, which replaces a
 * running LayOut with a new one, but a turn covers the screen first and a resize waits for a
 * pause. LayOut spreads its steps over several frames, then uncovers the screen and raises
 * OnFullyChanged. Initialize must come first, as it supplies the game field and the layout
 * provider.
 */
#include "game/window/GameWindowOrientationController.h"

#include "app/loading/LoadingWindow.h"
#include "core/di/ProjectContext.h"
#include "core/screen/DeviceScreen.h"
#include "engine/ui/Layout.h"
#include "game/board/GameField.h"
#include "game/board/LevelPlay.h"
#include "game/deck/DeckInputController.h"
#include "game/window/GameScreenLayoutResolver.h"
#include "levels/model/LevelModel.h"
#include "ui/windows/layout/SafeAreaBase.h"

namespace vellicor::game {

namespace {

constexpr double ResizePause = 0.25;  // seconds without a further change that end a resize

Vec2 ScreenSize() {
    return {static_cast<float>(DeviceScreen::Width()), static_cast<float>(DeviceScreen::Height())};
}

}  // namespace

void GameWindowOrientationController::OnCreated() {
    App().ScreenChanged.Add(this, &GameWindowOrientationController::OnScreenChanged);
}

void GameWindowOrientationController::Initialize(std::shared_ptr<levels::LevelModel> level, ui::SafeAreaBase* safeArea,
                                                 GameField& gameField, DeckInputController* deckInputController) {
    _loadingWindow = ProjectContext::GetInstance<app::LoadingWindow>();
    _safeArea = safeArea;
    _gameField = &gameField;
    _deckInputController = deckInputController;
    // The layout made by Init below counts as the one for this size; otherwise SetFollowsScreen
    // would ask for another at once.
    _laidOutFor = ScreenSize();
    auto layouts = ProjectContext::GetInstance<GameScreenLayoutResolver>();
    _layoutController->Init(layouts->GetLayoutProvider(level->Data->IsTutorial()), level);
    _anchorsUpdater->Init(gameField);
}

void GameWindowOrientationController::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    if (!_gameField) return;
    // Hides the loading window if an earlier turn still shows it, so that each Show here gets its
    // own Hide.
    Cancel();
    if (_loadingWindow) _loadingWindow->Show();
    _isCovered = true;
    Change(orientation);
}

void GameWindowOrientationController::Change(ui::JexoScreenOrientation orientation) {
    _changing.Stop();
    _changing = StartRoutine(LayOut(orientation));
}

void GameWindowOrientationController::Cancel() {
    _changing.Stop();
    // A stopped LayOut never reaches its own Uncover, so without this the loading window would
    // stay up. OnFullyChanged is not raised either.
    Uncover();
}

void GameWindowOrientationController::Uncover() {
    // The flag is cleared as it is read, so a resize or a second call does not hide a loading
    // window that this controller did not show.
    if (std::exchange(_isCovered, false) && _loadingWindow) _loadingWindow->Hide();
}

void GameWindowOrientationController::UpdateUiAnchors(Action onComplete) {
    StartRoutine(_anchorsUpdater->UpdateAnchors(std::move(onComplete)));
}

Routine GameWindowOrientationController::LayOut(ui::JexoScreenOrientation orientation) {
    // Stored before the first wait, so a change of size during the frames below still differs from
    // it and gets a layout of its own.
    _laidOutFor = ScreenSize();
    _backgroundController->OnOrientationChanged();
    _deck->OnEarlyOrientationChanged();

    _navBars->SetProgressBarSize();
    _layoutController->UpdateLayout();
    if (_safeArea) _safeArea->OnRotate(orientation);
    co_await EndOfFrame();

    // Rebuilt at once, so that the level's size and the anchors are updated against finished
    // rectangles.
    App().GetLayout().RebuildNow(_layoutRoot->GetNode());
    _gameField->Level()->UpdateLevelSize();
    co_await _anchorsUpdater->UpdateAnchors({});
    co_await EndOfFrame();
    co_await EndOfFrame();

    // The pieces in the deck are as large as on the board.
    if (_deckInputController) _deckInputController->OnOrientationChanged();
    _deck->OnOrientationChanged();
    _gameField->Level()->KeepPiecesInSight();
    co_await EndOfFrame();
    co_await EndOfFrame();

    Uncover();
    OnFullyChanged();
}

// ---- Windows on a desk get any size; a turn of the screen comes with its own call ----

void GameWindowOrientationController::SetFollowsScreen(bool follows) {
    _followsScreen = follows;
    // Catches up on a change that came while the screen was not followed: laid out for 800 x 600
    // and now 1024 x 768, it starts the wait.
    if (follows && ScreenSize() != _laidOutFor) OnScreenChanged();
}

void GameWindowOrientationController::OnScreenChanged() {
    // Each further change restarts the wait, so dragging a window's edge ends in one layout, not
    // many.
    _resizing.Stop();
    if (!_followsScreen) return;
    _anchorsUpdater->UpdateBoard();  // the picture stays in the window meanwhile
    _resizing = App().GetRoutines().Start(WaitForResize(), this);
}

Routine GameWindowOrientationController::WaitForResize() {
    co_await WaitReal(ResizePause);
    // The window is back at its old size, or a turn has laid it out meanwhile.
    if (ScreenSize() == _laidOutFor) co_return;
    const Vec2 size = ScreenSize();
    // A square window counts as portrait: 600 x 600 fails the test, while 1024 x 768 is landscape.
    Change(size.x > size.y ? ui::JexoScreenOrientation::Landscape : ui::JexoScreenOrientation::Portrait);
}

}  // namespace vellicor::game
