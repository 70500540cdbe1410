#pragma once

#include <cstdint>
#include <string>
#include <tuple>

#include "engine/Object.h"

namespace vellicor::ui::controls {

// A count as the player reads it: "12", "+5", "1.2K".
class IAmountFormatter {
public:
    virtual ~IAmountFormatter() = default;
    virtual std::string GetAmountLocalized(int32_t rewardAmount, bool withPlus) = 0;
};

class AmountFormatter : public Object, public IAmountFormatter {
public:
    std::string GetAmountLocalized(int32_t rewardAmount, bool withPlus) override;
    // `mask` holds {0} for the plus, {1} for the number and {2} for its suffix.
    virtual std::string GetCounterFormatted(int32_t amount, const std::string& mask, const std::string& symbolK,
                                            const std::string& symbolM, bool withPlus);
    // The whole part, the first decimal (cut off, not rounded), whether there is a suffix, and the suffix.
    virtual std::tuple<int32_t, int32_t, bool, std::string> GetCounterValuesFormatted(int32_t value,
                                                                                      const std::string& symbolK,
                                                                                      const std::string& symbolM);
    virtual std::string FormatDecimal(int32_t first, int32_t second);
};

}  // namespace vellicor::ui::controls
