/*
 * Defines two steps that change the current tournament in memory to show what its default setup
 * may not: avatars as prizes, and the looks of the promo popup. Both go through the one
 * TournamentsController and need a current tournament. Each writes its data first, and the promo
 * step then asks for the popup.
 */
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsAvatarController.h"
#include "liveops/tournaments/content/TournamentsResourceLoader.h"
#include "liveops/tournaments/model/TournamentsEventController.h"
#include "liveops/tournaments/popups/TournamentsPopUps.h"
#include "tests/support/SampleAvatars.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

void OfferTournamentAvatar(Tour&, StepValue places) {
    using namespace tournaments;
    struct Host {
        std::shared_ptr<SampleAvatars> Avatars = std::make_shared<SampleAvatars>();
    };
    TournamentsController& module = *TournamentsController::Instance();
    // Replaces the controller with one that takes its avatars from the samples, which the app
    // holds in shared storage.
    module.AvatarController = std::make_shared<TournamentsAvatarController>(module, App().Shared<Host>().Avatars);
    // Replaces the whole list for this leaderboard type with a single avatar, won by place; PLACES
    // is its third value.
    module.CurrentTournament()->AvailableAvatars[LeaderboardType::total_score] = {
        {1, LeaderboardType::total_score, static_cast<int>(NumberOf(places)), 0,
         TournamentsAvatarGiveType::PrizePlace}};
}

void OpenTournamentPromo(Tour&, StepValue look) {
    using namespace tournaments;
    TournamentsController& module = *TournamentsController::Instance();
    module.Data.PromoPopupShowMode = TournamentPromoPopupShowMode::EveryEvent;
    module.EventController->ResourcesLoader->BundleDataController->CurrentBundleData()->PromoPopupType =
        EnumValue<TournamentsPromoPopupType>(look).value();
    TournamentsEventProgressData& progress = module.CurrentTournament()->Data.Progress();
    // Forgets the visit to the tournament screen and the custom values before the request, so that
    // what the player did earlier in the tour doesn't count in it.
    progress.VisitedTournamentScreen = false;
    progress.CustomValues = {};
    module.PopUps->TryRequestPromoPopup(module.CurrentTournament());
}

const Steps LeaderboardSteps(
    "What other hosts show of tournaments",
    {
        {"tournament-avatar=PLACES", "rows have avatars, and so many places win one, until the next start",
         OfferTournamentAvatar},
        {"tournament-promo=LOOK",
         "asks for the promo: Default, DefaultWithCloseButton, Gradient or GradientWithCloseButton",
         OpenTournamentPromo},
    });

}  // namespace
}  // namespace vellicor::tests
