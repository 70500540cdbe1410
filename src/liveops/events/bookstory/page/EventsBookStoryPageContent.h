#pragma once

#include "liveops/events/bookstory/page/BookCurrency.h"
#include "liveops/events/bookstory/page/BookTexts.h"
#include "liveops/events/bookstory/page/EventsBookStoryLevelsChain.h"
#include "liveops/events/bookstory/page/EventsBookStoryPicture.h"

namespace vellicor::bookstory {

class BookStoryEvent;

// One page: locked, in progress with what its mode counts, or finished with its story. The book has two of them, the one
// that lies open and the leaf that turns.
class EventsBookStoryPageContent : public Component {
public:
    static void Describe(auto& fields) {
        using Self = EventsBookStoryPageContent;
        fields.template Class<Self, Component>();
        fields("pageCounter", &Self::_pageCounterText);
        fields("locked", &Self::_locked);
        fields("main", &Self::_main);
        fields("story", &Self::_textContainer);
        fields("levelsChain", &Self::_levelsChain);
        fields("picture", &Self::Picture);
        fields("scorePoints", &Self::_layoutScorePoints);
        fields("currencyProgress", &Self::CurrencyProgress);
    }

    Ref<EventsBookStoryPicture> Picture;
    Ref<EventsBookStoryCurrencyProgress> CurrencyProgress;  // may be null

    bool IsDataValid(std::string& error) const;
    void Initialize(std::shared_ptr<BookStoryEvent> event, int pagesCount, const std::shared_ptr<Sprite>& currencyIcon);

    // Shows a page in its own state. The progress matters only to one that is in progress.
    void SetData(const EventsBookStoryPageData& page, PageProgress progress, float scrollPosition = 1);
    // Shows any page as in progress: its picture before the gain, and its levels after it.
    void SetBeforeGain(const EventsBookStoryPageData& page, const PageGain& gain);
    float GetScrollPosition() const { return _textContainer->GetScrollPosition(); }

    // The levels give way to the story.
    Sequence::Pointer CreateFinishAnimation(int pageIndex, bool isFast);

private:
    void ShowFrame(const EventsBookStoryPageData& page, bool isLocked);
    void ShowPoints(const EventsBookStoryPageData& page, PageProgress progress);

    Ref<Text> _pageCounterText;
    Ref<Node> _locked, _main;
    Ref<EventsBookStoryTextContainer> _textContainer;
    Ref<EventsBookStoryLevelsChain> _levelsChain;
    Ref<EventsBookStoryPageLayoutScorePoints> _layoutScorePoints;  // may be null

    std::shared_ptr<BookStoryEvent> _event;
    LevelsMode _mode = LevelsMode::Default;
    int _pagesCount = 0;
};

}  // namespace vellicor::bookstory
