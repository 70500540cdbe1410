#include "app/startup/SceneContexts.h"

#include "app/ads/IAdsVellicorManager.h"
#include "app/common/OptionalService.h"

namespace vellicor::app {

void MenuSceneContext::InitContainer() {
    BaseSceneContext::InitContainer();
    OptionalService<IAdsVellicorManager>().HideBanner();
}

void GameSceneContext::InitContainer() {
    BaseSceneContext::InitContainer();
    Bind<game::GameBackground>(_gameBackground.Get());
}

}  // namespace vellicor::app
