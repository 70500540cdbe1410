/*
 * Describes the current tournament's banner and passes on requests to show or hide it. The UI
 * controller decides whether it is visible and which template it uses, and the tournament supplies
 * its id and start date.
 */
#include "liveops/tournaments/ui/TournamentsBannersProvider.h"

#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/model/TournamentsEventController.h"
#include "liveops/tournaments/model/TournamentsHelper.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"

namespace vellicor::tournaments {

std::vector<ui::banners::BannerCreationData> TournamentsBannersProvider::GetVisibleBanners() {
    if (!Controller.IsEnabled() || !Controller.UiController->CanShowUi()) return {};
    // CanShowUi is true only with a current tournament, so the pointer can be dereferenced here.
    return {CreateBanner(*Controller.CurrentTournament())};
}

std::shared_ptr<Template> TournamentsBannersProvider::GetBannerView() const {
    return Controller.UiController->GetBannerTemplate();
}

ui::banners::BannerCreationData TournamentsBannersProvider::CreateBanner(const TournamentEvent& tournament) {
    return {std::make_shared<ui::banners::BannerData>(Controller.UiController->IsBannerShown(), tournament.JexoBannerId,
                                                      static_cast<uint32_t>(tournament.StartDate)),
            [provider = Ref(this)] { return provider ? provider->GetBannerView() : nullptr; }};
}

void TournamentsBannersProvider::RequestBannerShow() {
    const auto current = Controller.CurrentTournament();
    if (!current || current->State != TournamentState::Active) return;
    // A banner already shown for this tournament may be requested again even if the launch gate
    // does not allow it now.
    if (Controller.EventController->GradualLaunchController->IsBannerCanShow() || current->Data.IsBannerShown()) {
        OnBannerShowRequest(CreateBanner(*current));
    }
}

void TournamentsBannersProvider::RequestBannerHide(const std::string& tournamentId) {
    if (const auto current = Controller.CurrentTournament()) {
        RequestHide(current->JexoBannerId);
    } else if (!tournamentId.empty()) {
        // With no tournament to read the id from, it is rebuilt from the hash of the tournament's
        // name.
        RequestHide(JexoId(Constants::SystemId, Constants::SubsystemId, TournamentsHelper::HashOf(tournamentId)));
    }
}

}  // namespace vellicor::tournaments
