/*
 * Asks the orientation manager for the landscape lock if the feature is on, and otherwise leaves
 * the manager untouched. InstallOrientationLock must run before StartOrientationLock, which
 * fetches the wrapper and the manager from the context and uses both at once.
 */
#include "variants/tablet/LandscapeOrientationLockWrapper.h"

#include "app/device/DeviceOrientationManager.h"
#include "app/features/FeatureExtensions.h"
#include "core/di/ContextBase.h"

namespace vellicor::variants {

void LandscapeOrientationLockWrapper::Initialize(app::DeviceOrientationManager& orientation) {
    if (app::FeatureExtensions::Enabled(app::Feature::OrientationLock)) orientation.SetTabletLandscapeLocked(true);
}

void InstallOrientationLock(ContextBase& context) {
    context.Bind<LandscapeOrientationLockWrapper>(std::make_shared<LandscapeOrientationLockWrapper>());
}

void StartOrientationLock(ContextBase& context) {
    auto& orientation = *context.GetInstance<app::DeviceOrientationManager>();
    context.GetInstance<LandscapeOrientationLockWrapper>()->Initialize(orientation);
}

}  // namespace vellicor::variants
