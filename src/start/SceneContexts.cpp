/*
 * Adds to the base set-up of two scenes, which runs first in both. The menu scene hides the banner
 * and then handles events and tournaments through optional services; the game scene binds the
 * background held in its own field.
 */
#include "start/SceneContexts.h"

#include "app/ads/IAdsVellicorManager.h"
#include "app/common/OptionalService.h"
#include "app/events/IAppStateSenders.h"
#include "app/events/IEventsAdapterApi.h"
#include "engine/Log.h"

namespace vellicor::start {

using namespace app;

void MenuSceneContext::InitContainer() {
    BaseSceneContext::InitContainer();
    OptionalService<IAdsVellicorManager>().HideBanner();
    Contain([] { OptionalService<app::IEventsAdapterApi>().ResetCurrentEventPlayRequest(); });
    Contain([] { OptionalService<app::ITournamentsWrapper>().ActivateTournamentsIfNeeded(); });
}

void GameSceneContext::InitContainer() {
    BaseSceneContext::InitContainer();
    Bind<game::GameBackground>(_gameBackground.Get());
}

}  // namespace vellicor::start
