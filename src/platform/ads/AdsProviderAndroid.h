/*
 * Declares the bridge between the ads service and the native modules. The owner fills in the
 * handlers first and then calls Initialize; afterwards requests go out directly, and
 * OnNativeMessage brings the reports back. Posted reports hold the object through
 * shared_from_this, so a shared_ptr must own it.
 */
#pragma once

#include <optional>

#include "platform/ads/IAdsManager.h"
#include "platform/transport/JexoDispatcher.h"

namespace vellicor::platform {

// The native ads and cross-promotion modules. States and readiness arrive on the main thread, the status of the kinds
// on the thread that delivers it.
class AdsProviderAndroid : public Object, public IJexoMessageListener {
public:
    // A state that arrives while its handler is empty is dropped.
    std::function<void(AdState)> InterstitialStateChanged;
    std::function<void(AdState)> RewardedStateChanged;
    std::function<void(CrossPromoState)> CrossPromoStateChanged;
    std::function<void(bool)> BannerShowHideCall;
    std::function<void(const std::string&)> AdsStatusChanged;
    // SetBannerNormalizedRect replaces this with a wrapper when it is called early, so assigning a
    // new handler afterwards would lose the waiting request.
    Action Initialized;
    bool SafeAreaBannerEnabled = false;

    void Initialize();
    void SetBannerEnable(bool isEnable);
    void SetInterstitialEnable(bool isEnable);
    void SetRewardedEnable(bool isEnable);
    void SetCrossPromoEnable(bool isEnable);

    void SetBannerNormalizedRect(const Area& rect, bool force);
    int GetBannerHeight();
    void ShowBanner(JexoBannerPosition position, const std::string& placement);
    void ShowBanner(JexoBannerPosition position, const std::string& placement, int insetPx);
    void HideBanner();
    bool IsInterstitialReady(const std::string& placement);
    bool ShowInterstitial(const std::string& placement);
    bool IsRewardedReady(const std::string& placement);
    bool ShowRewardedVideo(const std::string& placement);
    bool ShowCrossPromo();
    void SetLevelAttempt(int levelAttempt);
    void TrackUserAction();
    void ShowMaxMediationDebugger();
    void SetRemoveAdsPurchased(bool isPurchased);

    void OnNativeMessage(const std::string& message, const std::string& data) override;

private:
    template <class State>
    void Queue(std::function<void(State)> AdsProviderAndroid::* callback, const std::string& data);

    bool _isCrossPromoInitialized = false;
    bool _isInitialized = false;
    // Empty until a rectangle is set; holds an estimate until the module has answered.
    std::optional<int> _maxBannerHeight;
};

}  // namespace vellicor::platform
