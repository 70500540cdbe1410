/*
 * Runs the window of the ticket store: it hands the data to the view, shows the overlay during a
 * purchase and tells the owner when the window is closed. NotifyClosed takes the callback out
 * before calling it, so the owner hears of it at most once per Open. Close drops the callback
 * first and so doesn't notify.
 */
#include "liveops/events/worldmap/store/WorldMapNeedMoreTicketsController.h"

#include "liveops/events/worldmap/WorldMapEvent.h"
#include "ui/windows/core/CloseWindow.h"

namespace vellicor::worldmap {

void WorldMapNeedMoreTicketsController::Open(WorldMapNeedMoreTicketsData data) {
    _data = std::move(data);
    _isClosePending = false;
    GiveUpWaiting();
    _view->Open(_data);
    // Removed first, so that opening again doesn't register the handler twice.
    _manager->WindowClosed.RemoveAll(this);
    _manager->WindowClosed.Add(this, &WorldMapNeedMoreTicketsController::OnWindowClosed);
    _data.Ev->Report().Screen(ScreenType::g_get_more_tickets, _data.Placement);
}

void WorldMapNeedMoreTicketsController::OnSubscribe() {
    // Repeats a Close that had left the window open.
    if (_isClosePending) return Close();
    _view->OnSubscribe(WhileAlive(this, &WorldMapNeedMoreTicketsController::OnCloseClick));
}

void WorldMapNeedMoreTicketsController::OnPurchaseStarted() {
    if (!_view) return;
    BeginWaiting();
    _view->Loading->ShowLoading();
}

void WorldMapNeedMoreTicketsController::OnPurchaseFinished(Action onComplete) {
    if (!IsWaiting() || !_view) return Call(onComplete);
    const Action answerAgain = WhileAlive(this, [this] { EndWaiting(); });
    _view->Loading->HideLoading(onComplete ? std::move(onComplete) : answerAgain);
}

void WorldMapNeedMoreTicketsController::OnEscape() {
    if (!IsWaiting()) return;
    // The purchase is given up before the owner is told to close.
    Call(_data.OnGiveUp);
    OnCloseClick();
}

void WorldMapNeedMoreTicketsController::OnCloseClick() {
    _data.Ev->Report().ScreenAction(ScreenType::g_get_more_tickets, ScreenAction::cancel);
    _data.Ev->Sounds().Click();
    NotifyClosed();
}

void WorldMapNeedMoreTicketsController::Close() {
    // Keeps this object alive to the last line, even if closing releases the other references.
    const auto held = Shared(this);
    _data.OnCloseClick = {};
    _isClosePending = false;
    GiveUpWaiting();
    if (_manager) ui::CloseWindow(*_manager, this);
    _isClosePending = IsStillOpen();
}

void WorldMapNeedMoreTicketsController::OnWindowClosed(ui::IWindowController* window) {
    // The event also reports other windows.
    if (window != this || IsShown()) return;
    _manager->WindowClosed.RemoveAll(this);
    NotifyClosed();
}

}  // namespace vellicor::worldmap
