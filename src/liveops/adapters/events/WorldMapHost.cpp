/*
 * Builds the world map's controller and joins it to the store, to the restoring of paid purchases,
 * to the rewarded ads switch and to the loading of event levels. It also binds the win screen's
 * texts, which look the running controller up at each request. Most of the wiring is done by
 * subscriptions that are made once, right after the controller is constructed.
 */
#include "liveops/adapters/events/WorldMapHost.h"

#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "levels/model/LevelTypes.h"
#include "liveops/adapters/events/EventsCoreWrapper.h"
#include "liveops/adapters/events/KitHost.h"
#include "liveops/adapters/events/WorldMapStoreAdapter.h"
#include "liveops/events/worldmap/WorldMapController.h"
#include "screens/win/flows/IWorldMapWinScreenTexts.h"

namespace vellicor::adapters {

using worldmap::WorldMapController;

namespace {

class WorldMapWinScreenTexts : public screens::IWorldMapWinScreenTexts {
public:
    // Both texts are empty while no world map controller exists, so the win screen can ask at any
    // time.
    std::string PointWinScreenTitleKey() override {
        return WorldMapController::Instance() ? WorldMapController::PointWinScreenTitleKey : "";
    }
    std::string GetPointWinScreenSubtitle(const events::EventPlayRequest& request) override {
        const WorldMapController* type = WorldMapController::Instance();
        return type ? type->GetPointWinScreenSubtitle(request) : "";
    }
};

// The world map, as the one that delivers the ticket packs among the player's paid purchases.
class HostedWorldMap : public WorldMapController, public app::IInAppRestoreHandler {
public:
    using WorldMapController::WorldMapController;

    // Registers for paid purchases at once, and has the cached ones tried again when RestoreReady
    // fires, since a purchase may turn up before the map can apply it. The callback keeps its own
    // copy of the reference to the purchases.
    void TakePacksFrom(const Ref<app::InAppRestoreController>& purchases) {
        purchases->AddHandler(this);
        RestoreReady.AddCall(this, [this, purchases] { purchases->RetryCached(*this); });
    }
    bool TryRestore(const app::PaidPurchase& purchase) override {
        return TryApplyRestoredPurchase(purchase.ProductId, purchase.OrderId);
    }
};

// Extends the usual setup with the level types that count for the map. The kit takes them as plain
// integers, hence the cast; a level type that isn't in this list is not added here.
events::KitSetup WorldMapSetupOf(IContext& services) {
    using enum levels::LevelType;
    events::KitSetup setup = KitSetupWithVideosOf(services);
    for (levels::LevelType type : {Progression, DC, TodaysGoals, EventCore, Extra, Debug}) {
        setup.CountedGameModes.push_back(static_cast<int>(type));
    }
    return setup;
}

// Rewarded videos are on only if both switches of the ads manager are on. The callback ignores the
// flag an event may pass and reads both again, so either event can use it. The last call sets the
// starting state, which no event would report.
void FollowRewardedSwitch(WorldMapController& type, const Ref<app::AdsVellicorManager>& ads) {
    const auto update = [&type, ads](bool = false) {
        type.SetRewardedEnabled(ads->IsRewardedEnable() && ads->IsNativeRewardedEnabled());
    };
    ads->AdsStateUpdated.AddCall(&type, update);
    ads->ModuleRewardedEnableChanged.AddCall(&type, update);
    update();
}

}  // namespace

void InstallWorldMapTexts(ContextBase& context) {
    context.Bind<screens::IWorldMapWinScreenTexts>(std::make_shared<WorldMapWinScreenTexts>());
}

std::shared_ptr<events::IEventTypeController> CreateWorldMap(IContext& services) {
    using Settings = worldmap::WorldMapSettingsScriptable;
    const auto settings = App().GetAssets().Get<Settings>(Settings::Shipped);
    const auto store = std::make_shared<WorldMapStoreAdapter>(
        services.GetInstance<app::StoreController>(), services.GetInstance<net::IInternetStateProvider>(), settings);
    const auto type = std::make_shared<HostedWorldMap>(worldmap::WorldMapControllerInitializationData{
        .Settings = settings, .PurchasesAdapter = store, .Setup = WorldMapSetupOf(services)});

    type->TakePacksFrom(services.GetInstance<app::InAppRestoreController>());
    FollowRewardedSwitch(*type, services.GetInstance<app::AdsVellicorManager>());
    // The loaded level may belong to any event type, so the type id is compared first. The capture
    // is a raw pointer, because a shared one would let the subscription keep the controller alive.
    services.GetInstance<EventsCoreWrapper>()->OwnLevelLoaded.AddCall(
        type.get(), [type = type.get()](const events::EventPlayRequest& request, bool isContinued) {
            if (request.EventType == type->EventTypeId()) type->SetNextLevelStartContinued(isContinued);
        });
    return type;
}

}  // namespace vellicor::adapters
