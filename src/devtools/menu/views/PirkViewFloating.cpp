/*
 * Implements the views that float over the game and share the position kept in ViewData.
 * PirkDraggable supplies the gestures: a drag updates the working position, its end saves it, and
 * taps switch views. Views with a lamp also run a feed over the pages from OnShow to OnHide, and
 * the blinking lives inside the same span.
 */
#include "devtools/menu/views/PirkViewFloating.h"

#include "core/time/ETime.h"
#include "devtools/menu/views/PirkView.h"

namespace vellicor::devtools {

bool PirkViewDraggable::UpdatePosition() {
    const Vec2 wanted = Data().CurrentButtonPosition;
    const Vec2 room = GetNode()->Parent()->GetRectangle()->Size() - GetRectangle()->Size();
    // Only the placement is limited, not the stored wish, so the view returns to it when there is
    // room again. y runs from 0 down to -room.y: in a parent of 800 by 600, a view of 200 by 100
    // wanted at (700, -550) lands at (600, -500).
    GetRectangle()->SetAnchoredPosition(
        {wanted.x < 0 ? 0 : std::min(wanted.x, room.x), wanted.y > 0 ? 0 : std::max(wanted.y, -room.y)});
    return true;
}

void PirkViewDraggable::OnInitialize() {
    auto* draggable = Get<PirkDraggable>();
    draggable->Drag = WhileAlive(this, &PirkViewDraggable::OnDrag);
    draggable->EndDrag = WhileAlive(this, &PirkViewDraggable::OnEndDrag);
    draggable->ParentSizeChanged = WhileAlive(this, &PirkViewDraggable::UpdatePosition);
}

void PirkViewDraggable::OnDrag(Vec2 position) {
    Data().CurrentButtonPosition = position;
    UpdatePosition();
}

void PirkViewDraggable::OnEndDrag() {
    ViewData& data = Data();
    // The saved position is written only here, so the steps of a drag do not each cause a save.
    data.ButtonPosition = {data.CurrentButtonPosition.x, data.CurrentButtonPosition.y};
    data.ButtonPositionChanged = true;
    DataChanged();
}

// ---- The lamp ----

void PirkViewDraggableAlerted::SetAlert(int alerts, DateTime lastAlertTime) {
    constexpr int BlinkSteps = 10;
    constexpr double RecentMilliseconds = 3000;
    const bool isRecent = alerts > 0 && (ETime::Now() - lastAlertTime).TotalMilliseconds() < RecentMilliseconds;
    // Stopped before the test for a running blink below, which would otherwise return early and
    // leave the lamp in a blinking colour.
    if (!isRecent || !_indicator) _blinking.Stop();
    if (!_indicator) return;

    _alertText->SetText(alerts < 10 ? std::to_string(alerts) : "!");
    _alertText->GetNode()->SetActive(alerts > 0);
    // A recent alert during a blink only refills the steps, so the blinking goes on without a
    // restart.
    _blinkSteps = BlinkSteps;
    if (_blinking.IsRunning()) return;
    _indicator->SetColor(alerts > 0 ? _red : _green);
    if (isRecent) _blinking = StartRoutine(Blink());
}

Routine PirkViewDraggableAlerted::Blink() {
    constexpr Color Pale{1, 59 / 255.0f, 48 / 255.0f, 127 / 255.0f};
    // Ten steps of 0.3 s last 3 s. The loop ends only when a pale step would be next, so the lamp
    // is left red even if the steps were refilled midway. The indicator is tested at each step, as
    // it may vanish during the wait.
    for (bool isPale = true; _indicator && (_blinkSteps > 0 || !isPale); isPale = !isPale) {
        _indicator->SetColor(isPale ? Pale : _red);
        --_blinkSteps;
        co_await WaitReal(0.3);
    }
}

void PirkViewDraggableAlerted::OnItemsChanged() {
    _feed->OnShow(Host().Items().Items());
}

void PirkViewDraggableAlerted::OnInitialize() {
    PirkViewDraggable::OnInitialize();
    _feed = std::make_shared<PirkCommonDataText>(nullptr, ViewType(), PirkView::BadgeHandler(), this);
    Get<PirkDraggable>()->Click = WhileAlive(this, &PirkViewBase::OpenMainView);
    Get<PirkDraggable>()->DoubleClick = WhileAlive(this, &PirkViewBase::OpenTinyView);
    if (_close) _close->Clicked.Add(this, &PirkViewBase::OpenTinyView);
}

void PirkViewDraggableAlerted::OnShow() {
    // Places the view first, since another floating view may have moved the shared position while
    // this one was hidden.
    PirkViewDraggable::OnShow();
    _feed->OnShow(Host().Items().Items());
    Host().Items().Changed.Add(this, &PirkViewDraggableAlerted::OnItemsChanged);
}

void PirkViewDraggableAlerted::OnHide() {
    _blinking.Stop();
    // The host may keep this view while it is hidden, and it must not react to page changes then.
    Host().Items().Changed.RemoveAll(this);
    _feed->OnHide();
}

// ---- The tiny view ----

void PirkViewTiny::OnInitialize() {
    PirkViewDraggableAlerted::OnInitialize();
    // Has to follow the base call, which binds the double tap to the tiny view, the one already
    // open here.
    Get<PirkDraggable>()->DoubleClick = WhileAlive(this, &PirkViewBase::OpenSmallView);
}

void PirkViewTiny::OnShow() {
    PirkViewDraggableAlerted::OnShow();
    SetAlpha(Data().ButtonAlpha, 0);
}

// ---- The single page ----

void PirkViewSimple::SetPage(IPirkItem* page) {
    if (page == _page.get()) return;
    if (_pageView) _pageView->Destroy();
    // Stays null until the new page's view exists, so if CreateView throws, another call with the
    // same page is not taken for a repeat.
    _page = nullptr;
    if (!page) return;
    _title->SetText(page->GetItemName());
    _pageView = PirkItemExtensions::CreateView(*page, _content.Get());
    _pageView->SetActive(true);
    _page = Shared(page);
}

void PirkViewSimple::OnItemsChanged() {
    PirkViewDraggableAlerted::OnItemsChanged();
    // The shared pointer keeps the removed page alive while its view is still on the screen.
    if (_page && !Host().Items().Contains(_page.get())) OpenMainView();
}

void PirkViewSimple::OnShow() {
    PirkViewDraggableAlerted::OnShow();
    SetAlpha(Data().MenuAlpha, MinMenuAlpha);
}

}  // namespace vellicor::devtools
