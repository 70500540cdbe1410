/*
 * Registers the game's component and asset classes at the engine's ComponentRegistry.
 * InstallClasses is the single entry point: it adds the shell's own classes directly and then
 * calls one install function after another for the features, which live in their own namespaces.
 * The calls take no arguments and their results are not used, so nothing is passed from one
 * feature to the next here. A new feature with classes to register needs its call in this list.
 */
#include "app/common/ProjectSettings.h"
#include "app/device/DeviceOrientationManager.h"
#include "app/features/FeatureConfig.h"
#include "app/navigation/BackButtonModuleListener.h"
#include "app/time/DateController.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "start/BootstrapSceneContext.h"
#include "start/Installs.h"
#include "start/SceneContexts.h"
#include "start/SplashController.h"
#include "start/StartOrder.h"
#include "start/VellicorContext.h"

namespace vellicor::start {

namespace {

// Covers the classes that belong to no single feature: the project context and splash, the
// contexts of the scenes, and settings. Other start code relies on some of them by type, as
// InstallAppController does when it looks for SplashController in the scenes and loads
// ProjectSettings from the assets.
void InstallShellClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<VellicorContext, SplashController, app::DateController, app::DeviceOrientationManager>();
    // BaseSceneContext is registered beside the contexts of the particular scenes, so it is a
    // class in its own right here and not just their base.
    registry.Add<BaseSceneContext, BootstrapSceneContext, MenuSceneContext, GameSceneContext>();
    registry.Add<app::BackButtonModuleListener, app::FeatureConfig, app::ProjectSettings>();
}

}  // namespace

// One line for each feature, in alphabetical order.
void InstallClasses() {
    InstallShellClasses();
    adapters::InstallAwardsClasses();
    adapters::InstallDailyChallengeClasses();
    adapters::InstallTodaysGoalsClasses();
    adapters::InstallLiveEventClasses();
    adapters::InstallSyncClasses();
    adapters::InstallTournamentsClasses();
    app::InstallAdsClasses();
    app::InstallLoadingClasses();
    app::InstallPopupClasses();
    app::InstallRateUsClasses();
    daily::InstallDailyChallengeUiClasses();
    devtools::InstallDevToolsClasses();
    economy::InstallEconomyClasses();
    events::InstallEventUiClasses();
    events::InstallKitUiClasses();
    game::InstallBoardClasses();
    game::InstallDeckClasses();
    game::InstallEffectClasses();
    game::InstallGameWindowClasses();
    game::InstallHintClasses();
    game::InstallPieceClasses();
    game::InstallWinClasses();
    leaderboards::InstallLeaderboardClasses();
    levels::InstallLevelClasses();
    liveops::InstallLiveOpsServiceClasses();
    net::InstallNetClasses();
    platform::InstallPlatform();
    presentation::InstallPresentationClasses();
    bookstory::InstallBookStoryClasses();
    preparation::InstallPreparationClasses();
    retention::InstallExtraPiecesClasses();
    retention::InstallStreakClasses();
    screens::InstallCommonScreenClasses();
    screens::InstallMainWindowClasses();
    screens::InstallMeClasses();
    screens::InstallWinScreenClasses();
    teamgoal::InstallTeamGoalClasses();
    ui::InstallUiClasses();
    variants::InstallHintVariantClasses();
    variants::InstallAnimationClasses();
    variants::InstallBoardVariantClasses();
    postcard::InstallPostcardClasses();
    postcardleaderboards::InstallPostcardsLeaderboardsClasses();
    watersort::InstallWaterSortClasses();
    worldmap::InstallWorldMapClasses();
}

}  // namespace vellicor::start
