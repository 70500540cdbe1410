#pragma once

#include "liveops/events/ui/banners/BannerAdapters.h"
#include "liveops/tournaments/banner/SimpleBannerHolder.h"

namespace vellicor::tournaments {

class TournamentsBannersProvider;

// Lets the tournament's banner view on its node live in a holder.
class BannerUiAdapter : public events::EventBannerUiAdapter {
public:
    static void Describe(auto& fields) { fields.template Class<BannerUiAdapter, events::EventBannerUiAdapter>(); }

private:
    std::shared_ptr<ui::banners::BannerData> CreateBannerData(uint32_t eventId) const override;
};

// Shows the tournament's banner in a holder of a screen without a carousel.
class ClientTournamentsBannersController : public events::HolderBannersController {
public:
    static void Describe(auto& fields) {
        fields.template Class<ClientTournamentsBannersController, events::HolderBannersController>();
    }

private:
    std::optional<std::vector<events::BannerRequestMeta>> StartListening() override;
    void StopListening() override;

    void OnBannerRequestShow(const ui::banners::BannerCreationData& creationData);
    void OnBannerRequestHide(const JexoId& bannerId) { HideBanner(bannerId.SubsystemId, bannerId.ItemId); }

    Ref<TournamentsBannersProvider> _provider;
};

}  // namespace vellicor::tournaments
