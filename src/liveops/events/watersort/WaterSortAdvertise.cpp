/*
 * Lets the screen's adverts reach the wrapped controller when the player still has adverts and the
 * remote value for that kind of advert is 1. _isBannerShown remembers that a banner may be on
 * screen, so that a hide is passed on once for it and not at all otherwise.
 */
#include "liveops/events/watersort/WaterSortAdvertise.h"

#include "liveops/events/watersort/WaterSortController.h"
#include "platform/config/IConfigController.h"

namespace vellicor::watersort {

// A null controller is replaced by the base class, whose methods do nothing, so _ads can be called
// without a check.
WaterSortAdvertise::WaterSortAdvertise(WaterSortController& controller,
                                       std::shared_ptr<IWaterSortAdvertiseController> ads)
    : _controller(controller), _ads(ads ? std::move(ads) : std::make_shared<IWaterSortAdvertiseController>()) {}

void WaterSortAdvertise::ShowBanner(Vec2 bannerAreaSize) {
    if (!IsBannerAllowed()) return;
    _isBannerShown = true;
    _ads->ShowBanner(bannerAreaSize);
}

void WaterSortAdvertise::HideBanner() {
    // Doesn't ask IsBannerAllowed(): a banner must still go if its switch went off meanwhile.
    if (std::exchange(_isBannerShown, false)) _ads->HideBanner();
}

void WaterSortAdvertise::ShowInterstitial() {
    if (!IsAllowed("ws_inter_enabled", _controller.Settings().InterstitialEnableDefaultValue)) return;
    // The game shows the banner again after an interstitial, so it must be hidden once more when the screen is left.
    _isBannerShown |= IsBannerAllowed();
    _ads->ShowInterstitial();
}

bool WaterSortAdvertise::IsBannerAllowed() const {
    return IsAllowed("ws_banner_enabled", _controller.Settings().BannerEnableDefaultValue);
}

bool WaterSortAdvertise::IsAllowed(const char* key, bool isOnByDefault) const {
    return !_controller.Rewarded().IsNoAds() &&
           _controller.Setup().ConfigController->GetConfigValue(key, isOnByDefault ? 1 : 0) == 1;
}

}  // namespace vellicor::watersort
