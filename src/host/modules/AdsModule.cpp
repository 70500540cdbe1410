#include "host/modules/AdsModule.h"

#include "host/Notice.h"

namespace vellicor::host {

AdsModule::AdsModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    const HostSettings::AdsSettings& settings = _device->Settings().Ads;
    Method("AdsInit", [this, &settings](const std::string&) {
        ToGame().Send("EASdkInitialized");
        JsonValue status;
        status["banner_enabled"] = false;
        status["interstitial_enabled"] = settings.Interstitials;
        status["rewarded_enabled"] = settings.RewardedVideos;
        ToGame().SendJson("EAAdsStatusChanged", status);
    });
    for (const char* kind : {"Banner", "Interstitial", "Rewarded"}) {
        Method(std::string("Enable") + kind, [] {});
        Method(std::string("Disable") + kind, [] {});
    }
    Method("ShowBanner", [](const std::string&, const std::string&, int32_t) {});
    Method("HideBanner", [] {});
    Method("GetBannerHeight", [] { return int32_t{0}; });
    Method("GetBannerHeight", [](int32_t) { return int32_t{0}; });
    Method("IsInterstitialReady",
           [this, &settings](const std::string&) { return settings.Interstitials && !_isShowing; });
    Method("ShowInterstitial", [this, &settings](const std::string&) {
        return settings.Interstitials && Show("EAInterstitialStateChanged", false);
    });
    Method("IsRewardedCached",
           [this, &settings](const std::string&) { return settings.RewardedVideos && !_isShowing; });
    Method("ShowRewarded", [this, &settings](const std::string&) {
        return settings.RewardedVideos && Show("EARewardedStateChanged", true);
    });
    Method("SetLevelAttempt", [](int32_t) {});
    Method("TrackUserAction", [] {});
    Method("ShowMaxMediationDebugger", [] { Notice::Show("Ads", "There is no mediation to look into on a desktop."); });
    Method("SetRemoveAdsPurchased", [](bool) {});
    Method("SetAppScreen", [this](const std::string& screenId) { _device->Analytics().Write("screen " + screenId); });
    Method("GetLastAnrTimeInterval", [] { return int64_t{-1}; });
    Method("GetLastCrashTimeInterval", [] { return int64_t{-1}; });
}

bool AdsModule::Show(const char* message, bool isRewarded) {
    if (_isShowing) return false;
    _isShowing = true;
    ToGame().SendState(message, "shown");
    Notice::ShowFor(_device->Settings().Ads.Seconds, "Advertisement", "Here an advertisement would play.",
                    [this, device = _device, message, isRewarded] {
                        _isShowing = false;
                        if (isRewarded) device->ToGame().SendState(message, "completed");
                        device->ToGame().SendState(message, "closed");
                    });
    return true;
}

CrossPromoModule::CrossPromoModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("CrossPromoInit", [] {});
    Method("CrossPromoShow", [] { return false; });
}

}  // namespace vellicor::host
