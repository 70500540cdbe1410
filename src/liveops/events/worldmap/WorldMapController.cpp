/*
 * Ties together the world map's settings, ticket store, screens and events. Level moments pass
 * through the list of requests first, which separates the map's own levels from ordinary ones. A
 * restored purchase is looked up in the current events, then in the stored progress of earlier
 * ones, and is delivered only if neither knows the order. Start has to run before any purchase can
 * be restored.
 */
#include "liveops/events/worldmap/WorldMapController.h"

#include <fmt/format.h>

#include "liveops/ModuleContext.h"
#include "liveops/events/worldmap/ui/WorldMapFeatureWinScreenWidgets.h"
#include "liveops/events/worldmap/ui/WorldMapUi.h"
#include "platform/config/IConfigController.h"

namespace vellicor::worldmap {

using WorldMapContext = liveops::ModuleContext<WorldMapController>;

WorldMapController::WorldMapController(WorldMapControllerInitializationData data)
    : TimedControllerOf(WorldMapType(), data.Settings->Complete(data.Setup)),
      _settings(std::move(data.Settings)),
      _store(std::make_shared<WorldMapTicketsStore>(*this, std::move(data.PurchasesAdapter))) {
    // The earlier binding is dropped before this controller takes its place, so Instance finds the
    // newest one.
    WorldMapContext::Unbind<WorldMapController>();
    WorldMapContext::Bind<WorldMapController>(this);
    SetScreens(std::make_shared<WorldMapUi>(*this));
}

WorldMapController* WorldMapController::Instance() {
    return WorldMapContext::GetInstance<WorldMapController>().Get();
}

void WorldMapController::Start() {
    // Until this is set, TryApplyRestoredPurchase turns every pack away.
    _hasStarted = true;
    AddFeature<events::IEventTypeFeatureWinScreenWidgets>(std::make_shared<WorldMapFeatureWinScreenWidgets>(*this));
}

WorldMapConfigParams WorldMapController::ReadConfigParams() const {
    return WorldMapConfigParams::Read(Setup().ConfigController.Get(), Setup().IsEnabledByDefault);
}

// The cast relies on the constructor having set a WorldMapUi; screens of another type would make
// it throw std::bad_cast.
WorldMapUi& WorldMapController::Ui() const {
    return dynamic_cast<WorldMapUi&>(Screens());
}

// ---- Events ----

std::unique_ptr<events::EventLedger> WorldMapController::OpenLedger() {
    return std::make_unique<events::EventLedgerOf<WorldMapCommonData, WorldMapFinishDataModel>>(*this, Info().Id);
}

std::shared_ptr<events::TimedEvent> WorldMapController::CreateEvent(const events::MasterConfigEvent& config,
                                                                    std::shared_ptr<events::EventMeta> meta) {
    // A current event can take further orders, so a list cached earlier would be out of date once
    // the event is over. Dropping it makes the file be read again then.
    _earlierOrders.erase(config.Id());
    return std::make_shared<WorldMapEvent>(*this, config, std::move(meta));
}

// ---- Levels ----

void WorldMapController::OnMainLevel(const events::MainLevel& level) {
    if (level.Moment == events::LevelMoment::Started) return _requests.OnAnyLevelStarted(level.Id);
    // A completion that belongs to the map's own request is used up here and doesn't reach the
    // base class, which handles the ordinary levels.
    if (!_requests.TryConsumeOwnCompletion(level.Id)) return TimedController::OnMainLevel(level);
    for (const auto& event : Events()) event->Wallet().ForgetLastIncome();
}

void WorldMapController::OnLevelWithoutEvent(const std::string& report, uint32_t eventId) {
    Info().ReportFailure("levels", events::ExceptionReason::no_data, fmt::format("ev_{}", eventId),
                         report + ": event not found");
}

std::string WorldMapController::GetPointWinScreenSubtitle(const events::EventPlayRequest& request) const {
    const std::shared_ptr<WorldMapEvent> event = GetEvent(request.EventId);
    const WorldMapBalanceData* balance = event && event->IsCanShowFullUi() ? event->Balance() : nullptr;
    // Point numbers start at 1, and 0 means that the level is not on the map or there is no
    // balance to look in. Hence the subtraction when the point is read below.
    const uint32_t number = balance ? balance->GetPointNumber(request.LevelId) : 0;
    if (number == 0) return {};
    // The win screen shapes Arabic itself.
    return event->Texts().Own(fmt::format("win_screen_{}_title", balance->Points[number - 1].NameId), {.Fix = false});
}

// ---- Paid packs ----

bool WorldMapController::TryApplyRestoredPurchase(const std::string& productId, const std::string& orderId) {
    // False means that the pack was not applied: too early, not one of the store's packs, or not
    // saved or delivered below.
    if (!_hasStarted || !_store->IsPack(productId)) return false;
    for (const std::shared_ptr<WorldMapEvent>& event : Events()) {
        // An order that a current event already holds is not delivered again; the answer then
        // depends only on whether the event is saved.
        if (!event->HasTakenOrder(orderId)) continue;
        event->SaveProgress();  // a full disk may have refused the tickets
        return event->IsSaved();
    }
    // The order of the two calls matters: TryDeliver is reached only when no stored event lists
    // the order, which prevents giving the tickets twice.
    return WasDelivered(orderId) || _store->TryDeliver(productId, orderId);
}

// The game may have been killed just after an event took the pack, and that event may be over by now. This is why the
// progress files stay on the device.
bool WorldMapController::WasDelivered(const std::string& orderId) {
    using enum events::EventLedger::List;
    for (const auto list : {Cached, PreRemoved, Finished}) {
        for (const auto& meta : Ledger().Items(list)) {
            if (GetEvent(meta->EventId)) continue;  // it was asked itself
            if (std::ranges::count(OrdersOfEarlierEvent(meta->EventId), orderId) > 0) return true;
        }
    }
    return false;
}

// Every waiting pack asks for these after each package of a launch.
const std::vector<std::string>& WorldMapController::OrdersOfEarlierEvent(uint32_t eventId) {
    // The file is read only when the id is new to the cache, and an empty list is kept as well.
    // Ten waiting packs and three earlier events thus cost three reads at most, not thirty.
    const auto [orders, isNew] = _earlierOrders.try_emplace(eventId);
    if (isNew) {
        const events::EventRecordFile<WorldMapEventDataModel> stored(*this,
                                                                     events::RecordPlace::Progress(Info().Id, eventId));
        orders->second = stored->DeliveredOrders;
    }
    return orders->second;
}

}  // namespace vellicor::worldmap
