/*
 * Creates the advertising objects, binds them into the context and later connects them with one
 * another. The Install functions only create and bind, while the Start functions fetch what was
 * bound and hand over the services. An object's Install function must therefore run before the
 * Start functions that ask for it. Levels get the manager wrapped in GameScreenAds, whereas the
 * play metrics and the cross promo work with the AdsVellicorManager itself.
 */
#include "app/ads/InstallAds.h"

#include "app/ads/CrossPromoController.h"
#include "app/ads/GameScreenAds.h"
#include "app/ads/HintFreeStatusAggregator.h"
#include "app/ads/MetricsWrapper.h"
#include "app/ads/RewardedUiAdapter.h"
#include "app/ads/animation/AdCardAnimations.h"
#include "app/ads/animation/PreInterAnimationWrapper.h"
#include "app/ads/animation/ProgressAnimationPopUp.h"
#include "app/ads/interstitials/AdsLogs.h"
#include "app/config/IConfigValueProvider.h"
#include "app/navigation/ICurrentLevel.h"
#include "app/sound/ISoundManager.h"
#include "app/store/StoreController.h"
#include "app/time/IApplicationPauseProvider.h"
#include "core/di/ContextBase.h"
#include "engagement/rewarded/InstallRewarded.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"
#include "platform/utils/IJexoUtils.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::app {

using engagement::RewardedManager;

namespace {

// Looks the services up anew at each call, so they must be bound before the first one. The
// designated initializers have to follow the order in which AdsServices declares its fields.
AdsServices FindAdsServices(ContextBase& context) {
    return {.Config = context.GetInstance<platform::IConfigController>(),
            .PlayerData = context.GetInstance<savedata::PlayerData>(),
            .CurrentLevel = context.GetInstance<ICurrentLevel>(),
            .Store = context.GetInstance<StoreController>(),
            .Utils = context.GetInstance<platform::IJexoUtils>(),
            .Sound = context.GetInstance<ISoundManager>(),
            .AbController = context.GetInstance<IConfigValueProvider>(),
            .Metrics = context.GetInstance<platform::IJexoMetrics>()};
}

}  // namespace

void InstallAdsClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<ProgressAnimationPopUpViewController, ProgressAnimationsCollection, AdSmileAnimation, AdsLogs>();
    registry.Add<AdCounterAnimation, AdCentralCounterAnimation, AdDownPopupAnimation, AdUpCounterAnimation>();
    engagement::InstallRewardedClasses();
}

void InstallAds(ContextBase& context) {
    // The canvas is measured once, from the windows manager under the persistent root, which must
    // exist by now. A canvas of 1080 by 1920 gives the area {0, 0, 1080, 1920}.
    const Vec2 canvas =
        App().GetScenes().PersistentRoot()->GetInChildren<ui::WindowsManager>(true)->GetRectangle()->Size();
    auto manager = std::make_shared<AdsVellicorManager>(FindAdsServices(context), Area{0, 0, canvas.x, canvas.y});
    context.BindWithImplementation<platform::IAdsManager>(manager);
    // The wrapper shares the manager bound above, so a level and the rest of the game see the same
    // advert state.
    context.Bind<IAdsVellicorManager>(std::make_shared<GameScreenAds>(manager, context.GetInstance<StoreController>()));
    // The controller has no manager yet and shows nothing until StartCrossPromo.
    context.BindWithImplementation<ICrossPromo>(std::make_shared<CrossPromoController>());
}

// The wrapper has neither its metrics service nor its timer until StartPlayMetrics, so levels may
// be reported only after that.
void InstallPlayMetrics(ContextBase& context) {
    context.BindWithImplementation<IMetricsWrapper>(std::make_shared<MetricsWrapper>());
}

void InstallRewardedVideos(ContextBase& context) {
    context.BindWithImplementation<ui::cards::IRewardedManager>(std::make_shared<RewardedManager>());
}

void InstallPreInterAnimation(ContextBase& context) {
    context.Bind<PreInterAnimationWrapper>(std::make_shared<PreInterAnimationWrapper>());
}

// Bound without a provider. Until a feature adds one, the aggregator sets the status of the game
// hint placement directly.
void InstallHintFreeStatus(ContextBase& context) {
    context.Bind<HintFreeStatusAggregator>(std::make_shared<HintFreeStatusAggregator>());
}

// Needs InstallPlayMetrics and InstallAds to have run, because it fetches both objects by their
// concrete classes.
void StartPlayMetrics(ContextBase& context) {
    context.GetInstance<MetricsWrapper>()->Initialize(
        *context.GetInstance<IApplicationPauseProvider>(), *context.GetInstance<AdsVellicorManager>(),
        context.GetInstance<platform::IJexoMetrics>(), context.GetInstance<platform::IJexoAppController>());
}

// Needs the ads, the rewarded manager and the hint status aggregator to be bound. The manager is
// initialized before anything is connected to it.
void StartRewardedVideos(ContextBase& context) {
    using engagement::RewardedManagerSettings;
    const AdsServices services = FindAdsServices(context);
    const Ref<RewardedManager> rewarded = context.GetInstance<RewardedManager>();
    rewarded->Init(
        {context.GetInstance<platform::IAdsManager>(), services.Config, std::make_shared<RewardedUiAdapter>()},
        App().GetAssets().Get<RewardedManagerSettings>(RewardedManagerSettings::Shipped));
    rewarded->SoundRequested.AddCall(services.Sound.Get(),
                                     [sound = services.Sound](engagement::SoundPlacement placement) {
                                         // Only a click has a sound here; requests for other
                                         // placements pass in silence.
                                         if (placement == engagement::SoundPlacement::click) sound->PlayButtonClick();
                                     });
    // The meaning turns round here: a player with adverts (true) gets hints that are not free
    // (false), and the other way about.
    auto followAds = [freeStatus = context.GetInstance<HintFreeStatusAggregator>(), rewarded](bool hasAds) {
        freeStatus->SetFreeStatus(*rewarded, !hasAds);
    };
    // The event tells only of later updates, so the present state is applied by hand first.
    // Without this call hints would keep their initial status until the store's setting is
    // updated.
    followAds(services.Store->IsAdsEnabled());
    services.Store->OnAdsStateUpdate.AddCall(rewarded.Get(), followAds);
}

void StartCrossPromo(ContextBase& context) {
    context.GetInstance<CrossPromoController>()->Initialize(context.GetInstance<AdsVellicorManager>(),
                                                            FindAdsServices(context));
}

void StartPreInterAnimation(ContextBase& context) {
    context.GetInstance<PreInterAnimationWrapper>()->Initialize(*context.GetInstance<IConfigValueProvider>());
}

}  // namespace vellicor::app
