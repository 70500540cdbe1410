#include "desktop/Launch.h"

#include "app/navigation/SceneHelper.h"
#include "desktop/Progress.h"
#include "host/DesktopHost.h"
#include "services/Services.h"
#include "services/server/Server.h"
#include "start/Start.h"

namespace vellicor::desktop {

void Launch(const Scenario& scenario) {
    host::Device& device = host::DesktopHost::Start()->GetDevice();
    device.ChangeSettings(scenario.Answers);
    device.Configuration().Patch(scenario.Configuration);
    services::Start();
    for (const auto& [service, fault] : scenario.Servers.Members()) {
        if (!fault.IsNone()) services::Server::Current().SetFault(service, fault.To<std::string>());
    }
    start::Start();
}

// The last row of the start asks for the first scene.
bool HaveServicesStarted() {
    return app::SceneHelper::CurrentScene() == app::ProjectScenes::Bootstrap;
}

void StoreProgress(const Scenario& scenario) {
    for (const auto& [key, value] : scenario.Progress.Members()) {
        if (!value.IsNone()) Progress::Named(key)(value);
    }
}

}  // namespace vellicor::desktop
