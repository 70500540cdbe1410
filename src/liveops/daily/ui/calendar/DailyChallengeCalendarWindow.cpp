/*
 * Carries the calendar screen through showing, input and hiding, and passes what the pages report
 * on to the backdrop, the Play button and the toast. PlayShow blocks input, runs the show logic it
 * is given and starts the celebration routine. While _isCelebrating is set, OnSubscribe keeps
 * input blocked and changed data is only marked stale. Once input is taken, AfterSubscribe opens
 * the tutorial, presses Play or shows a pending toast. Hiding drops the data listener and stops
 * the celebration before the cups' pictures are unloaded.
 */
#include "liveops/daily/ui/calendar/DailyChallengeCalendarWindow.h"

#include "core/screen/ScreenUtils.h"
#include "engine/Log.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/data/DailyChallengeCalendarDataController.h"
#include "liveops/daily/data/DailyChallengeDataController.h"
#include "liveops/daily/ui/DailyChallengeTutorialPopupVc.h"

namespace vellicor::daily {

std::string DailyChallengeCalendarWindow::ScreenId() const {
    return DailyChallengeAnalytics::CalendarScreenId;
}

void DailyChallengeCalendarWindow::OnInit() {
    const auto& controller = Service<DailyChallengeController>();
    const DailyChallengeCalendarUiSettings& ui = controller.CalendarUiSettings();
    Rectangle& fade = *_fadeImage->GetRectangle();
    // The lower edge of the fade is lifted by the tab bar's height, so that the bar stays
    // uncovered.
    fade.SetOffsetMin({fade.OffsetMin().x, ScreenUtils::IsTablet() ? ui.TabBarHeightTablet : ui.TabBarHeightPhone});
    _tabBar = controller.Ui().GetTabBarPrefab()->Instantiate<ui::TabBarController>(_tabBarRoot.Get());
    _pager->PlayerMoves.Add(_playButton.Get(), &DailyChallengePlayButton::HideLoadingAnimation);
    _pager->FocusChanged.Add(this, &DailyChallengeCalendarWindow::OnFocusChanged);
}

// ---- Showing ----

void DailyChallengeCalendarWindow::PlayShow(Action showLogic, Action onComplete) {
    StopCelebration();
    Service<DailyChallengeController>().DisableAutorotation();
    auto& calendar = Service<DailyChallengeCalendarDataController>();
    // Copied here because both fields are cleared before the routine starts; it learns of the
    // solved day only through this argument, and gets nullopt if there was none.
    const auto solvedDay = calendar.IsLevelCompleted ? std::optional(calendar.CurrentLevelDate) : std::nullopt;
    _isLevelCompleted = calendar.IsLevelCompleted;
    // Set before showLogic runs, so that data changing or a page requesting a toast in the
    // meantime already finds the window closed to input.
    _isCelebrating = true;
    _onShown = std::move(onComplete);
    BlockInput();
    Call(showLogic);
    if (!_settings.StarCorners && Service<DailyChallengeSettings>().UseOpenFade) {
        Fade(1, 0)->OnComplete(this, [this] { _fadeImage->GetNode()->SetActive(false); });
    }

    // A level is celebrated only once.
    calendar.CurrentLevelDate = DateTime::MinValue();
    calendar.IsLevelCompleted = false;
    _celebration = StartRoutine(UpdateDataAndShowAnimations(solvedDay));
}

void DailyChallengeCalendarWindow::ShowLogic(Action onComplete) {
    AbstractWindowViewController::ShowLogic({});
    SafeArea()->Apply();
    _toast->Allow();
    // Added by the show logic and removed on hiding. A replay from OnCalendarDataChanged passes an
    // empty showLogic, so it doesn't add the listener a second time.
    Service<DailyChallengeCalendarDataController>().CalendarDataChanged.Add(
        this, &DailyChallengeCalendarWindow::OnCalendarDataChanged);
    _tabBar->SetButtons(Service<DailyChallengeController>().AdapterUi()->GetTabBarButtons(),
                        ui::TabBarButtonType::DailyChallenge);
    _tabBar->Show();
    _pager->SetDataToScroll(*this);
    _playButton->Show();
    Call(onComplete);
}

// Replaces a fade that is still running. The node is switched on each time, because the end of the
// opening fade switches it off. Callers attach their own OnComplete to the returned tween.
Tween::Pointer DailyChallengeCalendarWindow::Fade(float from, float to) {
    const auto& settings = Service<DailyChallengeSettings>();
    SafeKill(_fade);
    _fadeImage->GetNode()->SetActive(true);
    return _fade = Tween::FadeTo(_fadeImage, to, settings.OpenFadeDuration)->From(from)->SetEase(settings.OpenFadeEase);
}

void DailyChallengeCalendarWindow::OnCalendarDataChanged() {
    if (_isCelebrating) {
        _isDataStale = true;  // the animations hold on to the pages as they are
        return;
    }
    _pager->SetDataToScroll(*this);
    if (!IsSubscribed()) return;
    // The change may have brought a star or a cup.
    Unsubscribe();
    // The window is already on screen, so only the celebration is replayed. Input comes back at
    // its end, unless another window has come on top by then.
    PlayShow({}, WhileAlive(this, [this] {
                 if (_manager->GetTop() == this) Subscribe();
             }));
}

void DailyChallengeCalendarWindow::ApplyLocalization(const std::string& languageCode) {
    AbstractWindowViewController::ApplyLocalization(languageCode);
    _toast->ApplyLocalization();
    _playButton->FitLabel();
}

void DailyChallengeCalendarWindow::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    AbstractWindowViewController::OnOrientationChanged(orientation);
    _starFlight->Complete();
    _toast->OnOrientationChanged();
}

