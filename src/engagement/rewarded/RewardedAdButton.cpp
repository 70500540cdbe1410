/*
 * Drives the popup's video button through its states: ready, waiting for a video with a countdown,
 * and waiting for the network. Show takes the facts of the popup and picks the first state, and
 * Subscribe connects the press. A press either hands over to _onAdClicked or starts one of two
 * routines that poll once a second. Both share the handle _wait, so each new wait first stops the
 * one before it.
 */
#include "engagement/rewarded/RewardedAdButton.h"

#include "engagement/rewarded/RewardedTheme.h"
#include "presentation/themes/IColorSource.h"

namespace vellicor::engagement {

namespace {

void PaintRewarded(Graphic& graphic, RewardedThemeColorsKey key) {
    // A theme without this key leaves the graphic in its present colour.
    if (auto color = presentation::IColorSource::Global()->FindColor(EnumName(key))) graphic.SetColor(*color);
}

}  // namespace

void RewardedAdButtonBase::Show(bool isNoAd, bool isForceAd, RewardedManager* manager) {
    Manager = manager;
    IsNoAd = isNoAd;
    IsForceAd = isForceAd;
    // Read once per showing, so a later change of the free status does not alter a button already
    // on screen.
    IsFree = manager->IsFree();
    ConfigureButton();
}

void RewardedAdButton::ConfigureButton() {
    UnlockAndSetActual();
    // Offline, UnlockAndSetActual has already begun the network wait, so the countdown starts here
    // just for a popup that reports a missing video and has a connection.
    if (IsNoAd && !IsFree && Manager->IsReachable()) BeginLoadingWait();
}

void RewardedAdButton::Subscribe(Action onAdClicked, Action onTryUsed) {
    _onAdClicked = std::move(onAdClicked);
    _onTryUsed = std::move(onTryUsed);
    _button->Clicked.Add(this, &RewardedAdButton::OnClick);
}

void RewardedAdButton::Unsubscribe() {
    // WaitForVideo takes an empty _onAdClicked as the sign that the popup is covered. A running
    // wait is not stopped here; that is Abort's job.
    _onAdClicked = {};
    _button->Clicked.RemoveAll(this);
}

void RewardedAdButton::OnClick() {
    Manager->InvokeSoundRequested(SoundPlacement::click);
    Manager->SendAnalyticsPopupAction(AnalyticsAction::action);
    // The sound and the analytics belong to a real press, so automatic presses enter at
    // AutomaticClick and skip them.
    AutomaticClick();
}

void RewardedAdButton::AutomaticClick() {
    Abort();
    // A free reward needs neither a video nor a connection, so it is tested before both.
    if (IsFree || Manager->IsRewardedReady()) {
        Call(_onAdClicked);
    } else if (Manager->IsReachable()) {
        BeginLoadingWait();
    } else {
        BeginNetworkWait();
    }
}

void RewardedAdButton::LockAndSetStub() {
    Abort();
    SetButtonState(RewardedButtonAdState::good_stub);
}

void RewardedAdButton::Lock() {
    Abort();
    _button->SetInteractable(false);
}

void RewardedAdButton::UnlockAndSetActual() {
    ChooseButtonText();
    if (IsFree || Manager->IsReachable()) {
        SetButtonState(RewardedButtonAdState::good);
    } else {
        BeginNetworkWait();
    }
}

// ---- Waiting ----

void RewardedAdButton::BeginLoadingWait() {
    Abort();
    Seconds = Manager->WaitSeconds();
    SetButtonState(IsNoAd ? RewardedButtonAdState::loading_no_ad : RewardedButtonAdState::loading);
    _wait = StartRoutine(WaitForVideo());
}

void RewardedAdButton::BeginNetworkWait() {
    Abort();
    SetButtonState(RewardedButtonAdState::no_wifi);
    _wait = StartRoutine(WaitForNetwork());
}

Routine RewardedAdButton::WaitForVideo() {
    do {
        co_await Wait(1);
        // With 7 seconds the video is checked seven times and the spinner counts from 7 down to 0.
        // The loop tests at its end, so even a setting of 0 waits one second and checks once.
        --Seconds;
        if (Manager->IsRewardedReady()) {
            // The handle is dropped first, because the calls below can reach Abort, which would
            // otherwise stop the routine that is still running.
            _wait = {};
            // While another popup covers this one, the video is left for the next press.
            _onAdClicked ? Call(_onAdClicked) : UnlockAndSetActual();
            co_return;
        }
        UpdateSpinnerText();
    } while (Seconds > 0);
    _wait = {};
    Call(_onTryUsed);
}

Routine RewardedAdButton::WaitForNetwork() {
    do {
        co_await Wait(1);
    } while (!Manager->IsReachable());
    _wait = {};
    SetButtonState(RewardedButtonAdState::good);
    // A popup that forces the attempt presses the button itself once the network is back;
    // otherwise the player has to press.
    if (IsNoAd && IsForceAd) AutomaticClick();
}

// ---- Looks ----

void RewardedAdButton::ChooseButtonText() {
    const std::string key = IsNoAd ? RewardedLocalizationKeys::TryAgainButton : Manager->Item().ButtonOkKey;
    _buttonText->SetText(RewardedManager::GetTextLocalized(key));
}

void RewardedAdButton::UpdateSpinnerText() {
    // The clamp keeps a negative remainder, which a setting of 0 produces, from being displayed.
    _spinnerTimerText->SetText(RewardedManager::GetTextFixed(std::to_string(std::max(Seconds, 0))));
}

void RewardedAdButton::SetButtonState(RewardedButtonAdState state) {
    using enum RewardedButtonAdState;
    using enum RewardedThemeColorsKey;
    const bool isLoading = state == loading || state == loading_no_ad;
    const bool isGreyed = state == no_wifi || state == loading_no_ad;
    _wifiIcon->GetNode()->SetActive(state == no_wifi);
    _spinnerObject->SetActive(isLoading);
    _adsObject->GetNode()->SetActive((state == good || state == good_stub) && !IsFree);
    _buttonShadow->GetNode()->SetActive(!isGreyed);
    // good_stub looks like good but cannot be pressed. The waiting states are locked too, since
    // their routines decide when to go on.
    _button->SetInteractable(state == good);
    PaintRewarded(*_buttonBg, isGreyed ? rw_main_disabled : rw_main);
    PaintRewarded(*_buttonShadow, rw_btn_ok_shadow);
    for (Graphic* accent : std::initializer_list<Graphic*>{&*_buttonText, &*_wifiIcon, &*_adsObject, &*_spinnerImage,
                                                           &*_spinnerTimerText}) {
        PaintRewarded(*accent, isGreyed ? rw_callout_disabled : rw_callout);
    }
    if (state == loading_no_ad) {
        // Other states leave the caption alone, so it stays until ChooseButtonText sets it again
        // through UnlockAndSetActual.
        _buttonText->SetText(RewardedManager::GetTextLocalized(RewardedLocalizationKeys::LoadingAdButton));
    }
    if (isLoading) UpdateSpinnerText();
}

}  // namespace vellicor::engagement
