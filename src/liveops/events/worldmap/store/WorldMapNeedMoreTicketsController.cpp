#include "liveops/events/worldmap/store/WorldMapNeedMoreTicketsController.h"

#include "liveops/events/worldmap/WorldMapEvent.h"
#include "ui/windows/core/CloseWindow.h"

namespace vellicor::worldmap {

void WorldMapNeedMoreTicketsController::Open(WorldMapNeedMoreTicketsData data) {
    _data = std::move(data);
    _isWaiting = _isClosePending = false;
    _view->Open(_data);
    _manager->WindowClosed.RemoveAll(this);
    _manager->WindowClosed.Add(this, &WorldMapNeedMoreTicketsController::OnWindowClosed);
    _data.Ev->Report().Screen(ScreenType::g_get_more_tickets, _data.Placement);
}

void WorldMapNeedMoreTicketsController::OnSubscribe() {
    if (_isClosePending) return Close();
    _manager->SetOnEscape([] {});
    _view->OnSubscribe(WhileAlive(this, &WorldMapNeedMoreTicketsController::OnCloseClick));
}

void WorldMapNeedMoreTicketsController::OnPurchaseStarted() {
    if (!_view) return;
    _isWaiting = true;
    Unsubscribe();
    _view->Loading->ShowLoading();
}

void WorldMapNeedMoreTicketsController::OnPurchaseFinished(Action onComplete) {
    if (!std::exchange(_isWaiting, false) || !_view) return Call(onComplete);
    // A popup that reports a failure may lie over this one by then. It keeps the back key until it closes.
    const Action answerAgain = WhileAlive(this, [this] {
        if (_manager && _manager->GetTop() == this) Subscribe();
    });
    _view->Loading->HideLoading(onComplete ? std::move(onComplete) : answerAgain);
}

void WorldMapNeedMoreTicketsController::OnCloseClick() {
    _data.Ev->Report().ScreenAction(ScreenType::g_get_more_tickets, ScreenAction::cancel);
    _data.Ev->Sounds().Click();
    NotifyClosed();
}

void WorldMapNeedMoreTicketsController::Close() {
    const auto held = Shared(this);
    _data.OnCloseClick = {};
    _isClosePending = false;
    if (_manager) ui::CloseWindow(*_manager, this);
    _isClosePending = IsStillOpen();
}

void WorldMapNeedMoreTicketsController::OnWindowClosed(ui::IWindowController* window) {
    if (window != this || IsShown()) return;
    _manager->WindowClosed.RemoveAll(this);
    NotifyClosed();
}

}  // namespace vellicor::worldmap
