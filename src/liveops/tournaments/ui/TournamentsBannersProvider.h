#pragma once

#include "liveops/tournaments/TournamentsSubControllerBase.h"
#include "ui/banners/IBannersProvider.h"

namespace vellicor::tournaments {

class TournamentEvent;

// Offers the carousel one banner at most: that of the current tournament.
class TournamentsBannersProvider : public TournamentsSubControllerBase, public ui::banners::IBannersProvider {
public:
    using TournamentsSubControllerBase::TournamentsSubControllerBase;

    std::vector<ui::banners::BannerCreationData> GetVisibleBanners() override;
    std::shared_ptr<Template> GetBannerView() const;

    void RequestBannerShow();
    // Hides the current tournament's banner. The id only counts when there is no such tournament any more.
    void RequestBannerHide(const std::string& tournamentId = {});

private:
    ui::banners::BannerCreationData CreateBanner(const TournamentEvent& tournament);
};

}  // namespace vellicor::tournaments
