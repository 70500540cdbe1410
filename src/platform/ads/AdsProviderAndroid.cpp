/*
 * Translates the ads calls into calls on the native modules and brings their messages back to the
 * handlers. Ask and Call go to the ads module, while cross promotion has a module of its own.
 * Readiness and ad states are posted to the main thread; the status of the kinds is handed on
 * directly. Initialize must come after the handlers are set, since a state message without a
 * handler is dropped.
 */
#include "platform/ads/AdsProviderAndroid.h"

#include <algorithm>
#include <cmath>

#include "core/json/JsonValue.h"
#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"
#include "engine/MainThread.h"
#include "platform/ads/AdsManager.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::platform {

namespace {

template <class T>
T Ask(const char* method, const NativeArgs& args = {}) {
    return AndroidInvoker::CallStatic<T>(AndroidModule::Ads, method, AdsManager::Tag, args);
}
void Call(const char* method, const NativeArgs& args = {}) {
    AndroidInvoker::CallStatic(AndroidModule::Ads, method, AdsManager::Tag, args);
}

std::string InCapitals(JexoBannerPosition position) {
    return position == JexoBannerPosition::top ? "TOP" : "BOTTOM";
}

}  // namespace

void AdsProviderAndroid::Initialize() {
    JexoDispatcher::RegisterListener(this);
    Call("AdsInit", {"{\"logs\":False}"});
}

void AdsProviderAndroid::SetBannerEnable(bool isEnable) {
    Call(isEnable ? "EnableBanner" : "DisableBanner");
}
void AdsProviderAndroid::SetInterstitialEnable(bool isEnable) {
    Call(isEnable ? "EnableInterstitial" : "DisableInterstitial");
}
void AdsProviderAndroid::SetRewardedEnable(bool isEnable) {
    Call(isEnable ? "EnableRewarded" : "DisableRewarded");
}

void AdsProviderAndroid::SetCrossPromoEnable(bool isEnable) {
    // The module is started once, at the first switch on. Switching off sends nothing, so it is
    // the manager's own check that stops further shows.
    if (!isEnable || _isCrossPromoInitialized) return;
    _isCrossPromoInitialized = true;
    AndroidInvoker::CallStatic(AndroidModule::CrossPromo, "CrossPromoInit", AdsManager::Tag);
}

// Before the module is ready the most that it may take stands in, and the question follows.
void AdsProviderAndroid::SetBannerNormalizedRect(const Area& rect, bool force) {
    // Whole pixels, rounded to the nearest: 0.1 of a 1920 pixel screen gives 192. The rest of the
    // rectangle is not used.
    int maximum = static_cast<int>(std::nearbyint(rect.height * static_cast<float>(DeviceScreen::Height())));
    if (_isInitialized) {
        _maxBannerHeight = Ask<int32_t>("GetBannerHeight", {maximum});
        return;
    }
    _maxBannerHeight = maximum;
    // The new handler wraps the one before it. On readiness it puts that one back, runs it, then
    // asks the module for the height. After two early calls the outer wrapper runs the inner one
    // first, so the rectangle set last decides.
    Initialized = [this, before = Initialized, rect, force] {
        Initialized = before;
        if (before) before();
        SetBannerNormalizedRect(rect, force);
    };
}

int AdsProviderAndroid::GetBannerHeight() {
    // Once a rectangle was set, the stored height is returned without asking again. With no
    // rectangle, the answer is 0 until the module is ready.
    if (_maxBannerHeight) return *_maxBannerHeight;
    return _isInitialized ? Ask<int32_t>("GetBannerHeight") : 0;
}

void AdsProviderAndroid::ShowBanner(JexoBannerPosition position, const std::string& placement) {
    // Only a bottom banner is lifted, and a fraction of a pixel is rounded up: 33.2 gives 34.
    bool isAboveEdge = SafeAreaBannerEnabled && position == JexoBannerPosition::bottom;
    ShowBanner(position, placement, isAboveEdge ? static_cast<int>(std::ceil(ScreenUtils::SafeArea().y)) : 0);
}

void AdsProviderAndroid::ShowBanner(JexoBannerPosition position, const std::string& placement, int insetPx) {
    Call("ShowBanner", {placement, InCapitals(position), insetPx});
    if (BannerShowHideCall) BannerShowHideCall(true);
}

void AdsProviderAndroid::HideBanner() {
    Call("HideBanner");
    if (BannerShowHideCall) BannerShowHideCall(false);
}

bool AdsProviderAndroid::IsInterstitialReady(const std::string& placement) {
    return Ask<bool>("IsInterstitialReady", {placement});
}
bool AdsProviderAndroid::ShowInterstitial(const std::string& placement) {
    return Ask<bool>("ShowInterstitial", {placement});
}
bool AdsProviderAndroid::IsRewardedReady(const std::string& placement) {
    return Ask<bool>("IsRewardedCached", {placement});
}
bool AdsProviderAndroid::ShowRewardedVideo(const std::string& placement) {
    return Ask<bool>("ShowRewarded", {placement});
}
bool AdsProviderAndroid::ShowCrossPromo() {
    return AndroidInvoker::CallStatic<bool>(AndroidModule::CrossPromo, "CrossPromoShow", AdsManager::Tag);
}

void AdsProviderAndroid::SetLevelAttempt(int levelAttempt) {
    Call("SetLevelAttempt", {levelAttempt});
}
void AdsProviderAndroid::TrackUserAction() {
    AndroidInvoker::CallStatic(AndroidModule::Ads, "TrackUserAction", AndroidInvoker::NoLogTag);
}
void AdsProviderAndroid::ShowMaxMediationDebugger() {
    Call("ShowMaxMediationDebugger");
}
void AdsProviderAndroid::SetRemoveAdsPurchased(bool isPurchased) {
    Call("SetRemoveAdsPurchased", {isPurchased});
}

void AdsProviderAndroid::OnNativeMessage(const std::string& message, const std::string& data) {
    if (message == "EASdkInitialized") {
        // Set before the task is posted, so that a wrapped rectangle request finds the module
        // ready and asks for the height; otherwise it would wrap itself again.
        _isInitialized = true;
        App().GetMainThread().Post([self = shared_from_this(), this] {
            // Calling the member directly would destroy the function while it runs, because a
            // rectangle wrapper assigns to Initialized.
            Action initialized = Initialized;  // which may replace itself
            if (initialized) initialized();
        });
    } else if (message == "EAInterstitialStateChanged") {
        Queue(&AdsProviderAndroid::InterstitialStateChanged, data);
    } else if (message == "EARewardedStateChanged") {
        Queue(&AdsProviderAndroid::RewardedStateChanged, data);
    } else if (message == "ECrossPromoCallbackChanged") {
        Queue(&AdsProviderAndroid::CrossPromoStateChanged, data);
    } else if (message == "EAAdsStatusChanged" && AdsStatusChanged) {
        AdsStatusChanged(data);
    }
}

template <class State>
void AdsProviderAndroid::Queue(std::function<void(State)> AdsProviderAndroid::* callback, const std::string& data) {
    if (!(this->*callback)) return;
    // A name that matches no value of State drops the message.
    std::optional<State> state = EnumValue<State>(JsonValue::Parse(data)["state"].To<std::string>());
    if (!state) return;
    // The task holds the provider alive and looks the member up again when it runs, so a handler
    // replaced in the meantime is not called.
    App().GetMainThread().Post([self = shared_from_this(), this, callback, state] { (this->*callback)(*state); });
}

}  // namespace vellicor::platform
