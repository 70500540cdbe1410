/*
 * Sets up the water sort event type and makes its parts on request. The constructor hands the
 * completed settings to the base, makes the controller reachable through Instance() and creates
 * the screens; after that the ledger and the events are made by the overrides below.
 */
#include "liveops/events/watersort/WaterSortController.h"

#include "liveops/ModuleContext.h"
#include "liveops/events/kit/ui/MovesWinScreenWidgets.h"
#include "liveops/events/watersort/records/WaterSortRecords.h"
#include "liveops/events/watersort/ui/WaterSortUi.h"

namespace vellicor::watersort {

using WaterSortContext = liveops::ModuleContext<WaterSortController>;

// The base is initialised first, so data.Settings is still filled when Complete() is called on it,
// and is moved into _settings only afterwards. It must not be null.
WaterSortController::WaterSortController(WaterSortControllerInitializationData data)
    : TimedControllerOf(WaterSortType(), data.Settings->Complete(data.Setup)),
      _settings(std::move(data.Settings)),
      _advertise(*this, std::move(data.AdvertiseController)) {
    // Clears any earlier binding first, so that Instance() finds this controller.
    WaterSortContext::Unbind<WaterSortController>();
    WaterSortContext::Bind<WaterSortController>(this);
    SetScreens(std::make_shared<WaterSortUi>(*this));
}

void WaterSortController::Start() {
    AddFeature<events::IEventTypeFeatureWinScreenWidgets>(std::make_shared<events::MovesWinScreenWidgets>(Ui()));
}

events::EventTypeUi& WaterSortController::Ui() const {
    // Throws std::bad_cast if the screens are of another kind; the constructor sets a WaterSortUi.
    return dynamic_cast<events::EventTypeUi&>(Screens());
}

WaterSortController* WaterSortController::Instance() {
    return WaterSortContext::GetInstance<WaterSortController>().Get();
}

std::unique_ptr<events::EventLedger> WaterSortController::OpenLedger() {
    return std::make_unique<events::EventLedgerOf<WaterSortCommonData, WaterSortFinishDataModel>>(*this, Info().Id);
}

std::shared_ptr<events::TimedEvent> WaterSortController::CreateEvent(const events::MasterConfigEvent& config,
                                                                     std::shared_ptr<events::EventMeta> meta) {
    return std::make_shared<WaterSortEvent>(*this, config, std::move(meta));
}

}  // namespace vellicor::watersort
