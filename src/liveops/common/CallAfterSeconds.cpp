/*
 * Starts a routine on the shared RoutineManager that waits and then runs the action once; the
 * handle returned is that routine's.
 */
#include "liveops/common/CallAfterSeconds.h"

#include "core/threading/RoutineManager.h"

namespace vellicor::liveops {

namespace {

// Both parameters are taken by value, so they live in the routine after the caller has returned.
Routine WaitAndCall(int64_t seconds, Action action) {
    co_await WaitReal(static_cast<double>(seconds));
    action();
}

}  // namespace

RoutineHandle CallAfterSeconds(int64_t seconds, Action action) {
    return RoutineManager::Instance()->StartCor(WaitAndCall(seconds, std::move(action)));
}

}  // namespace vellicor::liveops
