#include "liveops/tournaments/server/TimeStampController.h"

#include <algorithm>

#include "core/threading/RoutineManager.h"
#include "engine/DateTime.h"

namespace vellicor::tournaments {

namespace {

Routine WaitAndCall(int64_t seconds, Action action) {
    co_await WaitReal(static_cast<double>(seconds));
    action();
}

}  // namespace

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

RoutineHandle CallAfterSeconds(int64_t seconds, Action action) {
    return RoutineManager::Instance()->StartCor(WaitAndCall(seconds, std::move(action)));
}

}  // namespace vellicor::tournaments
