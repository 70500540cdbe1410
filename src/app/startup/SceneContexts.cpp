/*
 * Adds to the common scene setup what two kinds of scene need: the menu hides the banner and
 * resets the current event's play request, and the game binds its background.
 */
#include "app/startup/SceneContexts.h"

#include "app/ads/IAdsVellicorManager.h"
#include "app/common/OptionalService.h"
#include "liveops/adapters/IEventsAdapterApi.h"

namespace vellicor::app {

void MenuSceneContext::InitContainer() {
    BaseSceneContext::InitContainer();
    OptionalService<IAdsVellicorManager>().HideBanner();
    OptionalService<liveops::IEventsAdapterApi>().ResetCurrentEventPlayRequest();
}

void GameSceneContext::InitContainer() {
    BaseSceneContext::InitContainer();
    Bind<game::GameBackground>(_gameBackground.Get());
}

}  // namespace vellicor::app
