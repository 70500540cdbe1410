#pragma once

#include "liveops/events/worldmap/store/WorldMapNeedMoreTicketsView.h"
#include "ui/windows/core/WaitingWindowController.h"

namespace vellicor::worldmap {

// The window of the ticket store. It ignores the back key, except while it waits for a purchase.
class WorldMapNeedMoreTicketsController : public ui::WaitingWindowController<WorldMapNeedMoreTicketsView>,
                                          public ui::IOpen<WorldMapNeedMoreTicketsData> {
public:
    std::string ScreenId() const override { return "g_get_more_tickets"; }
    void Open(WorldMapNeedMoreTicketsData data) override;

    void OnPurchaseStarted();
    // Takes the overlay away, if there is one. Then it calls back, or without a callback it takes touches again.
    void OnPurchaseFinished(Action onComplete);
    void Close();

private:
    void OnSubscribe() override;
    void OnEscape() override;
    void OnCloseClick();
    void OnWindowClosed(ui::IWindowController* window);
    void NotifyClosed() { Call(std::exchange(_data.OnCloseClick, {})); }

    WorldMapNeedMoreTicketsData _data;
    bool _isClosePending = false;  // the windows manager was busy when it was asked
};

}  // namespace vellicor::worldmap
