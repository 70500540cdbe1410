#pragma once

#include "host/DeviceModule.h"

namespace vellicor::host {

// The user's consent, by the settings, and the pages about privacy.
class ConsentModule : public DeviceModule {
public:
    explicit ConsentModule(std::shared_ptr<Device> device);
};

}  // namespace vellicor::host
