/*
 * Runs the no-connection popup: it is reported as displayed over its placement, and on hiding the
 * placement is reported as displayed again. The button and the back key share one handler, which
 * calls the configured action and then closes the window. The texts follow from the popup type in
 * the configuration.
 */
#include "app/popups/NoInternetPopupController.h"

#include "app/analytics/EventsSenders.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/loading/LoadingWindow.h"
#include "app/sound/ISoundManager.h"
#include "ui/windows/core/CloseWindow.h"

namespace vellicor::app {

std::string NoInternetPopupController::ScreenId() const {
    return _popupConfig.ScreenIdOverride.empty() ? Constants::Windows::NoInternet : _popupConfig.ScreenIdOverride;
}

void NoInternetPopupController::OnSubscribe() {
    auto onOk = WhileAlive(this, &NoInternetPopupController::OnOkButton);
    _manager->SetOnEscape(onOk);
    _view->Subscribe(onOk);
}

void NoInternetPopupController::OnShow(bool playAnimation, Action onComplete) {
    ProjectContext::GetInstance<LoadingWindow>()->Hide();  // it would cover this one
    // The texts are chosen before the base class starts the show.
    _view->Initialize(_popupConfig.PopupType);
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
    OptionalService<IScreenEventsSender>().SendDisplay(ScreenId(), _popupConfig.Placement);
}

void NoInternetPopupController::OnHide(bool playAnimation, Action onComplete) {
    AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
    OptionalService<IScreenEventsSender>().SendDisplay(_popupConfig.Placement, ScreenId());
}

void NoInternetPopupController::OnOkButton() {
    OptionalService<IScreenEventsSender>().SendAction(ScreenId(), "ok");
    OptionalService<ISoundManager>().PlayButtonClick();
    // Runs a copy, so the callable outlives a change of _popupConfig that the action may cause.
    Call(Action(_popupConfig.OnOkClick));
    if (_manager) ui::CloseWindow(*_manager, this);  // the action may have opened another window
}

}  // namespace vellicor::app
