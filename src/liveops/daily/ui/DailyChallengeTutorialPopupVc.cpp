/*
 * Fills a paged popup with tutorial pages made from templates and sizes the popup to fit them.
 * BuildPages drives the work: it settles the width, has ShowPages create and measure the pages at
 * that width, and sets the heights last, because a wrapped text's height follows from its width.
 * The created nodes stay in _pages until ClearPages destroys them, at the next build or when the
 * popup closes.
 */
#include "liveops/daily/ui/DailyChallengeTutorialPopupVc.h"

#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeAnalytics.h"
#include "liveops/daily/ui/DailyChallengeUiUtils.h"

namespace vellicor::daily {

float DailyChallengeTutorialSliderPage::ShowAndGetHeight() {
    ShowText(*_description, Localized(_localizationKey));
    const float textHeight = _description->PreferredHeight();
    // The delta is negative: a text 40 high gives the picture a height delta of -40, which leaves
    // that space to the text.
    if (_updateLogoSize) _logoRect->SetSizeDelta({_logoRect->SizeDelta().x, -textHeight});
    return textHeight + _additionalHeight;
}

std::string DailyChallengeTutorialPopupVc::ScreenId() const {
    return DailyChallengeAnalytics::TutorialScreenId;
}

int DailyChallengeTutorialPopupVc::BuildPages() {
    constexpr float HeightBeforeTitle = 32, TitleMinHeight = 28, TitleMaxHeight = 56;
    constexpr float PagePadding = 32, DotsAndButton = 134;
    const float pagesHeight = ShowPages(_stack->ConfigureWidth(GetRectangle()));
    ShowText(*_title, Localized(Constants::Localization::TutorialTitle));
    // A title 20 high still gets 28, and one of 70 is held at 56.
    const float titleHeight = std::clamp(_title->PreferredHeight(), TitleMinHeight, TitleMaxHeight);
    _stack->ConfigureHeight({{_title->GetRectangle(), HeightBeforeTitle, titleHeight},
                             {_pager->GetRectangle(), 0, pagesHeight + PagePadding}},
                            DotsAndButton);
    return _settings.StartIndex;
}

float DailyChallengeTutorialPopupVc::ShowPages(float width) {
    ClearPages();
    // Without page settings the list is empty, so the pager ends up with no pages and only its
    // padding of 32 as height.
    const auto templates = _settings.Pages ? _settings.Pages->Pages : std::vector<std::shared_ptr<Template>>();
    _pager->SetPages(static_cast<int>(templates.size()), width);
    float tallest = 0;
    for (const std::shared_ptr<Template>& pageTemplate : templates) {
        auto* page = pageTemplate->Instantiate<DailyChallengeTutorialSliderPage>(_pager->Strip()->GetNode());
        // The page isn't in _pages yet, so the list's size is its index: 0 for the first. It is
        // placed before ShowAndGetHeight measures it, since the text wraps by the page's width.
        _pager->Place(*page->GetRectangle(), static_cast<int>(_pages.size()));
        _pages.push_back(page->GetNode());
        tallest = std::max(tallest, page->ShowAndGetHeight());
    }
    return tallest;
}

void DailyChallengeTutorialPopupVc::ClearPages() {
    // The exchange empties _pages before the first node is destroyed, so a second call finds
    // nothing left to do.
    for (const Ref<Node>& page : std::exchange(_pages, {})) {
        if (page) page->Destroy();
    }
}

void DailyChallengeTutorialPopupVc::ShowButtonText(Text& label, bool isLastPage) {
    using Keys = Constants::Localization;
    ShowText(label, Localized(isLastPage ? Keys::TutorialDone : Keys::TutorialNext));
}

void DailyChallengeTutorialPopupVc::RequestButtonSound() {
    PlayClick();
}

}  // namespace vellicor::daily
