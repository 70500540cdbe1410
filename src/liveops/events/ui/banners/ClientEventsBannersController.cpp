/*
 * Connects the base's holder logic to the adapter that gathers the banners of all event types:
 * requests are followed while the screen is shown, and the banners visible at that moment are
 * returned as the starting set.
 */
#include "liveops/events/ui/banners/ClientEventsBannersController.h"

#include "liveops/events/core/EventsController.h"
#include "liveops/events/ui/banners/SubControllerBannersAdapter.h"

namespace vellicor::events {

std::optional<std::vector<BannerRequestMeta>> ClientEventsBannersController::StartListening() {
    const EventsController* events = EventsController::Instance();
    // On nullopt the base's OnShow stays unshown, so a later OnShow tries again.
    if (!events || !events->IsEnabled() || !events->IsInitialized()) return std::nullopt;
    _adapter = &events->BannersAdapter();
    _adapter->BannerRequestShow.Add(this, &ClientEventsBannersController::ShowBanner);
    _adapter->BannerRequestHide.Add(this, &ClientEventsBannersController::HideBanner);
    return _adapter->GetVisibleBanners();
}

void ClientEventsBannersController::StopListening() {
    if (!_adapter) return;
    _adapter->BannerRequestShow.RemoveAll(this);
    _adapter->BannerRequestHide.RemoveAll(this);
}

}  // namespace vellicor::events
