/*
 * Adds the tournaments' component and asset classes to the one registry that the application's
 * assets own. The classes are given as template arguments, so the whole list is fixed at compile
 * time and the function needs no input. The calls are grouped by the part of the UI they serve:
 * calibration, banner, cards, then popups. No call uses the result of another.
 */
#include "liveops/tournaments/ui/InstallTournamentsUi.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/tournaments/banner/ClientTournamentsBannersController.h"
#include "liveops/tournaments/banner/TournamentBannerLooks.h"
#include "liveops/tournaments/banner/TournamentUiBannerView.h"
#include "liveops/tournaments/calibration/TournamentsCalibrationScreenView.h"
#include "liveops/tournaments/calibration/TournamentsParticles.h"
#include "liveops/tournaments/popups/AwardPages.h"
#include "liveops/tournaments/popups/FinishPopUps.h"
#include "liveops/tournaments/popups/TournamentsFinishedWithAwards.h"
#include "liveops/tournaments/popups/TournamentsGradualLaunchLockedPopup.h"
#include "liveops/tournaments/popups/TournamentsPopupContents.h"
#include "liveops/tournaments/popups/TournamentsTutorialPopUpVc.h"
#include "liveops/tournaments/ui/TournamentsTimer.h"
#include "liveops/tournaments/widgets/TournamentsWidgetContent.h"
#include "liveops/tournaments/widgets/TournamentsWidgetController.h"
#include "liveops/tournaments/widgets/WidgetActiveState.h"
#include "liveops/tournaments/widgets/WidgetStates.h"

namespace vellicor::tournaments {

// The application and its assets must exist before this runs, because the registry is reached
// through them.
void InstallTournamentsUiClasses() {
    // Bound as a reference, so that the classes are added to the assets' own registry and not to a
    // copy.
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<TournamentsTimer, TournamentsCalibrationScreenView>();
    registry.Add<TournamentsCalibrationScreenParticleStateSetter, TournamentsParticlesLayoutComponent>();

    registry.Add<TournamentUiBannerView, TournamentUiBannerStateActive, TournamentUiBannerStateCompleted>();
    registry.Add<TournamentsBannerContentRanked, BannerUiAdapter, ClientTournamentsBannersController>();

    registry.Add<TournamentsWidgetController, TournamentsWidgetButton, TournamentsWidgetContent>();
    registry.Add<WidgetMessage, WidgetCalibrationState, WidgetNoInternetState, WidgetLoadingState>();
    registry.Add<WidgetActiveState, WidgetActiveStateMainContent, WidgetPositionIndicator>();

    // The popups' classes cover the page assets and the launch settings as well as the views and
    // window controllers. A class added to these lists needs its header among the includes above.
    registry.Add<TournamentsPopupsPagesScriptable, TournamentsNextTimePopupScriptable>();
    registry.Add<TournamentsTutorialPagesScriptable, TournamentsGradualLaunchSettings>();
    registry.Add<TournamentsAwardPageMedalView, TournamentsAwardPageAvatarView, TournamentsAwardSliderPage>();
    registry.Add<TournamentsFinishedWithMedals, TournamentsFinishedWithAvatars>();
    registry.Add<TournamentsFinishedWithAwardsLayoutConfigurator>();
    registry.Add<TournamentsNextTimePopUpVc, TournamentsCalibrationFinishedPopUpVc>();
    registry.Add<TournamentsTutorialPopUpVc, TutorialSlideTextConfigurator, TutorialSlideConfigurator>();
    registry.Add<TournamentsGradualLaunchLockedPopupVc, TournamentsGradualLaunchLockedPopupContent>();
}

}  // namespace vellicor::tournaments
