/*
 * Brings cloud sync into the application's context in separate steps. InstallSync builds the
 * wrapper and binds its parts, StartSync initialises it and ties fetches to game events, and
 * StartGameServiceEvents hands the cloud destination to the sender of game service events. The
 * last two resolve what InstallSync has bound, so it has to run before them.
 */
#include "liveops/adapters/sync/InstallSync.h"

#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "levels/flow/LevelEvents.h"
#include "liveops/adapters/sync/SyncDataWrapper.h"
#include "savedata/sync/SyncDataManager.h"
#include "savedata/sync/SyncDataPoint.h"
#include "savedata/sync/cloud/CloudPermission.h"
#include "savedata/sync/cloud/GpgsEventsSender.h"
#include "savedata/sync/cloud/SyncCloudSettings.h"

namespace vellicor::adapters {

using savedata::SyncCloudSettings;
using savedata::SyncDestinationManagerCloud;

namespace {

// What other devices have saved while this game was open is here before the menu loads, which merges it.
void FetchWhenALevelIsLeft(levels::LevelEvents& events, SyncDestinationManagerCloud& cloud) {
    // The lambdas just drop the event's arguments: quitting and completing a level lead to the
    // same fetch, whichever level it was.
    events.OnLevelQuit.AddCall(&cloud, [&cloud](levels::LevelModel*) { cloud.SyncFromRemote(); });
    events.OnLevelComplete.AddCall(&cloud, [&cloud](levels::LevelModel*, bool) { cloud.SyncFromRemote(); });
    savedata::SyncDataPoint::OnApproaching().Add(&cloud, &SyncDestinationManagerCloud::SyncFromRemote);
}

}  // namespace

void InstallSyncClasses() {
    App().GetAssets().Registry().Add<SyncCloudSettings>();
}

void InstallSync(ContextBase& context) {
    const auto settings = App().GetAssets().Get<SyncCloudSettings>(SyncCloudSettings::Shipped);
    // The settings are dereferenced right away, so the shipped asset has to be loadable at this
    // point.
    auto sync = std::make_shared<SyncDataWrapper>(context, *settings);
    context.Bind<SyncDataWrapper>(sync);
    // The manager and the cloud come out of the wrapper, so whoever resolves them from the context
    // shares the instances that the wrapper works with.
    context.Bind<savedata::SyncDataManager>(sync->Manager());
    context.Bind<savedata::ISyncPermission>(std::make_shared<savedata::CloudPermission>(sync->Cloud()));
    context.Bind<SyncDestinationManagerCloud>(sync->Cloud());
}

void StartSync(ContextBase& context) {
    // Init registers the providers and initialises the manager. It precedes the subscriptions, so
    // a fetch that they trigger finds both done.
    context.GetInstance<SyncDataWrapper>()->Init(context);
    FetchWhenALevelIsLeft(*context.GetInstance<levels::LevelEvents>(),
                          *context.GetInstance<SyncDestinationManagerCloud>());
}

void StartGameServiceEvents(ContextBase& context) {
    App().Shared<savedata::GpgsEventsSender>().Init(context.GetInstance<SyncDestinationManagerCloud>());
}

}  // namespace vellicor::adapters
