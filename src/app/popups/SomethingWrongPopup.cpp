/*
 * Runs a failure popup with an OK button and a button for the help desk. On subscribing, the
 * controller gives OK's handler to the back key as well. Both buttons call Back, and the second
 * one then opens the player's tickets.
 */
#include "app/popups/SomethingWrongPopup.h"

#include "app/common/OptionalService.h"
#include "app/loading/LoadingWindow.h"
#include "app/sound/ISoundManager.h"
#include "platform/helpdesk/IJexoZendesk.h"

namespace vellicor::app {

void SomethingWrongPopupView::Subscribe(Action onOk, Action onContact) {
    _okButton->Subscribe(std::move(onOk));
    _contactButton->Subscribe(std::move(onContact));
}

void SomethingWrongPopupView::OnUnsubscribe() {
    _okButton->UnsubscribeAll();
    _contactButton->UnsubscribeAll();
}

void SomethingWrongPopupController::OnSubscribe() {
    _manager->SetOnEscape(WhileAlive(this, &SomethingWrongPopupController::OnOkButton));
    _view->Subscribe(WhileAlive(this, &SomethingWrongPopupController::OnOkButton),
                     WhileAlive(this, &SomethingWrongPopupController::OnContactButton));
}

void SomethingWrongPopupController::OnShow(bool playAnimation, Action onComplete) {
    ProjectContext::GetInstance<LoadingWindow>()->Hide();  // it would cover this one
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
}

void SomethingWrongPopupController::OnOkButton() {
    OptionalService<ISoundManager>().PlayButtonClick();
    _manager->Back();
}

void SomethingWrongPopupController::OnContactButton() {
    // Comes first, so that the click sounds and Back is called before the help desk opens.
    OnOkButton();
    ProjectContext::GetInstance<platform::IJexoZendesk>()->ShowUserTickets(0);
}

}  // namespace vellicor::app
