#pragma once

#include "liveops/events/kit/TimedController.h"
#include "liveops/events/worldmap/WorldMapConfigParams.h"
#include "liveops/events/worldmap/WorldMapEvent.h"
#include "liveops/events/worldmap/WorldMapLevelRequests.h"
#include "liveops/events/worldmap/store/WorldMapTicketsStore.h"

namespace vellicor::worldmap {

class WorldMapUi;

struct WorldMapControllerInitializationData {
    std::shared_ptr<WorldMapSettingsScriptable> Settings;
    std::shared_ptr<IWorldMapPurchasesAdapter> PurchasesAdapter;  // without one, no packs are sold
    events::KitSetup Setup;                                       // its click sound is taken from the settings
};

// The world map event type: the player pays tickets for the places of a journey, and plays a picture of each. Tickets
// come from the pictures of the main game, from videos and from the store.
class WorldMapController : public events::TimedControllerOf<WorldMapEvent> {
public:
    static constexpr const char* PointWinScreenTitleKey = "um_worldmap_win_screen_completed_title";

    explicit WorldMapController(WorldMapControllerInitializationData data);

    static WorldMapController* Instance();  // of this run, or null

    const WorldMapSettingsScriptable& Settings() const { return *_settings; }
    WorldMapConfigParams ReadConfigParams() const;  // as they are now
    WorldMapUi& Ui() const;
    WorldMapTicketsStore& Store() const { return *_store; }
    WorldMapLevelRequests& Requests() { return _requests; }

    // ---- For the game ----

    // Raised when an event can take the packs that were paid for while none could.
    Event<> RestoreReady;
    // Every paid pack arrives here, also one that the store's window waits for. Returns true once its tickets are saved,
    // now or earlier; otherwise the game keeps the purchase and offers it again.
    bool TryApplyRestoredPurchase(const std::string& productId, const std::string& orderId);

    void SetRewardedEnabled(bool isEnabled) { _store->SetRewardedEnabled(isEnabled); }
    void SetNextLevelStartContinued(bool isContinued) { _requests.MarkNextStartContinued(isContinued); }
    std::string GetPointWinScreenSubtitle(const events::EventPlayRequest& request) const;  // empty if it is unknown

private:
    bool CheckIsEnabled() override { return ReadConfigParams().IsEnabled(); }
    void Start() override;
    std::unique_ptr<events::EventLedger> OpenLedger() override;
    std::shared_ptr<events::TimedEvent> CreateEvent(const events::MasterConfigEvent& config,
                                                    std::shared_ptr<events::EventMeta> meta) override;
    void OnMainLevel(const events::MainLevel& level) override;
    void OnLevelWithoutEvent(const std::string& report, uint32_t eventId) override;
    bool WasDelivered(const std::string& orderId);
    const std::vector<std::string>& OrdersOfEarlierEvent(uint32_t eventId);

    const std::shared_ptr<WorldMapSettingsScriptable> _settings;
    const std::shared_ptr<WorldMapTicketsStore> _store;
    WorldMapLevelRequests _requests;
    std::map<uint32_t, std::vector<std::string>> _earlierOrders;  // of the events that don't run, once they were read
    bool _hasStarted = false;
};

}  // namespace vellicor::worldmap
