#include "screens/win/WinScreenController.h"

#include <fmt/format.h>

#include "app/common/OptionalService.h"
#include "app/navigation/ScreenManager.h"
#include "app/sound/ISoundManager.h"
#include "engine/Application.h"
#include "engine/Random.h"
#include "game/board/LevelPlay.h"
#include "levels/flow/LevelStrategyRegistry.h"
#include "levels/model/MainModel.h"
#include "screens/win/GamePlayAnalytics.h"

namespace vellicor::screens {

namespace {

constexpr int TitlesCount = 14;

std::shared_ptr<levels::LevelModelData> CurrentLevel() {
    return ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel->Data;
}

}  // namespace

void WinScreenController::Open(WinScreenConfig config) {
    _config = std::move(config);
    const int title = App().GetRandom().Range(1, TitlesCount + 1);
    auto strategies = ProjectContext::GetInstance<levels::LevelStrategyRegistry>();
    _view->Initialize(fmt::format("gamescreen_congratulation{}", title),
                      strategies->Get(CurrentLevel()->Type).GetWinScreenButtonLockKey());
}

void WinScreenController::OnShow(bool playAnimation, Action onComplete) {
    if (_config.GameField) _config.GameField->GetNode()->SetActive(true);
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
    const auto level = _config.GameField ? _config.GameField->Level() : nullptr;
    if (!std::exchange(_isFirstShow, false)) {
        if (level) level->SkipOneFrame();
        return;
    }
    _view->PlayAnimations();
    if (!level) return;
    App().ScreenChanged.Add(this, &WinScreenController::FitPicture);  // also while it is on its way
    level->PlayBorderMoveOut();
    level->AttachLevelToRectTransform(_view->LevelPreviewPlace(), false,
                                      WhileAlive(this, &WinScreenController::OnPictureInPlace));
}

void WinScreenController::OnPictureInPlace() {
    _view->ShowShadow();
    _view->Place().Resized.Add(this, &WinScreenController::FitPicture);
    FitPicture();  // the place may have changed on the way
}

void WinScreenController::OnHide(bool playAnimation, Action onComplete) {
    AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
    if (_config.GameField) _config.GameField->GetNode()->SetActive(false);
}

void WinScreenController::FitPicture() {
    if (_config.GameField) _config.GameField->Level()->ForceUpdateOfAttachedLevel();
}

void WinScreenController::OnSubscribe() {
    _view->NextButton().Subscribe(this, &WinScreenController::OnNext);
    _manager->SetOnEscape(WhileAlive(this, &WinScreenController::OnEscape));
}

// Nothing reacts any more while the screen is on its way out.
bool WinScreenController::BeginLeaving() {
    if (std::exchange(_isLeaving, true)) return false;
    app::OptionalService<app::ISoundManager>().PlayButtonClick();
    GamePlayAnalytics::SendWinScreenAction("next");
    GamePlayAnalytics::SendGameWin();
    Unsubscribe();
    _manager->SetOnEscape([] {});
    return true;
}

void WinScreenController::OnNext() {
    if (!BeginLeaving()) return;
    _view->PlayLeaving();
    if (_config.GameField) {
        _config.GameField->StartHideAnimation(&WinScreenController::Leave);
    } else {
        Leave();
    }
}

void WinScreenController::OnEscape() {
    if (BeginLeaving()) Leave();
}

void WinScreenController::Leave() {
    ProjectContext::GetInstance<app::ScreenManager>()->BackFromWinScreen(*CurrentLevel(), {});
}

}  // namespace vellicor::screens
