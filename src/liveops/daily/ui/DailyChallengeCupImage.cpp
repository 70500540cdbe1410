/*
 * Loads the cup of one month through the provider and switches between placeholder, offline sign
 * and picture. Two members carry the state: without _month nothing is wanted, with _month but no
 * _sprite a picture is awaited, and with both it is shown. Load resets everything and sends a
 * request; its callbacks end in OnLoaded or WaitForAnotherTry, and every later attempt passes
 * through Load or RequestSprite again. Callbacks compare their month with _month, because the wish
 * may have changed in the meantime.
 */
#include "liveops/daily/ui/DailyChallengeCupImage.h"

#include "engine/Clock.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeCupsProvider.h"
#include "liveops/daily/content/DailyChallengeResourceManager.h"
#include "liveops/daily/ui/DailyChallengeUiUtils.h"

namespace vellicor::daily {

// Must run before a month is loaded, because RequestSprite uses the provider without checking it.
void DailyChallengeCupImage::OnEnabled() {
    _cupsProvider = DailyChallengeContext::GetInstance<DailyChallengeCupsProvider>();
    if (_cupsProvider) _cupsProvider->CatalogUpdated.Add(this, &DailyChallengeCupImage::OnCatalogUpdated);
}

void DailyChallengeCupImage::OnDisabled() {
    if (_cupsProvider) _cupsProvider->CatalogUpdated.RemoveAll(this);
    StopTweens();
}

void DailyChallengeCupImage::OnUpdate() {
    // Nothing to watch unless a picture is awaited. This also freezes the timer at the moment of
    // arrival, where ShowPicture reads it.
    if (!_month || _sprite) return;
    _stateChangeTimer += App().GetClock().DeltaTime();
    // ShowPlaceholder stores the new reachability, so the placeholder restarts once for each
    // change and not in every frame.
    if (_reachability != ApplicationUtils::InternetReachability()) ShowPlaceholder();
}

// ---- Loading ----

void DailyChallengeCupImage::LoadCupSprite(const DateTime& month) {
    // The same month without a picture goes on, and so starts a new attempt.
    if (_month == month && _sprite) return;
    _month = month;
    Load();
}

void DailyChallengeCupImage::Load() {
    // Ends older waits first, since one of them could otherwise start a second load beside this
    // one.
    StopWaiting();
    ReleaseSprite();
    _stateChangeTimer = 0;
    SetCupObjectActive(true);
    // Only the image itself is switched off. Its node stays active because the placeholder sits
    // inside it.
    _image->SetEnabled(false);
    ShowPlaceholder();
    CupImageStateChanged(false);
    RequestSprite();
}

// Every picture that arrives must be given back, also one that comes too late or twice.
void DailyChallengeCupImage::RequestSprite(bool asksForCatalogue) {
    // The provider is captured by value, so a picture can be returned even when this component is
    // gone. If May was asked for and then June, May's picture finds June in _month and goes back.
    const auto onSuccess = [self = Ref(this), provider = _cupsProvider](const std::shared_ptr<Sprite>& sprite,
                                                                        DateTime month) {
        if (self && self->_month == month && !self->_sprite) return self->OnLoaded(sprite);
        if (provider) provider->UnloadSprite(sprite);
    };
    const auto onFailed = [this, month = _month, asksForCatalogue](bool isLoadingError) {
        if (_month != month || _sprite) return;
        // The wait is set up before the catalogue is asked for, so that an update which ends at
        // once is not missed.
        WaitForAnotherTry(isLoadingError);
        if (asksForCatalogue) _cupsProvider->UpdateAwardsCatalog();
    };
    _cupsProvider->LoadCupSprite(*_month, onSuccess, WhileAlive(this, onFailed), _resourceType);
}

void DailyChallengeCupImage::OnLoaded(const std::shared_ptr<Sprite>& sprite) {
    StopWaiting();
    _image->SetSprite(_sprite = sprite);
    ShowPicture();
    CupImageStateChanged(true);
}

// With a connection, the next catalogue of the awards brings another try.
void DailyChallengeCupImage::WaitForAnotherTry(bool isLoadingError) {
    StopWaiting();
    if (!isLoadingError) {
        // Load as a whole runs again here, including the reset of the timer and the placeholder.
        Service<DailyChallengeResourceManager>().OnContentUpdated.Add(this, &DailyChallengeCupImage::Load);
    } else if (IsActive() && !ApplicationUtils::IsInternetConnection()) {
        _waitForInternet = StartRoutine(WaitForInternet());
    }
}

// A catalogue that is fresh and has no picture would only come again.
void DailyChallengeCupImage::OnCatalogUpdated(bool success) {
    // Passing false ends the circle: a first failure asks for the catalogue, its arrival requests
    // the picture once more, and a second failure only waits.
    if (success && _month && !_sprite) RequestSprite(false);
}

Routine DailyChallengeCupImage::WaitForInternet() {
    constexpr float SecondsBetweenChecks = 1;
    while (!ApplicationUtils::IsInternetConnection()) co_await Wait(SecondsBetweenChecks);
    // Load calls StopWaiting, which would stop this very routine through the handle, so the handle
    // is emptied first.
    _waitForInternet = {};
    Load();
}

void DailyChallengeCupImage::StopWaiting() {
    _waitForInternet.Stop();
    Service<DailyChallengeResourceManager>().OnContentUpdated.RemoveAll(this);
}

void DailyChallengeCupImage::ClearCupSprite() {
    // Forgetting the month also disowns a request under way: its picture no longer matches and is
    // given back. A second call finds no month and does nothing.
    if (!std::exchange(_month, std::nullopt)) return;
    StopWaiting();
    StopTweens();
    ReleaseSprite();
    SetCupObjectActive(false);
}

void DailyChallengeCupImage::ReleaseSprite() {
    // The member is emptied and the image lets go before the provider unloads the sprite, so
    // nothing here still points to it.
    const std::shared_ptr<Sprite> sprite = std::exchange(_sprite, nullptr);
    if (_image) _image->SetSprite(nullptr);
    if (sprite && _cupsProvider) _cupsProvider->UnloadSprite(sprite);
}

// ---- Looks ----

// A picture that was at hand appears at once, so that turning the pages doesn't flicker.
void DailyChallengeCupImage::ShowPicture() {
    StopTweens();
    _image->SetEnabled(true);
    constexpr float Seconds = Constants::PlaceholderToCupTransitionDuration;
    // Compares the time spent loading with the length of one fade. A picture that came sooner
    // replaces the placeholder without any fade.
    if (_skipFadeAnimations || _stateChangeTimer < Seconds) return _cupPlaceholder->GetNode()->SetActive(false);
    _placeholderToCupFade = Sequence::Make()
                                ->Append(Tween::FadeTo(_cupPlaceholder, 0, Seconds))
                                ->Append(Tween::FadeTo(_image, 1, Seconds)->From(0.f))
                                ->OnComplete(this, [this] { _cupPlaceholder->GetNode()->SetActive(false); });
}

void DailyChallengeCupImage::ShowPlaceholder() {
    StopTweens();
    _cupPlaceholder->GetNode()->SetActive(true);
    // An earlier fade may have left the alpha at 0.
    _cupPlaceholder->SetAlpha(1);
    _reachability = ApplicationUtils::InternetReachability();
    if (_reachability != NetworkReachability::NotReachable) return ShowLoader();
    // The toast comes only after a delay. If the connection changes before that, OnUpdate shows
    // the placeholder anew and StopTweens ends this sequence, so no toast is asked for.
    ShowOfflineIcon()->AppendInterval(Constants::ToastRequestWithoutInternetShowDelay)->AppendCallback(this, [this] {
        ToastRequest(DailyChallengeToastType::offline);
    });
}

void DailyChallengeCupImage::ShowLoader() {
    _changeStateSequence = Sequence::Make()
                               ->Append(Tween::FadeTo(_offlineIcon, 0, Constants::PlaceholderShowDuration))
                               ->Append(Tween::FadeTo(_cupPlaceholderLoader, 1, Constants::PlaceholderShowDuration));
    // The loops act as a time limit for the looks only. When they run out, the sign and an error
    // toast appear, but the request stays open and a late picture is still shown.
    _loaderMovingSequence = Tween::AnchoredTo(_cupPlaceholderLoader, {Constants::PlaceholderMoveDistance, 0},
                                              Constants::PlaceholderMoveDuration)
                                ->From(Vec2{})
                                ->SetLoops(Constants::PlaceholderAnimationIterationCount)
                                ->OnComplete(this, [this] {
                                    _cupPlaceholderLoader->GetRectangle()->SetAnchoredPosition({});
                                    ShowOfflineIcon();
                                    ToastRequest(DailyChallengeToastType::error);
                                });
}

// Both fades run together. The sequence is returned so that the caller can append further steps,
// as ShowPlaceholder does with the toast.
Sequence::Pointer DailyChallengeCupImage::ShowOfflineIcon() {
    const Sequence::Pointer sequence =
        Sequence::Make()
            ->Append(Tween::FadeTo(_cupPlaceholderLoader, 0, Constants::PlaceholderShowDuration))
            ->Join(Tween::FadeTo(_offlineIcon, 1, Constants::PlaceholderShowDuration));
    _changeStateSequence = sequence;
    return sequence;
}

void DailyChallengeCupImage::StopTweens() {
    SafeKill(_changeStateSequence);
    SafeKill(_loaderMovingSequence);
    SafeKill(_placeholderToCupFade, !IsDestroyed());
}

}  // namespace vellicor::daily
