#pragma once

#include "liveops/events/ui/banners/BannerAdapters.h"

namespace vellicor::teamgoal {

// The team goal's banner for a host that lays its banners out in holders. It stands beside the EventBanner on the root of
// a template, and shows the event itself even while that is locked.
class TeamGoalEventBanner : public events::EventBannerUiAdapter {
public:
    static void Describe(auto& fields) { fields.template Class<TeamGoalEventBanner, events::EventBannerUiAdapter>(); }

    void Configure(events::IBannerHolder& bannerHolder, uint32_t eventId) override;
    void Hide(Action onDone) override;
};

}  // namespace vellicor::teamgoal
