/*
 * Runs the book's screen from opening to leaving. Open takes the settings, OnShow spends the
 * currency and fills the view, and TakeInput, a frame after the screen comes on top, opens a popup
 * or starts listening and plays what is new. Buttons, swipes and escape all end in OnAction. The
 * event in the settings is shared by all these steps, so they need Open to have run, and following
 * the event has to end before those settings are replaced or dropped.
 */
#include "liveops/events/bookstory/screen/EventsBookStoryScreenController.h"

#include "core/extensions/ComponentExtensions.h"
#include "liveops/events/bookstory/EventsBookStoryController.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "presentation/sound/PlaybackController.h"

namespace vellicor::bookstory {

using BookScreen = EventsBookStoryScreenController;
using events::EventWindow;
using presentation::PlaybackController;

namespace {

constexpr const char* ReportedBookScreen = "ge_screen";
constexpr EventsBookStorySounds FlipSound = EventsBookStorySounds::EventsBookStoryFlipAnimation;

// A button and a swipe in the same direction share one word, so reports don't tell them apart.
const char* ReportedWordOf(BookAction action) {
    using enum BookAction;
    switch (action) {
        case Back:
            return "back";
        case Info:
            return "tutorial";
        case Play:
            return "play";
        case CurrentPage:
            return "to_current";
        case NextChapter:
            return "to_next";
        case LeftButton:
        case LeftSwipe:
            return "previous";
        default:
            return "next";
    }
}

}  // namespace

// ---- Showing ----

void BookScreen::Open(EventsBookStoryScreenUiSettings settings) {
    // This has to come before the new settings, since it needs the old event to close its window
    // flag and remove the handler.
    StopFollowingEvent();
    _settings = std::move(settings);
    Ev().Progress().Variant().Set(BookStoryEventDataFlags::NeedWidgetBadge, false);
    Ev().SaveProgress();
    Ev().Report().Screen(ReportedBookScreen, _settings.Placement);
}

void BookScreen::OnShow(bool playAnimation, Action onComplete) {
    // The base gets an empty callback, and onComplete is called here at the end, when the book has
    // been filled in.
    AbstractWindowController::OnShow(playAnimation, {});
    _view->Cover->FadeOut(0.3f, Ease::InOutQuad);
    // The player may come back to a screen whose event has lost its balance meanwhile.
    if (Ev().IsCanShowFullUi()) ShowBook();
    Call(onComplete);
}

void BookScreen::ShowBook() {
    BookStoryEvent& event = Ev();
    // The badge and _currency both take the balance before SpendCurrency changes it. The amount is
    // kept for the animation, and it is 0 in other modes or once the event is won.
    UpdateCurrencyBadge();
    _currency = event.Mode() == LevelsMode::Currency && !event.IsWon() ? event.Wallet().Balance() : 0;
    event.SpendCurrency();

    const SegmentBalance& balance = *event.GetSegmentBalance();
    auto book =
        EventsBookStoryPagesData::Of(balance, event.Progress().Variant(), event.IsWon(), _settings.StoryPictures);
    // The order matters: the pages are read after the spending, this compares them with what was
    // seen, and only then is the book moved into the view.
    _unseen = UnseenProgress::Of(book, balance, event.Progress().Variant());
    if (!_unseen && event.IsWon()) book.OpenPageIndex = 0;  // it is read from the start
    _view->Configure(_settings, std::move(book), _unseen);
    _view->ConfigureLayout();
    _view->Timer->OnShow(event);
    CreateModifierBadge();

    event.SetOpen(EventWindow::Screen, true);
    // Followed only from here on, so the spending above doesn't reach the badge through this
    // handler.
    event.EventStateChanged.Add(this, &BookScreen::UpdateCurrencyBadge);
}

void BookScreen::UpdateCurrencyBadge() {
    const Ref<EventsBookStoryCurrencyBadge>& badge = _view->CurrencyBadge;
    // A view may have no badge.
    if (!badge) return;
    badge->GetNode()->SetActive(Ev().Mode() == LevelsMode::Currency && !Ev().IsWon());
    events::ShowArt(badge->IconImage, _settings.CurrencyIcon);
    badge->SetValue(Ev().Wallet().Balance());
}

void BookScreen::CreateModifierBadge() {
    const auto& modifiers = Ev().Controller().Core().ModifierController;
    if (!modifiers || Ev().IsWon() || Ev().Mode() == LevelsMode::Default) return;
    const std::vector<engagement::ModifierBadgeDataPair> badges = modifiers->GetAllModifierBadges();
    // Only the first badge is shown, even if several modifiers are active.
    if (!badges.empty()) _view->MainButton->ShowBadge(badges.front());
}

void BookScreen::OnHide(bool playAnimation, Action onComplete) {
    // The settings stay, so the same screen can be shown again; OnUnload is what drops them.
    StopFollowingEvent();
    _view->StopAllAnimations();
    _view->Timer->OnHide();
    AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
}

void BookScreen::OnUnload() {
    StopFollowingEvent();
    _settings = {};
}

void BookScreen::StopFollowingEvent() {
    // Open, OnHide and OnUnload all call this, so it may run twice in a row or before there is any
    // event.
    if (!_settings.Ev) return;
    Ev().SetOpen(EventWindow::Screen, false);
    Ev().EventStateChanged.RemoveAll(this);
}

// ---- Once it is on top. That happens again after each popup. ----

void BookScreen::OnSubscribe() {
    DelayFrames(_view.Get(), WhileAlive(this, &BookScreen::TakeInput), 1);
}

void BookScreen::TakeInput() {
    // The screen may have been covered or left during the frame of waiting.
    if (!IsSubscribed()) return;
    if (!Ev().IsCanShowFullUi()) return Ev().Controller().Screens().OpenStartScreen();
    // The tutorial goes first, and a win popup waits while there is unseen progress or the view
    // still moves. If either opens, nothing listens yet; the next OnSubscribe comes back here.
    if (TryOpenTutorialPopup() || (!_unseen && _view->IsAtRest() && TryOpenWinPopup())) return;
    _view->Listen(WhileAlive(this, [this](BookAction action) { OnAction(action); }));
    _manager->SetOnEscape(WhileAlive(this, [this] { OnAction(BookAction::Back); }));
    ShowHandToNewcomer();
    if (_unseen) PlayUnseenProgress();
}

bool BookScreen::TryOpenTutorialPopup() {
    const auto& common = Ev().Controller().Common();
    // The flag is set only if the tutorial really opened, so a failed try is repeated the next
    // time.
    if (common->IsTutorialPopUpShown || !events::EventTypeUi::Of(Ev()).OpenTutorial(Ev(), 0, {})) return false;
    common->IsTutorialPopUpShown = true;
    common.Save();
    return true;
}

bool BookScreen::TryOpenWinPopup() {
    return Ev().TryShowWinPopup({});
}

void BookScreen::ShowHandToNewcomer() {
    constexpr auto HandShown = BookStoryEventsDataFlags::IsTutorialHandShown;
    const auto& common = Ev().Controller().Common();
    // The hand is for a player without any progress, and once only. The flag is saved even if this
    // view has no hand.
    if (events::HasBits(common->Flags, HandShown) || Ev().Progress().EventProgress() > 0) return;
    if (_view->TutorialHand) _view->TutorialHand->StartAnimation();
    events::SetBits(common->Flags, HandShown);
    common.Save();
}

void BookScreen::HideTutorialHand() {
    if (_view && _view->TutorialHand) _view->TutorialHand->StopAnimation();
}

void BookScreen::PlayUnseenProgress() {
    // A win popup that TakeInput held back gets its chance here, once the animation is over.
    const Action onFinished = WhileAlive(this, [this] {
        if (TryOpenWinPopup()) UpdateCurrencyBadge();
    });
    // _unseen is emptied as it is handed over, so coming back from a popup doesn't play the same
    // progress twice.
    _view->PlayProgressAnimation(*std::exchange(_unseen, std::nullopt), _currency, onFinished);
    UnseenProgress::MarkSeen(Ev().Progress().Variant(), Ev().IsWon());
    Ev().SaveProgress();
}

// ---- Buttons and swipes ----

void BookScreen::OnAction(BookAction action) {
    using enum BookAction;
    const std::shared_ptr<BookStoryEvent> event = _settings.Ev;  // leaving unloads the window
    Report(action);
    event->Sounds().Click();
    HideTutorialHand();
    if (action == Back) return Leave();
    if (action == Info) return void(events::EventTypeUi::Of(*event).OpenTutorial(*event, 0, {}));
    if (action == Play) return event->RequestLevel(_view->MainButton->GetRectangle()->WorldBounds());

    // Back, Info and Play have returned by now, so the flip sound belongs to page turns alone.
    PlaybackController::PlaySound(FlipSound);
    if (action == CurrentPage) return _view->FlipToCurrentPage();
    const bool isSwipe = action == LeftSwipe || action == RightSwipe;
    // NextChapter ends up here as well and turns to the right like a button, with isSwipe false.
    action == LeftButton || action == LeftSwipe ? _view->FlipToLeft(isSwipe) : _view->FlipToRight(isSwipe);
}

void BookScreen::Report(BookAction action) const {
    if (action != BookAction::NextChapter)
        return Ev().Report().ScreenAction(ReportedBookScreen, ReportedWordOf(action));
    events::EventsCoreAnalytics::ScreenAction(Ev().Report().Meta(), Ev().Segment(), ReportedBookScreen,
                                              ReportedWordOf(action), {});
}

void BookScreen::Leave() {
    // The animations and the flip sound are stopped before going, so that neither runs on over the
    // next screen.
    _view->StopAllAnimations();
    PlaybackController::StopAllSounds(FlipSound);
    const events::SubControllerUi& host = events::EventTypeUi::Of(Ev()).Ui();
    _settings.IsOpenedFromWidget ? host.ReturnToWinScreen() : host.OpenStartScreen();
}

}  // namespace vellicor::bookstory
