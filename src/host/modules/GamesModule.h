#pragma once

#include "host/DeviceModule.h"

namespace vellicor::host {

// A games service whose cloud is a folder with one file for each saved game. Several data folders can share it, also
// while their games run side by side. GamesSettings chooses the folder and every answer. Achievements are a table in
// the device's own memory.
class GamesModule : public DeviceModule {
public:
    explicit GamesModule(std::shared_ptr<Device> device);
};

}  // namespace vellicor::host