// ---- Input ----

void DailyChallengeCalendarWindow::OnSubscribe() {
    _playButton->Subscribe();
    _tabBar->Subscribe(WhileAlive(this, &DailyChallengeCalendarWindow::OnTabBarClick), PlayClick);
    // The window can be subscribed while a celebration still runs; input then stays blocked.
    _isCelebrating ? BlockInput() : TakeInput();
}

void DailyChallengeCalendarWindow::OnUnsubscribe() {
    if (IsDestroyed()) return;
    _playButton->Unsubscribe();
    _tabBar->Unsubscribe();
    // This takes the handler away, whereas BlockInput installs one that swallows the key.
    _manager->SetOnEscape({});
    _afterSubscribe.Stop();
}

void DailyChallengeCalendarWindow::BlockInput() {
    _inputBlocker->SetActive(true);
    // Below another window the escape handler is left alone, as it may belong to the one on top.
    if (_manager->GetTop() == this) _manager->SetOnEscape([] {});
}

void DailyChallengeCalendarWindow::TakeInput() {
    _inputBlocker->SetActive(false);
    _manager->SetOnEscape(WhileAlive(this, &DailyChallengeCalendarWindow::OnBackEscape));
    _afterSubscribe = StartRoutine(AfterSubscribe());
}

// After the tutorial the window subscribes again, and goes on from here.
Routine DailyChallengeCalendarWindow::AfterSubscribe() {
    co_await NextFrame();
    if (!Service<DailyChallengeDataController>().Data().IsTutorialShown) {
        // The handle is given up before the tutorial opens. If that unsubscribes this window,
        // OnUnsubscribe would otherwise stop the very routine that is running.
        _afterSubscribe = {};
        OpenTutorial();
        co_return;
    }
    co_await NextFrame();
    _afterSubscribe = {};
    // The exchange uses up the request, so Play is pressed by itself once and later subscriptions
    // show the pending toast instead.
    std::exchange(_settings.AutoClickPlay, false) ? _playButton->OnPlayButtonClick() : _toast->ShowPending();
}

void DailyChallengeCalendarWindow::OpenTutorial() {
    auto& data = Service<DailyChallengeDataController>();
    // Marked and saved before the popup opens, so that the next AfterSubscribe goes past this step
    // instead of opening it again.
    data.Data().IsTutorialShown = true;
    data.SaveModuleData();
    _manager->Open<DailyChallengeTutorialPopupVc>(
        DailyChallengeTutorialSettings{Service<DailyChallengeSettings>().TutorialPages.Get()}, true);
    DailyChallengeAnalytics::DailyChallengeCalendarInfoShow();
}

