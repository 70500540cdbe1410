/*
 * Fills a popup that shows how many pieces the player has for one special level and how long is
 * left to gather them. The controller's Open reports the display and hands the settings to the
 * view, which starts the countdown; HideLogic stops it again. A click on the close button returns
 * through the windows manager and is reported too.
 */
#include "retention/extra_pieces/ui/UnlockSpecialLevelGsPopup.h"

#include <fmt/format.h>

#include "app/ads/IAdsVellicorManager.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "engine/text/Text.h"
#include "retention/extra_pieces/ui/ExtraPieceAnalytics.h"
#include "retention/extra_pieces/ui/ExtraPieceTexts.h"
#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::retention {

void UnlockSpecialLevelGsPopupView::Open(const UnlockSpecialLevelGsPopupSettings& settings) {
    // The formatter goes in first, so the countdown has it from its start.
    _timer->Initialize(std::make_shared<ExtraPiecePopupTimeFormatter>());
    _timer->StartTimer(settings.GetTimeLeft, ui::CountdownEnd::Zeros);
    _progressBar->Configure(settings.CompletedPiecesCount, settings.MaxPiecesCount);
    // Indexes start at zero but the player counts from one, so LevelIndex 0 reads "1".
    _levelNumber->SetText(std::to_string(settings.LevelIndex + 1));
    _progressText->SetText(fmt::format("{}/{}", settings.CompletedPiecesCount, settings.MaxPiecesCount));
}

void UnlockSpecialLevelGsPopupView::HideLogic(Action onComplete) {
    _timer->StopTimer(false);
    AbstractWindowView::HideLogic(std::move(onComplete));
}

void UnlockSpecialLevelGsPopupController::Open(UnlockSpecialLevelGsPopupSettings settings) {
    ExtraPieceAnalytics::SendDisplay(ScreenId(), app::Constants::Windows::GameScreen);
    _view->Open(settings);
}

// The game screen brings its advert back when it is on top again.
void UnlockSpecialLevelGsPopupController::OnShow(bool playAnimation, Action onComplete) {
    // The banner goes before the base class starts to show the window, so it does not wait for the
    // animation.
    app::OptionalService<app::IAdsVellicorManager>().HideBanner();
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
}

void UnlockSpecialLevelGsPopupController::OnSubscribe() {
    // The handler is empty on purpose: escape does nothing here.
    _manager->SetOnEscape([] {});
    _view->CloseButton->Subscribe(this, &UnlockSpecialLevelGsPopupController::OnCloseClick);
}

void UnlockSpecialLevelGsPopupController::OnCloseClick() {
    app::OptionalService<app::ISoundManager>().PlayButtonClick();
    _manager->Back();
    ExtraPieceAnalytics::SendAction(ScreenId(), app::Constants::Windows::GameScreen, "ok");
}

}  // namespace vellicor::retention
