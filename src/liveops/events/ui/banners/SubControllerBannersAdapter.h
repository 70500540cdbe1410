#pragma once

#include "liveops/events/ui/banners/BannerProviders.h"
#include "ui/banners/IBannersProvider.h"

namespace vellicor::events {

class EventsController;

// Collects the banners of all event types, and offers each of them in both kinds: for holders and for the carousel. A
// type that is hidden for the time being shows no banner, but may still take one away.
class SubControllerBannersAdapter : public Object {
public:
    explicit SubControllerBannersAdapter(EventsController* controller) : _controller(controller) {}

    void Initialize();  // the event types must be registered by then

    Event<const BannerRequestMeta&> BannerRequestShow;
    Event<const ui::banners::BannerCreationData&> NewBannerRequestShow;
    Event<uint32_t, uint32_t> BannerRequestHide;  // the event's type and id

    std::vector<BannerRequestMeta> GetVisibleBanners() const;
    std::vector<ui::banners::BannerCreationData> GetVisibleBannersNew() const;

private:
    void OnShowRequest(const BannerRequestMeta& banner);
    void OnNewShowRequest(const ui::banners::BannerCreationData& banner);
    void OnHideRequest(uint32_t eventType, uint32_t eventId) { BannerRequestHide(eventType, eventId); }

    EventsController* _controller;
};

// Brings the events' banners into the game's carousel. Create it after the events controller.
class ClientEventsBannersProvider : public Object, public ui::banners::IBannersProvider {
public:
    ClientEventsBannersProvider();

    std::vector<ui::banners::BannerCreationData> GetVisibleBanners() override;

private:
    void OnShowRequest(const ui::banners::BannerCreationData& banner) { OnBannerShowRequest(banner); }
    void OnHideRequest(uint32_t eventType, uint32_t eventId) { RequestHide(CreateJexoBannerId(eventType, eventId)); }

    Ref<SubControllerBannersAdapter> _adapter;
};

}  // namespace vellicor::events
