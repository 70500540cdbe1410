/*
 * Shows a popup for a tournament that is still locked, with the player's progress towards a target
 * value and a running timer. The handler gathers the condition, the text key and the content
 * template into settings and opens the window with them. The window's Open stores these and
 * reports the opening, so it has to precede ShowLogic, which fills the texts, slider and timer and
 * then sets the heights. The caller's callback waits for AfterHide.
 */
#include "liveops/tournaments/popups/TournamentsGradualLaunchLockedPopup.h"

#include "core/extensions/TextMask.h"
#include "engine/drawing/Canvas.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsBundleData.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"
#include "liveops/tournaments/ui/GradualView.h"
#include "liveops/tournaments/ui/ScreenTexts.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"

namespace vellicor::tournaments {

bool GradualLockedPopUpHandler::ProceedPopUp(const std::shared_ptr<TournamentEvent>& currentEvent, Action onClosed) {
    const auto bundle = Controller.UiController->Bundle();
    // On this path nothing is opened and `onClosed` is never called, so the caller has to go by
    // the returned false.
    if (!bundle || !bundle->GradualLaunchSettings || !bundle->GradualLaunchSettings->IsValid()) return false;

    const GradualView gradual(Controller);
    // Read once, so that the text, the numbers and the slider agree with each other.
    const auto condition = gradual.Condition();
    // The values are positional and must keep the order of the struct's fields. A target of 1
    // picks "popup_text_1lvl", and any other picks "popup_text". The last action copies `gradual`,
    // since it runs from the window's Open and marks the value as shown only if the popup gets
    // that far.
    const GradualLaunchLockedPopupSettings settings{
        {.Tournament = currentEvent, .OnClose = std::move(onClosed), .Sorting = Sorting()},
        gradual.TextKey(condition.TargetValue == 1 ? "popup_text_1lvl" : "popup_text"),
        condition.TargetValue,
        condition.CurrentValue,
        gradual.FractionOf(condition.CurrentValue),
        bundle->GradualLaunchSettings->PopupContentTemplate,
        [gradual] { gradual.MarkValueShown(); }};
    return Windows().Open<TournamentsGradualLaunchLockedPopupVc>(settings, true);
}

// ---- The window ----

void TournamentsGradualLaunchLockedPopupVc::OnInit() {
    // Running out of time stops the timer but leaves the popup open.
    _timer->Finished.AddCall(this, [this] { _timer->StopTimer(true); });
}

void TournamentsGradualLaunchLockedPopupVc::Open(GradualLaunchLockedPopupSettings settings) {
    _settings = std::move(settings);
    _settings.Sorting.ApplyTo(*Ref(Get<Canvas>()));
    TournamentsAnalytics::TournamentLockedPopupShow(
        _settings.Tournament->Name, _settings.Placement,
        TournamentsController::Instance()->MaintenanceController->IsOnMaintenance());
    Call(_settings.OnOpen);
}

void TournamentsGradualLaunchLockedPopupVc::ShowLogic(Action onComplete) {
    constexpr float HeightAfterSliderBlock = 106;
    // The base gets an empty action so that `onComplete` can be called at the end, once the texts
    // and heights are in place.
    AbstractWindowViewController::ShowLogic({});
    _stack->ConfigureWidth(GetRectangle());
    // The content is created on the first show and reused if the window is shown again.
    if (!_content) {
        _content = _settings.PopupContentTemplate->Instantiate<TournamentsGradualLaunchLockedPopupContent>(
            _contentHolder->GetNode());
    }
    ShowTexts();
    _slider->SetFraction(_settings.SliderValue);
    _timer->StartTimer(_settings.Tournament->FinishDate, true);
    // Comes after the width and the texts, because the height of a wrapped text depends on both.
    _stack->ConfigureHeight({{_contentHolder, 0, _content->ShowAndGetHeight()},
                             {_lockerRt},
                             {_title->GetRectangle(), 16},
                             {_text->GetRectangle(), 16},
                             {_sliderBlock->Rect(), 8}},
                            HeightAfterSliderBlock);
    Call(onComplete);
}

// A text that lacks its placeholders stays empty.
void TournamentsGradualLaunchLockedPopupVc::ShowTexts() {
    const std::string source = "TournamentsGradualLaunchLockedPopupVc";
    const TournamentsLocalizationController& texts = *TournamentsController::Instance()->LocalizationController;
    // The number passed to FindMask matches the values filled in below: one for the text, two for
    // the progress, with the actual value before the target.
    const auto text = texts.FindMask(_settings.TextKey, 1, source);
    const auto progress = texts.FindMask("tournaments_gradual_popup_criterion_mask", 2, source);
    ShowTranslation(*_title, "tournaments_leaderboards_title");
    ShowFixedText(*_text, text ? FixWithLocalDigits(FillMask(*text, _settings.TargetValue)) : "");
    _sliderBlock->SetText(progress ? FillMask(*progress, _settings.ActualValue, _settings.TargetValue) : "");
}

void TournamentsGradualLaunchLockedPopupVc::OnSubscribe() {
    _buttonOk->Clicked.Add(this, &TournamentsGradualLaunchLockedPopupVc::OnOkButtonPressed);
    // Escape takes the same path as the button, so it is reported as `ok` too.
    _manager->SetOnEscape(WhileAlive(this, &TournamentsGradualLaunchLockedPopupVc::OnOkButtonPressed));
}

void TournamentsGradualLaunchLockedPopupVc::OnUnsubscribe() {
    if (_buttonOk) _buttonOk->Clicked.RemoveAll(this);
    // Clears the escape action so that it doesn't outlast the subscription.
    if (_manager) _manager->SetOnEscape({});
}

void TournamentsGradualLaunchLockedPopupVc::OnOkButtonPressed() {
    TournamentsAnalytics::TournamentLockedPopupAction(
        _settings.Tournament->Name, _settings.Placement, TournamentsAnalytics::CloseAction::ok,
        TournamentsController::Instance()->MaintenanceController->IsOnMaintenance());
    RequestClickSound();
    // This only starts the closing; OnClose is called later, from AfterHide.
    _manager->Back();
}

void TournamentsGradualLaunchLockedPopupVc::AfterHide() {
    // A window can be hidden while it is still open. The timer and OnClose are then kept for the
    // real closing.
    if (IsStillOpen()) return;
    _timer->StopTimer(true);
    // OnClose is taken out before it is called, so a second hide can't call it again.
    Call(std::exchange(_settings.OnClose, {}));
}

}  // namespace vellicor::tournaments
