#include "liveops/tournaments/server/TimeStampController.h"

#include <algorithm>

#include "engine/DateTime.h"

namespace vellicor::tournaments {

int64_t TimeStampController::DeviceTimeStamp() {
    return DateTime::UtcNow().UnixSeconds();
}

// The device's clock may have been set since, so the result is kept out of the future, and valid.
int64_t TimeStampController::ConvertPastTime(int64_t deviceTime) const {
    return std::max<int64_t>(1, std::min(ApplyServerTimeStamp(deviceTime), ServerTimeStamp()));
}

void TimeStampController::UpdateTimeStamp(int64_t serverTime) {
    _localTimeStampOffsetFromServer = DeviceTimeStamp() - serverTime;
    _hasServerTimeStamp = true;
    OnTimestamp();
}

}  // namespace vellicor::tournaments
