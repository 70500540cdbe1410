/*
 * Turns the store's ads setting and the configuration into switches for banners, interstitials and
 * rewarded videos, and adds the game's own conditions on top of AdsManager.
 * OnNativeModuleInitialized sets the switches, creates the interstitials and then listens for
 * later changes. Advert states come back through the two state handlers, which adjust a timer
 * before they pass the state on. A banner that is asked for during an interstitial is kept as a
 * stored call, which the interstitial's handler runs later.
 */
#include "app/ads/AdsVellicorManager.h"

#include <limits>

#include "app/ads/BannerHeightProvider.h"
#include "app/ads/interstitials/Interstitials.h"
#include "app/ads/interstitials/ProgressInter.h"
#include "app/ads/interstitials/SmartGsInterDelay.h"
#include "app/analytics/AdsEventsSender.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/config/IConfigValueProvider.h"
#include "app/device/DeviceInfo.h"
#include "app/features/FeatureExtensions.h"
#include "app/navigation/ICurrentLevel.h"
#include "app/navigation/SceneHelper.h"
#include "app/store/StoreController.h"
#include "core/screen/DeviceScreen.h"
#include "engagement/rewarded/RewardedManager.h"
#include "engine/tween/Tween.h"
#include "platform/config/IConfigController.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::app {

using platform::AdState;
using platform::JexoBannerPosition;

AdsVellicorManager::AdsVellicorManager(AdsServices services, Area screenSize)
    : _services(std::move(services)), _screenSize(screenSize) {}

// ---- The switch ----

void AdsVellicorManager::OnNativeModuleInitialized() {
    UpdateAdsState(_services.Store->IsAdsEnabled());
    InitializeBanners();
    InitializeInterstitials();
    _services.Store->OnAdsStateUpdate.Add(this, &AdsVellicorManager::OnAdsSettingChanged);
    _services.AbController->ConfigUpdated.Add(this, &AdsVellicorManager::OnConfigUpdated);
    AdsEventsSender::SendAdsStatus(_services.Store->IsAdsEnabled(), AdsSetPlacement::init);
}

void AdsVellicorManager::UpdateAdsState(bool adsEnabled) {
    // Kept so that OnConfigUpdated can tell whether this feature has changed.
    _usesRewardedWithNoAds = FeatureExtensions::UsesRewardedWithNoAds();
    // Rewarded videos can outlive the other adverts. With ads off and the feature on, rewarded
    // stays enabled and ads don't count as removed, while banners, interstitials and cross
    // promotion are off.
    const bool hasVideos = adsEnabled || _usesRewardedWithNoAds;
    SetRemoveAdsPurchased(!hasVideos);
    SetBannerEnable(adsEnabled);
    SetInterstitialEnable(adsEnabled);
    SetRewardedEnable(hasVideos);
    SetCrossPromoEnable(adsEnabled);
    AdsStateUpdated(adsEnabled);
}

void AdsVellicorManager::OnAdsSettingChanged(bool adsEnabled) {
    UpdateAdsState(adsEnabled);
    AdsEventsSender::SendAdsStatus(adsEnabled, AdsSetPlacement::store);
}

void AdsVellicorManager::OnConfigUpdated() {
    // Other changes of the configuration don't touch the switches. When they are set again here,
    // no ads status is sent, unlike after a change in the store.
    if (FeatureExtensions::UsesRewardedWithNoAds() == _usesRewardedWithNoAds) return;
    UpdateAdsState(_services.Store->IsAdsEnabled());
}

// ---- The banner ----

void AdsVellicorManager::InitializeBanners() {
    const float height = BannerHeightProvider::GetHeight(_screenSize.width) / _screenSize.height;
    // Both values are shares of the screen's height. With a height of 0.08 and an inset of 0.03
    // the banner starts at 0.89 and ends at 0.97, which leaves the inset free below it.
    const float inset = (ScreenUtils::ScaledSafeArea(_screenSize).y - _screenSize.y) / _screenSize.height;
    SetSafeAreaBannerEnabled(true);
    SetBannerNormalizedRect({0, 1 - height - inset, 1, height}, false);  // y counts from the top
}

