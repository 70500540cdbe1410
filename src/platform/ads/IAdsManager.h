#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "core/di/EInitializeBase.h"
#include "engine/Describe.h"
#include "engine/Math.h"

namespace vellicor::platform {

// Of an interstitial or a rewarded video.
enum class AdState : int32_t {
    noads = 0,
    showing = 1,
    shown = 2,
    cached = 3,
    clicked = 4,
    completed = 5,
    closed = 6,
    idle = 7,
};
enum class CrossPromoState : int32_t { noAds = 0, showing = 1, shown = 2, closed = 3 };
enum class JexoBannerPosition : int32_t { bottom = 0, top = 1 };

// Advertising: banners, interstitials, rewarded videos and cross promotion. Every kind has a switch, and the native
// side can forbid it. Show calls need the initialised service; the switches may be written from the native module's
// readiness on, before that they throw.
class IAdsManager : public virtual IEInitialize {
public:
    using AdCallback = std::function<void(AdState)>;
    using CrossPromoCallback = std::function<void(CrossPromoState)>;

    virtual bool IsBannerEnable() const = 0;
    virtual bool IsInterstitialEnable() const = 0;
    virtual bool IsRewardedEnable() const = 0;
    virtual bool IsCrossPromoEnable() const = 0;
    virtual void SetBannerEnable(bool isEnable) = 0;
    virtual void SetInterstitialEnable(bool isEnable) = 0;
    virtual void SetRewardedEnable(bool isEnable) = 0;
    virtual void SetCrossPromoEnable(bool isEnable) = 0;

    // What the native side allows.
    virtual bool IsNativeBannerEnabled() const = 0;
    virtual bool IsNativeInterstitialEnabled() const = 0;
    virtual bool IsNativeRewardedEnabled() const = 0;
    virtual bool IsNativeCrossPromoEnabled() const = 0;
    Event<bool> ModuleBannerEnableChanged;
    Event<bool> ModuleInterstitialEnableChanged;
    Event<bool> ModuleRewardedEnableChanged;
    Event<bool> ModuleCrossPromoEnableChanged;

    // What is on the screen.
    virtual bool IsBannerShown() const = 0;
    virtual bool IsInterstitialShown() const = 0;
    virtual bool IsRewardedShown() const = 0;
    virtual bool IsCrossPromoShown() const = 0;
    Event<AdState> InterstitialStateChanged;
    Event<AdState> RewardedStateChanged;
    Event<CrossPromoState> CrossPromoStateChanged;
    Event<bool> BannerShowHideCall;

    // A bottom banner stands above the safe area's edge.
    virtual void SetSafeAreaBannerEnabled(bool isEnabled) = 0;
    // Where the banner should fit, in parts of the screen; only the height counts.
    virtual void SetBannerNormalizedRect(const Area& rect, bool force) = 0;
    virtual int GetBannerHeight() = 0;  // pixels
    virtual void ShowBanner(JexoBannerPosition position, const std::string& placement) = 0;
    virtual void ShowBanner(JexoBannerPosition position, const std::string& placement, int insetPx) = 0;
    virtual void HideBanner() = 0;

    // True when the ad started. The forms with a callback hand it every state up to "closed", or "no ads" at once.
    virtual bool IsInterstitialReady(const std::string& placement) = 0;
    virtual bool ShowInterstitial(const std::string& placement) = 0;
    virtual void ShowInterstitial(const std::string& placement, AdCallback callback) = 0;
    virtual bool IsRewardedReady(const std::string& placement) = 0;
    virtual bool ShowRewardedVideo(const std::string& placement) = 0;
    virtual void ShowRewardedVideo(const std::string& placement, AdCallback callback) = 0;
    virtual bool ShowCrossPromo() = 0;
    virtual void ShowCrossPromo(CrossPromoCallback callback) = 0;

    virtual void SetLevelAttempt(int levelAttempt) = 0;
    virtual void TrackUserAction() = 0;
    virtual void ShowMaxMediationDebugger() = 0;
    virtual void SetRemoveAdsPurchased(bool isPurchased) = 0;
};

// Told around full-screen ads, for screens that must turn.
class IAdsScreenRotator {
public:
    virtual ~IAdsScreenRotator() = default;
    virtual void BeforeShowCall() = 0;
    virtual void OnAdsStateChanged(AdState state) = 0;
};

// Whatever the developer tools can override, once they are switched on.
class IDevOverridable {
public:
    virtual ~IDevOverridable() = default;
    virtual void EnableDevOverrides() = 0;
};

}  // namespace vellicor::platform
