#pragma once

#include "host/DeviceModule.h"

namespace vellicor::host {

// A help desk that nobody answers: tickets are written down in the local log.
class HelpDeskModule : public DeviceModule {
public:
    explicit HelpDeskModule(std::shared_ptr<Device> device);
};

}  // namespace vellicor::host
