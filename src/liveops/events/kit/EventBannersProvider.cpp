/*
 * Feeds the carousel in two ways: single requests when an event wants its banner shown, and a full
 * list when the carousel asks. Both build their entries with BannerOf, which defers making the
 * view until it is wanted. The set of shown ids holds back single requests only.
 */
#include "liveops/events/kit/EventBannersProvider.h"

#include "liveops/events/kit/KitController.h"

namespace vellicor::events {

void EventBannersProvider::RequestShowBanner(KitEvent& event) {
    // Once SetShown takes the id out again, a new request goes through.
    if (!_shown.contains(event.EventId())) NewBannerRequestShow(BannerOf(event));
}

void EventBannersProvider::RequestHideBanner(uint32_t eventId) {
    BannerRequestHide(_controller.Info().Id, eventId);
}

void EventBannersProvider::SetShown(uint32_t eventId, bool isShown) {
    if (isShown) {
        _shown.insert(eventId);
    } else {
        _shown.erase(eventId);
    }
}

std::vector<ui::banners::BannerCreationData> EventBannersProvider::GetVisibleBannersNew() {
    std::vector<ui::banners::BannerCreationData> banners;
    for (const auto& event : _controller.KitEvents()) {
        // The shown set is not asked here, so a banner that is already on display is listed as
        // well.
        if (event->IsCanShowBanner() && !event->HasFlag(EventFlag::BannerDisappearShown))
            banners.push_back(BannerOf(*event));
    }
    return banners;
}

// The carousel may ask for the view much later, when the event has gone.
ui::banners::BannerCreationData EventBannersProvider::BannerOf(KitEvent& event) const {
    return {std::make_shared<ui::banners::BannerData>(event.HasFlag(EventFlag::BannerShown),
                                                      CreateJexoBannerId(event.Info().Id, event.EventId()),
                                                      event.StartDate()),
            [event = Ref(&event)] {
                return event && !event->IsTerminated() ? event->Controller().Screens().BannerView(*event) : nullptr;
            }};
}

}  // namespace vellicor::events
