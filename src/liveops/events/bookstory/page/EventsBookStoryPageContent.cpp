/*
 * Switches one page between locked, in progress and finished, and plays the change from progress
 * to story. Initialize must come first, as the rest reads the event, the mode and the page count
 * from it. Each state starts with ShowFrame, which hides the optional parts, and then brings back
 * those it needs. CreateFinishAnimation continues from the in-progress look and ends in the
 * finished one.
 */
#include "liveops/events/bookstory/page/EventsBookStoryPageContent.h"

#include <fmt/format.h>

#include "liveops/events/bookstory/BookStoryEvent.h"

namespace vellicor::bookstory {

bool EventsBookStoryPageContent::IsDataValid(std::string& error) const {
    // Set in advance for a missing picture. An existing one overwrites it, with an empty text if
    // it is valid.
    error = "picture_null";
    return Picture && Picture->IsDataValid(error);
}

void EventsBookStoryPageContent::Initialize(std::shared_ptr<BookStoryEvent> event, int pagesCount,
                                            const std::shared_ptr<Sprite>& currencyIcon) {
    _event = std::move(event);
    _mode = _event->Mode();
    _pagesCount = pagesCount;
    if (CurrencyProgress) events::ShowArt(CurrencyProgress->IconImage, currencyIcon);
}

// ---- Showing ----

// What only some states have is hidden.
void EventsBookStoryPageContent::ShowFrame(const EventsBookStoryPageData& page, bool isLocked) {
    _pageCounterText->SetText(fmt::format("{}/{}", page.Index + 1, _pagesCount));
    _locked->SetActive(isLocked);
    _main->SetActive(!isLocked);
    _levelsChain->GetNode()->SetActive(false);
    if (_layoutScorePoints) _layoutScorePoints->GetNode()->SetActive(false);
    if (CurrencyProgress) CurrencyProgress->GetNode()->SetActive(false);
}

void EventsBookStoryPageContent::SetData(const EventsBookStoryPageData& page, PageProgress progress,
                                         float scrollPosition) {
    if (page.State == EventsBookStoryPageState::InProgress)
        return SetBeforeGain(page, {page.Index, progress, progress});
    ShowFrame(page, page.State == EventsBookStoryPageState::Locked);
    if (page.State == EventsBookStoryPageState::Locked) return;
    Picture->SetFinishedState(page);
    _textContainer->SetFinishedState(_event->Texts(), page.Index, scrollPosition);
}

void EventsBookStoryPageContent::SetBeforeGain(const EventsBookStoryPageData& page, const PageGain& gain) {
    ShowFrame(page, false);
    Picture->SetInProgressState(page, gain.From, _mode);
    _textContainer->SetInProgressState();
    if (_mode == LevelsMode::Currency) {
        if (!CurrencyProgress) return;
        // The count starts at what was paid before the gain, and its animation adds the rest.
        CurrencyProgress->SetProgress(EventScreenHelper::GetCurrency(page.Steps(), gain.From.Steps, gain.From.Item),
                                      page.Chapter.Currency);
        return;
    }
    _levelsChain->GetNode()->SetActive(true);
    _levelsChain->SetProgress(gain.To.Steps, gain.To.Item, page.StepsCount());
    if (_mode == LevelsMode::ScorePoints && _layoutScorePoints) ShowPoints(page, gain.To);
}

void EventsBookStoryPageContent::ShowPoints(const EventsBookStoryPageData& page, PageProgress progress) {
    // A gain that finishes the page has as many steps as the page itself, one past the last index,
    // so the last step stands in. The page needs at least one step.
    const uint32_t target = page.Steps().at(std::min(progress.Steps, page.StepsCount() - 1)).Points;
    // A target of 50 at 0.5 gives 25. The limits keep rounding from passing the target, and a
    // negative number from being cast to unsigned.
    const double points = std::min<double>(std::nearbyint(static_cast<float>(target) * progress.Item), target);
    _layoutScorePoints->SetText(_event->Texts(), static_cast<uint32_t>(std::max(points, 0.0)), target);
}

// ---- The end of a chapter ----

Sequence::Pointer EventsBookStoryPageContent::CreateFinishAnimation(int pageIndex, bool isFast) {
    constexpr float Duration = 0.5f, QuickFade = 0.1f;
    const Sequence::Pointer whole = Sequence::Make();
    if (_mode != LevelsMode::Currency) whole->Join(_levelsChain->CreateHideAnimation(Duration, isFast ? 0.2f : 0.3f));
    if (_layoutScorePoints) whole->Join(_layoutScorePoints->CreateHideAnimation(QuickFade));
    whole->Join(Picture->CreateContainerSizeAnimation(Duration, isFast ? QuickFade : 0.3f))
        ->Join(Picture->CreateFlareAnimation());

    // The story is set when the sequence gets there, not now, so it stays hidden while the levels
    // are leaving. The 1 scrolls it to the top.
    const auto showStory =
        WhileAlive(this, [this, pageIndex] { _textContainer->SetFinishedState(_event->Texts(), pageIndex, 1); });
    const Tween::Pointer countGoes =
        _mode == LevelsMode::Currency && CurrencyProgress ? CurrencyProgress->CreateHideAnimation(QuickFade) : nullptr;
    // When fast, the story appears at once, under the flare's sweep of 1 s. Otherwise it waits for
    // everything before it: 1 s, then 0.1 s for the count of a paid page, then 0.3 s for the
    // story.
    if (isFast) return whole->Join(countGoes)->Join(_textContainer->CreateAppearanceAnimation(showStory, 0.4f));
    return whole->Append(countGoes)->Append(_textContainer->CreateAppearanceAnimation(showStory, 0.3f));
}

}  // namespace vellicor::bookstory
