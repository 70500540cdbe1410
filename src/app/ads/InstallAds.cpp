#include "app/ads/InstallAds.h"

#include "app/ads/DeviceAds.h"
#include "core/di/ContextBase.h"
#include "platform/ads/AdsManager.h"

namespace vellicor::app {

void InstallAds(ContextBase& context) {
    context.Bind<platform::IAdsManager>(std::make_shared<platform::AdsManager>());
    context.Bind<IAdsVellicorManager>(std::make_shared<DeviceAds>());
}

}  // namespace vellicor::app
