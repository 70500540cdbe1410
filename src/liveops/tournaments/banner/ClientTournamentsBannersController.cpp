/*
 * Connects the tournament's banner to the holders of a screen. StartListening subscribes to the
 * module's banner provider and returns the banners that are visible already; later requests arrive
 * through the two handlers until StopListening removes them. Banners from both paths pass through
 * TryConvertBanner with the same adapter function.
 */
#include "liveops/tournaments/banner/ClientTournamentsBannersController.h"

#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/ui/TournamentsBannersProvider.h"

namespace vellicor::tournaments {

namespace {

events::EventBannerUiAdapter* AddAdapter(Node& banner) {
    return banner.GetOrAdd<BannerUiAdapter>();
}

}  // namespace

std::shared_ptr<ui::banners::BannerData> BannerUiAdapter::CreateBannerData(uint32_t eventId) const {
    // There may be no current tournament, and then the flag is false. The controller itself must
    // exist by now.
    const auto current = TournamentsController::Instance()->CurrentTournament();
    return std::make_shared<ui::banners::BannerData>(current && current->Data.IsBannerShown(),
                                                     JexoId(Constants::SystemId, Constants::SubsystemId, eventId), 0);
}

std::optional<std::vector<events::BannerRequestMeta>> ClientTournamentsBannersController::StartListening() {
    const Ref controller = TournamentsController::Instance();
    // The provider is null while the module is off, so this check comes before its use. No value
    // means that nothing was subscribed, while an empty list means that listening began with no
    // banner to show.
    if (!controller || !controller->IsEnabled()) return std::nullopt;
    _provider = controller->BannersProvider;
    _provider->OnBannerShowRequest.Add(this, &ClientTournamentsBannersController::OnBannerRequestShow);
    _provider->OnBannerHideByIdRequest.Add(this, &ClientTournamentsBannersController::OnBannerRequestHide);

    std::vector<events::BannerRequestMeta> visible;
    for (const auto& banner : _provider->GetVisibleBanners()) {
        if (auto request = events::TryConvertBanner(banner, AddAdapter)) visible.push_back(std::move(*request));
    }
    return visible;
}

void ClientTournamentsBannersController::StopListening() {
    // Still unset if StartListening gave up at its first check.
    if (!_provider) return;
    _provider->OnBannerShowRequest.RemoveAll(this);
    _provider->OnBannerHideByIdRequest.RemoveAll(this);
}

// The provider asks again with every update of the tournament.
void ClientTournamentsBannersController::OnBannerRequestShow(const ui::banners::BannerCreationData& creationData) {
    const JexoId& id = creationData.BannerData->JexoId;
    const events::EventBannerBase* known = FindBanner(id.SubsystemId, id.ItemId);
    // Leaves a banner that is on screen alone, despite the repeated requests. One that is known
    // but inactive goes on and is shown again.
    if (known && known->GetNode()->Active()) return;
    if (const auto request = events::TryConvertBanner(creationData, AddAdapter)) ShowBanner(*request);
}

}  // namespace vellicor::tournaments
