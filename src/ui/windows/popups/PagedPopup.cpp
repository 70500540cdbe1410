/*
 * Drives the popup from the pager's position: a press only asks the pager to move, and its Moved
 * event then refreshes the dots and the button text and tells the derived class. Showing builds
 * the pages before the dots are counted and the first page is chosen.
 */
#include "ui/windows/popups/PagedPopup.h"

namespace vellicor::ui {

void PagedPopup::ShowLogic(Action onComplete) {
    // The base gets no completion, because the caller's must wait until the first page is in
    // place.
    AbstractWindowViewController::ShowLogic({});
    _isOpen = true;
    int firstPage = BuildPages();
    _dots->Configure(_pager->Count());
    _pager->MoveContentToSlideIndex(firstPage, false, true);
    ShowPage();
    OnPagesShown();
    Call(onComplete);
}

void PagedPopup::AfterHide() {
    // The exchange comes last in the condition, so a covered popup keeps its flag and can still
    // report the real close later.
    if (!IsShown() && !IsStillOpen() && std::exchange(_isOpen, false)) OnClosed();
}

void PagedPopup::OnSubscribe() {
    _pager->SetSwipeEnabled(_pager->Count() > 1);
    _pager->Moved.Add(this, &PagedPopup::OnPagerMoved);
    _button->Clicked.Add(this, &PagedPopup::OnButtonClick);
    _dots->OnClick.Add(this, &PagedPopup::OnPaginatorClick);
    _manager->SetOnEscape(WhileAlive(_pager.Get(), &Pager::MoveToPreviousSlide));
}

void PagedPopup::OnUnsubscribe() {
    if (IsDestroyed()) return;
    _pager->SetSwipeEnabled(false);
    _pager->Moved.RemoveAll(this);
    _button->Clicked.RemoveAll(this);
    _dots->OnClick.RemoveAll(this);
    if (_manager) _manager->SetOnEscape({});
}

void PagedPopup::ShowPage() {
    _dots->Select(_pager->CurrentPageIndex());
    ShowButtonText(*_buttonText, _pager->IsLastPage());
}

void PagedPopup::OnPagerMoved(int from, int to) {
    ShowPage();
    if (from != to) RequestButtonSound();
    OnPageMoved(from, to);
}

// Each hook may close the popup, or open another window over it.
void PagedPopup::OnButtonClick() {
    if (!_pager->IsLastPage()) {
        OnNextPressed();
        if (IsSubscribed()) _pager->MoveToNextSlide();
        return;
    }
    // No move follows on the last page, so the sound that OnPagerMoved would request is requested
    // here.
    RequestButtonSound();
    OnDonePressed();
    if (IsSubscribed()) ClosePopUp();
}

void PagedPopup::OnPaginatorClick(bool isForward) {
    OnPaginatorPressed();
    if (IsSubscribed()) isForward ? _pager->MoveToNextSlide() : _pager->MoveToPreviousSlide();
}

}  // namespace vellicor::ui
