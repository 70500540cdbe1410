#include "app/config/VellicorAbController.h"

#include "app/migration/InstallVersionController.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"

namespace vellicor::app {

ServiceTypes VellicorAbController::Dependencies() const {
    return Needs<InstallVersionController, platform::IJexoAppController, platform::IConfigController>();
}

}  // namespace vellicor::app
