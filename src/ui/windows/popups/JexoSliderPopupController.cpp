/*
 * Builds the slider popup's pages from its data and reports the player's steps through that data's
 * callbacks. BuildPages removes the old pages, applies sorting, width and title, lets ShowPages
 * create and measure the new ones, and sizes the stack from the result. The hooks pass presses and
 * page changes on through Tell, which does nothing once OnClosed has taken the data away.
 */
#include "ui/windows/popups/JexoSliderPopupController.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/drawing/Canvas.h"
#include "ui/windows/popups/PopupText.h"

namespace vellicor::ui {

int JexoSliderPopupController::BuildPages() {
    for (const auto& page : std::exchange(_pages, {})) page->GetNode()->Destroy();
    // The pager forgets the destroyed pages here, so it also stays at zero if there is no data or
    // no page template.
    _pager->SetPages(0, 0);
    if (!_data) return 0;
    if (auto* canvas = Get<Canvas>()) {
        canvas->SetOverrideSorting(_data->OverrideSorting);
        canvas->SetSortingOrder(_data->SortingOrder);
    }
    const auto& layout = _data->LayoutSettings;
    // The layout settings are optional; without them the stack's limits and height are left as
    // they are.
    if (layout) {
        _stack->MaxWidth = layout->SelfMaxSize;
        _stack->MinIndent = layout->SelfMinOuterSideOffset;
        // This must come before ShowPages, which passes the stack's width to the pager as the
        // width of its pages.
        _stack->ConfigureWidth(GetRectangle());
    }
    ShowPopupText(*_title, _data->TitleKey, _data->KeysAsText);
    float pagesHeight = ShowPages();
    if (layout) {
        // The pager's entry needs the height that ShowPages returned, so this can't move up to the
        // width. With one page or none, the bottom offset without a paginator applies.
        _stack->ConfigureHeight(
            {{_title->GetRectangle(), layout->TopOffset, {}, layout->TitleMinSize},
             {_pager->GetRectangle(), layout->TitleToContentSpace, pagesHeight}},
            _pages.size() > 1 ? layout->DownOffsetWithPaginator : layout->DownOffsetWithoutPaginator);
    }
    return _data->InitialPageIndex;
}

// Returns the height of the tallest page.
float JexoSliderPopupController::ShowPages() {
    // Variants in the data take the place of the popup's own set as a whole: a mode missing there
    // isn't looked up in _variants.
    std::shared_ptr<Template> variant =
        (_data->CustomVariants ? _data->CustomVariants : _variants)->GetVariant(_data->Mode);
    if (!variant) {
        // Without pages the button closes the popup, so the player isn't caught.
        LogError("The slider popup \"" + _data->ScreenId + "\" has no page template for its mode");
        return 0;
    }
    _pager->SetPages(static_cast<int>(_data->Pages.size()), _stack->Width());
    float baseHeight = 0, fullHeight = 0;
    for (int i = 0; i < _pager->Count(); ++i) {
        auto* page = variant->Instantiate<JexoSliderPageVcBase>(_pager->Strip()->GetNode());
        _pages.push_back(page);
        _pager->Place(*page->GetRectangle(), i);
        page->Configure(_data->Pages[i], _data->KeysAsText);
        baseHeight = std::max(baseHeight, page->GetHeightBase());
    }
    // A second loop is needed because the common height is final only after the last Configure.
    // With blocks of 120 and 200, the first page would otherwise be laid out with 120 and its text
    // would sit higher than the second one's.
    for (const Ref<JexoSliderPageVcBase>& page : _pages) {
        page->BuildLayout(baseHeight);
        fullHeight = std::max(fullHeight, page->GetHeightFull());
    }
    return fullHeight;
}

void JexoSliderPopupController::ShowButtonText(Text& label, bool isLastPage) {
    // The data may already be gone after closing; the label then keeps its text.
    if (_data) ShowPopupText(label, isLastPage ? _data->ButtonDoneKey : _data->ButtonNextKey, _data->KeysAsText);
}

void JexoSliderPopupController::OnPagesShown() {
    Tell(&JexoSliderPopupData::OnPopupOpen, CurrentPageIndex());
}

void JexoSliderPopupController::OnPageMoved(int from, int to) {
    if (from == to) RequestButtonSound();  // here a slide back clicks too
    Tell(&JexoSliderPopupData::OnPageChange, from, to);
}

// The callback may open the popup again, with other data.
void JexoSliderPopupController::OnClosed() {
    // The local pointer keeps the data alive during the call, and the emptied member means that a
    // second OnClosed calls nothing.
    if (std::shared_ptr<JexoSliderPopupData> data = std::exchange(_data, nullptr)) Call(data->OnClosed);
}

}  // namespace vellicor::ui
