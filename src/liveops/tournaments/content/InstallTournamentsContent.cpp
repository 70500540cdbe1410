/*
 * Adds the component classes of the tournaments' content to the application's own registry in one
 * call. The application and its assets must exist by then, and the call belongs before the loading
 * of content that uses these classes.
 */
#include "liveops/tournaments/content/InstallTournamentsContent.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/tournaments/content/TournamentsBundleData.h"
#include "liveops/tournaments/controls/TournamentsSimpleLocalizedTmpFont.h"
#include "liveops/tournaments/controls/TournamentsText.h"
#include "liveops/tournaments/controls/TournamentsThemedColorList.h"
#include "liveops/tournaments/leaderboards/LeaderboardPlayerEntryView.h"
#include "liveops/tournaments/leaderboards/TournamentsLeaderboardsScreenView.h"
#include "liveops/tournaments/leaderboards/TournamentsPodium.h"
#include "liveops/tournaments/promo/TournamentsAvatarsPromotionPopup.h"
#include "liveops/tournaments/promo/TournamentsChangeNicknamePopupVc.h"
#include "liveops/tournaments/promo/TournamentsPromoPopup.h"

namespace vellicor::tournaments {

void InstallTournamentsContentClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    // The lines group the classes only for the reader: each call adds to the same registry. A new
    // component class for this content needs its place in one of them.
    registry.Add<TournamentsBundleData, TournamentsPromoWidgetScriptable, TournamentsThemesProvider>();
    registry.Add<ThemeSettingTournaments, ThemedColorTournaments, TournamentsThemedColorList, TournamentsColorSource>();
    registry.Add<TournamentsSimpleLocalizedTmpFont, TournamentsText>();

    // TournamentsCalibrationScreenView, on which the leaderboards' views are based, isn't
    // registered by this function, so adding these doesn't cover it.
    registry.Add<TournamentsLeaderboardsScreenView, TournamentsLeaderboardsModalScreenView, LeaderboardView>();
    registry.Add<LeaderboardPlayerEntryView, LeaderboardPlayerEntryChangeNicknameButton, PlayerAvatarViewDefault>();
    registry.Add<LeaderboardPlayerEntryGift, LeaderboardPlayerEntryGiftPopover, LoadingPicture>();
    registry.Add<TournamentsFlyGiftAnimation, TournamentsFlyGiftAnimationItem, TournamentsPodium>();

    registry.Add<TournamentsAvatarsPromotionPopup, TournamentsChangeNicknamePopupVc>();
    registry.Add<TournamentsPromoPopup, TournamentsPromoPopupWithGradient, TournamentsPromoPopupContent>();
}

}  // namespace vellicor::tournaments
