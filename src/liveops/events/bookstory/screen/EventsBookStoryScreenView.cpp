/*
 * Shows one page of the book and steers it through _doing, which decides what input is heard.
 * Configure lays out the data; after that the player's requests leave through Ask, and the Flip
 * methods, called from outside, do the turning. Two page contents share the work: the static one
 * lies open and the animated one rides on the leaf. Turns and gains are sequences that Run starts
 * and that end in StopAllAnimations, which brings the book back to rest. What is visible is
 * ShownPage, which is one less than OpenPageIndex while the book rests on a chapter that was just
 * finished.
 */
#include "liveops/events/bookstory/screen/EventsBookStoryScreenView.h"

#include "liveops/events/kit/lasting/FaultList.h"
#include "ui/cards/CardTools.h"
#include "ui/controls/NestedSorting.h"

namespace vellicor::bookstory {

using BookView = EventsBookStoryScreenView;

// ---- Setting up ----

bool BookView::IsDataValid(std::string& error) const {
    // Both pages must be there before they are asked for their own faults, as the calls below go
    // through these references.
    error = !_staticPageContent     ? "static_page_content_null"
            : !_animatedPageContent ? "animated_page_content_null"
                                    : "";
    if (!error.empty()) return false;
    events::FaultList faults;
    std::string fault;
    faults.AddIf(!_staticPageContent->IsDataValid(fault), "static_page_content_{}", fault);
    faults.AddIf(!_animatedPageContent->IsDataValid(fault), "animated_page_content_{}", fault);
    return faults.IsClean(error);
}

void BookView::OnCreated() {
    const auto wire = [this](const Ref<Button>& button, BookAction action) {
        button->Clicked.AddCall(this, [this, action] { Ask(action); });
    };
    wire(_backButton, BookAction::Back);
    wire(_infoButton, BookAction::Info);
    wire(_prevPageButton->Get<Button>(), BookAction::LeftButton);
    wire(_nextPageButton->Get<Button>(), BookAction::RightButton);
    Ref(MainButton->Get<Button>())->Clicked.Add(this, &BookView::OnMainButton);
    _swipeDetector->Pulled.Add(this, &BookView::OnPulled);
    _swipeDetector->Released.Add(this, &BookView::OnReleased);
}

void BookView::Configure(const EventsBookStoryScreenUiSettings& settings, EventsBookStoryPagesData book,
                         const std::optional<UnseenProgress>& unseen) {
    // The old sequence has to end before the data it works on is replaced. This also brings the
    // book to rest.
    StopAllAnimations();
    _pagesData = std::move(book);
    _mode = settings.Ev->Mode();
    _isPageBeforeOpenedPage = false;
    events::BindToEvent(*GetNode(), settings.Ev->Info().Id, settings.Ev->EventId());
    Ref(Get<ui::NestedSorting>())
        ->SetupSortingOrder(settings.Sorting.IsOverride && settings.Sorting.Index >= 0, settings.Sorting.Index);
    for (const auto& page : {_staticPageContent, _animatedPageContent}) {
        page->Initialize(settings.Ev, _pagesData.PagesCount(), settings.CurrencyIcon);
    }
    _swipeDetector->TurnsPages = settings.IsPageFlipBySwipeEnabled;
    if (TutorialHand) TutorialHand->StopAnimation();
    for (const auto& button : {_prevPageButton, _nextPageButton}) button->HideAtOnce();
    MainButton->UpdatePlayButtonState(_pagesData, false);

    // With unseen progress the page appears as it was before the first gain, and the arrows stay
    // hidden until PlayProgressAnimation brings them in. Gains must not be empty here.
    if (unseen) {
        const PageGain& first = unseen->Gains.front();
        return _staticPageContent->SetBeforeGain(_pagesData.Pages[first.Page], first);
    }
    ShowPage(*_staticPageContent, ShownPage());
    _buttonsEntrance = CreateUpdatePageFlipButtonsState(true)->SetLink(this);
}

void BookView::ConfigureLayout() {
    Ref(Get<EventsBookStoryBookContentConfigurator>())->Configure();
}

void BookView::ShowPage(EventsBookStoryPageContent& content, int page, float scrollPosition) const {
    content.SetData(_pagesData.Pages.at(page), _pagesData.Progress, scrollPosition);
}

// ---- Input ----

void BookView::Ask(BookAction action) {
    const bool isHeard = IsAtRest() || (action == BookAction::Back && _doing == Doing::ShowingProgress);
    const auto onAction = _onAction;  // a copy, since the answer may unsubscribe the window
    if (isHeard && onAction) onAction(action);
}

void BookView::OnMainButton() {
    using enum EventsBookStoryScreenMainButton::State;
    const auto state = MainButton->CurrentState();
    if (state == Finished) return;
    Ask(state == NextPage ? BookAction::NextChapter : state == Play ? BookAction::Play : BookAction::CurrentPage);
}

// Locked pages may be looked at. A chapter that was just finished leads only onwards.
std::optional<int> BookView::NeighbourPage(FlipMode mode) const {
    // With OpenPageIndex 3 and _isPageBeforeOpenedPage set, page 2 is shown: forwards gives 3,
    // backwards gives nothing.
    if (mode == FlipMode::RightToLeft) {
        return _pagesData.HasReachedUpBorder(ShownPage()) ? std::nullopt : std::optional(ShownPage() + 1);
    }
    const bool isBarred = _isPageBeforeOpenedPage || _pagesData.HasReachedLowBorder(ShownPage());
    return isBarred ? std::nullopt : std::optional(ShownPage() - 1);
}

void BookView::OnPulled(FlipMode mode, float distance) {
    // When the finger turns round, the leaf goes back while _pulled still names the old direction,
    // since PutLeafBack goes by it. The rest of the call may then lift a leaf the other way.
    if (_doing == Doing::FollowingFinger && mode != _pulled) {
        PutLeafBack();
        _doing = Doing::Nothing;
    }
    if (IsAtRest()) {
        const std::optional<int> target = NeighbourPage(mode);
        if (!target || !_onAction) return;
        PrepareLeaf(mode, *target);
        _doing = Doing::FollowingFinger;
        _pulled = mode;
    }
    if (_doing == Doing::FollowingFinger) _bookFlip->DragPage(mode, distance);
}

void BookView::OnReleased(std::optional<FlipMode> swipe) {
    if (_doing != Doing::FollowingFinger) return;
    // The state is cleared before Ask, which would otherwise drop the request. If the listener
    // turns the page, _doing is Turning when Ask returns and the leaf travels on; if nothing has
    // begun, the leaf falls back.
    _doing = Doing::Nothing;
    if (swipe == _pulled) Ask(_pulled == FlipMode::RightToLeft ? BookAction::RightSwipe : BookAction::LeftSwipe);
    if (IsAtRest()) Run(Doing::Turning, _bookFlip->CreateFallBack()->AppendCallback(this, &BookView::PutLeafBack));
}

// ---- Turning pages ----

// Forwards, the leaf takes over what is shown, and the new page lies below it. Backwards, the leaf brings the new page.
void BookView::PrepareLeaf(FlipMode mode, int target) {
    _bookFlip->DragPage(mode, 0);
    if (mode == FlipMode::LeftToRight) return ShowPage(*_animatedPageContent, target);
    // The scroll position is read before the static page takes the target, so the story on the
    // leaf stays where the player left it.
    ShowPage(*_animatedPageContent, ShownPage(), _staticPageContent->GetScrollPosition());
    ShowPage(*_staticPageContent, target);
}

void BookView::PutLeafBack() {
    // Forwards, the static page already holds the target and must get the shown page back, at the
    // scroll position the leaf kept. Backwards, PrepareLeaf left it as it was.
    if (_pulled == FlipMode::RightToLeft) {
        ShowPage(*_staticPageContent, ShownPage(), _animatedPageContent->GetScrollPosition());
    }
    _bookFlip->ReleasePage();
}

void BookView::FlipToLeft(bool shouldEmulateClick) {
    const std::optional<int> target = NeighbourPage(FlipMode::LeftToRight);
    if (!target) return;
    TurnTo(*target);
    _prevPageButton->PlayPressAnimation(shouldEmulateClick);
}

void BookView::FlipToRight(bool shouldEmulateClick) {
    const std::optional<int> target = NeighbourPage(FlipMode::RightToLeft);
    if (!target) return;
    // The flag is read before TurnTo, which clears it.
    if (!_isPageBeforeOpenedPage) _nextPageButton->PlayPressAnimation(shouldEmulateClick);
    TurnTo(*target);
}

void BookView::FlipToCurrentPage() {
    const int target = _pagesData.GetPageInProgressIndex();
    if (target >= 0 && target != ShownPage()) TurnTo(target);
}

// A jump turns a single leaf: from page 1 to page 4, page 4 is laid below page 1 and one flip
// uncovers it.
void BookView::TurnTo(int target) {
    const FlipMode mode = target > ShownPage() ? FlipMode::RightToLeft : FlipMode::LeftToRight;
    // A leaf already lifted by a swipe has its pages, and preparing it again would lose the scroll
    // position it carries. This comes before OpenPageIndex changes, since PrepareLeaf takes
    // ShownPage for the page being left.
    if (!_bookFlip->IsLifted()) PrepareLeaf(mode, target);
    _pagesData.OpenPageIndex = target;
    _isPageBeforeOpenedPage = false;

    // Backwards, the old page lies open until the leaf has come down on it, so the static page
    // changes only at the end.
    const auto land = [this, mode] {
        if (mode == FlipMode::LeftToRight) ShowPage(*_staticPageContent, ShownPage());
        MainButton->UpdatePlayButtonState(_pagesData, false);
    };
    const Sequence::Pointer buttons = CreateUpdatePageFlipButtonsState(true);
    Run(Doing::Turning, _bookFlip->CreateFlip(mode)->AppendCallback(this, land)->Append(buttons));
}

Sequence::Pointer BookView::CreateUpdatePageFlipButtonsState(bool offersPrevious) {
    // An entrance that still runs is completed at once, so that two animations don't drive the
    // same arrows.
    if (const auto entrance = std::exchange(_buttonsEntrance, nullptr); entrance && entrance->IsActive()) {
        entrance->Complete();
    }
    return Sequence::Make()
        ->Join(_nextPageButton->CreateUpdateAnimation(!_pagesData.HasReachedUpBorder(ShownPage())))
        ->Join(_prevPageButton->CreateUpdateAnimation(offersPrevious && !_pagesData.HasReachedLowBorder(ShownPage())));
}

void BookView::Run(Doing doing, const Sequence::Pointer& sequence, Action onFinished) {
    _doing = doing;
    // onFinished comes after StopAllAnimations, so it finds the book at rest and may start the
    // next turn.
    _currentSequence = sequence->SetLink(this)->OnComplete(this, [this, onFinished = std::move(onFinished)] {
        StopAllAnimations();
        Call(onFinished);
    });
}

void BookView::StopAllAnimations() {
    SafeKill(std::exchange(_currentSequence, nullptr));
    _bookFlip->ReleasePage();
    _doing = Doing::Nothing;
    // PlayProgressAnimation switches these two buttons off, so they come back here even when the
    // gains are cut short.
    _infoButton->SetInteractable(true);
    Ref(MainButton->Get<Button>())->SetInteractable(true);
}

// ---- What the player has gained ----

void BookView::PlayProgressAnimation(const UnseenProgress& unseen, uint32_t currencyToSpend, Action onFinished) {
    _infoButton->SetInteractable(false);
    Ref(MainButton->Get<Button>())->SetInteractable(false);
    // If the last gain is on page 2 and OpenPageIndex is 3, ShownPage becomes 2 and the book rests
    // there until the player goes on. The arrows' animation below is built from this, so it has to
    // be set first.
    _isPageBeforeOpenedPage = unseen.Gains.back().Page < _pagesData.OpenPageIndex;
    MainButton->UpdatePlayButtonState(_pagesData, _isPageBeforeOpenedPage);

    const Sequence::Pointer whole = Sequence::Make()->AppendInterval(0.3f);
    for (const PageGain& gain : unseen.Gains) {
        const bool isFirst = &gain == &unseen.Gains.front();
        whole->Append(isFirst ? CreatePayment(gain, currencyToSpend) : CreateTurnToGain(gain))
            ->Append(CreateGain(gain, unseen.IsFast));
    }
    whole->Append(CreateUpdatePageFlipButtonsState(!_isPageBeforeOpenedPage));
    Run(Doing::ShowingProgress, whole, std::move(onFinished));
}

// The currency has flown on the first page, so a later one shows what it has taken from the start.
Sequence::Pointer BookView::CreateTurnToGain(const PageGain& gain) {
    // This runs only when the sequence gets here, after the earlier gains, so it holds a copy of
    // its gain. The page before gain.Page must be the one lying open by then.
    const auto prepare = [this, gain] {
        const EventsBookStoryPageData& page = _pagesData.Pages[gain.Page];
        _bookFlip->DragPage(FlipMode::RightToLeft, 0);
        ShowPage(*_animatedPageContent, gain.Page - 1, _staticPageContent->GetScrollPosition());
        _staticPageContent->SetBeforeGain(page, gain);
        if (_mode != LevelsMode::Currency || !_staticPageContent->CurrencyProgress) return;
        _staticPageContent->CurrencyProgress->SetProgress(
            EventScreenHelper::GetCurrency(page.Steps(), gain.To.Steps, gain.To.Item), page.Chapter.Currency);
    };
    return Sequence::Make()->AppendCallback(this, prepare)->Append(_bookFlip->CreateFlip(FlipMode::RightToLeft));
}

Sequence::Pointer BookView::CreatePayment(const PageGain& gain, uint32_t currencyToSpend) {
    const Ref<EventsBookStoryCurrencyProgress>& count = _staticPageContent->CurrencyProgress;
    if (currencyToSpend == 0 || !_currencyAnimation || !count) return nullptr;

    Node& flight = *_currencyAnimation->GetNode();
    const Vec3 place = flight.WorldPosition();
    flight.SetWorldPosition({_staticPageContent->GetRectangle()->WorldBounds().Center().x, place.y, place.z});

    const EventsBookStoryPageData& page = _pagesData.Pages[gain.Page];
    const uint32_t price = page.Chapter.Currency;
    // The cap keeps price - paid from wrapping below zero. With a price of 100, 70 paid and 50 to
    // spend, the count rises by min(50, 30) = 30, while the flight still spends 50.
    const uint32_t paid =
        std::min(EventScreenHelper::GetCurrency(page.Steps(), gain.From.Steps, gain.From.Item), price);
    const bool isMultiple = gain.To.Steps - gain.From.Steps > 1;
    return Sequence::Make()
        ->Append(_currencyAnimation->GetSpendAnimation(currencyToSpend, *count->IconImage->GetNode(), isMultiple,
                                                       ui::cards::IsArabicLanguage()))
        ->Append(count->GetProgressAnimation(paid, std::min(currencyToSpend, price - paid), price));
}

Sequence::Pointer BookView::CreateGain(const PageGain& gain, bool isFast) {
    const EventsBookStoryPageData& page = _pagesData.Pages[gain.Page];
    EventsBookStoryPicture& picture = *_staticPageContent->Picture;
    const Sequence::Pointer whole = picture.CreateProgressAnimation(page, gain, _mode, isFast);
    // A finished chapter gets its finish animation. Otherwise the flare plays only when the number
    // of steps has changed, so a gain that goes from step 2 to step 2 has none.
    if (page.State == EventsBookStoryPageState::Finished) {
        return whole->Append(_staticPageContent->CreateFinishAnimation(gain.Page, isFast));
    }
    return gain.From.Steps == gain.To.Steps ? whole : whole->Append(picture.CreateFlareAnimation());
}

}  // namespace vellicor::bookstory
