/*
 * Runs the award window from the first frame to its closing. PlayShow makes the window invisible,
 * runs the show logic, which starts loading the cup, and then starts Appear, which awaits Fly. Fly
 * places the cup over the calendar's, builds one sequence for all movements and then reveals the
 * window. Two members steer this: _canBeClosed blocks Close until the sequence opens it, and
 * _showSequence tells Appear whether the flight was set up. HideLogic undoes it all, so that the
 * window can be shown again.
 */
#include "liveops/daily/ui/DailyChallengeCupWindow.h"

#include "core/extensions/ComponentExtensions.h"
#include "core/extensions/TextMask.h"
#include "core/threading/Contained.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeAnalytics.h"
#include "liveops/daily/DailyChallengeSoundController.h"
#include "liveops/daily/DailyChallengeTime.h"

namespace vellicor::daily {

std::string DailyChallengeCupWindow::ScreenId() const {
    return DailyChallengeAnalytics::GetAwardScreenId;
}

void DailyChallengeCupWindow::OnInit() {
    // Collected once, so a graphic added to the group later would be neither coloured nor faded.
    for (Graphic* ray : _raysCanvasGroup->GetNode()->GetAllInChildren<Graphic>(true)) _rays.push_back(ray);
    _cupImage->CupImageStateChanged.Add(this, &DailyChallengeCupWindow::OnCupImageStateChanged);
    _cupImage->ToastRequest.Add(this, &DailyChallengeCupWindow::OnToastRequest);
}

// ---- Showing ----

void DailyChallengeCupWindow::ShowLogic(Action onComplete) {
    AbstractWindowViewController::ShowLogic(std::move(onComplete));
    _toast->Allow();
    // Has to precede the loading, since a picture that is at hand may light the flares at once.
    for (const Ref<CanvasGroup>& flare : _flares) flare->SetAlpha(0);
    _cupImage->LoadCupSprite(_settings.Month);
}

void DailyChallengeCupWindow::ApplyLocalization(const std::string& languageCode) {
    AbstractWindowViewController::ApplyLocalization(languageCode);
    // Filled in two steps: the year goes into the month's text, and the result into the
    // description.
    const std::string month =
        FillMask(Localized(MonthTextKey(Constants::MonthForCupScreen, _settings.Month)), _settings.Month.Year());
    ShowText(*_description, FillMask(Localized(Constants::CupDescription), month), true);
    _toast->ApplyLocalization();
}

void DailyChallengeCupWindow::PlayShow(Action showLogic, Action onComplete) {
    _canBeClosed = false;
    // Cleared because Appear takes a sequence left from an earlier showing for a successful
    // flight.
    _showSequence = nullptr;
    _layers->SetAlpha(0);
    Call(showLogic);
    StartRoutine(Appear(std::move(onComplete)));
}

// If the flight fails, the window closes again, and the calendar goes on.
Routine DailyChallengeCupWindow::Appear(Action onComplete) {
    co_await Contained(Fly(onComplete));
    // Fly sets this only once the sequence is fully built. If it is still null, the callbacks that
    // allow closing and report completion don't exist, so both are done here by hand.
    if (_showSequence) co_return;
    // Close does nothing while this is false.
    _canBeClosed = true;
    Call(onComplete);
    Close();
}

Routine DailyChallengeCupWindow::Fly(Action onComplete) {
    HideElements();
    co_await EndOfFrame();  // the layout decides where the cup lands

    // Seconds until the window may be closed. With a delay of 0.5 and a duration of 1 that is 1.5;
    // with both at 0 it is 0.
    const float appeared = _settings.CupShowScreenElementsMovingDelay + _settings.CupShowScreenElementsMovingDuration;
    PutCupOverCalendar();
    const Sequence::Pointer sequence = Sequence::Make()->SetLink(this);
    AddCupFlight(*sequence);
    AddElementFades(*sequence);
    // Completion is reported at the earlier of two times. If appeared is 1.5 and
    // CupShowAnimationDuration were 1, onComplete would run at 1 and closing would be allowed at
    // 1.5.
    sequence->InsertCallback(_settings.CupShowScreenElementsMovingDelay, this, [this] { _particles->Play(); })
        ->InsertCallback(appeared, this, [this] { _canBeClosed = true; })
        ->InsertCallback(std::min(appeared, AnimationConstants::CupShowAnimationDuration), this,
                         [onComplete] { Call(onComplete); });
    _showSequence = sequence;

    Service<DailyChallengeSoundController>().PlaySound(DailyChallengeSoundType::CupScreenAnimation);
    // The window becomes visible before the calendar hides its cup. The other way round, there
    // could be a moment without any cup.
    _layers->SetAlpha(1);
    Call(_settings.OnHideCup);
}

void DailyChallengeCupWindow::HideElements() {
    using enum DailyThemeColorKey;
    for (const Ref<CanvasGroup>& group : {_background, _raysCanvasGroup, _buttonGroup}) group->SetAlpha(0);
    // The theme's colour is set with alpha 0, so that the later fades have to change only the
    // alpha.
    for (const Ref<Graphic>& ray : _rays) ray->SetColor(ThemeColor(win_screen_rays_color).WithAlpha(0));
    _title->SetColor(ThemeColor(win_screen_title_text_color).WithAlpha(0));
    _description->SetColor(ThemeColor(win_screen_description_text_color).WithAlpha(0));
    _cupImage->SetColor(ThemeColor(cup_locked));
}

// The cup belongs to its target, so that it follows a turn of the screen.
void DailyChallengeCupWindow::PutCupOverCalendar() {
    const Area area = DailyChallengeUiUtils::AreaOfCorners(_settings.CupRectCorners, *GetRectangle());
    // For Arabic the horizontal offset changes its sign: a centre of (120, 40) becomes (-120, 40).
    const Vec2 centre{IsArabic() ? -area.Center().x : area.Center().x, area.Center().y};
    _cupImage->Picture().GetRectangle()->SetSize(area.Size());
    _cupImage->Picture().GetNode()->SetWorldPosition(GetNode()->ToWorld(centre));
}

void DailyChallengeCupWindow::AddCupFlight(Sequence& sequence) {
    Image* cup = &_cupImage->Picture();
    const float seconds = _settings.CupShowCupMovingDuration;
    // Place, size and colour start together and last equally long, so the cup is fully lit just as
    // it lands. The colour runs from cup_locked, set in HideElements.
    for (const Tween::Pointer& tween : {Tween::AnchoredTo(cup, {}, seconds), Tween::SizeTo(cup, {}, seconds),
                                        Tween::ColorTo(cup, ThemeColor(DailyThemeColorKey::cup_unlocked), seconds)}) {
        sequence.Insert(0, tween->SetEase(AnimationConstants::CupShowCupMovingEase));
    }
}

void DailyChallengeCupWindow::AddElementFades(Sequence& sequence) {
    for (const Ref<CanvasGroup>& group : {_background, _raysCanvasGroup}) {
        sequence.Insert(0, Tween::FadeTo(group, 1, _settings.CupShowBackFadeDuration)
                               ->SetEase(AnimationConstants::CupShowBackFadeEase));
    }
    const auto fadeIn = [&](const auto& element, float alpha) {
        sequence.Insert(0, Tween::FadeTo(element, alpha, _settings.CupShowScreenElementsMovingDuration)
                               ->SetEase(AnimationConstants::CupShowScreenElementsMovingEase));
    };
    // The rays are faded as a group above and also one by one here. Each ends at the alpha of its
    // theme colour and not at 1, which may be translucent.
    for (const Ref<Graphic>& ray : _rays) fadeIn(ray, ThemeColor(DailyThemeColorKey::win_screen_rays_color).a);
    fadeIn(_title, 1);
    fadeIn(_description, 1);
    fadeIn(_buttonGroup, 1);
}

void DailyChallengeCupWindow::OnCupImageStateChanged(bool isShown) {
    if (!isShown) return;
    // A sequence apart from the flight, because the picture may arrive before, during or after it.
    _flareSequence = Sequence::Make()->SetLink(this);
    for (const Ref<CanvasGroup>& flare : _flares) {
        _flareSequence->Join(Tween::FadeTo(flare, 1, _settings.CupShowScreenElementsMovingDuration)
                                 ->SetEase(AnimationConstants::CupShowFlareFadeEase));
    }
}

void DailyChallengeCupWindow::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    AbstractWindowViewController::OnOrientationChanged(orientation);
    _particles->Hide();
    _toast->OnOrientationChanged();
}

