/*
 * Runs the game's ads on top of the native module: it keeps one switch per kind, starts ads and
 * turns native reports into events and callbacks. OnInitialize creates the provider and wires its
 * handlers; the provider's readiness report then completes initialisation and runs a banner
 * request that came early. A successful full-screen start raises the showing state at once, and
 * later states arrive through the same handlers. Interstitials and rewarded videos share one
 * callback slot, while cross promotion keeps its own.
 */
#include "platform/ads/AdsManager.h"

#include "core/di/Exceptions.h"
#include "core/json/JsonValue.h"
#include "engine/Log.h"
#include "platform/ads/DevAdsData.h"
#include "platform/transport/WrapperContext.h"

namespace vellicor::platform {

namespace {

// If the native side fails, no ad follows.
bool IsStarted(const std::function<bool()>& show) {
    bool isStarted = false;
    Contain([&] { isStarted = show(); });
    return isStarted;
}

}  // namespace

// The second callback of each switch dereferences _provider, which is empty until OnInitialize;
// Set keeps it from running earlier. Cross promotion has no field in the native status, so its
// permission is always true and its change event comes once, at the first status message.
AdsManager::AdsManager(std::shared_ptr<IAdsScreenRotator> screenRotator)
    : _screenRotator(std::move(screenRotator)),
      _banner([this](bool on) { ModuleBannerEnableChanged(on); }, [this](bool on) { _provider->SetBannerEnable(on); },
              [this] { return IsNativeEnabled(&NativeAdsStatus::banner_enabled); }),
      _interstitial([this](bool on) { ModuleInterstitialEnableChanged(on); },
                    [this](bool on) { _provider->SetInterstitialEnable(on); },
                    [this] { return IsNativeEnabled(&NativeAdsStatus::interstitial_enabled); }),
      _rewarded([this](bool on) { ModuleRewardedEnableChanged(on); },
                [this](bool on) { _provider->SetRewardedEnable(on); },
                [this] { return IsNativeEnabled(&NativeAdsStatus::rewarded_enabled); }),
      _crossPromo([this](bool on) { ModuleCrossPromoEnableChanged(on); },
                  [this](bool on) { _provider->SetCrossPromoEnable(on); }, [] { return true; }) {}

AdsProviderAndroid& AdsManager::Provider() const {
    if (!_provider) throw ENotInitializedException(ServiceType::Of<AdsManager>());
    return *_provider;
}

void AdsManager::OnInitialize() {
    WrapperContext::Bind<IAdsManager>(this);
    _provider = std::make_shared<AdsProviderAndroid>();
    // The handlers go in before Initialize, because that call registers the listener and starts
    // the native module, after which reports can arrive.
    _provider->InterstitialStateChanged = [this](AdState state) { OnInterstitialStateChanged(state); };
    _provider->RewardedStateChanged = [this](AdState state) { OnRewardedStateChanged(state); };
    _provider->CrossPromoStateChanged = [this](CrossPromoState state) { OnCrossPromoStateChanged(state); };
    _provider->BannerShowHideCall = [this](bool isShown) { OnBannerShowHideCall(isShown); };
    _provider->AdsStatusChanged = [this](const std::string& data) { OnAdsStatusChanged(data); };
    _provider->Initialized = [this] { OnProviderInitialized(); };
    _provider->Initialize();
}

void AdsManager::OnProviderInitialized() {
    if (std::exchange(_isProviderInitialized, true)) return;
    // The flag is already set here, so the hook may write the switches, but the service does not
    // count as initialised yet: a ShowBanner made in the hook is kept and runs below, after
    // SetInitialized.
    OnNativeModuleInitialized();
    SetInitialized();
    if (auto show = std::exchange(_showBannerAfterInit, nullptr)) show();
}

void AdsManager::Set(AdsStatusHandler& kind, bool isEnable) {
    if (!_isProviderInitialized) throw std::logic_error("Ads not initialized");
    kind.SetEnabled(isEnable);
}

void AdsManager::EnableDevOverrides() {
    auto overrideBy = [](bool DevAdsData::*kind) {
        // Read anew at each query, so a changed developer setting counts without another call
        // here. With IsOverrideAdsSettings and IsBannerEnable both true, IsBannerEnable() answers
        // true even after SetBannerEnable(false); with the first one off, the empty result lets
        // the game's own value through.
        return [kind]() -> std::optional<bool> {
            const DevAdsData& settings = DevAdsData::Instance();
            return settings.IsOverrideAdsSettings ? std::optional(settings.*kind) : std::nullopt;
        };
    };
    _banner.SetDevOverride(overrideBy(&DevAdsData::IsBannerEnable));
    _interstitial.SetDevOverride(overrideBy(&DevAdsData::IsInterstitialEnable));
    _rewarded.SetDevOverride(overrideBy(&DevAdsData::IsRewardedEnable));
    _crossPromo.SetDevOverride(overrideBy(&DevAdsData::IsCrossPromoEnable));
}

void AdsManager::OnAdsStatusChanged(const std::string& data) {
    // Stored before the refresh, which reads the permissions back from here and raises a Module
    // event only for a kind whose permission changed.
    _nativeAdsStatus = FromJson<NativeAdsStatus>(data);
    for (AdsStatusHandler* kind : {&_banner, &_interstitial, &_rewarded, &_crossPromo}) kind->Refresh();
}

// ---- Banners ----

void AdsManager::OnceReady(Action showBanner) {
    if (IsInitialized()) {
        showBanner();
    } else {
        _showBannerAfterInit = std::move(showBanner);
    }
}

void AdsManager::ShowBanner(JexoBannerPosition position, const std::string& placement) {
    OnceReady([this, position, placement] {
        // Asked when the request runs, not when it was made, so an early request obeys the switch
        // as the subclass hook left it.
        if (!IsBannerEnable()) return;
        // Set ahead of the provider call, which raises BannerShowHideCall before it returns, so
        // listeners already read the new value.
        _isBannerShown = true;
        _provider->ShowBanner(position, placement);
    });
}

void AdsManager::ShowBanner(JexoBannerPosition position, const std::string& placement, int insetPx) {
    OnceReady([this, position, placement, insetPx] {
        if (!IsBannerEnable()) return;
        _isBannerShown = true;
        _provider->ShowBanner(position, placement, insetPx);
    });
}

void AdsManager::HideBanner() {
    _isBannerShown = false;
    if (IsInitialized()) {
        _provider->HideBanner();
    } else {
        // A waiting request would otherwise bring the banner up after it was hidden.
        _showBannerAfterInit = nullptr;
    }
}

// ---- Full-screen ads ----

bool AdsManager::IsInterstitialReady(const std::string& placement) {
    return IsInterstitialEnable() && IsInitialized() && _provider->IsInterstitialReady(placement);
}

bool AdsManager::ShowInterstitial(const std::string& placement) {
    if (!IsInterstitialEnable() || !IsInitialized()) return false;
    if (_screenRotator) _screenRotator->BeforeShowCall();
    if (!_provider->ShowInterstitial(placement)) return false;
    Contain([this] { OnInterstitialStateChanged(AdState::showing); });  // if a listener fails, the ad is on anyway
    return true;
}

void AdsManager::ShowInterstitial(const std::string& placement, AdCallback callback) {
    ShowFullScreen([&] { return ShowInterstitial(placement); }, std::move(callback));
}

bool AdsManager::IsRewardedReady(const std::string& placement) {
    return IsRewardedEnable() && IsInitialized() && _provider->IsRewardedReady(placement);
}

bool AdsManager::ShowRewardedVideo(const std::string& placement) {
    if (!IsRewardedEnable() || !IsInitialized()) return false;
    if (_screenRotator) _screenRotator->BeforeShowCall();
    if (!_provider->ShowRewardedVideo(placement)) return false;
    Contain([this] { OnRewardedStateChanged(AdState::showing); });
    return true;
}

void AdsManager::ShowRewardedVideo(const std::string& placement, AdCallback callback) {
    ShowFullScreen([&] { return ShowRewardedVideo(placement); }, std::move(callback));
}

void AdsManager::ShowFullScreen(const std::function<bool()>& show, AdCallback callback) {
    // While a callback is held, a further request gets noads and leaves the running ad alone.
    if (!_currentAdsCallback && IsInitialized()) {
        // Stored before the start, because a successful show reports the showing state before it
        // returns and the callback must be there to get it.
        _currentAdsCallback = callback;
        if (IsStarted(show)) return;
        _currentAdsCallback = nullptr;
    }
    if (callback) callback(AdState::noads);
}

void AdsManager::OnInterstitialStateChanged(AdState state) {
    OnFullScreenState(state, _isInterstitialShown, InterstitialStateChanged);
}

void AdsManager::OnRewardedStateChanged(AdState state) {
    OnFullScreenState(state, _isRewardedShown, RewardedStateChanged);
}

void AdsManager::OnFullScreenState(AdState state, bool& isShown, const Event<AdState>& event) {
    if (_screenRotator) _screenRotator->OnAdsStateChanged(state);
    // A copy, because the slot may be emptied below while this state still has to reach its
    // callback. Emptying it before the listeners run lets one of them start the next ad with a
    // callback from within the closed state.
    AdCallback callback = _currentAdsCallback;
    if (state == AdState::showing || state == AdState::shown) isShown = true;
    // After showing, then noads, the ad never came up, so it ends here. After showing, shown, then
    // noads, the flag is true and the ad stays on until closed.
    if (state == AdState::showing || state == AdState::shown) _hasAdAppeared = state == AdState::shown;
    // No "closed" follows an ad that fails before it appears.
    if (state == AdState::closed || (state == AdState::noads && isShown && !_hasAdAppeared)) {
        isShown = false;
        _currentAdsCallback = nullptr;
    }
    event(state);
    if (callback) callback(state);
}

// ---- Cross promotion ----

bool AdsManager::ShowCrossPromo() {
    if (!IsCrossPromoEnable() || !IsInitialized()) return false;
    if (_screenRotator) _screenRotator->BeforeShowCall();
    if (!_provider->ShowCrossPromo()) return false;
    Contain([this] { OnCrossPromoStateChanged(CrossPromoState::showing); });
    return true;
}

void AdsManager::ShowCrossPromo(CrossPromoCallback callback) {
    if (!_currentCrossPromoCallback && IsInitialized()) {
        _currentCrossPromoCallback = callback;
        if (IsStarted([this] { return ShowCrossPromo(); })) return;
        _currentCrossPromoCallback = nullptr;
    }
    if (callback) callback(CrossPromoState::noAds);
}

// Follows the rules of OnFullScreenState with flags and a callback of its own: showing then noAds
// ends it, while showing, shown, then noAds does not.
void AdsManager::OnCrossPromoStateChanged(CrossPromoState state) {
    CrossPromoCallback callback = _currentCrossPromoCallback;
    if (state == CrossPromoState::showing || state == CrossPromoState::shown) {
        _isCrossPromoShown = true;
        _hasCrossPromoAppeared = state == CrossPromoState::shown;
    }
    // No "closed" follows a cross promotion that fails before it appears.
    if (state == CrossPromoState::closed ||
        (state == CrossPromoState::noAds && _isCrossPromoShown && !_hasCrossPromoAppeared)) {
        _isCrossPromoShown = false;
        _currentCrossPromoCallback = nullptr;
    }
    CrossPromoStateChanged(state);
    if (callback) callback(state);
}

}  // namespace vellicor::platform
