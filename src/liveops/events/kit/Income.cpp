#include "liveops/events/kit/Income.h"

#include <cmath>

namespace vellicor::events {

namespace {

double RoundIncome(double value, RoundLogic logic) {
    switch (logic) {
        case RoundLogic::CeilToInt:
            return std::ceil(value);
        case RoundLogic::FloorToInt:
            return std::floor(value);
        case RoundLogic::RoundToInt:
            return std::nearbyint(value);  // halves go to the even neighbour
    }
    throw std::out_of_range("A level's income has an unknown rounding");
}

// The base value is downloaded, so it may be anything that a float can hold.
uint32_t ClampIncome(double value) {
    return value > 0 ? static_cast<uint32_t>(std::min<double>(value, INT32_MAX)) : 0;
}

}  // namespace

uint32_t ComputeIncome(const IncomeRules& rules, float baseValue, const LevelIncome& level) {
    const float coefficient =
        level.RewardCoefficient < 0 && rules.IgnoresNegativeCoefficient ? 1 : level.RewardCoefficient;
    const uint32_t income = ClampIncome(RoundIncome(coefficient * baseValue, level.Round));
    const bool isForced = level.ForceRoundToOne && (baseValue != 0 || rules.ForcesOneOnZeroBase);
    return income == 0 && isForced ? 1 : income;
}

}  // namespace vellicor::events
