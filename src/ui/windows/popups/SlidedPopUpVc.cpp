/*
 * Fills the pager from the listed templates at each showing: views whose ids are still listed are
 * used again, and the others are destroyed.
 */
#include "ui/windows/popups/SlidedPopUpVc.h"

#include "ui/windows/popups/PopupText.h"

namespace vellicor::ui {

int SlidedPopUpBase::BuildPages() {
    std::map<int, Ref<Rectangle>> earlier = std::exchange(_activePages, {});
    std::vector<Rectangle*> pages;
    std::vector<float> widths;
    const SlidedPages* listed = ListedPages();
    for (const auto& [id, page] : listed ? listed->Pages : std::vector<SlidedPages::TutorialPage>()) {
        // An id has one view, so a repeated one is passed over: the ids 1, 2, 1 give two pages.
        if (_activePages.contains(id)) continue;
        // Taking the view out leaves null behind, so the loop below destroys only views that are
        // no longer listed.
        Ref<Rectangle> view = std::exchange(earlier[id], nullptr);
        if (!view) view = page->Instantiate<Rectangle>(_pager->Strip()->GetNode());
        _activePages[id] = view;
        pages.push_back(view.Get());
        widths.push_back(view->SizeDelta().x);
    }
    for (const auto& [id, view] : earlier) {
        if (view) view->GetNode()->Destroy();
    }
    _pager->SetPages(std::move(widths));
    for (int i = 0; i < _pager->Count(); ++i) _pager->Place(*pages[i], i);
    return 0;
}

void SlidedPopUpBase::ShowButtonText(Text& label, bool isLastPage) {
    ShowPopupText(label, isLastPage ? _okKey : _nextKey, false);
}

}  // namespace vellicor::ui
