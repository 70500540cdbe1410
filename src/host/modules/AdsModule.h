#pragma once

#include "engine/Routine.h"
#include "host/Card.h"
#include "host/DeviceModule.h"

namespace vellicor::host {

// Advertising without advertisers: cards that go through the states of real adverts, as the device's settings say.
class AdsModule : public DeviceModule {
public:
    explicit AdsModule(std::shared_ptr<Device> device);

private:
    const HostSettings::AdsSettings& Settings() { return _device->Settings().Ads; }
    void SendStatus();
    void ShowBanner(bool isAtTop, int inset);
    void HideBanner();
    bool Show(bool isRewarded, const std::string& placement);
    Routine Play(bool isRewarded, HostSettings::AdvertAnswer answer);

    Ref<BannerCard> _banner;
    int _bannerHeight = 0;  // pixels
    RoutineHandle _advert;
};

class CrossPromoModule : public DeviceModule {
public:
    explicit CrossPromoModule(std::shared_ptr<Device> device);

private:
    Routine Play();

    RoutineHandle _promotion;
};

}  // namespace vellicor::host
