#pragma once

#include "host/DeviceModule.h"

namespace vellicor::host {

// Advertising without advertisers: a placeholder that goes through the states of a real ad. There are no banners and no
// cross promotion.
class AdsModule : public DeviceModule {
public:
    explicit AdsModule(std::shared_ptr<Device> device);

private:
    bool Show(const char* message, bool isRewarded);

    bool _isShowing = false;
};

class CrossPromoModule : public DeviceModule {
public:
    explicit CrossPromoModule(std::shared_ptr<Device> device);
};

}  // namespace vellicor::host
