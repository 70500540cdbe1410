#pragma once

#include <cstdint>
#include <string>

#include "engine/Namespaces.h"
#include "engine/Object.h"
#include "liveops/events/watersort/WaterSortType.h"

namespace vellicor::watersort {

// What the watering can and the ruler ask of their screen.
class IGardenHost {
public:
    virtual ~IGardenHost() = default;

    virtual std::string ProgressText(uint32_t levels, uint32_t goal) const = 0;
    virtual std::string StageText(uint32_t stage, uint32_t stages) const = 0;
    virtual std::string AmountText(uint32_t amount) const = 0;
    virtual void PlaySound(Sounds sound, Action onFinished) = 0;

    virtual void ShowBanner() = 0;
    virtual void HideBanner() = 0;
    virtual void ShowInterstitial() = 0;
    // Has the can show the stage that is played next.
    virtual void UpdateWaterCanProgressBar() = 0;
};

}  // namespace vellicor::watersort
