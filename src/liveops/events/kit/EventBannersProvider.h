#pragma once

#include <set>

#include "liveops/events/ui/banners/BannerProviders.h"

namespace vellicor::events {

class KitController;
class KitEvent;

// Offers the banners of a type's events to the carousel, and takes them away.
class EventBannersProvider : public IEventTypeProviderBanner, public IEventTypeProviderUiBanner {
public:
    explicit EventBannersProvider(KitController& controller) : _controller(controller) {}

    void RequestShowBanner(KitEvent& event);
    void RequestHideBanner(uint32_t eventId);
    // A banner that is marked as shown is not requested again.
    void SetShown(uint32_t eventId, bool isShown);

    std::vector<ui::banners::BannerCreationData> GetVisibleBannersNew() override;

private:
    ui::banners::BannerCreationData BannerOf(KitEvent& event) const;

    KitController& _controller;
    std::set<uint32_t> _shown;
};

}  // namespace vellicor::events
