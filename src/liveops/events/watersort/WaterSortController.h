#pragma once

#include "liveops/events/kit/TimedController.h"
#include "liveops/events/watersort/WaterSortAdvertise.h"
#include "liveops/events/watersort/WaterSortEvent.h"

namespace vellicor::events {
class EventTypeUi;
}

namespace vellicor::watersort {

struct WaterSortControllerInitializationData {
    std::shared_ptr<WaterSortSettingsScriptable> Settings;
    std::shared_ptr<IWaterSortAdvertiseController> AdvertiseController;  // may be null
    events::KitSetup Setup;                                              // its click sound is taken from the settings
};

// The water sort event type: the player sorts coloured liquids into flasks, pays one move for each pour, earns moves
// in the main game, and grows a plant through five stages.
class WaterSortController : public events::TimedControllerOf<WaterSortEvent> {
public:
    explicit WaterSortController(WaterSortControllerInitializationData data);

    // Returns the controller of this run, or null. Components that templates create find their event through it.
    static WaterSortController* Instance();

    const WaterSortSettingsScriptable& Settings() const { return *_settings; }
    WaterSortAdvertise& Advertise() { return _advertise; }
    events::EventTypeUi& Ui() const;

private:
    void Start() override;
    std::unique_ptr<events::EventLedger> OpenLedger() override;
    std::shared_ptr<events::TimedEvent> CreateEvent(const events::MasterConfigEvent& config,
                                                    std::shared_ptr<events::EventMeta> meta) override;

    const std::shared_ptr<WaterSortSettingsScriptable> _settings;
    WaterSortAdvertise _advertise;
};

}  // namespace vellicor::watersort
