/*
 * Keeps one tab per page in step with the model and scrolls the strip when it chooses a tab
 * itself. SyncTabs reuses, creates and removes tabs, and then ChooseVisibleTab steps in if no
 * visible tab is current.
 */
#include "devtools/menu/views/PirkViewMainTabStyle.h"

#include "engine/Application.h"
#include "engine/ui/Layout.h"

namespace vellicor::devtools {

void PirkViewMainTabStyle::LayOutTabs() {
    SyncTabs();
    if (!Current() || !Current()->GetNode()->ActiveSelf()) ChooseVisibleTab();
}

// Gives each page a tab, in the order of the pages. Tabs that exist already keep their page views.
void PirkViewMainTabStyle::SyncTabs() {
    PirkItemsModel& model = Host().Items();
    std::vector<Ref<PirkViewItem>> leftOver = std::exchange(_tabs, {});
    for (const auto& page : model.Items()) {
        // Tabs are matched by page pointer, and what remains in leftOver at the end has lost its
        // page.
        const auto known = std::ranges::find(leftOver, page.get(), [](const auto& tab) { return tab->Page(); });
        if (known != leftOver.end()) {
            _tabs.push_back(*known);
            leftOver.erase(known);
        } else {
            _tabs.emplace_back(_tabTemplate->Instantiate<PirkViewItem>(_strip->GetNode()));
            InitializeTab(*_tabs.back(), page);
        }
        Node* node = _tabs.back()->GetNode();
        node->SetName(page->GetItemName());
        // Reused tabs are moved as well, so the strip follows the model's order after a
        // reordering.
        node->SetAsLastSibling();
        // A hidden page keeps its tab, with the node switched off.
        node->SetActive(!model.IsHidden(page.get()));
    }
    for (const Ref<PirkViewItem>& tab : leftOver) tab->Unload(true);
}

// Prefers the tab that was current last time.
void PirkViewMainTabStyle::ChooseVisibleTab() {
    PirkViewItem* chosen = nullptr;
    for (const Ref<PirkViewItem>& tab : _tabs) {
        if (!tab->GetNode()->ActiveSelf()) continue;
        // The first visible tab is the fallback. With A, B, C visible and B stored, A is taken,
        // then replaced by B, and C doesn't match.
        if (!chosen || PirkItemExtensions::FullName(tab->Page()) == Data().CurrentItemFullName) chosen = tab.Get();
    }
    SetCurrent(chosen);
    if (chosen) ScrollToCurrent();
}

void PirkViewMainTabStyle::ScrollToCurrent() {
    // Tabs made or moved just now have no valid offsets until the layout has run.
    App().GetLayout().RebuildNow(_strip->GetNode());
    Rectangle& strip = *_strip->GetRectangle();
    const float visible = _strip->GetNode()->Parent()->GetRectangle()->Size().x;
    const float right = Current()->GetRectangle()->OffsetMax().x;
    const float gaps = _strip->Spacing() + _strip->GetPadding().Left + _strip->GetPadding().Right;
    // With right 500, gaps 20 and visible 300, 480 exceeds 300 and x becomes 150 + 20 - 500 =
    // -330. A tab that fits leaves the strip alone.
    if (right - gaps > visible) strip.SetAnchoredPosition({visible / 2 + gaps - right, strip.AnchoredPosition().y});
}

}  // namespace vellicor::devtools
