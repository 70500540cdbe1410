#pragma once

#include <cstdint>
#include <optional>

namespace vellicor::liveops {

// Spaces out the repeats of a request to a leaderboard server: after 3 to 5 minutes, 10 to 15 minutes, and 5 to 6 hours.
// The delays are random, so that the players don't all come back at once after an outage.
class RetryBands {
public:
    static constexpr int MaxRetryCount = 3;

    // These failures may be over in a moment: no answer at all, or one of a gateway.
    static bool IsPassingFailure(int64_t statusCode) {
        return statusCode == 0 || statusCode == 502 || statusCode == 504;
    }

    std::optional<int64_t> NextDelaySeconds();  // empty once all repeats are used up
    void SkipToLastBand() { _currentRetry = MaxRetryCount - 1; }
    void Reset() { _currentRetry = 0; }

private:
    int _currentRetry = 0;
};

}  // namespace vellicor::liveops
