#pragma once

#include <algorithm>
#include <string_view>

#include "platform/config/IConfigController.h"

namespace vellicor::app {

struct JexoConfigExt {
    // A count from the remote configuration. A negative one gives the default, and no default is below 0.
    static int GetConfigIntZeroOrMore(platform::IConfigController& config, std::string_view name, int defaultValue) {
        defaultValue = std::max(defaultValue, 0);
        int value = config.GetConfigValue(name, defaultValue);
        return value < 0 ? defaultValue : value;
    }
};

}  // namespace vellicor::app
