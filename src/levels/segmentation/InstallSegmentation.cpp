/*
 * Sets up the sorting of players by level time in two steps. The first binds an empty wrapper, the
 * second fills it from other services, so it has to run after the wrapper and those services are
 * bound.
 */
#include "levels/segmentation/InstallSegmentation.h"

#include "app/config/VellicorAbController.h"
#include "core/di/ContextBase.h"
#include "levels/catalogue/ILevelCatalog.h"
#include "levels/flow/LevelEvents.h"
#include "levels/segmentation/LevelsSegmentationWrapper.h"

namespace vellicor::levels {

void InstallLevelsSegmentation(ContextBase& context) {
    context.Bind<LevelsSegmentationWrapper>(std::make_shared<LevelsSegmentationWrapper>());
}

void StartLevelsSegmentation(ContextBase& context) {
    context.GetInstance<LevelsSegmentationWrapper>()->Initialize(
        *context.GetInstance<app::VellicorAbController>(), *context.GetInstance<LevelEvents>(),
        context.GetInstance<ILevelCatalog>(), *context.GetInstance<savedata::SaveDataStorage>());
}

}  // namespace vellicor::levels
