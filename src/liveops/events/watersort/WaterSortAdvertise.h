#pragma once

#include <memory>

#include "engine/Math.h"
#include "engine/Namespaces.h"

namespace vellicor::watersort {

class WaterSortController;

// The game's adverts, for the event's screen. As it stands, it shows none.
class IWaterSortAdvertiseController {
public:
    virtual ~IWaterSortAdvertiseController() = default;
    virtual bool OverrideBannerRectSize() const { return false; }  // the screen must reserve the size below
    virtual Vec2 GetBannerRectSize() const { return {}; }
    virtual void ShowBanner(Vec2 bannerAreaSize) {}
    virtual void HideBanner() {}
    virtual void ShowInterstitial() {}
};

// Lets the screen's adverts through unless the player has none, or their remote switch is off at that moment.
class WaterSortAdvertise : public IWaterSortAdvertiseController {
public:
    WaterSortAdvertise(WaterSortController& controller, std::shared_ptr<IWaterSortAdvertiseController> ads);

    bool OverrideBannerRectSize() const override { return _ads->OverrideBannerRectSize(); }
    Vec2 GetBannerRectSize() const override { return _ads->GetBannerRectSize(); }
    void ShowBanner(Vec2 bannerAreaSize) override;
    void HideBanner() override;
    void ShowInterstitial() override;

private:
    bool IsBannerAllowed() const;
    bool IsAllowed(const char* key, bool isOnByDefault) const;

    WaterSortController& _controller;
    std::shared_ptr<IWaterSortAdvertiseController> _ads;
    bool _isBannerShown = false;
};

}  // namespace vellicor::watersort
