#pragma once

#include "liveops/daily/DailyChallengeHost.h"

namespace vellicor::engine {
class Template;
}
namespace vellicor::awards {
class AwardsManager;
}
namespace vellicor::engagement {
class IModifierController;
}
namespace vellicor::net {
class ENetwork;
}
namespace vellicor::platform {
class IJexoAbController;
class IJexoAppController;
}  // namespace vellicor::platform
namespace vellicor::presentation {
class ISoundEngineSettings;
class LocalizationControllerBase;
class TmpFontsControllerBase;
}  // namespace vellicor::presentation
namespace vellicor::storage {
class LocalStorage;
}

namespace vellicor::daily {

class DailyChallengeSettings;

struct DailyChallengeCalendarUiSettings {
    float TopContentSizeInPercents = 0.34f;  // the share of the screen's height, from 0 to 1
    float TabBarHeightPhone = 56;
    float TabBarHeightTablet = 50;
};

// Everything that the host hands to the module. The host keeps the services alive.
struct DailyChallengeInitializationData {
    std::shared_ptr<DailyChallengeSettings> Settings;
    std::shared_ptr<presentation::ISoundEngineSettings> SoundSettings;
    std::shared_ptr<Template> TabBarPrefab;  // its root has a TabBarController
    Ref<IDailyChallengeAppStateSender> AppStateSender;
    Ref<presentation::LocalizationControllerBase> LocalizationController;
    Ref<presentation::TmpFontsControllerBase> FontsController;
    Ref<IDailyChallengeNotificationAdapter> NotificationAdapter;
    Ref<platform::IJexoAppController> JexoAppController;
    Ref<platform::IJexoAbController> JexoAbController;
    Ref<awards::AwardsManager> AwardsManager;
    Ref<net::ENetwork> Network;
    Ref<storage::LocalStorage> LocalStorage;
    bool EnabledAutorotation = false;  // whether the module may lock and unlock the screen's orientation
    Ref<IDailyChallengeAdapterUi> AdapterUi;

    // The rest is optional.
    Ref<engagement::IModifierController> ModifierController;
    Ref<IDailyChallengeLevelPreviewProvider> LevelPreviewProvider;
    Action InitializedCallback;
    DailyChallengeCalendarUiSettings CalendarUiSettings;
};

}  // namespace vellicor::daily
