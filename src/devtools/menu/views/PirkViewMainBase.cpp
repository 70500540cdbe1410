/*
 * Handles what the main views have in common: the zoomed log, the current tab, and the flow of
 * badge counts to the tabs. Derived views supply Tabs and LayOutTabs. While the view is shown,
 * changes of the pages lead to a new layout and changes of a count to the matching tab. Clicks on
 * tabs come back as SetCurrent and PopOut.
 */
#include "devtools/menu/views/PirkViewMainBase.h"

#include "devtools/menu/PirkUiExtensions.h"
#include "devtools/menu/views/PirkViewFloating.h"
#include "devtools/menu/views/PirkViewOptions.h"
#include "engine/Log.h"

namespace vellicor::devtools {

void PirkViewFullScreenLog::ShowZoomedLog(const std::string& message) {
    _zoomPanel->SetActive(true);
    _longText->SetText(message);
    // Returns the text to its origin, so a new message doesn't start at the offset where the last
    // one was left.
    _zoomText->GetRectangle()->SetAnchoredPosition({});
}

void PirkViewFullScreenLog::OnBackKey() {
    // The back key closes the zoomed log first and leaves the view on the next press.
    _zoomPanel->ActiveSelf() ? _zoomPanel->SetActive(false) : OpenTinyView();
}

void PirkViewFullScreenLog::OnInitialize() {
    _longText.emplace(_zoomText.Get());
    _zoomOut->Clicked.AddCall(this, [this] { _zoomPanel->SetActive(false); });
}

void PirkViewMainBase::SetCurrent(PirkViewItem* tab) {
    // A repeated click on the current tab ends here, so its page view isn't rebuilt.
    if (_current == tab) return;
    // The old tab is put away before the new one shows its view in the same content node.
    ForgetCurrent();
    _current = tab;
    // Without a tab, the name for a null page replaces the stored one; ForgetCurrent skips this
    // step.
    Data().CurrentItemFullName = PirkItemExtensions::FullName(tab ? tab->Page() : nullptr);
    if (!tab) return;
    PirkView::BadgeHandler().SetRead(tab->Page());
    Contain([tab] { tab->SetCurrent(true); });  // a page that fails must leave the other tabs usable
    DataChanged();
}

void PirkViewMainBase::OnInitialize() {
    PirkViewFullScreenLog::OnInitialize();
    _title->SetText(std::string(MenuName()) + " v " + PirkController::Version);
    _close->Clicked.Add(this, &PirkViewBase::OpenTinyView);
    _settings->Clicked.AddCall(this, [this] { Host().Open<PirkViewOptions>(); });
}

void PirkViewMainBase::OnUnload() {
    // Page views go to the host's cache or are destroyed; the tab nodes are left in place.
    for (const Ref<PirkViewItem>& tab : Tabs()) tab->Unload(false);
}

void PirkViewMainBase::OnShow() {
    SetAlpha(Data().MenuAlpha, MinMenuAlpha);
    // The tabs get their pages before the badges are refreshed, and the handler is added in
    // between, so that counts reported by the refresh can find their tab.
    OnItemsChanged();
    Host().Items().Changed.Add(this, &PirkViewMainBase::OnItemsChanged);
    PirkView::BadgeHandler().ItemCountChanged.Add(this, &PirkViewMainBase::OnItemCountChanged);
    PirkView::BadgeHandler().RefreshAllBadges();
}

void PirkViewMainBase::OnHide() {
    // A hidden view hears of no changes. OnShow catches up, since it calls OnItemsChanged itself.
    Host().Items().Changed.RemoveAll(this);
    PirkView::BadgeHandler().ItemCountChanged.RemoveAll(this);
}

void PirkViewMainBase::OnRefresh() {
    PirkUiExtensions::RefreshCurrentTimeValue(_dateTime.Get());
}

void PirkViewMainBase::InitializeTab(PirkViewItem& tab, const std::shared_ptr<IPirkItem>& page) {
    tab.Initialize(page, _content.Get(), WhileAlive(this, &PirkViewMainBase::SetCurrent),
                   WhileAlive(this, &PirkViewMainBase::PopOut), PirkView::BadgeHandler().GetBadges(page.get()),
                   &Host());
}

void PirkViewMainBase::ForgetCurrent() {
    // _current is already null when the tab is told, so nothing called from there sees the old tab
    // as current.
    if (const Ref<PirkViewItem> tab = std::exchange(_current, nullptr)) tab->SetCurrent(false);
}

void PirkViewMainBase::OnItemsChanged() {
    // Both OnShow and the event come here, and the revision check spares a layout when nothing is
    // new.
    if (TryConsumeItemsRevision()) LayOutTabs();
}

// What arrives while its page is open counts as read.
void PirkViewMainBase::OnItemCountChanged(IPirkBadgeProvider* provider, int count) {
    for (const Ref<PirkViewItem>& tab : Tabs()) {
        // An unloaded tab has a null page, which casts to null and so matches no real provider.
        if (dynamic_cast<IPirkBadgeProvider*>(tab->Page()) != provider) continue;
        // A count of 0 takes the other branch, so the badge is cleared on the current tab too.
        if (tab == _current && count != 0) {
            PirkView::BadgeHandler().SetRead(tab->Page());
        } else {
            tab->SetBadges(count);
        }
    }
}

void PirkViewMainBase::PopOut(PirkViewItem* tab) {
    // The first click of a pair has normally made the tab current; if that didn't happen, there is
    // no open page to move.
    if (_current != tab) return;
    Host().Open<PirkViewSimple>();
    if (auto* window = dynamic_cast<PirkViewSimple*>(Host().CurrentView())) window->SetPage(tab->Page());
}

}  // namespace vellicor::devtools
