/*
 * Brings up the game for a scenario, in an order that matters: the device takes the scenario's
 * answers and configuration before the services start, the servers' faults are set before the
 * testers' groups are asked for, and the game's own start comes last. StoreProgress hands the
 * scenario's progress to the functions registered in Progress.
 */
#include "desktop/Launch.h"

#include "app/navigation/SceneHelper.h"
#include "desktop/Progress.h"
#include "devtools/screenshots/RemoteScreenCaster.h"
#include "host/DesktopHost.h"
#include "platform/config/PirkConfigResolver.h"
#include "services/EventsCalendar.h"
#include "services/PlayerDebugService.h"
#include "services/Services.h"
#include "services/server/Server.h"
#include "start/Start.h"

namespace vellicor::desktop {

namespace {

// A phone would learn of a tester's groups from the maker's servers. A player's start doesn't wait for the database.
void JoinTestersGroups(host::Device& device) {
    const bool hasMenu = std::as_const(device.Configuration())["pirk_enabled"] == JsonValue(true);
    if (!hasMenu && !platform::PirkConfigResolver().GetCustom()) return;
    const auto assignment = services::GetDebugAssignment(services::Server::Current(), device.State().AppId);
    for (const auto& [test, group] : assignment.Groups) device.Settings().AbGroups[test] = group;
    // These go on after the scenario's own configuration and in the order of the list, so where
    // two set the same key, the later one wins.
    for (const JsonValue& patch : assignment.ConfigurationPatches) device.Configuration().Patch(patch);
}

}  // namespace

void Launch(const Scenario& scenario) {
    host::Device& device = host::DesktopHost::Start()->GetDevice();
    device.ChangeSettings(scenario.Answers);
    device.Configuration().Patch(scenario.Configuration);
    services::Start();
    services::EventsCalendar::Postpone(scenario.EventsLater);
    for (const auto& [service, fault] : scenario.Servers.Members()) {
        // A null takes back a fault that the base scenario had set. AddChanges keeps it as a
        // member, so it has to be skipped here.
        if (!fault.IsNone()) services::Server::Current().SetFault(service, fault.To<std::string>());
    }
    JoinTestersGroups(device);
    start::Start();
#ifdef SCR_CASTER_ON
    devtools::RemoteScreenCaster::OfferRunsAsCheats();
    // Program.cpp clears the arguments for the run that fills a data folder and for a restart, so
    // neither of them sets off screenshots.
    if (!App().Options().Arguments.empty()) devtools::RemoteScreenCaster::StartWhenGameIsReady();
#endif
}

// The last row of the start asks for the first scene.
bool HaveServicesStarted() {
    return app::SceneHelper::CurrentScene() == app::ProjectScenes::Bootstrap;
}

void StoreProgress(const Scenario& scenario) {
    for (const auto& [key, value] : scenario.Progress.Members()) {
        // A null drops progress that the base had asked for. The keys of a loaded scenario are
        // known ones, since TakeMember has looked each of them up.
        if (!value.IsNone()) Progress::Named(key)(value);
    }
}

}  // namespace vellicor::desktop
