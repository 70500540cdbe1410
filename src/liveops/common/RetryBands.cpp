/*
 * Hands out one random delay for each repeat, from the band that the retry counter points at, and
 * moves the counter on.
 */
#include "liveops/common/RetryBands.h"

#include "engine/Application.h"
#include "engine/Random.h"

namespace vellicor::liveops {

std::optional<int64_t> RetryBands::NextDelaySeconds() {
    constexpr std::pair<int, int> minutes[MaxRetryCount] = {{3, 5}, {10, 15}, {300, 359}};
    if (_currentRetry == MaxRetryCount) return std::nullopt;
    const auto [least, most] = minutes[_currentRetry++];
    // The upper end is exclusive, hence the 1: the first band gives 3, 4 or 5 minutes, that is
    // 180, 240 or 300 seconds.
    return App().GetRandom().Range(least, most + 1) * 60;
}

}  // namespace vellicor::liveops
