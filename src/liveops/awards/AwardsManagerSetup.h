#pragma once

#include <string>

#include "engine/assets/Asset.h"
#include "liveops/awards/records/AwardModels.h"
#include "liveops/awards/ui/AwardIcons.h"

namespace vellicor::core {
class IDataProvider;
}
namespace vellicor::net {
class ENetwork;
}
namespace vellicor::platform {
class IJexoAbController;
class IJexoAppController;
}  // namespace vellicor::platform
namespace vellicor::presentation {
class LocalizationControllerBase;
}
namespace vellicor::storage {
class LocalStorage;
}

namespace vellicor::awards {

class ICustomTabConfig;

// The host's way from a cup to its month.
class IAwardsAdapterChallenges : public Object {
public:
    virtual bool OpenCalendar(int year, int month) = 0;  // returns whether it has opened
};

// The host's services that the awards need.
struct AwardsManagerSetup {
    Ref<IDataProvider> DataProvider;
    Ref<platform::IJexoAppController> JexoAppController;
    Ref<net::ENetwork> Network;
    Ref<presentation::LocalizationControllerBase> LocalizationController;
    Ref<platform::IJexoAbController> AbController;
    Ref<storage::LocalStorage> LocalStorage;
    Ref<IAwardsAdapterChallenges> AdapterChallenges;
    Ref<ICustomTabConfig> CustomTabConfig;  // may be null
};

class AwardsManagerSettings : public Asset {
public:
    static constexpr const char* Shipped = "awards/Awards";

    static void Describe(auto& fields) {
        fields.template Class<AwardsManagerSettings, Asset>();
        fields("Options", &AwardsManagerSettings::Options);
        fields("enabledSwipes", &AwardsManagerSettings::EnabledSwipes);
        fields("showProgressOnZero", &AwardsManagerSettings::ShowProgressOnZero);
        fields("showNewAwardsBadges", &AwardsManagerSettings::ShowNewAwardsBadges);
        fields("ClickSoundId", &AwardsManagerSettings::ClickSoundId);
        fields("awardIconSettings", &AwardsManagerSettings::IconSettings);
        fields("catalogServer", &AwardsManagerSettings::CatalogServer);
        fields("profileServer", &AwardsManagerSettings::ProfileServer);
    }

    int32_t Options = 0;  // the ActiveOptions of a new record
    bool EnabledSwipes = false;
    bool ShowProgressOnZero = true;
    bool ShowNewAwardsBadges = false;  // without it nothing counts as unwatched
    std::string ClickSoundId = "ButtonClick";
    AssetLink<AwardIconSettings> IconSettings;
    std::string CatalogServer, ProfileServer;  // addresses without a path
};

}  // namespace vellicor::awards