// The position asked for is ignored, as the banner goes to the bottom in any case.
void AdsVellicorManager::ShowBanner(JexoBannerPosition, const std::string& placement) {
    if (IsAdsEnabled()) AdsManager::ShowBanner(JexoBannerPosition::bottom, placement);
}

void AdsVellicorManager::ShowBannerGameScreen(JexoBannerPosition position, const std::string& placement) {
    if (!IsAdsEnabled() || SceneHelper::CurrentScene() != ProjectScenes::Game) return;
    if (IsInterstitialShown()) {
        // The stored call goes through all the checks again, so no banner appears if the player
        // has left the game scene by then. A later request replaces an earlier one.
        _showBannerAfterInterstitial = [this, position, placement] { ShowBannerGameScreen(position, placement); };
        return;
    }
    _showBannerAfterInterstitial = {};
    // Any value but 1 keeps the banner off the game screen.
    if (_services.Config->GetConfigValue(Constants::ConfigParamNames::BannerGameScreen, 1) != 1) return;
    const auto level = _services.CurrentLevel->GetCurrentLevelInfo();
    if (level && !level->IsTutorial) ShowBanner(position, placement);
}

// Gives the banner's height as a share of the screen's. For adaptive banners it also sets the
// banner's rectangle, so calling it has an effect.
float AdsVellicorManager::BannerTopViewportPosition() {
    const auto screenHeight = static_cast<float>(DeviceScreen::Height());
    if (!BannerHeightProvider::IsAdaptive()) return static_cast<float>(GetBannerHeight()) / screenHeight;
    const float least = ScreenConversions::PointsToPixels(BannerHeightProvider::PhoneMinHeight);
    const float byWidth = static_cast<float>(DeviceScreen::Width()) / BannerHeightProvider::Ratio;
    // With a least height of 150 pixels, 120 by width and a screen 2000 high, the share is 0.075
    // and the banner starts at 0.925.
    const float height = std::max(least, byWidth) / screenHeight;
    SetBannerNormalizedRect({0, 1 - height, 1, height}, false);
    return height;
}

// ---- Interstitials ----

void AdsVellicorManager::InitializeInterstitials() {
    std::shared_ptr<IProgressInterTimer> timer = OptionalService<IGsPauseTimerWrapper>().ProgressInterTimer();
    if (!timer) timer = std::make_shared<ProgressInterTimerDefault>(this);
    _progressInter = std::make_shared<ProgressInter>(std::move(timer));
    // The progress interstitial is in the list and in a field of its own, through which its due
    // check and its subscription are reached.
    _interstitials = {std::make_shared<GameFinishInter>(), std::make_shared<GameStartInter>(), _progressInter,
                      std::make_shared<GameExitInter>(), std::make_shared<WaterSortInter>()};
    for (const auto& interstitial : _interstitials) {
        // Listening starts before Init, so nothing that is raised during Init gets lost.
        interstitial->InterShown.Add(this, &AdsVellicorManager::OnInterShown);
        interstitial->Init(this, _services);
    }
    _smartGsInterDelay = std::make_shared<SmartGsInterDelay>(_services.Config, _services.Metrics);
    _smartGsInterDelay->Init();
}

void AdsVellicorManager::OnInterShown(IInterstitial& interstitial) {
    // The water sort's interstitial is left out of what GameInterShown is told.
    if (!dynamic_cast<WaterSortInter*>(&interstitial)) GameInterShown();
}

void AdsVellicorManager::AddShowLogic(int priority, std::shared_ptr<IInterstitialShowLogic> logic,
                                      std::shared_ptr<IVoidCondition> condition) {
    // The first logic under a priority stays, and a second one with the same number is dropped.
    _showLogics.try_emplace(priority, ShowLogicData{std::move(logic), std::move(condition)});
}

std::shared_ptr<IInterstitialShowLogic> AdsVellicorManager::ChooseShowLogic() const {
    // Takes the first entry, in the map's order, that has no condition or whose condition matches.
    for (const auto& [priority, data] : _showLogics) {
        if (priority == std::numeric_limits<int>::min()) break;  // the place of the default logic
        if (!data.VoidCondition || data.VoidCondition->Match()) return data.Logic;
    }
    return std::make_shared<InterstitialShowLogicDefault>();
}

bool AdsVellicorManager::IsInterstitialReady(const std::string& placement) {
    return IsAdsEnabled() && AdsManager::IsInterstitialReady(placement);
}

