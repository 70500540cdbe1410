#pragma once

#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/worldmap/store/WorldMapNeedMoreTicketsController.h"

namespace vellicor::worldmap {

class WorldMapController;

// The screens of the world map: its map, its ticket store, and the kit's popups.
class WorldMapUi : public events::EventTypeUi {
public:
    explicit WorldMapUi(WorldMapController& controller);

    events::EventUiPaths Paths(const events::KitEvent& event) const override;
    bool OpenPopup(events::KitEvent& event, events::EventPopup popup, events::PopupRequest request) override;
    bool OpenPromoPopup(events::KitEvent& event, events::PopupRequest request, bool animated) override;
    bool OpenEventScreen(uint32_t eventId, const std::string& placement, bool isBackToWinScreen) override;
    // The game's action sheet keeps its own colours.
    std::shared_ptr<events::EventActionSheetData> GetActionSheetData(uint32_t) override { return nullptr; }

    // Fills in the sorting. Returns null if the window can't be opened.
    WorldMapNeedMoreTicketsController* OpenTicketsStore(WorldMapNeedMoreTicketsData data);

private:
    bool OpenScreen(events::KitEvent& event, const ScreenRequest& request) override;
    void CloseScreen(events::EventWindow window) override;
    std::shared_ptr<Sprite> DefaultAppIcon() const override;
    std::string LoseText(events::KitEvent& event) const override;

    WorldMapController& _worldMap;
    bool _isBackToWinScreen = false;  // only while the game's request for the screen runs
};

}  // namespace vellicor::worldmap
