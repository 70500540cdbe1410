/*
 * Declares the controller that ties one level, its model and its boosters to the game view. Open
 * takes the settings, and the overridden hooks cover initialising, subscribing, unsubscribing and
 * finalising. Matches and mistakes are passed straight on to the view, while back, continue and
 * booster presses have handlers of their own.
 */
#pragma once

#include "game/hints/HintButtonPlacement.h"
#include "game/window/GameWindowView.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::app {
class IAdsVellicorManager;
}

namespace vellicor::game {

class GameBoosters;

// The screen on which a level is played, or a finished one looked at. It lives for one level.
class GameWindowController : public ui::AbstractWindowController<GameWindowView>,
                             public ui::IOpen<GameWindowSettings>,
                             public IGameWindowController {
public:
    std::string ScreenId() const override;
    // Throws when the content is no level; then there is no screen.
    void Open(GameWindowSettings settings) override;

    bool IsLockBack() const override { return _isLockBack; }
    void SetIsLockBack(bool isLocked) override;
    // Read from the view at the time of the call, so _view must be set by then.
    float GetUiFadeDuration() override { return _view->Transition().UiFadeDuration; }
    void PlayPreWinAnimation(bool animated, Action onFadeComplete) override;
    void SkipFinalAnimation();
    bool NeedShowBackButton() const;
    // Dereferences without a test: call it only while _level is set. The reference does not
    // prolong the level's life.
    LevelPlay& GetLevel() const { return *_level; }
    levels::LevelModel& GetLevelModel() const { return *_levelModel; }

protected:
    void OnInit() override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void OnFinalize() override;

private:
    void OpenLevel(Node& content);
    void SetEscape();
    void OnBack();
    void BackContinue();
    void OnMoveToBack();
    void OnContinueButtonClicked();
    void ExitToTheGallery();
    void OnBoosterButton(HintButtonPlacement placement);
    // Static and given a shared_ptr by value, so the suspended routine itself keeps the window
    // alive even if its other owners let go.
    static Routine UseHintOnceThePiecesAreThere(std::shared_ptr<GameWindowController> window,
                                                HintButtonPlacement placement);
    // The piece is ignored; the view learns only that a match took place.
    void OnMatch(DraggablePiece*) { _view->OnMatch(); }
    void OnMatchFailedOnTouchRelease(Vec3 position) { _view->ShowMistakeOnGameField(position); }
    void RewardedPopupShown();
    void RewardedPopupClosed() { SetEscape(); }

    Ref<levels::MainModel> _mainModel;
    Ref<savedata::PlayerData> _playerData;
    Ref<VellicorGameEvents> _gameEvents;
    Ref<app::LoadingWindow> _loadingWindow;
    std::shared_ptr<levels::LevelModel> _levelModel;
    std::shared_ptr<LevelPlay> _level;
    std::shared_ptr<GameBoosters> _boosters;
    bool _isLockBack = false;
    bool _isHintAwaited = false;  // since an early tap
};

}  // namespace vellicor::game
