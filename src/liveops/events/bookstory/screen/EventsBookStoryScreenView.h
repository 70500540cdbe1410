#pragma once

#include "liveops/events/bookstory/BookStoryEvent.h"
#include "liveops/events/bookstory/page/EventsBookStoryPageContent.h"
#include "liveops/events/bookstory/screen/BookButtons.h"
#include "liveops/events/bookstory/screen/EventsBookStoryBookContentConfigurator.h"
#include "liveops/events/bookstory/screen/EventsBookStoryBookFlip.h"
#include "liveops/events/bookstory/screen/EventsBookStoryScreenSwipeDetector.h"
#include "liveops/events/kit/ui/EventCountdown.h"
#include "ui/controls/ScreenCover.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::bookstory {

struct EventsBookStoryScreenUiSettings {
    std::shared_ptr<BookStoryEvent> Ev;
    std::vector<std::shared_ptr<Sprite>> StoryPictures;  // one for each chapter
    std::shared_ptr<Sprite> CurrencyIcon;                // may be null
    events::SortingOverride Sorting;
    std::string Placement;
    bool IsOpenedFromWidget = false;
    bool IsPageFlipBySwipeEnabled = true;
};

// What the player can ask for on the book's screen.
enum class BookAction { Back, Info, Play, CurrentPage, NextChapter, LeftButton, RightButton, LeftSwipe, RightSwipe };

// The open book in its room. It turns its pages, by itself or under a finger, and plays what the player has gained. While
// it does, it takes no other input; only the way back stays open while the gains play.
class EventsBookStoryScreenView : public ui::AbstractWindowView {
public:
    static void Describe(auto& fields) {
        using Self = EventsBookStoryScreenView;
        fields.template Class<Self, AbstractWindowView>();
        fields("timer", &Self::Timer);
        fields("cover", &Self::Cover);
        fields("mainButton", &Self::MainButton);
        fields("tutorialHand", &Self::TutorialHand);
        fields("currencyBadge", &Self::CurrencyBadge);
        fields("backButton", &Self::_backButton);
        fields("infoButton", &Self::_infoButton);
        fields("prevButton", &Self::_prevPageButton);
        fields("nextButton", &Self::_nextPageButton);
        fields("bookFlip", &Self::_bookFlip);
        fields("swipeDetector", &Self::_swipeDetector);
        fields("staticPage", &Self::_staticPageContent);
        fields("animatedPage", &Self::_animatedPageContent);
        fields("currencyAnimation", &Self::_currencyAnimation);
    }

    Ref<events::EventCountdown> Timer;
    Ref<ui::ScreenCover> Cover;
    Ref<EventsBookStoryScreenMainButton> MainButton;
    Ref<EventsBookStoryTutorialHand> TutorialHand;  // these two may be null
    Ref<EventsBookStoryCurrencyBadge> CurrencyBadge;

    bool IsDataValid(std::string& error) const;

    // Shows the open page, or the page on which the unseen progress begins.
    void Configure(const EventsBookStoryScreenUiSettings& settings, EventsBookStoryPagesData book,
                   const std::optional<UnseenProgress>& unseen);
    void ConfigureLayout();
    void Listen(std::function<void(BookAction)> onAction) { _onAction = std::move(onAction); }

    void FlipToLeft(bool shouldEmulateClick);
    void FlipToRight(bool shouldEmulateClick);
    void FlipToCurrentPage();
    void PlayProgressAnimation(const UnseenProgress& unseen, uint32_t currencyToSpend, Action onFinished);
    void StopAllAnimations();
    bool IsAtRest() const { return _doing == Doing::Nothing; }

    void OnCreated() override;

protected:
    void OnUnsubscribe() override { _onAction = {}; }

private:
    enum class Doing { Nothing, FollowingFinger, Turning, ShowingProgress };

    void Ask(BookAction action);
    void OnMainButton();
    void OnPulled(FlipMode mode, float distance);
    void OnReleased(std::optional<FlipMode> swipe);
    std::optional<int> NeighbourPage(FlipMode mode) const;

    int ShownPage() const { return _pagesData.OpenPageIndex - (_isPageBeforeOpenedPage ? 1 : 0); }
    void ShowPage(EventsBookStoryPageContent& content, int page, float scrollPosition = 1) const;
    void PrepareLeaf(FlipMode mode, int target);
    void PutLeafBack();
    void TurnTo(int target);
    Sequence::Pointer CreateUpdatePageFlipButtonsState(bool offersPrevious);
    void Run(Doing doing, const Sequence::Pointer& sequence, Action onFinished = {});

    Sequence::Pointer CreateTurnToGain(const PageGain& gain);
    Sequence::Pointer CreatePayment(const PageGain& gain, uint32_t currencyToSpend);
    Sequence::Pointer CreateGain(const PageGain& gain, bool isFast);

    Ref<Button> _backButton, _infoButton;
    Ref<EventsBookStoryScreenPageButton> _prevPageButton, _nextPageButton;
    Ref<EventsBookStoryBookFlip> _bookFlip;
    Ref<EventsBookStoryScreenSwipeDetector> _swipeDetector;
    Ref<EventsBookStoryPageContent> _staticPageContent, _animatedPageContent;  // the page that lies open, and the leaf
    Ref<EventsBookStoryCurrencyAnimation> _currencyAnimation;                  // may be null

    std::function<void(BookAction)> _onAction;
    EventsBookStoryPagesData _pagesData;
    LevelsMode _mode = LevelsMode::Default;
    bool _isPageBeforeOpenedPage = false;  // the book rests on the chapter that was just finished
    Doing _doing = Doing::Nothing;
    FlipMode _pulled = FlipMode::RightToLeft;  // while it follows a finger
    Sequence::Pointer _currentSequence, _buttonsEntrance;
};

// The same with a template of its own, whose pages count points.
class EventsBookStoryScreenScorePointsView : public EventsBookStoryScreenView {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventsBookStoryScreenScorePointsView, EventsBookStoryScreenView>();
    }
};

}  // namespace vellicor::bookstory
