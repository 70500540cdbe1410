/*
 * Collects facts from the application, A/B and configuration controllers and from the module's
 * settings. Qorv and Zolm are copied at construction, while the other methods ask their source on
 * each call, so those answers can change during a run.
 */
#include "liveops/tournaments/server/AppInfoProvider.h"

#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/TournamentsSettings.h"
#include "net/http/ClientHeaders.h"
#include "platform/ab/IJexoAbController.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"

namespace vellicor::tournaments {

AppInfoProvider::AppInfoProvider(TournamentsController& controller)
    : TournamentsSubControllerBase(controller), Qorv(Data.AppController->Qorv()), Zolm(Data.AppController->Zolm()) {}

std::string AppInfoProvider::AppVersion() {
    return net::ClientHeaders::AppVersion();
}

// The game doesn't wait for its groups longer than a few seconds.
std::vector<std::string> AppInfoProvider::ActualGroups() const {
    // Until the A/B controller is ready the list is empty, and BuildHeaders then leaves out the
    // header with the groups.
    return Data.AbController->IsInitialized() ? Data.AbController->ActualGroups() : std::vector<std::string>{};
}

int AppInfoProvider::NextUpdateDefaultValueInHours() const {
    // BackendControllerBase falls back on this when an answer names no time for the next update; 6
    // hours become 21600 seconds there.
    return Data.ConfigController->GetConfigValue(Constants::Config::NextUpdateHours, 6);
}

const TournamentsSettings& AppInfoProvider::Settings() const {
    return Controller.Settings();
}

const std::string& AppInfoProvider::DefaultBundleDataName() const {
    return Settings().DefaultBundleDataName;
}

bool AppInfoProvider::UseSwipeForLeaderboards() const {
    return Settings().UseSwipeForLeaderboards;
}

std::shared_ptr<Font> AppInfoProvider::GetNameFont(bool isBold) const {
    return (isBold ? Settings().MediumPlainFont : Settings().DefaultPlainFont).Get();
}

}  // namespace vellicor::tournaments
