/*
 * Runs the event screen as a window: it ties the view to one event, starts the progress animation
 * and routes the buttons. Showing the window builds the view and a prepared animation, and
 * receiving input starts a routine that may open the tutorial, then plays the animation and
 * subscribes the buttons. The end of the animation may open the popup of the win. Ev() depends on
 * the event in _settings, so the cleanup has to happen before the settings are replaced or
 * cleared.
 */
#include "liveops/events/preparation/screen/EventPreparationScreenController.h"

#include "engagement/modifiers/ModifierController.h"
#include "liveops/events/preparation/EventPreparationController.h"
#include "liveops/events/preparation/ui/PreparationUi.h"

namespace vellicor::preparation {

// ---- The window ----

void EventPreparationScreenController::Open(EventPreparationScreenSettings settings) {
    // The screen may be opened again for another event, so the old one is released while _settings
    // still points to it.
    StopShowingEvent();
    if (_settings.Event) Ev().SetOpen(events::EventWindow::Screen, false);
    _settings = std::move(settings);

    PreparationEvent& event = Ev();
    _isCompletedState = !event.IsActive() && (event.NeedSkipFinishPopup() || event.IsWon());
    event.SetOpen(events::EventWindow::Screen, true);
    event.Onboarding().On(events::OnboardingTrigger::OpenEventScreen);
    event.SetFlag(events::EventFlag::ScreenShown);
    event.Data().SetFlag(PreparationEventVariantFlags::NeedBadgeOnWidget, false);
    event.SaveProgress();
    event.Report().Screen(ScreenId(), _settings.Placement);

    // A window that is already shown or already takes input is set up here directly, so that the
    // new event replaces the old one on it.
    if (IsShown()) ShowEvent();
    if (IsSubscribed()) OnSubscribe();
}

void EventPreparationScreenController::OnShow(bool playAnimation, Action onComplete) {
    ShowEvent();
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
}

void EventPreparationScreenController::OnHide(bool playAnimation, Action onComplete) {
    StopShowingEvent();
    AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
}

void EventPreparationScreenController::OnUnload() {
    StopShowingEvent();
    if (_settings.Event) Ev().SetOpen(events::EventWindow::Screen, false);
    _settings = {};
}

// ---- Following the event ----

void EventPreparationScreenController::ShowEvent() {
    // Stopping first also removes the old handler, so repeated calls leave a single subscription
    // to the event.
    StopShowingEvent();
    if (Ev().IsRemoved() || !Ev().IsLevelsValid()) return;  // it has gone while another window lay over this one
    _view->Configure(_settings, EventPreparationScreenHelper::Of(Ev()).GetOpenedItemsIds(), _isCompletedState);
    ShowBadge();
    _animation = std::make_unique<EventPreparationScreenAnimation>(*_view, _settings, _isCompletedState);
    _animation->OnShow();
    // Tells StartAnimation that this animation is prepared but not yet played.
    _isAnimationFresh = true;
    Ev().EventStateChanged.Add(this, &EventPreparationScreenController::OnStateChanged);
}

void EventPreparationScreenController::StopShowingEvent() {
    if (_animation) _animation->Stop();
    if (_settings.Event) Ev().EventStateChanged.RemoveAll(this);
}

void EventPreparationScreenController::ShowBadge() {
    const auto& modifiers = Ev().Controller().Core().ModifierController;
    if (!modifiers || Ev().Mode() == LevelsMode::Default || Ev().IsWon()) return;
    const std::vector<engagement::ModifierBadgeDataPair> badges = modifiers->GetAllModifierBadges();
    if (!badges.empty()) _view->ShowBadge(badges.front());
}

void EventPreparationScreenController::OnStateChanged() {
    if (!Ev().IsRemoved()) return;
    // Closing windows may release this controller, so it holds itself until the handler is done.
    const auto self = Shared(this);
    PreparationUi& screens = PreparationUi::Of(Ev());
    StopShowingEvent();
    // If another window lies on top, it is closed before the start screen opens.
    if (_manager->GetTop() != this) _manager->CloseTopmost(true);
    screens.OpenStartScreen();
}

// ---- Taking input ----

void EventPreparationScreenController::OnSubscribe() {
    _takingInput.Stop();
    _takingInput = _view->StartRoutine(TakeInput());
}

void EventPreparationScreenController::OnUnsubscribe() {
    _takingInput.Stop();
    if (_manager) _manager->SetOnEscape({});
}

// The windows manager is still busy when it hands the input over, so no popup may open at once.
Routine EventPreparationScreenController::TakeInput() {
    using Self = EventPreparationScreenController;
    co_await EndOfFrame();
    if (Ev().IsRemoved() || !Ev().IsLevelsValid()) co_return PreparationUi::Of(Ev()).OpenStartScreen();
    // An opened tutorial ends the routine with no buttons subscribed; the next OnSubscribe starts
    // it anew.
    if (TryOpenTutorialPop()) co_return;

    StartAnimation();
    if (!IsSubscribed()) co_return;  // the popup of the win has opened
    _view->Subscribe(WhileAlive(this, &Self::OnBackButton), WhileAlive(this, &Self::OnInfoButton),
                     WhileAlive(this, _isCompletedState ? &Self::OnMainButton : &Self::OnPlayButton));
    _manager->SetOnEscape(WhileAlive(this, &Self::OnBackButton));
    OfferHandAt(0);
}

void EventPreparationScreenController::StartAnimation() {
    // An animation that is cut short leaves items half shown, so everything is set up again.
    if (_animation->IsPlaying()) ShowEvent();
    // The first run uses the animation that ShowEvent prepared. A later one needs a new object,
    // since each reads the progress once, in its constructor. OnShow is not called for it, so the
    // row is not put back.
    if (!std::exchange(_isAnimationFresh, false)) {
        _animation = std::make_unique<EventPreparationScreenAnimation>(*_view, _settings, _isCompletedState);
    }
    _animation->Play(WhileAlive(this, &EventPreparationScreenController::OnAnimationFinished));
}

void EventPreparationScreenController::OnAnimationFinished() {
    const SegmentBalance* balance = Ev().GetSegmentBalance();
    // In currency mode an event may start above zero: with a start value of 5, a player at 5 has
    // not advanced yet and may still get the hand.
    if (balance && Ev().IsCurrencyMode()) OfferHandAt(balance->Meta.value_or(BalanceMeta{}).CurrencyStartValue);
    TryOpenFinishWinPopup();
}

// The hand is for a player who has come no further than an event starts, and has never pressed the button.
void EventPreparationScreenController::OfferHandAt(uint32_t progress) {
    // A progress of -1 becomes 4294967295 in the cast and so does not match a start of 0.
    const bool isAtStart = static_cast<uint32_t>(Ev().EventProgress()) == progress && !Ev().IsWon();
    if (isAtStart && IsSubscribed() && !Ev().Preparation().Data().IsPlayButtonPressed) _view->ShowPlayButtonTutorial();
}

bool EventPreparationScreenController::TryOpenTutorialPop() {
    EventPreparationController& type = Ev().Preparation();
    // The tutorial is marked as shown after it has really opened, so a failed opening is tried
    // again the next time input is taken.
    if (type.Data().IsTutorialPopUpShown || !PreparationUi::Of(Ev()).OpenTutorial(Ev(), 0, {})) return false;
    type.Data().IsTutorialPopUpShown = true;
    type.Common().Save();
    return true;
}

// The event ends when the player is back in the gallery, so the finished scene can be looked at first.
void EventPreparationScreenController::TryOpenFinishWinPopup() {
    PreparationEvent& event = Ev();
    if (!event.IsWon() || event.NeedSkipFinishPopup()) return;
    // The flag is set after the popup has opened; if it does not open, the end of a later
    // animation can try again.
    if (!PreparationUi::Of(event).OpenFinishWinPopup(event, {ScreenId()})) return;
    event.SetFlag(events::EventFlag::FinishPopupShown);
    event.SaveProgress();
}

// ---- Buttons ----

void EventPreparationScreenController::ClickAndReport(const events::AnalyticsWord& action) {
    Ev().Sounds().Click();
    Ev().Report().ScreenAction(ScreenId(), action);
}

void EventPreparationScreenController::OnInfoButton() {
    ClickAndReport("tutorial");
    PreparationUi::Of(Ev()).OpenTutorial(Ev(), 0, {});
}

void EventPreparationScreenController::OnBackButton() {
    // Sounds are stopped before the click is played, as the other order would cut off the click
    // too.
    Ev().Sounds().StopAll();
    ClickAndReport("back");
    const events::SubControllerUi& game = PreparationUi::Of(Ev()).Ui();
    _settings.ReturnToWinScreen ? game.ReturnToWinScreen() : game.OpenStartScreen();
}

void EventPreparationScreenController::OnPlayButton() {
    // This copy keeps the event alive through RequestLevel, even if the window is unloaded
    // meanwhile and clears _settings.
    const std::shared_ptr<PreparationEvent> event = _settings.Event;
    // Saved before the level is requested, so the hand is no longer offered once the button has
    // been pressed. The flag belongs to the data shared by the events of this type, not to this
    // event's record.
    event->Preparation().Data().IsPlayButtonPressed = true;
    event->Preparation().Common().Save();
    ClickAndReport("play");
    event->RequestLevel(_view->ActionButton().GetRectangle()->WorldBounds());
}

void EventPreparationScreenController::OnMainButton() {
    ClickAndReport("main");
    PreparationUi::Of(Ev()).OpenStartScreen();
}

}  // namespace vellicor::preparation
