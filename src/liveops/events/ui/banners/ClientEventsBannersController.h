#pragma once

#include "liveops/events/ui/banners/HolderBannersController.h"

namespace vellicor::events {

class SubControllerBannersAdapter;

// Shows the events' banners in the holders of a screen without a carousel.
class ClientEventsBannersController : public HolderBannersController {
public:
    static void Describe(auto& fields) {
        fields.template Class<ClientEventsBannersController, HolderBannersController>();
    }

private:
    std::optional<std::vector<BannerRequestMeta>> StartListening() override;
    void StopListening() override;

    Ref<SubControllerBannersAdapter> _adapter;
};

}  // namespace vellicor::events
