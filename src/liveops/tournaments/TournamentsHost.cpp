/*
 * Checks the services that the module can't do without and throws at the first null one, so the
 * order of the checks decides which name is reported when several are missing.
 */
#include "liveops/tournaments/TournamentsHost.h"

#include <stdexcept>

namespace vellicor::tournaments {

void TournamentsInitializationData::CheckRequired() const {
    // Generic, since each service is a Ref of another type and only its test for null is used.
    const auto require = [](const auto& service, const char* name) {
        if (!service) throw std::invalid_argument(name);
    };
    require(AppStateSender, "appStateSender");
    require(UiAdapter, "uiAdapter");
    require(AbController, "abController");
    require(SoundsAdapter, "soundsAdapter");
    require(DataProvider, "dataProvider");
    require(LocalStorage, "localStorage");
    require(RequestsProvider, "requestsProvider");
    require(ResourcesProvider, "resourcesProvider");
    require(AwardsManager, "awardsManager");
    require(AppController, "appController");
    require(ConfigController, "configController");
    require(Zendesk, "zendesk");
}

}  // namespace vellicor::tournaments
