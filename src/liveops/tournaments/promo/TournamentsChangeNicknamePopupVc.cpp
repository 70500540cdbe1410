/*
 * Runs the dialog in which the player types a nickname, from opening to saving or leaving. Open
 * looks up the current tournament and keeps it, because the later analytics calls need its name
 * and groups. ShowLogic then prepares the field and the button, and the button follows the text
 * through the Changed event. Save and Close both go back in the window manager, but they report
 * different events.
 */
#include "liveops/tournaments/promo/TournamentsChangeNicknamePopupVc.h"

#include "liveops/tournaments/TournamentsAnalytics.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsNicknameProvider.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"

namespace vellicor::tournaments {

namespace {

constexpr auto NicknameScreen = TournamentsAnalytics::PopupType::tr_change_nickname_popup;

}  // namespace

void TournamentsChangeNicknamePopupVc::Open(TournamentsChangeNicknamePopupSettings settings) {
    const TournamentsController& controller = *TournamentsController::Instance();
    _tournament = controller.CurrentTournament();
    // Without a tournament the popup still opens. Only the analytics are left out, here as in Save
    // and Close.
    if (!_tournament) return;
    TournamentsAnalytics::TournamentScreen(_tournament->Name, NicknameScreen, settings.Placement,
                                           controller.MaintenanceController->IsOnMaintenance());
}

void TournamentsChangeNicknamePopupVc::ShowLogic(Action onComplete) {
    // The base gets an empty callback, so that onComplete runs only at the end, when the
    // placeholder, layout and button are ready.
    AbstractWindowViewController::ShowLogic({});
    _inputFieldPlaceholder->SetText(
        TournamentsController::Instance()->NicknameProvider->TryGetNickname().value_or("Me"));
    _layout.UpdateLayout(*GetRectangle());
    // An empty text makes the save button start disabled, until the field reports a change.
    UpdateSaveButtonState({});
    Call(onComplete);
}

void TournamentsChangeNicknamePopupVc::OnSubscribe() {
    _closeButton->Clicked.Add(this, &TournamentsChangeNicknamePopupVc::Close);
    _saveButton->Clicked.Add(this, &TournamentsChangeNicknamePopupVc::Save);
    _nicknameInputField->Changed.Add(this, &TournamentsChangeNicknamePopupVc::UpdateSaveButtonState);
    // Escape takes the same path as the close button and so sends the same analytics.
    // OnUnsubscribe has no matching line, as the handler is wrapped in WhileAlive.
    _manager->SetOnEscape(WhileAlive(this, &TournamentsChangeNicknamePopupVc::Close));
}

void TournamentsChangeNicknamePopupVc::OnUnsubscribe() {
    _closeButton->Clicked.RemoveAll(this);
    _saveButton->Clicked.RemoveAll(this);
    _nicknameInputField->Changed.RemoveAll(this);
}

void TournamentsChangeNicknamePopupVc::Save() {
    TournamentsController::Instance()->NicknameProvider->SaveNickname(_nicknameInputField->GetText());
    _manager->Back();
    if (!_tournament) return;
    // Saving counts as a name change and doesn't also send the close action.
    TournamentsAnalytics::TournamentNameChange(_tournament->Name, _tournament->ScoreGroup, _tournament->TimeZone);
}

void TournamentsChangeNicknamePopupVc::Close() {
    _manager->Back();
    if (!_tournament) return;
    TournamentsAnalytics::TournamentScreenAction(
        _tournament->Name, NicknameScreen, TournamentsAnalytics::CloseAction::close,
        TournamentsController::Instance()->MaintenanceController->IsOnMaintenance());
}

}  // namespace vellicor::tournaments
