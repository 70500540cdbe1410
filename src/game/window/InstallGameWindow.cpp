/*
 * Registers the component classes of the game screen and binds the services that open and vary it.
 * The classes go into the application's asset registry, while the bindings go into whichever
 * context the caller passes. Installing the layout and the window also fetches assets through
 * App(), so the application's assets must be available by then. SerializedGameScreenLayout is both
 * registered here and loaded as an asset by InstallGameScreenLayout.
 */
#include "game/window/InstallGameWindow.h"

#include "core/di/ProjectContext.h"
#include "engine/Application.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/window/GameFieldMistakeOverrideProvider.h"
#include "game/window/GamePlayController.h"
#include "game/window/GamePlayUIPlane.h"
#include "game/window/GameScreenLayoutResolver.h"
#include "game/window/GameWindowController.h"
#include "game/window/GameWindowUiSceneSettings.h"
#include "game/window/PresentButtonProviders.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::game {

void InstallGameWindowClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<GameWindowView, GameWindowUiSceneSettings, SerializedGameScreenLayout, GameWindowLayoutController,
                 BannerLayoutElement, GameWindowScrollLayout>();
    registry.Add<GameNavBar, HintView, NavBarProgressExpandLayout, GameWindowNavBarsController,
                 GameWindowProgressController, GameWindowProgressText, GameWindowFinalButtonsController>();
    registry.Add<GameWindowOrientationController, GameViewAnchorsUpdater, GamePlayUIPlane, GameTimeTracker,
                 GameWindowTransitionController, GameWindowViewAbObjects, FadeSpotlight, EmptyDragArea>();
    registry.Add<GameWindowBackgroundController, GameBackground, AffirmationHeight, GameScreenShadow>();
}

void InstallGameBackground(ContextBase& context) {
    context.Bind<GameWindowBackgroundColorsAggregator>(std::make_shared<GameWindowBackgroundColorsAggregator>());
    context.Bind<BackgroundShowAnimationProvider>(std::make_shared<BackgroundShowAnimationProvider>());
    context.Bind<GameFieldMistakeOverrideProvider>(std::make_shared<GameFieldMistakeOverrideProvider>());
}

void InstallGameScreenLayout(ContextBase& context) {
    // The layout asset is fetched during this call and handed to the resolver, not looked up when
    // a layout is first needed.
    context.Bind<GameScreenLayoutResolver>(std::make_shared<GameScreenLayoutResolver>(
        App().GetAssets().Get<SerializedGameScreenLayout>("game/ScreenLayout")));
}

void InstallGameWindow(ContextBase& context) {
    context.BindWithImplementation<levels::ILevelOpener>(std::make_shared<GamePlayController>());
    // One object is bound under both types, so a provider added through the aggregate is also
    // asked by code that only knows IGameNavBarProvider. Two separate objects would leave the
    // second without those providers.
    auto navBars = std::make_shared<NavBarProviderAggregate>();
    context.Bind<NavBarProviderAggregate>(navBars);
    context.Bind<IGameNavBarProvider>(navBars);
    // The shipped objects back the usual button, which is used when each added provider returns
    // null or none was added.
    context.Bind<PresentButtonProviderAggregate>(std::make_shared<PresentButtonProviderAggregate>(
        App().GetAssets().Get<app::OptionalObjectsProvider>(app::OptionalObjectsProvider::Shipped)));
}

}  // namespace vellicor::game
