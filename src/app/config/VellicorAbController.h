#pragma once

#include "app/config/AbGroupsWrapper.h"
#include "platform/ab/JexoAbController.h"

namespace vellicor::app {

// The player's groups in the A/B tests. The game starts once they are known.
class VellicorAbController : public platform::JexoAbController, public IActualGroupsProvider {
public:
    std::vector<std::string> ActualGroups() const override { return JexoAbController::ActualGroups(); }
    ServiceTypes Dependencies() const override;
};

}  // namespace vellicor::app
