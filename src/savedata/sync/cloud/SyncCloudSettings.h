#pragma once

#include <vector>

#include "engine/assets/Asset.h"

namespace vellicor::savedata {

class SyncCloudSettings : public Asset {
public:
    static constexpr const char* Shipped = "cloud/SyncCloudSettings";

    static void Describe(auto& fields) {
        fields.template Class<SyncCloudSettings, Asset>();
        fields("retryDelays", &SyncCloudSettings::RequestDelays);
        fields("useOnlySystemPermission", &SyncCloudSettings::UseOnlySystemPermission);
    }

    std::vector<int> RequestDelays = {30, 60, 120, 300};  // seconds before each new try of a failed fetch
    bool UseOnlySystemPermission = false;                 // the sign-in alone decides, and the player has no switch
};

}  // namespace vellicor::savedata
