#pragma once

#include <vector>

#include "engine/Event.h"
#include "ui/banners/BannerData.h"

namespace vellicor::ui::banners {

// A source of banners for the carousel: the game itself, an event, the tournaments.
class IBannersProvider {
public:
    virtual ~IBannersProvider() = default;

    Event<const BannerCreationData&> OnBannerShowRequest;
    // The same request in both forms of the id. Listen to either one; raise them with RequestHide.
    Event<const JexoId&> OnBannerHideByIdRequest;
    Event<const JexoBannerId&> OnBannerHideRequest;

    // The banners that should be on screen now.
    virtual std::vector<BannerCreationData> GetVisibleBanners() = 0;

protected:
    void RequestHide(JexoId id) {
        OnBannerHideByIdRequest(id);
        OnBannerHideRequest(JexoBannerId::FromJexoId(id));
    }
    void RequestHide(const JexoBannerId& id) { RequestHide(id.ToJexoId()); }
};

}  // namespace vellicor::ui::banners
