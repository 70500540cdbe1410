#pragma once

#include "engine/Describe.h"

namespace vellicor::platform {

// A developer's settings for the configuration, kept between runs.
struct DevConfigData {
    bool IsSkipVersionCheck = false;

    static DevConfigData& Instance();
    static void Save();

    static void Describe(auto& fields) {
        fields.template Class<DevConfigData>();
        fields("IsSkipVersionCheck", &DevConfigData::IsSkipVersionCheck, Public);
    }
};

}  // namespace vellicor::platform
