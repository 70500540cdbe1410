/*
 * Binds the tab bar's buttons and the screen manager into the given context, and requests the
 * Bootstrap scene as the first one.
 */
#include "app/navigation/InstallNavigation.h"

#include "app/common/HeldService.h"
#include "app/navigation/ILevelExits.h"
#include "app/navigation/SceneHelper.h"
#include "app/navigation/ScreenManager.h"
#include "app/navigation/TabBarButtonsAggregator.h"
#include "core/di/ContextBase.h"

namespace vellicor::app {

void InstallTabBarButtons(ContextBase& context) {
    context.Bind<TabBarButtonsAggregator>(std::make_shared<TabBarButtonsAggregator>());
}

void InstallNavigation(ContextBase& context) {
    // ScreenManager calls the exits without a null check when the player leaves a level.
    context.Bind<ScreenManager>(std::make_shared<ScreenManager>(HeldService<ILevelExits>(context)));
}

void LoadFirstScene(ContextBase&) {
    SceneHelper::LoadScene(ProjectScenes::Bootstrap);
}

}  // namespace vellicor::app
