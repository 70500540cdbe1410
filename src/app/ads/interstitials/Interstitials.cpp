/*
 * Carries a request for an interstitial from the caller to the end of the advert. Each kind first
 * takes the request on through the base Show, then picks a placement for ShowInter. From there the
 * advert's states drive the rest: they mute the sound, hide the banner, and at the end undo the
 * mute, set the next screen and complete the request. A refused advert completes it straight away.
 */
#include "app/ads/interstitials/Interstitials.h"

#include "app/ads/AdsVellicorManager.h"
#include "app/common/Constants.h"
#include "app/navigation/ScreenManager.h"
#include "app/sound/ISoundManager.h"
#include "platform/utils/IJexoUtils.h"

namespace vellicor::app {

using platform::AdState;

void InterstitialBase::Init(AdsVellicorManager* adsManager, AdsServices services) {
    AdsManager = adsManager;
    Services = std::move(services);
}

void InterstitialBase::Show(const std::string& screenId, Action onClosed) {
    // Must come before the new callback is stored, or the new request would be completed instead
    // of the old one.
    Complete();
    _screenId = screenId;
    _onClosed = std::move(onClosed);
}

void InterstitialBase::ShowInter(const std::string& placement) {
    if (AdsManager->IsAdsEnabled()) {
        // The first state arrives inside the call that shows the advert.
        AdsManager->InterstitialStateChanged.Add(this, &InterstitialBase::OnInterstitialStateChanged);
        if (AdsManager->ShowInterstitial(placement)) return InterShown(*this);
        // A refused request must not go on listening, or it would react to the states of an advert
        // that another kind shows.
        AdsManager->InterstitialStateChanged.Remove(this, &InterstitialBase::OnInterstitialStateChanged);
    }
    // Reached also when adverts are off, so the caller still gets its completion.
    OnShowFailed(placement);
}

void InterstitialBase::OnInterstitialStateChanged(AdState state) {
    if (state == AdState::showing) {
        _hasAppeared = false;
        Services.Sound->AddSoundMuteReason(MuteReasonType::ShowingAds);
        AdsManager->HideBanner();
    } else if (state == AdState::shown) {
        // After this a `noads` state no longer counts as the end, and only `closed` does.
        _hasAppeared = true;
    } else if (state == AdState::closed || (state == AdState::noads && !_hasAppeared)) {
        // Removed before Complete, since the callback may ask for another advert; removing
        // afterwards would drop that new subscription.
        AdsManager->InterstitialStateChanged.RemoveAll(this);
        Services.Sound->RemoveSoundMuteReason(MuteReasonType::ShowingAds);
        // The screen is set before the completion, so the caller's next step already finds it; an
        // empty id leaves the screen as it is.
        if (!_screenId.empty()) {
            Services.Utils->SetActiveScreenToModule(_screenId, true);
            ScreenManager::SetActualScreenId(_screenId);
        }
        Complete();
        OnAdvertOver(state == AdState::closed);
    }
}

void InterstitialBase::ShowGameScreenBanner() {
    AdsManager->ShowBannerGameScreen(platform::JexoBannerPosition::bottom, Constants::AdsPlacements::Bottom);
}

CurrentLevelInfo InterstitialBase::CurrentLevel() const {
    // Needs a current level, as value() throws without one; the kinds for start and finish depend
    // on this.
    return Services.CurrentLevel->GetCurrentLevelInfo().value();
}

void GameStartInter::Show(const std::string& screenId, Action onClosed) {
    InterstitialBase::Show(screenId, std::move(onClosed));
    const CurrentLevelInfo level = CurrentLevel();
    // Counted before the advert is asked for, so a refused one counts as well: 4 attempts become
    // 5, but a tutorial leaves them at 4.
    if (!level.IsTutorial) AdsManager->SetLevelsAttempts(AdsManager->LevelsAttempts() + 1);
    ShowInter(level.IsDaily ? Constants::AdsPlacements::GameStartDC : Constants::AdsPlacements::GameStart);
}

void GameFinishInter::Show(const std::string& screenId, Action onClosed) {
    InterstitialBase::Show(screenId, std::move(onClosed));
    ShowInter(CurrentLevel().IsDaily ? Constants::AdsPlacements::GameFinishDC : Constants::AdsPlacements::GameFinish);
}

void GameExitInter::Show(const std::string& screenId, Action onClosed) {
    InterstitialBase::Show(screenId, std::move(onClosed));
    // Uses one placement for daily and ordinary levels alike, so it doesn't ask for the current
    // level.
    ShowInter(Constants::AdsPlacements::GameBack);
}

void WaterSortInter::Show(const std::string& screenId, Action onClosed) {
    InterstitialBase::Show(screenId, std::move(onClosed));
    ShowInter(Constants::AdsPlacements::WaterSortEventScreen);
}

}  // namespace vellicor::app
