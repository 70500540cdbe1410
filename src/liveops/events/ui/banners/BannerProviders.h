#pragma once

#include <vector>

#include "engine/Event.h"
#include "engine/assets/Template.h"
#include "ui/banners/BannerData.h"

// How an event type announces its banners.
namespace vellicor::events {

// A banner for a holder.
struct BannerRequestMeta {
    uint32_t EventType = 0;
    uint32_t EventId = 0;
    std::shared_ptr<Template> View;  // with an EventBannerBase on its root
    uint32_t StartDate = 0;
};

// Offers banners for holders. Its hide request takes away a banner of either kind.
class IEventTypeProviderBanner {
public:
    virtual ~IEventTypeProviderBanner() = default;

    Event<const BannerRequestMeta&> BannerRequestShow;
    Event<uint32_t, uint32_t> BannerRequestHide;  // the event's type and id

    virtual std::vector<BannerRequestMeta> GetVisibleBanners() { return {}; }
};

// Offers banners for the carousel.
class IEventTypeProviderUiBanner {
public:
    virtual ~IEventTypeProviderUiBanner() = default;

    Event<const ui::banners::BannerCreationData&> NewBannerRequestShow;

    virtual std::vector<ui::banners::BannerCreationData> GetVisibleBannersNew() = 0;
};

// Returns the id of an event's banner. The carousel holds at most one banner for an id.
ui::banners::JexoBannerId CreateJexoBannerId(uint32_t eventType, uint32_t eventId);

}  // namespace vellicor::events
