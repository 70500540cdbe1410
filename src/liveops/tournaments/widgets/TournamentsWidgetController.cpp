/*
 * Connects the card's content and button to the tournament for as long as the card is on show.
 * Show subscribes to the tournament's updates and to the content's two requests; their handlers
 * ask WidgetStateResolver which state to select and whether the button may be seen. Initialize has
 * to come first, since it fills the two references that the other methods work with. Hide, and an
 * update that finds no tournament, both end the subscriptions through StopFollowing.
 */
#include "liveops/tournaments/widgets/TournamentsWidgetController.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/model/TournamentsEventController.h"

namespace vellicor::tournaments {

void TournamentsWidgetController::Initialize(std::shared_ptr<ui::cards::JexoAbstractWidgetControllerData> data) {
    _button = dynamic_cast<TournamentsWidgetButton*>(Button.Get());
    // Initialize can run again on the same button, and without this removal one click would then
    // be handled twice.
    _button->Pressed.RemoveAll(this);
    _button->Pressed.Add(this, &TournamentsWidgetController::OnClick);
    JexoBaseWidgetController::Initialize(std::move(data));
    _content = dynamic_cast<TournamentsWidgetContent*>(Content.Get());
    if (_content) _content->SetButton(_button.Get());
}

bool TournamentsWidgetController::GetWidgetStateOnShow() const {
    const Ref controller = TournamentsController::Instance();
    return JexoBaseWidgetController::GetWidgetStateOnShow() && controller && controller->IsEnabled() &&
           controller->EventController->HasActiveAndVisibleTournament();
}

void TournamentsWidgetController::Show() {
    if (!GetWidgetStateOnShow()) return Hide();
    // Showing a card that is already shown must not subscribe it a second time.
    StopFollowing();
    TournamentsController::Instance()->TournamentUpdated.Add(this, &TournamentsWidgetController::UpdateTournamentState);
    _content->RequestStateUpdate.Add(this, &TournamentsWidgetController::UpdateTournamentState);
    _content->RequestButtonStateUpdate.Add(this, &TournamentsWidgetController::UpdateButton);
    UpdateTournamentState();
    JexoBaseWidgetController::Show();
}

void TournamentsWidgetController::Hide() {
    StopFollowing();
    JexoBaseWidgetController::Hide();
}

void TournamentsWidgetController::StopFollowing() {
    if (const Ref controller = TournamentsController::Instance()) controller->TournamentUpdated.RemoveAll(this);
    if (!_content) return;
    _content->RequestStateUpdate.RemoveAll(this);
    _content->RequestButtonStateUpdate.RemoveAll(this);
}

// When its tournament has gone, the card stays as it is, without its button.
void TournamentsWidgetController::UpdateTournamentState() {
    if (const auto current = TournamentsController::Instance()->CurrentTournament()) {
        _content->SelectState(WidgetStateResolver::GetWidgetState(*current, _content->CurrentState()), *current);
    } else {
        StopFollowing();
    }
    UpdateButton();
}

void TournamentsWidgetController::UpdateButton() {
    const auto current = TournamentsController::Instance()->CurrentTournament();
    // value() throws while no state has been selected, so UpdateTournamentState calls SelectState
    // before it comes here. Without a tournament the test stops before value().
    _button->SetActive(current && WidgetStateResolver::CanShowWidgetButton(*current, _content->CurrentState().value()));
}

void TournamentsWidgetController::OnClick() {
    const auto current = TournamentsController::Instance()->CurrentTournament();
    if (!current) return;
    // Here the click is a retry. It selects Loading directly, without asking the resolver, and the
    // card's usual click action isn't run.
    if (_content->CurrentState() == TournamentsWidgetStateId::NoInternet) {
        _content->SelectState(TournamentsWidgetStateId::Loading, *current);
    } else if (Data->ButtonData->Click) {
        Data->ButtonData->Click(*Data);
    }
}

}  // namespace vellicor::tournaments
