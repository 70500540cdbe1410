#pragma once

#include <memory>

#include "app/ads/AdsVellicorManager.h"
#include "core/di/IContext.h"
#include "engagement/rewarded/RewardedManager.h"
#include "liveops/events/kit/KitController.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"
#include "storage/local/LocalStorage.h"

// What the factories of the event types share.

namespace vellicor::adapters {

// For a type that is on by default, counts every type of level, and offers no videos.
inline events::KitSetup KitSetupOf(IContext& services) {
    return {.ConfigController = services.GetInstance<platform::IConfigController>(),
            .LocalStorage = services.GetInstance<storage::LocalStorage>(),
            .AppController = services.GetInstance<platform::IJexoAppController>()};
}

inline events::KitSetup KitSetupWithVideosOf(IContext& services) {
    events::KitSetup setup = KitSetupOf(services);
    setup.RewardedManager = services.GetInstance<engagement::RewardedManager>();
    return setup;
}

// Tells a type whether the player has adverts, now and at every change.
inline void FollowAdsState(events::KitController& type, IContext& services) {
    const Ref<app::AdsVellicorManager> ads = services.GetInstance<app::AdsVellicorManager>();
    ads->AdsStateUpdated.AddCall(&type, [&type](bool isEnabled) { type.SetNoAds(!isEnabled); });
    type.SetNoAds(!ads->IsAdsEnabled());
}

}  // namespace vellicor::adapters
