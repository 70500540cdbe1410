/*
 * Asks the ads manager for the cross promo after a short delay, if the conditions hold both before
 * and after it, and mutes the sound while the advert is up. Initialize must run first, since
 * without a manager a request ends quietly in MayShow. The manager's state events, not the request
 * itself, set the shown flag.
 */
#include "app/ads/CrossPromoController.h"

#include "app/common/OptionalService.h"
#include "app/navigation/IGalleryScreen.h"
#include "app/sound/ISoundManager.h"
#include "app/store/StoreController.h"
#include "core/di/ProjectContext.h"
#include "engine/tween/Tween.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::app {

using platform::CrossPromoState;

void CrossPromoController::Initialize(Ref<AdsVellicorManager> adsManager, AdsServices services) {
    _adsManager = std::move(adsManager);
    _services = std::move(services);
    _adsManager->CrossPromoStateChanged.Add(this, &CrossPromoController::OnStateChanged);
}

void CrossPromoController::ShowCrossPromoOnStartGame() {
    // The flag falls even when MayShow then refuses, so a refused first start is not made up for
    // later.
    if (std::exchange(_isFirstStart, false)) ShowCrossPromo();
}

void CrossPromoController::ShowCrossPromo() {
    if (!MayShow()) return;
    // Unscaled, so that a slowed or stopped game time does not hold the advert back.
    Tween::Call(DelaySeconds, this, [this] {
        if (MayShow()) _adsManager->ShowCrossPromo();  // the player may have opened a level meanwhile
    })->SetUnscaled();
}

bool CrossPromoController::MayShow() const {
    // The manager is tested first because the services are filled together with it.
    if (!_adsManager || !_services.Store->IsAdsEnabled() || _services.PlayerData->CompletedLevelsCount() == 0) {
        return false;
    }
    // The gallery opens beneath the advert that follows a level, and two adverts would give back each other's sound.
    if (_adsManager->IsInterstitialShown() || _adsManager->IsRewardedShown()) return false;
    return OptionalService<IGalleryScreen>().IsOnTop();
}

void CrossPromoController::OnStateChanged(CrossPromoState state) {
    if (state == CrossPromoState::shown) {
        _isShown = true;
        _services.Sound->AddSoundMuteReason(MuteReasonType::ShowingAds);
    } else if (state == CrossPromoState::closed) {
        _isShown = false;
        _services.Sound->RemoveSoundMuteReason(MuteReasonType::ShowingAds);
    }
}

}  // namespace vellicor::app
