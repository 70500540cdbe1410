/*
 * Decides whether an interstitial comes between two stages of a level, and leads up to it. Show
 * drops any earlier lead-in, then takes one of three paths: when no advert is due, play resumes;
 * when one is ready, a tween waits, the animation runs and the advert opens; when none is ready, a
 * request goes out under a separate placement, whose failure also resumes play. The timer's start
 * is the state these paths depend on: construction, Subscribe, a started session and an advert
 * that has appeared set it anew.
 */
#include "app/ads/interstitials/ProgressInter.h"

#include "app/ads/AdsVellicorManager.h"
#include "app/ads/animation/PreInterAnimationWrapper.h"
#include "app/common/Constants.h"
#include "core/di/ProjectContext.h"
#include "platform/config/IConfigController.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::app {

using platform::IJexoAppController;

ProgressInterTimerDefault::ProgressInterTimerDefault(AdsVellicorManager* adsManager) : _adsManager(adsManager) {}

bool ProgressInterTimerDefault::IsSmartDelayPassed(int levelIndex) {
    // The bound is inclusive: with a delay of 180, a pause of 179.9 seconds is too short and one
    // of exactly 180 passes.
    return (DateTime::Now() - _startTimeToCountDelay).TotalSeconds() >= _adsManager->GetSmartDelay(levelIndex);
}

ProgressInter::ProgressInter(std::shared_ptr<IProgressInterTimer> timer) : _progressInterTimer(std::move(timer)) {
    _progressInterTimer->ResetStartTime();
}

bool ProgressInter::IsDue(int levelIndex) const {
    return _progressInterTimer->IsSmartDelayPassed(levelIndex) &&
           Services.Config->GetConfigValue(Constants::ConfigParamNames::GameScreenInterState, 1) == 1;
}

void ProgressInter::Show(const std::string& screenId, Action onClosed) {
    using Placements = Constants::AdsPlacements;
    // This comes first so that an earlier lead-in cannot open its advert in the middle of the new
    // request.
    CancelLeadIn();
    InterstitialBase::Show(screenId, std::move(onClosed));
    AdsManager->HideBanner();
    if (!IsDue(Services.PlayerData->TotalCompletedLevelsCount())) {
        ResumeWithoutAd();
    } else if (AdsManager->IsInterstitialReady(Placements::GameScreenProgress)) {
        _leadIn = Tween::Call(LeadInSeconds, this,
                              [this] { PlayAnimation([this] { ShowInter(Placements::GameScreenProgress); }); });
    } else {
        // The device counts this request, although it will most likely refuse it.
        ShowInter(Placements::GameScreenProgressIsReadyFalse);
    }
}

// Killing the tween stops only the wait. Raising the number also disarms an animation that is
// already playing: one begun as request 4 finds 5 at its end and calls nothing.
void ProgressInter::CancelLeadIn() {
    SafeKill(std::exchange(_leadIn, nullptr));
    ++_request;
}

void ProgressInter::PlayAnimation(Action onComplete) {
    auto play = [](Action onOver) {
        auto& animation = ProjectContext::GetInstance<PreInterAnimationWrapper>()->Controller();
        animation.PlayPreInterAnimation(std::move(onOver));
    };
    RunToItsEnd(play, WhileAlive(this, [this, request = _request, onComplete = std::move(onComplete)] {
                    if (request == _request) onComplete();
                }));
}

void ProgressInter::ResumeWithoutAd() {
    auto resume = [this] {
        Complete();
        ShowGameScreenBanner();
    };
    if (ProjectContext::GetInstance<PreInterAnimationWrapper>()->Controller().ShouldShowAnimationWithoutAds()) {
        PlayAnimation(resume);
    } else {
        resume();
    }
}

void ProgressInter::OnShowFailed(const std::string& placement) {
    if (placement == Constants::AdsPlacements::GameScreenProgressIsReadyFalse) return ResumeWithoutAd();
    InterstitialBase::OnShowFailed(placement);
}

void ProgressInter::OnAdvertOver(bool hasAppeared) {
    // An advert that failed to appear leaves the old start in place, so the next Show may be due
    // at once.
    if (hasAppeared) _progressInterTimer->ResetStartTime();
    ShowGameScreenBanner();
}

void ProgressInter::Subscribe() {
    if (auto appController = ProjectContext::TryGetInstance<IJexoAppController>()) {
        appController->SessionStateChanged.Add(this, &ProgressInter::OnSessionStateChanged);
    }
    _progressInterTimer->ResetStartTime();
}

void ProgressInter::Unsubscribe() {
    if (auto appController = ProjectContext::TryGetInstance<IJexoAppController>()) {
        appController->SessionStateChanged.Remove(this, &ProgressInter::OnSessionStateChanged);
    }
    CancelLeadIn();
    ForgetRequest();  // the level was its caller
}

void ProgressInter::OnSessionStateChanged(platform::JexoSessionState state) {
    if (state == platform::JexoSessionState::started) _progressInterTimer->ResetStartTime();
}

}  // namespace vellicor::app