// ---- Closing ----

void DailyChallengeCupWindow::OnSubscribe() {
    _buttonCollect->Clicked.Add(this, &DailyChallengeCupWindow::OnCollectClick);
    // Escape takes the same way as the button, and so is also held back while things appear.
    _manager->SetOnEscape(WhileAlive(this, &DailyChallengeCupWindow::Close));
    // Toasts asked for before the window was subscribed were only noted by OnToastRequest; this
    // brings them up.
    _pendingToast = InvokeAction(this, WhileAlive(_toast, &DailyChallengeToast::ShowPending), 0);
}

void DailyChallengeCupWindow::OnUnsubscribe() {
    // When the window is being destroyed, the button and the manager may no longer be usable.
    if (IsDestroyed()) return;
    _buttonCollect->Clicked.RemoveAll(this);
    _manager->SetOnEscape({});
    // Otherwise a noted toast could still come up after the window has been left.
    _pendingToast.Stop();
}

void DailyChallengeCupWindow::OnCollectClick() {
    PlayClick();
    Close();
}

void DailyChallengeCupWindow::Close() {
    // A request that comes too early is dropped and not remembered; the player has to ask again.
    if (_canBeClosed) _manager->Back();
}

void DailyChallengeCupWindow::HideLogic(Action onComplete) {
    Call(_settings.OnCloseWindow);  // first, because the calendar waits for it
    SafeKill(_showSequence, true);
    SafeKill(_flareSequence);
    // The sequence may have been cut short before its callback, so the window is unlocked here in
    // any case. PlayShow locks it again.
    _canBeClosed = true;
    // This also forgets the month, so the next showing loads even the same cup afresh.
    _cupImage->ClearCupSprite();
    _toast->Dismiss();
    _particles->Clear();
    AbstractWindowViewController::HideLogic(std::move(onComplete));
}

}  // namespace vellicor::daily
