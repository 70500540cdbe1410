/*
 * Runs the map screen from opening to closing and answers its taps. Open() stores the event and
 * must come first, as the other steps use it. OnShow() marks the screen as open and lets the view
 * follow the wallet, and StopFollowingEvent() undoes both on hide, on unload and before another
 * Open(). A tap on a point unlocks it if needed and then requests its level from the event, or
 * leads to the store when the unlocking fails.
 */
#include "liveops/events/worldmap/screen/WorldMapEventScreenController.h"

#include "liveops/events/worldmap/WorldMapAnalytics.h"
#include "liveops/events/worldmap/WorldMapController.h"
#include "liveops/events/worldmap/ui/WorldMapUi.h"

namespace vellicor::worldmap {

// ---- The window ----

void WorldMapEventScreenController::Open(WorldMapEventScreenData data) {
    // This has to run before _data is replaced, because it needs the old event to clear its open
    // flag and to take the view off its wallet. On the first opening there is no event and it
    // returns at once.
    StopFollowingEvent();
    _data = std::move(data);
    _view->Initialize(_data.Ev, _data.Sorting);
}

void WorldMapEventScreenController::OnShow(bool playAnimation, Action onComplete) {
    Ev().Onboarding().On(events::OnboardingTrigger::OpenEventScreen);
    Ev().Report().Screen(ScreenType::ge_screen, _data.Placement);
    Ev().SetOpen(events::EventWindow::Screen, true);
    Ev().MarkScreenShown();
    Ev().Wallet().Changed.Add(_view.Get(), &WorldMapEventScreenView::ShowProgress);
    // The direct call shows the progress as it is now, since the subscription above covers only
    // later changes.
    _view->ShowProgress();
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
    // The handle is kept so that StopFollowingEvent() can stop the wait if the screen closes
    // before the tutorial opens.
    if (IsTutorialNeeded() && _view) _tutorialDelayed = _view->StartRoutine(OpenTutorialSoon());
}

void WorldMapEventScreenController::OnSubscribe() {
    using Self = WorldMapEventScreenController;
    const Action onBack = WhileAlive(this, &Self::OnBack);
    _manager->SetOnEscape(onBack);
    _view->OnSubscribe(
        {.Back = onBack, .Shop = WhileAlive(this, &Self::OnShop), .Point = WhileAlive(this, &Self::OnPointClick)});
}

void WorldMapEventScreenController::OnUnsubscribe() {
    if (_manager) _manager->SetOnEscape({});
}

void WorldMapEventScreenController::OnHide(bool playAnimation, Action onComplete) {
    StopFollowingEvent();
    AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
}

// _data.Ev stays set afterwards, so a hide followed by an unload runs all of this twice, and the
// second pass sets the same state again.
void WorldMapEventScreenController::StopFollowingEvent() {
    if (!_data.Ev) return;
    _tutorialDelayed.Stop();
    Ev().SetOpen(events::EventWindow::Screen, false);
    if (_view) Ev().Wallet().Changed.RemoveAll(_view.Get());
}

// ---- The tutorial ----

bool WorldMapEventScreenController::IsTutorialNeeded() const {
    return !Ev().Data().TutorialShown && Ev().IsActive();
}

Routine WorldMapEventScreenController::OpenTutorialSoon() {
    co_await Wait(0.5);
    co_await Until([this] { return IsSubscribed(); });
    // The need is tested again because the event may have ended during the wait. The flag is set
    // and saved only after the tutorial has opened, so a failed attempt leaves it due at the next
    // showing.
    if (!IsTutorialNeeded() || !Ev().WorldMap().Ui().OpenTutorial(Ev(), 0, {})) co_return;
    Ev().Data().TutorialShown = true;
    Ev().SaveProgress();
}

// ---- Taps ----

void WorldMapEventScreenController::OnBack() {
    Ev().Sounds().Click();
    Ev().Report().ScreenAction(ScreenType::ge_screen, ScreenAction::back);
    const events::SubControllerUi& game = Ev().WorldMap().Ui().Ui();
    // The condition groups as (from the win screen and not finished). A finished event therefore
    // leads to the start screen even if the player came from the win screen.
    _data.IsFromWinScreen && !Ev().IsFinished() ? game.ReturnToWinScreen() : game.OpenStartScreen();
}

void WorldMapEventScreenController::OnShop() {
    Ev().Sounds().Click();
    OpenShop();
}

void WorldMapEventScreenController::OpenShop() {
    Ev().Report().ScreenAction(ScreenType::ge_screen, ScreenAction::get_more);
    Ev().WorldMap().Store().Show(Ev(), ScreenId());
}

void WorldMapEventScreenController::OnPointClick(const std::string& levelId, const Area& playButton) {
    const PointStatus status = Ev().Progress().GetStatus(levelId);
    // Ignored taps make no sound and send no report. The balance is tested here because
    // TryUnlock() dereferences it.
    if (!Ev().IsAccruable() || !Ev().Balance() || status == PointStatus::Finished) return;
    Ev().Sounds().Click();
    // An unlocked point skips TryUnlock(), so it is not paid for a second time.
    if (status == PointStatus::Locked && !TryUnlock(levelId)) return OpenShop();
    Ev().Report().ScreenAction(ScreenType::ge_screen, ScreenAction::play);
    Ev().RequestPointLevel(levelId, playButton);
}

bool WorldMapEventScreenController::TryUnlock(const std::string& levelId) {
    // The wallet is read before the unlocking, since the amount spent is taken as a difference: 12
    // tickets before and 5 after are reported as 7.
    const uint32_t before = Ev().Wallet().Balance(), number = Ev().Balance()->GetPointNumber(levelId);
    if (!Ev().Progress().TryUnlock(levelId)) return false;
    Analytics::CurrencySpent(Ev(), before - Ev().Wallet().Balance(), levelId, number);
    Ev().PlaySound(Sounds::WorldMapTakeOff);
    return true;
}

}  // namespace vellicor::worldmap
