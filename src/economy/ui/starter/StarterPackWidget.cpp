/*
 * Runs the card of the starter pack and opens its popup. GetWidgets asks the economy controller
 * whether the offer stands, starts a check that repeats each second and hands out a card
 * controller with two callbacks into the provider. A purchase, an expired date or an offer that no
 * longer stands leads to Withdraw, which stops the check and requests hiding at most once per
 * card. The flag _widgetShown links these paths and must be kept in step with the card.
 */
#include "economy/ui/starter/StarterPackWidget.h"

#include "core/time/ETime.h"
#include "economy/ui/parts/ShopTools.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::economy {

// ---- The card ----

void StarterPackWidgetView::Show(DateTime endDate) {
    GetNode()->SetActive(true);
    _timer->StartTimer(endDate, ui::CountdownEnd::Zeros);
}

void StarterPackWidgetView::Hide() {
    GetNode()->SetActive(false);
    _timer->StopTimer(false);
}

void StarterPackWidgetView::Subscribe(Action onClick) {
    // Dropping the earlier handlers first means that repeated subscribing leaves one handler, so a
    // click opens one popup.
    Unsubscribe();
    _button->Subscribe(WithClickSound(std::move(onClick)));
}

StarterPackWidgetController::StarterPackWidgetController(std::shared_ptr<Template> view, Action onWidgetHidden,
                                                         Action onWidgetClick, DateTime endDate)
    : _template(std::move(view)),
      _onWidgetHidden(std::move(onWidgetHidden)),
      _onWidgetClick(std::move(onWidgetClick)),
      _endDate(endDate) {}

void StarterPackWidgetController::Initialize(Rectangle* viewContainer) {
    // A second call keeps the existing card, and without a container no card is made.
    if (!_view && viewContainer) _view = _template->Instantiate<StarterPackWidgetView>(viewContainer->GetNode());
}

void StarterPackWidgetController::Subscribe() {
    if (_view) _view->Subscribe(_onWidgetClick);
}

void StarterPackWidgetController::Unsubscribe() {
    if (_view) _view->Unsubscribe();
}

void StarterPackWidgetController::Show(Action onShown) {
    // The view is tested first, so a call before Initialize does not mark the card as shown.
    if (!_view || std::exchange(_shown, true)) return;
    _view->Show(_endDate);
    Call(onShown);
}

void StarterPackWidgetController::Hide(Action onHidden) {
    // The flag is cleared even without a view, and the callback below runs in either case, so the
    // caller is not left waiting.
    if (std::exchange(_shown, false) && _view) _view->Hide();
    Call(onHidden);
}

void StarterPackWidgetController::OnHideRequested(uint32_t, uint32_t, const Action& onHideComplete) {
    // Destroys the card, where Hide merely deactivates it. The provider hears of it before the
    // requester does, so its flag is already clear when onHideComplete runs.
    DestroyView();
    _shown = false;
    Call(_onWidgetHidden);
    Call(onHideComplete);
}

void StarterPackWidgetController::DestroyView() {
    if (_view) _view->GetNode()->Destroy();
}

// ---- When there is a card ----

StarterPackWidgetProvider::StarterPackWidgetProvider(Ref<IapEconomyController> controller,
                                                     std::shared_ptr<Template> view)
    : _controller(std::move(controller)), _template(std::move(view)) {
    // A purchase takes the card away at once instead of at the next check.
    _controller->StarterPackPurchased.Add(this, &StarterPackWidgetProvider::Withdraw);
}

screens::MainScreenWidgets StarterPackWidgetProvider::GetWidgets() {
    if (!_controller->NeedToShowStarterPack()) {
        Withdraw();
        return {};
    }
    _widgetShown = true;
    WaitForTimerExpiry();
    // The card controller is shared and may outlive this provider, so its callbacks are bound with
    // WhileAlive.
    return {std::make_shared<StarterPackWidgetController>(
        _template, WhileAlive(this, &StarterPackWidgetProvider::OnWidgetHidden),
        WhileAlive(this, &StarterPackWidgetProvider::OnWidgetClick), _controller->GetStarterPackEndDate())};
}

void StarterPackWidgetProvider::OnStarterPackPopupClosed() {
    // Asks for a card only if none is out, so closing a popup opened from the card does not
    // request a second one.
    if (!_widgetShown && _controller->NeedToShowStarterPack()) WidgetRequestShow();
}

void StarterPackWidgetProvider::Withdraw() {
    // Both fields are reset before anything is called, so a purchase followed by an expiry sends
    // one hide request.
    SafeKill(std::exchange(_expiryCheck, nullptr));
    if (std::exchange(_widgetShown, false)) WidgetRequestHide(0, 0, {});
}

// The date is compared each second, since the player may set the clock.
void StarterPackWidgetProvider::WaitForTimerExpiry() {
    // Killing the earlier check keeps a single chain running however often GetWidgets is called.
    // The end date is read anew on each round. With an end at 12:00:00, a check at 11:59:59.4
    // starts another, and the one about a second later withdraws the card.
    SafeKill(_expiryCheck);
    _expiryCheck = Tween::Call(
        1, this, [this] { ETime::Now() >= _controller->GetStarterPackEndDate() ? Withdraw() : WaitForTimerExpiry(); });
}

void StarterPackWidgetProvider::OnWidgetClick() {
    if (ui::WindowsManager* windows = _controller->WindowsManager()) _controller->OpenStarterPackPopup(*windows, {});
}

// ---- The popup over the gallery ----

screens::ModulesPopupResult StarterPackPopupProvider::TryShowPopup(ui::IWindowsManager& windowsManager,
                                                                   const Action& onClosed) {
    if (!_controller->NeedToShowStarterPackPopup()) return {};
    // Both callbacks are copied into the lambda, so it does not need the provider to be alive when
    // the popup closes. The provider's own callback runs before the gallery's.
    return _controller->OpenStarterPackPopup(windowsManager, [onPopupClosed = _onPopupClosed, onClosed] {
        Call(onPopupClosed);
        Call(onClosed);
    });
}

}  // namespace vellicor::economy
