/*
 * Shows the special levels as a row of states, lets the player select one and starts a level from
 * there. Open takes the event's controller, works out a state for each level, fills the panel and
 * selects the current level. Item clicks move the selection through Select, and the play button
 * acts on the index that was stored last. Each click that is acted on plays a sound, while play
 * and close are also reported to analytics.
 */
#include "retention/extra_pieces/ui/UnlockSpecialLevelPopup.h"

#include <fmt/format.h>

#include "app/common/Constants.h"
#include "app/common/EDebugUtils.h"
#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "retention/extra_pieces/ui/ExtraPieceAnalytics.h"
#include "retention/extra_pieces/ui/ExtraPieceTexts.h"
#include "screens/main/launch/LaunchLevelCommand.h"
#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::retention {

namespace {

constexpr const char* GalleryPlacement = app::Constants::Windows::GalleryScreen;
constexpr const char* PlayToUnlockAction = "play_to_unlo\u0441k";  // the receiver knows it with a Cyrillic letter

// The first match wins, so a level that is both completed and unlocked counts as Completed. Piece
// counts go only with the current level: if that is index 2 and it is not open yet, 2 is Unlocking
// with its pieces, and a closed level 3 is Locked.
SpecialLevelState StateOfLevel(ExtraPieceDataProvider& data, int index) {
    if (data.IsLevelCompleted(index)) return {SpecialLevelState::Completed};
    if (data.IsLevelUnlocked(index)) return {SpecialLevelState::Unlocked};
    if (index != data.GetCurrentLevelIndex()) return {SpecialLevelState::Locked};
    return {SpecialLevelState::Unlocking, data.GetCompletedPiecesCountForCurrentLevel(),
            data.GetPiecesCountInLevel(index)};
}

}  // namespace

// ---- The view ----

void UnlockSpecialLevelPopupView::StartTimer(std::function<TimeSpan()> timeLeft) {
    _timer->Initialize(std::make_shared<ExtraPiecePopupTimeFormatter>());
    _timer->StartTimer(std::move(timeLeft), ui::CountdownEnd::Zeros);
}

void UnlockSpecialLevelPopupView::ChangeSelection(int index, bool isUnlocked) {
    Panel->Select(index);
    // Only the label changes here; OnPlayClick checks again what the button should do.
    _playText->SetKey(isUnlocked ? "special_level_play_button" : "special_level_play_to_unlock_button");
}

void UnlockSpecialLevelPopupView::OnUnsubscribe() {
    CloseButton->UnsubscribeAll();
    PlayButton->UnsubscribeAll();
    Panel->ItemClicked.Clear();
}

void UnlockSpecialLevelPopupView::HideLogic(Action onComplete) {
    // The countdown stops before the base class begins to hide the window, not after the hiding is
    // done.
    _timer->StopTimer(false);
    AbstractWindowView::HideLogic(std::move(onComplete));
}

// ---- The window ----

void UnlockSpecialLevelPopupController::Open(UnlockSpecialLevelPopupSettings settings) {
    // This comes first because Select and the timer's function below both work through _event.
    _event = settings.Controller;
    ExtraPieceDataProvider& data = _event->DataProvider();
    std::vector<SpecialLevelState> levels;
    for (int index = 0; index < data.TotalLevelsCount(); ++index) levels.push_back(StateOfLevel(data, index));
    // The panel needs its levels before Select can mark one of them.
    _view->Panel->Init(levels, data.GetCurrentLevelIndex());
    Select(data.GetCurrentLevelIndex());
    // The function holds its own reference to the event and does not depend on this window.
    _view->StartTimer([event = _event] { return event->Lifecycle().GetFeatureTimeLeft(); });
    ExtraPieceAnalytics::SendDisplay(ScreenId(), GalleryPlacement);
}

void UnlockSpecialLevelPopupController::OnSubscribe() {
    _manager->SetOnEscape([] {});
    _view->CloseButton->Subscribe(this, &UnlockSpecialLevelPopupController::OnCloseClick);
    _view->PlayButton->Subscribe(this, &UnlockSpecialLevelPopupController::OnPlayClick);
    _view->Panel->ItemClicked.Add(this, &UnlockSpecialLevelPopupController::OnItemClick);
}

void UnlockSpecialLevelPopupController::Select(int index) {
    _currentSelectedIndex = index;
    _view->ChangeSelection(index, _event->DataProvider().IsLevelUnlocked(index));
}

void UnlockSpecialLevelPopupController::OnItemClick(int index) {
    // Levels beyond the current one ignore the tap, without a sound. With current index 2, items 0
    // to 2 react and 3 does not.
    if (index > _event->DataProvider().GetCurrentLevelIndex()) return;
    app::OptionalService<app::ISoundManager>().PlayButtonClick();
    Select(index);
}

void UnlockSpecialLevelPopupController::OnPlayClick() {
    app::OptionalService<app::ISoundManager>().PlayButtonClick();
    // Asked once and before anything is launched, so the action and the analytics event agree even
    // if the launch changes the state.
    const bool isUnlocked = _event->DataProvider().IsLevelUnlocked(_currentSelectedIndex);
    isUnlocked ? _event->StartLevel(_currentSelectedIndex, ScreenId()) : PlayNextRegularLevel();
    ExtraPieceAnalytics::SendAction(ScreenId(), GalleryPlacement, isUnlocked ? "play" : PlayToUnlockAction);
}

void UnlockSpecialLevelPopupController::PlayNextRegularLevel() {
    auto mainModel = ProjectContext::GetInstance<levels::MainModel>();
    const int index = mainModel->NextLevelIndex();
    const auto level = mainModel->GetLevels().TryGetLevelModelByGeneralIndex(index);
    // Without a model nothing is launched and the popup stays open. The click is still reported,
    // since OnPlayClick sends its event afterwards.
    if (!level) {
        return app::EDebugUtils::LogToLocalAndAnalytics(fmt::format("level-{}", index), "play_click_progression",
                                                        fmt::format("failed to create model for level index={}", index),
                                                        app::GameHandledReasonClient::logic_error);
    }
    // Set before the launch, so the level already carries its placement when the command receives
    // it.
    level->Data->Placement = ScreenId();
    screens::LaunchLevelCommand().Execute(level, index, ScreenId());
}

void UnlockSpecialLevelPopupController::OnCloseClick() {
    app::OptionalService<app::ISoundManager>().PlayButtonClick();
    _manager->Back();
    ExtraPieceAnalytics::SendAction(ScreenId(), GalleryPlacement, "close");
}

}  // namespace vellicor::retention