void DailyChallengeCalendarWindow::OnTabBarClick(ui::TabBarButtonType type) {
    if (type == ui::TabBarButtonType::DailyChallenge || !IsShown()) return;
    // The callback is copied and the window held by a Ref, since by the time hiding ends the
    // settings may have been replaced or the window destroyed.
    Hide(false, true, [self = Ref(this), onTabBarClick = _settings.OnTabBarClick, type] {
        Contain([&] {
            if (onTabBarClick) onTabBarClick(type);
        });
        if (self) self->ReturnIfNothingOpened();
    });
}

// If the tab's callback has put no other window on top, the player would be left with a hidden
// screen, so this one shows itself again.
void DailyChallengeCalendarWindow::ReturnIfNothingOpened() {
    if (_manager->GetTop() != this) return;
    Unsubscribe();
    Show(true, WhileAlive(this, [this] {
             if (_manager->GetTop() == this) Subscribe();
         }));
}

void DailyChallengeCalendarWindow::OnBackEscape() {
    Call(Action(_settings.OnBackEscape));  // a copy, since the host may open the window anew
}

// ---- What the pages report ----

bool DailyChallengeCalendarWindow::IsInFocus(const DateTime& month) const {
    const DailyChallengeCalendarMonthCell* focused = _pager->FocusedCell();
    return focused && focused->Month->MonthDate == month;
}

void DailyChallengeCalendarWindow::OnToastRequest(const DateTime& month, DailyChallengeToastType type) {
    if (IsInFocus(month)) _toast->Request(type, GetSubscribeState());
}

void DailyChallengeCalendarWindow::OnCupImageStateChanged(const DateTime& month) {
    if (IsInFocus(month)) UpdateFlares();
}

// Unlike toasts and cup pictures, a layout is accepted from whichever page reports it, without
// checking the focus.
void DailyChallengeCalendarWindow::OnUpdateButtonPosition(const DailyChallengePageLayout& layout) {
    _backdrop->Fit(layout);
    _playButton->Place(layout.ButtonPosition);
}

// Needs a focused cell, which it reads without a check. The back flares go out here and may return
// through UpdateFlares, when the focused page reports its cup's picture.
void DailyChallengeCalendarWindow::OnFocusChanged() {
    _backdrop->ShowSeason(_pager->FocusedCell()->Month->MonthDate);
    _backdrop->FadeBackFlares(false);
}

void DailyChallengeCalendarWindow::UpdateFlares() {
    const DailyChallengeCalendarMonthCell* focused = _pager->FocusedCell();
    if (!focused) return;
    _backdrop->FadeDynamicFlares(focused->CupImageState);
    _backdrop->FadeBackFlares(focused->Month->IsCompletedMonth && !_isLevelCompleted);
}

// ---- Hiding ----

void DailyChallengeCalendarWindow::PlayHide(Action hideLogic, Action onComplete) {
    // Dropped first, so that a change of data during the closing fade can't start a new showing.
    Service<DailyChallengeCalendarDataController>().CalendarDataChanged.RemoveAll(this);
    StopCelebration();
    _afterSubscribe.Stop();
    const auto finish = [hideLogic, onComplete] {
        Call(hideLogic);
        Call(onComplete);
    };
    if (!Service<DailyChallengeSettings>().UseOpenFade) return finish();
    BlockInput();
    Fade(0, 1)->OnComplete(this, finish);
}

void DailyChallengeCalendarWindow::HideLogic(Action onComplete) {
    // The scene may be closing with the whole game, after the module.
    if (const auto calendar = DailyChallengeContext::GetInstance<DailyChallengeCalendarDataController>()) {
        // Also done in PlayHide; repeated here for a hide that arrives without it.
        calendar->CalendarDataChanged.RemoveAll(this);
        StopCelebration();
        _pager->UnloadCupSprites();
        _playButton->Hide();
    }
    SafeKill(_fade);
    _fadeImage->GetNode()->SetActive(false);
    _toast->Dismiss();
    AbstractWindowViewController::HideLogic(std::move(onComplete));
}

void DailyChallengeCalendarWindow::OnDestroyed() {
    _onShown = {};  // the navigation's callback holds this window
    AbstractWindowViewController::OnDestroyed();
}

}  // namespace vellicor::daily
