#pragma once

#include <optional>

#include "liveops/events/worldmap/store/IWorldMapPurchasesAdapter.h"
#include "liveops/events/worldmap/store/WorldMapTicketsOffer.h"

namespace vellicor::worldmap {

class WorldMapController;
class WorldMapEvent;
class WorldMapNeedMoreTicketsController;

// Offers tickets for a video and in two packs, runs one video or purchase at a time, and credits what it brings. Both
// outlive the window in which they were begun, but the player may give up waiting for a purchase.
class WorldMapTicketsStore : public Object {
public:
    // The adapter may be null.
    WorldMapTicketsStore(WorldMapController& controller, std::shared_ptr<IWorldMapPurchasesAdapter> adapter)
        : _controller(controller), _adapter(std::move(adapter)) {}

    void Show(WorldMapEvent& event, const std::string& placement);
    void Close();
    bool IsPurchasing() const { return _attempt.has_value(); }
    void SetRewardedEnabled(bool isEnabled) { _isRewardedEnabled = isEnabled; }

    bool IsPack(const std::string& productId) const;
    // Credits a paid pack to the event for which it is being bought, or else to the first that takes restored packs.
    bool TryDeliver(const std::string& productId, const std::string& orderId);
    // Asks the game for the packs that were paid for earlier, if the event can take their tickets.
    static void AskForPaidPacks(const WorldMapEvent& event);

private:
    struct Attempt {
        std::shared_ptr<WorldMapEvent> Ev;
        WorldMapTicketsOffer Offer;
    };

    std::vector<WorldMapTicketsOffer> BuildOffers(const WorldMapEvent& event) const;
    void OnOfferClick(Attempt attempt);
    void WatchVideo(const Attempt& attempt);
    void BuyPack(const Attempt& attempt);
    void EndAttempt(bool hasSucceeded);
    void GiveUpPurchase();

    WorldMapController& _controller;
    const std::shared_ptr<IWorldMapPurchasesAdapter> _adapter;
    bool _isRewardedEnabled = true;
    Ref<WorldMapNeedMoreTicketsController> _window;
    std::optional<Attempt> _attempt;
};

}  // namespace vellicor::worldmap
