#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Application.h"
#include "engine/DateTime.h"

namespace vellicor::desktop {

// What the program was asked for. Help lists the options.
struct CommandLine {
    bool WantsHelp = false;
    ApplicationOptions Options;  // the data folder is empty unless --data names one
    std::string Scenario;
    std::string CloudFolder;
    std::optional<DateTime> Date;

    static CommandLine Read(const std::vector<std::string>& words);  // throws std::invalid_argument
    static std::string Help(const std::string& assetsFolder);
};

}  // namespace vellicor::desktop
