#pragma once

#include "platform/ab/JexoAbController.h"

namespace vellicor::app {

// The player's groups in the A/B tests. The game starts once they are known.
class VellicorAbController : public platform::JexoAbController {
public:
    ServiceTypes Dependencies() const override;
};

}  // namespace vellicor::app
