/*
 * Numbers the kinds of booster that serve as keys in BoosterCounts.
 */
#pragma once

#include <cstdint>

namespace vellicor::savedata {

enum class BoosterType : uint8_t {
    Preview = 1,
    Focus = 2,
    Outline = 3,
    Hint = 4,
    HintStore = 5,
    SoftHint = 6,
};

}  // namespace vellicor::savedata
