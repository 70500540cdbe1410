/*
 * Runs a waiting screen from one data struct: Open stores it, and the show, subscribe, back,
 * unsubscribe and hide steps each run the callback that it holds for that step. Show and hide let
 * the base class do its part first and call the module afterwards. The back button and the escape
 * key share one handler.
 */
#include "ui/windows/popups/JexoLoadingScreen.h"

#include "engine/drawing/Canvas.h"

// Each callback is copied before anything is called: whatever runs may open the screen again with other data.
namespace vellicor::ui {

void JexoLoadingScreenController::Open(JexoLoadingScreenData data) {
    _data = std::move(data);
    if (!_data.OverrideSorting) return;
    Ref canvas = _view->Get<Canvas>();
    canvas->SetOverrideSorting(true);
    canvas->SetSortingOrder(_data.SortingOrder);
}

void JexoLoadingScreenController::OnShow(bool playAnimation, Action onComplete) {
    Action shown = _data.OnShow;
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
    Call(shown);
}

void JexoLoadingScreenController::OnSubscribe() {
    Action back = WhileAlive(this, &JexoLoadingScreenController::OnBackButtonPressed);
    _view->OnSubscribe(back);
    _manager->SetOnEscape(back);
    Call(Action(_data.OnSubscribe));
}

void JexoLoadingScreenController::OnUnsubscribe() {
    if (_manager) _manager->SetOnEscape({});
    Call(Action(_data.OnUnsubscribe));
}

void JexoLoadingScreenController::OnHide(bool playAnimation, Action onComplete) {
    Action closed = _data.OnClose;
    AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
    Call(closed);
}

void JexoLoadingScreenController::OnBackButtonPressed() {
    Action pressed = _data.OnBackButtonClick;
    // With the flag set, the manager goes back first and the module hears of the press after that.
    if (_data.NeedBackInvokeOnBackButtonClick) _manager->Back();
    Call(pressed);
}

}  // namespace vellicor::ui
