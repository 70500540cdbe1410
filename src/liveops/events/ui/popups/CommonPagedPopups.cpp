/*
 * Builds a popup from page templates and sizes it once for all of them. BuildPages clears the old
 * pages, creates and measures the new ones through AddPage, and passes the greatest height to
 * ConfigureHeight, which the reward and tutorial popups define. The created nodes stay in _pages
 * until the next build or the real close destroys them.
 */
#include "liveops/events/ui/popups/CommonPagedPopups.h"

#include "liveops/events/ui/components/CommonEventsLocalizedTmpText.h"

namespace vellicor::events {

void CommonPagedPopup::Open(CommonPagedPopupSettings settings) {
    _settings = std::move(settings);
    BeginOpen(*_stack);
}

std::string CommonPagedPopup::AnalyticsPlacement() const {
    return _settings.OpenPlacement.empty() ? EnumName(OpenPlacement::ge_screen) : _settings.OpenPlacement;
}

int CommonPagedPopup::BuildPages() {
    ClearPages();
    _pager->SetPages(static_cast<int>(_settings.Pages.size()), _stack->Width());
    float pagesHeight = 0;
    // The tallest page decides, so the height stays the same while paging: pages of 200 and 240
    // give 240.
    for (const SliderPage& page : _settings.Pages) pagesHeight = std::max(pagesHeight, AddPage(page));

    ShowEventText(*_title, _settings.LocalizedTitle);
    ConfigureHeight(pagesHeight);
    FixLinesIfArabic(*_title);
    return _settings.StartIndex;
}

float CommonPagedPopup::AddPage(const SliderPage& page) {
    auto* view = Ref(page.PageTemplate.get())->Instantiate<CommonSliderPage>(_pager->Strip()->GetNode());
    // The size of _pages before the push is the index of the new page. Placing comes before
    // SetText, which needs the page to have its width, and measuring comes last because the text
    // affects the height.
    _pager->Place(*view->GetRectangle(), static_cast<int>(_pages.size()));
    _pages.push_back(view->GetNode());
    Bind(*view->GetNode());
    view->SetEventId(_settings.Meta.EventId);
    if (_settings.Translator) view->SetText(_settings.Translator(view->LocalizationKey));
    return view->ShowAndGetHeight(page.SpecificData);
}

void CommonPagedPopup::ClearPages() {
    // The exchange empties the list first, so a second call finds nothing to destroy.
    for (const Ref<Node>& page : std::exchange(_pages, {})) {
        if (page) page->Destroy();
    }
}

void CommonPagedPopup::ShowButtonText(Text& label, bool isLastPage) {
    ShowEventText(label, isLastPage ? _settings.LocalizedButtonDone : _settings.LocalizedButtonNext);
}

void CommonPagedPopup::OnPageMoved(int from, int to) {
    if (_settings.OnPageChanged) _settings.OnPageChanged(to);
}

void CommonRewardPopupVc::ConfigureHeight(float pagesHeight) {
    _stack->ConfigureHeight(
        {{_title->GetRectangle(), HeightBeforeTitle}, {_pager->GetRectangle(), 0, HeightBeforePages + pagesHeight}},
        _pager->Count() > 1 ? OffsetWithPaginator : OffsetWithoutPaginator);
}

void CommonTutorialPopupVc::ConfigureHeight(float pagesHeight) {
    constexpr float TitleMinHeight = 28;
    // The title's row is at least 28 high. The pager's row includes the 32 above the pages, so
    // pages of 240 make it 272.
    _stack->ConfigureHeight({{_title->GetRectangle(), HeightBeforeTitle, {}, TitleMinHeight},
                             {_pager->GetRectangle(), 0, HeightBeforePages + pagesHeight}},
                            OffsetWithPaginator);
}

}  // namespace vellicor::events
