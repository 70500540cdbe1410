/*
 * Keeps one flag, whether an interstitial can be shown at a placement, and raises an event when it
 * changes. A routine that ticks each second and two events of the ads manager all lead to
 * Recompute, which asks the virtual checks. The progress variant replaces those checks with its
 * own.
 */
#include "app/ads/interstitials/InterStateResolver.h"

#include "app/ads/AdsVellicorManager.h"
#include "app/common/Constants.h"
#include "engine/Application.h"
#include "platform/config/IConfigController.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::app {

InterStateResolver::InterStateResolver(AdsVellicorManager* adsManager, std::string adsPlacement)
    : AdsManager(adsManager), AdsPlacement(std::move(adsPlacement)) {
    adsManager->InterstitialStateChanged.Add(this, &InterStateResolver::OnInterStateChanged);
    adsManager->AdsStateUpdated.AddCall(this, [this](bool) { Recompute(); });
    // Poll waits before its first Recompute, so the virtual checks are not asked while a derived
    // class is still being built.
    _routine = App().GetRoutines().Start(Poll());
}

void InterStateResolver::Dispose() {
    // Ends all three sources of updates; the destructor by itself stops only the routine.
    _routine.Stop();
    AdsManager->InterstitialStateChanged.RemoveAll(this);
    AdsManager->AdsStateUpdated.RemoveAll(this);
}

Routine InterStateResolver::Poll() {
    while (true) {
        co_await Wait(1);
        Recompute();
    }
}

void InterStateResolver::OnInterStateChanged(platform::AdState state) {
    // If another advert is ready at once, the flag goes from false to true again and listeners
    // hear of it; without the reset it would stay true in silence.
    if (state == platform::AdState::closed) _interReady = false;  // so that the next advert is announced too
    Recompute();
}

void InterStateResolver::Recompute() {
    const bool isEnabled = IsAdsEnabled(), isReady = isEnabled && IsInterReady();
    if (!isEnabled) _routine.Stop();
    // The new value is stored before the event, so a listener that reads InterReady sees it.
    if (std::exchange(_interReady, isReady) != isReady) InterReadyStateChanged(isReady);
}

bool InterStateResolver::IsAdsEnabled() {
    return AdsManager->IsAdsEnabled();
}

bool InterStateResolver::IsInterReady() {
    return AdsManager->IsInterstitialReady(AdsPlacement);
}

bool ProgressInterStateResolver::IsAdsEnabled() {
    // Only a value of 1 turns this on, and 1 is also the fallback passed here.
    return _config->GetConfigValue(Constants::ConfigParamNames::GameScreenInterState, 1) == 1 &&
           AdsManager->IsAdsEnabled();
}

bool ProgressInterStateResolver::IsInterReady() {
    return AdsManager->IsProgressInterstitialReady(_playerData->TotalCompletedLevelsCount(), AdsPlacement);
}

}  // namespace vellicor::app
