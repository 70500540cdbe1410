/*
 * Fills in what the shared result screen leaves open: the texts, the analytics reports and, for a
 * lost level, the restart. The base calls ShowTexts and ReportOpening at its own moments, so both
 * read the settings stored by Configure. The lose screen also wraps the base's input methods,
 * calling the base first when subscribing and reporting the close before the base hides the
 * screen.
 */
#include "liveops/daily/ui/results/DailyChallengeResultScreens.h"

#include "core/extensions/TextMask.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeAnalytics.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/ui/DailyChallengeUiUtils.h"

namespace vellicor::daily {

// ---- Won ----

std::string DailyChallengeWinScreen::ScreenId() const {
    return DailyChallengeAnalytics::WinScreenId;
}

void DailyChallengeWinScreen::ShowTexts() {
    ShowText(*_description, FillMask(Localized(Constants::WinDescription), DayText(Settings().Month)));
}

void DailyChallengeWinScreen::ReportOpening() {
    const auto& controller = Service<DailyChallengeController>();
    DailyChallengeAnalytics::DailyChallengeWinScreen(WidgetNames(), controller.AppStateSender()->LevelId(),
                                                     controller.LastRequestedLevelDate);
}

// ---- Lost ----

std::string DailyChallengeLoseScreen::ScreenId() const {
    return DailyChallengeAnalytics::LoseScreenId;
}

void DailyChallengeLoseScreen::Open(DailyChallengeLoseScreenSettings settings) {
    // The two restart callbacks are kept here because Configure takes the base settings, and the
    // copy made for it drops them.
    _onCheckForRestart = settings.OnCheckForRestart;
    _onRestart = settings.OnRestart;
    // This overrides the host's choice, so the restart button too waits for the end of the
    // entrance.
    settings.SubscribeOnWidgetAnimationComplete = true;
    Configure(settings);
}

// It rounds down, so that only a solved level reads 100.
int DailyChallengeLoseScreen::CompletedPercent() const {
    // The cast cuts off the fraction: 0.999 gives 99, and values above 1 are clamped to 100.
    return static_cast<int>(Clamp01(Settings().Ui.Progress) * 100);
}

void DailyChallengeLoseScreen::ShowTexts() {
    ShowText(*_title, FillMask(Localized(Constants::LoseScreenProgressTitle), CompletedPercent()));
}

void DailyChallengeLoseScreen::ReportOpening() {
    const auto& controller = Service<DailyChallengeController>();
    DailyChallengeAnalytics::DailyChallengeLoseScreen(
        WidgetNames(), CompletedPercent(), controller.AppStateSender()->LevelId(), controller.LastRequestedLevelDate);
}

void DailyChallengeLoseScreen::ScaleFlares() {
    _flares->SetScale({_flaresScale->Value(), _flaresScale->Value(), 1});
}

void DailyChallengeLoseScreen::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    DailyChallengeGameResultScreen::OnOrientationChanged(orientation);
    // The value is read again after a turn, as it may differ between orientations.
    ScaleFlares();
}

void DailyChallengeLoseScreen::OnSubscribe() {
    DailyChallengeGameResultScreen::OnSubscribe();
    // The base may have given the subscription back during the entrance, and then the restart
    // button must not be connected.
    if (IsSubscribed()) _restartButton->Clicked.Add(this, &DailyChallengeLoseScreen::Restart);
}

void DailyChallengeLoseScreen::OnUnsubscribe() {
    DailyChallengeGameResultScreen::OnUnsubscribe();
    // The base returns early for a destroyed screen, but this line still runs, hence the test.
    if (_restartButton) _restartButton->Clicked.RemoveAll(this);
}

void DailyChallengeLoseScreen::NextLevel() {
    // The report is sent while the screen is still up, and _backing tells the back key from the
    // calendar button.
    DailyChallengeAnalytics::DailyChallengeLoseScreenClose(
        WidgetNames(), _backing ? LoseScreenAction::back : LoseScreenAction::calendar);
    DailyChallengeGameResultScreen::NextLevel();
}

void DailyChallengeLoseScreen::OnBack() {
    // The flag holds just for this call, in which the base may call NextLevel. It is cleared even
    // if the base ignores the key.
    _backing = true;
    DailyChallengeGameResultScreen::OnBack();
    _backing = false;
}

void DailyChallengeLoseScreen::Restart() {
    DailyChallengeAnalytics::DailyChallengeLoseScreenClose(WidgetNames(), LoseScreenAction::restart);
    PlayClick();
    // If the check is empty or returns false the screen stays open, but _onRestart is called
    // either way. _isOkButtonClicked is not set here, so hiding does not open the calendar.
    if (_onCheckForRestart && _onCheckForRestart()) {
        Unsubscribe();
        Hide(false, true, {});
    }
    Call(Action(_onRestart));  // a copy, since the host may open the screen anew
}

}  // namespace vellicor::daily
