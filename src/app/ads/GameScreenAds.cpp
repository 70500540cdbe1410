/*
 * Puts the ads manager and the store behind the one interface that levels use. Calls go down to
 * the manager, while events from both come back up through the events of the base class. Only the
 * question whether adverts are enabled is answered by the store.
 */
#include "app/ads/GameScreenAds.h"

#include "app/ads/interstitials/ProgressInter.h"
#include "app/store/StoreController.h"

namespace vellicor::app {

GameScreenAds::GameScreenAds(Ref<AdsVellicorManager> manager, Ref<StoreController> store)
    : _manager(std::move(manager)), _store(std::move(store)) {
    // Each source event is raised again as the event of this object, so listeners need to know
    // neither the store nor the manager.
    _store->OnAdsStateUpdate.AddCall(this, [this](bool isEnabled) { OnAdsStateUpdate(isEnabled); });
    _manager->OnRewardedPopupShown.AddCall(this, [this] { OnRewardedPopupShown(); });
    _manager->OnRewardedPopupClosed.AddCall(this, [this] { OnRewardedPopupClosed(); });
}

bool GameScreenAds::IsAdsEnabled() {
    return _store->IsAdsEnabled();
}

// The manager finds an interstitial by its class, so each kind is mapped to a template argument
// here. A new kind needs a case of its own, or its completion would never run.
void GameScreenAds::ShowInterstitial(InterstitialKind kind, const std::string& screenId, Action onComplete) {
    switch (kind) {
        case InterstitialKind::GameStart:
            return _manager->ShowInterstitial<GameStartInter>(screenId, std::move(onComplete));
        case InterstitialKind::GameExit:
            return _manager->ShowInterstitial<GameExitInter>(screenId, std::move(onComplete));
        case InterstitialKind::GameFinish:
            return _manager->ShowInterstitial<GameFinishInter>(screenId, std::move(onComplete));
        case InterstitialKind::Progress:
            return _manager->ShowInterstitial<ProgressInter>(screenId, std::move(onComplete));
    }
}

void GameScreenAds::ShowRewarded(const std::string& placement, RewardCallback callback) {
    _manager->ShowRewarded(placement,
                           [callback = std::move(callback)](RewardedState state, int count, const IFallbackData*,
                                                            const RewardedAdditionalData* data) {
                               // The manager's callback may bring null data, which becomes a
                               // default value because the caller takes a reference. The fallback
                               // data is dropped.
                               if (callback) callback(state, count, data ? *data : RewardedAdditionalData());
                           });
}

}  // namespace vellicor::app
