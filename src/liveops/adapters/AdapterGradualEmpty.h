#pragma once

#include "engagement/gradual/IGradualController.h"

namespace vellicor::liveops {

// This game counts nothing for the gradual conditions, which is why it leaves them switched off.
class AdapterGradualEmpty : public engagement::IAdapterGradual {
public:
    bool IsConditionAvailable(uint32_t) override { return true; }
    uint32_t GetConditionCount(uint32_t) override { return 0; }
};

}  // namespace vellicor::liveops