bool AdsVellicorManager::IsProgressInterstitialReady(int levelIndex, const std::string& placement) {
    // Until the interstitials are initialized there is no progress rule, and only the general
    // readiness counts.
    return IsInterstitialReady(placement) && (!_progressInter || _progressInter->IsDue(levelIndex));
}

void AdsVellicorManager::SubscribeProgressInter() {
    if (_progressInter) _progressInter->Subscribe();
}

void AdsVellicorManager::UnSubscribeProgressInter() {
    if (_progressInter) _progressInter->Unsubscribe();
}

int AdsVellicorManager::GetSmartDelay(int levelIndex) const {
    return _smartGsInterDelay ? _smartGsInterDelay->GetDelay(levelIndex) : 0;
}

int AdsVellicorManager::LevelsAttempts() const {
    return _services.PlayerData->LevelsAttempts();
}

void AdsVellicorManager::SetLevelsAttempts(int attempts) {
    // The number goes to the player's data and to SetLevelAttempt as well, but LevelsAttempts
    // reads only the player's data.
    _services.PlayerData->SetLevelsAttempts(attempts);
    SetLevelAttempt(attempts);
}

// ---- Rewarded videos ----

void AdsVellicorManager::ShowRewarded(const std::string& placement, ui::cards::RewardCallback callback) {
    HideBanner();
    // A video hides the system's bars, and the screen behind it must not follow that.
    ++_openRewardedRequests;
    ScreenUtils::SafeAreaDetector().SetPauseSafeAreaUpdate(true);
    // The answer can come when the manager is gone. Then its own part is skipped, but the caller
    // still gets every state. Otherwise the manager goes first, so the safe area is already
    // released when the caller hears of the end.
    auto onState = [self = Ref(this), callback = std::move(callback)](ui::cards::RewardedState state, int count,
                                                                      const IFallbackData* fallback,
                                                                      const ui::cards::RewardedAdditionalData* data) {
        if (self) self->OnRewardedState(state);
        if (callback) callback(state, count, fallback, data);
    };
    ProjectContext::GetInstance<engagement::RewardedManager>()->GetReward(placement, onState, true, RewardedPopupOrder,
                                                                          nullptr);
}

void AdsVellicorManager::OnRewardedState(ui::cards::RewardedState state) {
    using enum ui::cards::RewardedState;
    if (state == PopupShown) OnRewardedPopupShown();
    if (state == ClosedPopup) OnRewardedPopupClosed();
    // Only an end state lowers the count. With two requests open, the first end takes it from 2 to
    // 1 and the pause stays, the second takes it to 0 and lifts it. A request must therefore end
    // just once.
    if ((state == FinallyDone || state == Error) && --_openRewardedRequests == 0) {
        ScreenUtils::SafeAreaDetector().SetPauseSafeAreaUpdate(false);
        ScreenUtils::SafeAreaForce();
    }
}

// ---- Adverts that never appear ----

void AdsVellicorManager::OnInterstitialStateChanged(AdState state) {
    // On a timeout the handler calls itself with noads, so an advert that never appears takes the
    // same path as one that isn't available.
    WatchStart(_interstitialWatch, state, [this] { OnInterstitialStateChanged(AdState::noads); });
    AdsManager::OnInterstitialStateChanged(state);
    // The stored call is taken out before it runs, so it runs once, and a request that it stores
    // anew isn't wiped afterwards.
    if (!IsInterstitialShown()) Call(std::exchange(_showBannerAfterInterstitial, {}));
}

void AdsVellicorManager::OnRewardedStateChanged(AdState state) {
    WatchStart(_rewardedWatch, state, [this] { OnRewardedStateChanged(AdState::noads); });
    AdsManager::OnRewardedStateChanged(state);
}

void AdsVellicorManager::WatchStart(std::shared_ptr<Tween>& watch, AdState state, Action onTimeout) {
    // These two states leave a running timer alone. Every other state ends it, and showing starts
    // a new one, so showing followed by cached can still time out.
    if (state == AdState::cached || state == AdState::idle) return;
    SafeKill(std::exchange(watch, nullptr));
    if (state == AdState::showing) watch = Tween::Call(LongestAdvertStart, this, std::move(onTimeout));
}

}  // namespace vellicor::app
