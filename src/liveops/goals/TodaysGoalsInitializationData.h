#pragma once

#include "liveops/goals/TodaysGoalsHost.h"

namespace vellicor::core {
class IDataProvider;
}
namespace vellicor::net {
class ENetwork;
}
namespace vellicor::platform {
class IConfigController;
class IJexoAbController;
class IJexoAppController;
}  // namespace vellicor::platform
namespace vellicor::presentation {
class LocalizationControllerBase;
}
namespace vellicor::storage {
class LocalStorage;
}

namespace vellicor::goals {

class TodaysGoalsSettings;

// Everything that the host hands to the module. The host keeps the services alive.
struct TodaysGoalsInitializationData {
    std::shared_ptr<TodaysGoalsSettings> Settings;
    Ref<ITodaysGoalsAppStateSender> AppStateSender;
    Ref<ITodaysGoalsChecker> Checker;
    Ref<platform::IConfigController> ConfigController;
    Ref<presentation::LocalizationControllerBase> LocalizationController;
    Ref<platform::IJexoAppController> AppController;
    Ref<ITodaysGoalsUiAdapter> UiAdapter;
    Ref<platform::IJexoAbController> JexoAbController;
    Ref<ITodaysGoalsRewardsAdapter> RewardsAdapter;
    Ref<net::ENetwork> Network;
    Ref<storage::LocalStorage> LocalStorage;
    Ref<IDataProvider> MigrationDataProvider;  // the preferences in which older versions kept their records; optional
};

}  // namespace vellicor::goals
