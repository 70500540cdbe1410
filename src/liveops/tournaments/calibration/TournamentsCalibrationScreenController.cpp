/*
 * Tells the player how many levels are left and, at zero, leads through the server's answer to the
 * way out. Open stores the settings, OnShow fills in the text, and OnSubscribe connects the
 * buttons and schedules TakeDueStep. Popups don't close the screen themselves: their action sets
 * _shouldReturnToPreviousScreen, and the next TakeDueStep acts on it. An answer that can't be
 * shown at once waits in _requestResult for the same method.
 */
#include "liveops/tournaments/calibration/TournamentsCalibrationScreenController.h"

#include <fmt/format.h>

#include "core/extensions/ComponentExtensions.h"
#include "core/extensions/ReplaceAll.h"
#include "core/threading/RoutineManager.h"
#include "core/utils/ApplicationUtils.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/TournamentsSettings.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "liveops/tournaments/content/TournamentsThemes.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/popups/TournamentsPopUps.h"
#include "liveops/tournaments/server/TournamentsBackendController.h"
#include "liveops/tournaments/ui/ScreenTexts.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"

namespace vellicor::tournaments {

namespace {

// Maps 0 to 1 onto 0 to 255 and cuts off the fraction, so 0.5 gives 127. The channel must stay in
// that range, because the tags have room for two hex digits: 2.0 would give 510, which needs
// three.
int ToChannelByte(float channel) {
    return static_cast<int>(channel * 255);
}

// Tags can't stand inside a reversed text, so the highlighted part gets a line of its own, and ends the text.
std::string HighlightInArabic(const std::string& text, const std::string& colorTag) {
    // If the first marker is missing, begin is npos, and a search from there finds nothing either.
    // The one test of end therefore covers both markers.
    const size_t begin = text.find(HighlightBegin), end = text.find(HighlightEnd, begin);
    if (end == std::string::npos) return FixWithLocalDigits(text);
    // With the first marker at 10, 3 characters long, and the second at 20, the highlighted part
    // is the 7 characters from 13 on.
    const size_t inner = begin + HighlightBegin.size();
    return FixWithLocalDigits(text.substr(0, begin)) + "\n" + colorTag +
           FixWithLocalDigits(text.substr(inner, end - inner)) + "</color>";
}

}  // namespace

TournamentsCalibrationScreenController::TournamentsCalibrationScreenController()
    : _controller(TournamentsController::Instance()) {}

std::string TournamentsCalibrationScreenController::GetLabelText(int count) {
    const Ref controller = TournamentsController::Instance();
    const Color title = AppThemeColor(TournamentsThemeColorsKey::tn_title);
    // A title color of 1, 0.5, 0 becomes #FF7F00.
    const std::string colorTag = fmt::format("<color=#{:02X}{:02X}{:02X}>", ToChannelByte(title.r),
                                             ToChannelByte(title.g), ToChannelByte(title.b));
    const std::string alphaTag =
        fmt::format("<alpha=#{:02X}>", ToChannelByte(AppThemeColor(TournamentsThemeColorsKey::tn_description).a));

    const TournamentsSettings& settings = controller->Settings();
    std::string text = controller->LocalizationController->GetTranslation(
        count == 1 ? settings.CalibrationOneLevelLeftKey : settings.CalibrationManyLevelsLeftKey, false);
    // The text for one level has its own key and needs no number. Zero takes the text for many
    // levels and is filled in as 0.
    if (count != 1) text = ReplaceAll(text, "{0}", std::to_string(count));

    if (controller->LocalizationController->IsArabic()) return alphaTag + HighlightInArabic(text, colorTag);
    // The alpha is set again after the highlight, so that the rest of the sentence goes on as
    // faint as it began. The Arabic text ends with its highlight and doesn't need this.
    return alphaTag + ReplaceAll(ReplaceAll(text, HighlightBegin, colorTag), HighlightEnd, "</color>" + alphaTag);
}

// ---- Coming and going ----

void TournamentsCalibrationScreenController::Open(TournamentsCalibrationScreenSettings settings) {
    _settings = std::move(settings);
    // The screen can open without a tournament. Then there is nothing to report, and the later
    // steps test for it too.
    if (!_settings.Tournament) return;
    ScreenReport{_settings.Tournament->Name, ScreenReport::PopupType::tr_calibration, _settings.Placement}.Opened(
        _settings.Tournament->GetLocalCalibrationGamesLeft());
}

void TournamentsCalibrationScreenController::OnShow(bool playAnimation, Action onComplete) {
    // Left over from an earlier show, this flag would make the first step leave at once.
    _shouldReturnToPreviousScreen = false;
    if (_settings.Tournament) {
        _settings.Tournament->Data.SetVisitedTournamentScreen(true);
        // Set before the base class shows the view, so that an old count doesn't come into sight.
        _view->SetDescriptionText(GetLabelText(_settings.Tournament->GetLocalCalibrationGamesLeft()));
    }
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
}

void TournamentsCalibrationScreenController::OnSubscribe() {
    using Self = TournamentsCalibrationScreenController;
    _view->Subscribe(WhileAlive(this, &Self::OnBackButton), WhileAlive(this, &Self::OnInfoButton),
                     WhileAlive(this, &Self::OnPlayButton));
    _manager->SetOnEscape(WhileAlive(this, &Self::OnBackButton));
    // The step waits for one frame, and OnUnsubscribe stops it if the screen loses its input
    // before then.
    _delayedStep = DelayFrames(RoutineManager::Instance(), WhileAlive(this, &Self::TakeDueStep), 1);
}

void TournamentsCalibrationScreenController::OnHide(bool playAnimation, Action onComplete) {
    // A screen that is hidden but still open will need its settings again. Otherwise they are
    // emptied, which also lets go of the tournament.
    if (!IsStillOpen()) _settings = {};
    _requestResult.reset();
    AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
}

void TournamentsCalibrationScreenController::ReturnToPreviousScreen() {
    _controller->UiController->ReturnToPreviousScreen(_settings.ReturnToWinScreen);
}

// ---- Steps ----

void TournamentsCalibrationScreenController::TakeDueStep() {
    // Having no tournament counts as having levels left, which keeps the steps for zero levels
    // from running.
    const bool hasGamesLeft = !_settings.Tournament || _settings.Tournament->GetLocalCalibrationGamesLeft() > 0;
    // Leaving has to be tested first. After a popup there are still no levels left, so the
    // branches below would show a popup or ask the server again.
    if (_shouldReturnToPreviousScreen) {
        ReturnToPreviousScreen();
    } else if (!_controller->UiController->IsTutorialPopUpShown()) {
        _controller->UiController->ShowTutorialPopUp();
    } else if (!hasGamesLeft && !ApplicationUtils::IsInternetConnection()) {
        _controller->PopUps->ShowPopUp_Internal(PopUpType::NoInternet, LeaveAfterPopup());
    } else if (_requestResult) {
        // Emptied before it is used, so that one answer is shown only once.
        TryShowCalibrationPassedPopup(*std::exchange(_requestResult, std::nullopt));
    } else if (!hasGamesLeft) {
        _controller->BackendController->RequestTournamentInfo(
            RequestReason::click, WhileAlive(this, &TournamentsCalibrationScreenController::OnTournamentUpdated));
    }
}

void TournamentsCalibrationScreenController::OnTournamentUpdated(bool result) {
    // An answer is shown at once while the screen takes input, kept while it is shown beneath a
    // popup, and dropped once it is hidden.
    if (IsSubscribed()) {
        TryShowCalibrationPassedPopup(result);
    } else if (IsShown()) {
        _requestResult = result;
    }
}

void TournamentsCalibrationScreenController::TryShowCalibrationPassedPopup(bool result) {
    // The tournament may be gone by the time the answer comes. No popup would fit then, so the
    // screen leaves directly, whatever the result.
    if (!_controller->CurrentTournament()) {
        Report(ScreenReport::CloseAction::close);
        ReturnToPreviousScreen();
    } else if (result) {
        _controller->PopUps->ShowPopUp_Internal(PopUpType::CalibrationPassed, LeaveAfterPopup());
    } else {
        // The flag is set before Back, because Back can give the screen its input again, and the
        // step that follows reads the flag.
        _controller->PopUps->ShowPopUp_Internal(PopUpType::SmthWrong, [manager = _manager, leave = LeaveAfterPopup()] {
            leave();
            manager->Back();
        });
    }
}

// The screen leaves when it takes input again.
Action TournamentsCalibrationScreenController::LeaveAfterPopup() {
    return WhileAlive(this, [this] { _shouldReturnToPreviousScreen = true; });
}

// ---- Buttons ----

void TournamentsCalibrationScreenController::Report(ScreenReport::CloseAction action) const {
    if (!_settings.Tournament) return;
    ScreenReport{_settings.Tournament->Name, ScreenReport::PopupType::tr_calibration}.Pressed(action);
}

void TournamentsCalibrationScreenController::OnBackButton() {
    // Reported before leaving, because OnHide may empty the settings that hold the tournament's
    // name.
    Report(ScreenReport::CloseAction::close);
    RequestClickSound();
    ReturnToPreviousScreen();
}

void TournamentsCalibrationScreenController::OnInfoButton() {
    Report(ScreenReport::CloseAction::info);
    RequestClickSound();
    _controller->UiController->ShowTutorialPopUp();
}

void TournamentsCalibrationScreenController::OnPlayButton(Rectangle* button) {
    Report(ScreenReport::CloseAction::play);
    RequestClickSound();
    // The request goes to the app with the pressed button, and the screen doesn't close itself
    // here.
    _controller->Data.AppStateSender->PlayLevelRequested(button);
}

}  // namespace vellicor::tournaments
