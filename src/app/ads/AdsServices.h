/*
 * Bundles references to eight services, so that they can be handed on as one argument. The classes
 * are only declared here, so code that calls a service has to include that service's header
 * itself.
 */
#pragma once

#include "engine/Object.h"

namespace vellicor::platform {
class IConfigController;
class IJexoMetrics;
class IJexoUtils;
}  // namespace vellicor::platform

namespace vellicor::savedata {
class PlayerData;
}

namespace vellicor::app {

class IConfigValueProvider;
class ICurrentLevel;
class ISoundManager;
class StoreController;

// What the ads manager and its interstitials work with.
struct AdsServices {
    Ref<platform::IConfigController> Config;
    Ref<savedata::PlayerData> PlayerData;
    Ref<ICurrentLevel> CurrentLevel;
    Ref<StoreController> Store;
    Ref<platform::IJexoUtils> Utils;
    Ref<ISoundManager> Sound;
    Ref<IConfigValueProvider> AbController;
    Ref<platform::IJexoMetrics> Metrics;
};

}  // namespace vellicor::app
