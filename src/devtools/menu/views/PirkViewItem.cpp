/*
 * Binds one tab widget to one page and manages the lifetime of that page's view. Initialize stores
 * the page, the host and the callbacks, SetCurrent shows or puts away the view, and Unload
 * releases everything so that the tab can take another page. With preserved views on, a view
 * survives as a hidden node or in the host's cache; otherwise it is destroyed when the tab stops
 * being current.
 */
#include "devtools/menu/views/PirkViewItem.h"

#include "engine/Application.h"
#include "engine/Clock.h"

namespace vellicor::devtools {

// A tab that had a page goes through Unload first: a page view left over from it would be shown
// for the new page.
void PirkViewItem::Initialize(std::shared_ptr<IPirkItem> page, Node* contentParent, Callback clickCallback,
                              Callback doubleClickCallback, int badges, PirkView* pirkView) {
    _page = std::move(page);
    _contentParent = contentParent;
    _clicked = std::move(clickCallback);
    _doubleClicked = std::move(doubleClickCallback);
    _host = pirkView;
    _title->SetText(_page->GetItemName());
    SetBadges(badges);
    SetCurrent(false);
}

void PirkViewItem::Unload(bool isDestroyRoot) {
    // The view is dealt with before the fields are cleared, because the cache is reached through
    // _host and keyed by the page.
    if (Node* view = std::exchange(_pageView, nullptr).Get()) {
        // A page that the host no longer lists has its view destroyed even when views are
        // preserved.
        const bool isPreserved = PirkController::IsPreserveTabViews() && _host && _host->Items().Contains(Page());
        isPreserved ? _host->CacheView(Page(), view) : view->Destroy();
    }
    _clicked = _doubleClicked = nullptr;
    _host = nullptr;
    _page = nullptr;
    // With false the node stays, ready for another Initialize.
    if (isDestroyRoot) GetNode()->Destroy();
}

void PirkViewItem::SetBadges(int badges) {
    _badges = badges;
    _badge->SetActive(badges > 0);
    if (badges > 0) _badgeText->SetText(std::to_string(badges));
}

void PirkViewItem::SetCurrent(bool isCurrent) {
    _marker->SetActive(isCurrent);
    _title->SetColor(isCurrent ? _activeColor : _normalColor);
    if (isCurrent) return ShowPageView();
    if (_pageView) PirkController::IsPreserveTabViews() ? _pageView->SetActive(false) : _pageView->Destroy();
}

void PirkViewItem::OnPointerClick(PointerEvent&) {
    constexpr double DoubleTapSeconds = 0.4;
    const double now = App().GetClock().UnscaledTime();
    // Clicks at 10.0, 10.3 and 10.5 give one double click: 10.3 completes the pair and clears the
    // time, so 10.5 starts a new one.
    const bool isSecond = _firstClickTime && now - *_firstClickTime <= DoubleTapSeconds;
    _firstClickTime = isSecond ? std::nullopt : std::optional(now);
    // The single click goes first, so the tab can be current by the time the double click is
    // handled.
    if (_clicked) _clicked(this);
    if (isSecond && _doubleClicked) _doubleClicked(this);
}

void PirkViewItem::ShowPageView() {
    // A cached view may come from another main view, so it is moved under this tab's content
    // parent before it is shown.
    if (!_pageView && PirkController::IsPreserveTabViews()) {
        _pageView = _host->TryGetAndRemoveCachedView(Page());
        if (_pageView) _pageView->SetParent(_contentParent.Get(), false);
    }
    if (!_pageView) _pageView = PirkItemExtensions::CreateView(*_page, _contentParent.Get());
    _pageView->SetActive(true);
}

}  // namespace vellicor::devtools
