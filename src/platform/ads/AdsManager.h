/*
 * Declares the ads service that the game derives from: switches, banner calls, full-screen shows
 * and the state they leave behind. Calls forwarded through Provider() work from OnInitialize on,
 * the switches from the native readiness report, and shows once the service is initialised; of the
 * earlier requests only a banner is kept. Successful starts and native reports both end in the
 * protected state handlers, so an override there must call the base version to keep flags, events
 * and callbacks going.
 */
#pragma once

#include "platform/ads/AdsProviderAndroid.h"
#include "platform/ads/AdsStatusHandler.h"
#include "platform/ads/IAdsManager.h"

namespace vellicor::platform {

// The service for advertising over the native ads module. When an ad is shown is decided by the game's subclass. It is
// initialised when the native module reports that it is ready.
class AdsManager : public EInitializeBase, public IAdsManager, public IDevOverridable {
public:
    static constexpr const char* Tag = "[ads]";

    explicit AdsManager(std::shared_ptr<IAdsScreenRotator> screenRotator = nullptr);

    // These answer from the game's switch and the developer's override; what the native side
    // allows is not counted in and has to be asked separately.
    bool IsBannerEnable() const override { return _banner.IsEnabled(); }
    bool IsInterstitialEnable() const override { return _interstitial.IsEnabled(); }
    bool IsRewardedEnable() const override { return _rewarded.IsEnabled(); }
    bool IsCrossPromoEnable() const override { return _crossPromo.IsEnabled(); }
    // Writing a switch throws std::logic_error until the native module has reported ready. Writing
    // the value it already has makes no native call.
    void SetBannerEnable(bool isEnable) override { Set(_banner, isEnable); }
    void SetInterstitialEnable(bool isEnable) override { Set(_interstitial, isEnable); }
    void SetRewardedEnable(bool isEnable) override { Set(_rewarded, isEnable); }
    void SetCrossPromoEnable(bool isEnable) override { Set(_crossPromo, isEnable); }
    // False until the first status message; from then on cross promotion reads true and the others
    // follow the message.
    bool IsNativeBannerEnabled() const override { return _banner.IsNativeEnabled(); }
    bool IsNativeInterstitialEnabled() const override { return _interstitial.IsNativeEnabled(); }
    bool IsNativeRewardedEnabled() const override { return _rewarded.IsNativeEnabled(); }
    bool IsNativeCrossPromoEnabled() const override { return _crossPromo.IsNativeEnabled(); }
    void EnableDevOverrides() override;

    // Set when the show call goes out, so it tells what was requested rather than what the native
    // side drew. A request that still waits for initialisation does not count.
    bool IsBannerShown() const override { return _isBannerShown; }
    // True from the showing state until closed, or until noads if the ad had not appeared.
    bool IsInterstitialShown() const override { return _isInterstitialShown; }
    bool IsRewardedShown() const override { return _isRewardedShown; }
    bool IsCrossPromoShown() const override { return _isCrossPromoShown; }

    // Counts for the next ShowBanner without an inset; a banner that is already up is not moved.
    void SetSafeAreaBannerEnabled(bool isEnabled) override { Provider().SafeAreaBannerEnabled = isEnabled; }
    void SetBannerNormalizedRect(const Area& rect, bool force) override {
        Provider().SetBannerNormalizedRect(rect, force);
    }
    int GetBannerHeight() override { return Provider().GetBannerHeight(); }
    void ShowBanner(JexoBannerPosition position, const std::string& placement) override;
    void ShowBanner(JexoBannerPosition position, const std::string& placement, int insetPx) override;
    void HideBanner() override;

    bool IsInterstitialReady(const std::string& placement) override;
    bool ShowInterstitial(const std::string& placement) override;
    void ShowInterstitial(const std::string& placement, AdCallback callback) override;
    bool IsRewardedReady(const std::string& placement) override;
    bool ShowRewardedVideo(const std::string& placement) override;
    void ShowRewardedVideo(const std::string& placement, AdCallback callback) override;
    bool ShowCrossPromo() override;
    void ShowCrossPromo(CrossPromoCallback callback) override;

    void SetLevelAttempt(int levelAttempt) override { Provider().SetLevelAttempt(levelAttempt); }
    void TrackUserAction() override { Provider().TrackUserAction(); }
    void ShowMaxMediationDebugger() override { Provider().ShowMaxMediationDebugger(); }
    void SetRemoveAdsPurchased(bool isPurchased) override { Provider().SetRemoveAdsPurchased(isPurchased); }

protected:
    void OnInitialize() override;
    virtual void OnNativeModuleInitialized() {}  // where the game's subclass sets itself up
    virtual void OnInterstitialStateChanged(AdState state);
    virtual void OnRewardedStateChanged(AdState state);
    virtual void OnCrossPromoStateChanged(CrossPromoState state);
    virtual void OnBannerShowHideCall(bool isShown) { BannerShowHideCall(isShown); }

private:
    // What the native side allows, by its status message.
    struct NativeAdsStatus {
        bool banner_enabled = false;
        bool interstitial_enabled = false;
        bool rewarded_enabled = false;

        static void Describe(auto& fields) {
            fields.template Class<NativeAdsStatus>();
            fields("banner_enabled", &NativeAdsStatus::banner_enabled, Public);
            fields("interstitial_enabled", &NativeAdsStatus::interstitial_enabled, Public);
            fields("rewarded_enabled", &NativeAdsStatus::rewarded_enabled, Public);
        }
    };

    AdsProviderAndroid& Provider() const;  // throws before initialisation has begun
    void Set(AdsStatusHandler& kind, bool isEnable);
    // The pointer to member picks the field, so one function serves three kinds. Without a stored
    // status the kind counts as allowed.
    bool IsNativeEnabled(bool NativeAdsStatus::*kind) const { return !_nativeAdsStatus || *_nativeAdsStatus.*kind; }
    void OnProviderInitialized();
    void OnAdsStatusChanged(const std::string& data);
    // isShown is the flag of the caller's kind, changed here through the reference, while the
    // callback and _hasAdAppeared are common to both kinds.
    void OnFullScreenState(AdState state, bool& isShown, const Event<AdState>& event);
    void ShowFullScreen(const std::function<bool()>& show, AdCallback callback);
    // Runs the action at once when initialised, otherwise keeps it in place of an earlier one.
    void OnceReady(Action showBanner);

    std::shared_ptr<IAdsScreenRotator> _screenRotator;
    std::shared_ptr<AdsProviderAndroid> _provider;
    // Becomes true before the service counts as initialised, which gives the subclass hook time to
    // write the switches.
    bool _isProviderInitialized = false;
    bool _isInterstitialShown = false;
    bool _isRewardedShown = false;
    bool _hasAdAppeared = false;  // the full-screen ad that was started last
    bool _hasCrossPromoAppeared = false;
    bool _isBannerShown = false;
    bool _isCrossPromoShown = false;
    AdCallback _currentAdsCallback;  // of the full-screen ad that is on: one for both kinds, until it is closed
    CrossPromoCallback _currentCrossPromoCallback;
    Action _showBannerAfterInit;  // the last request that came too early
    std::optional<NativeAdsStatus> _nativeAdsStatus;
    // The callbacks inside these capture this, so the manager must stay at its address.
    AdsStatusHandler _banner, _interstitial, _rewarded, _crossPromo;
};

}  // namespace vellicor::platform
