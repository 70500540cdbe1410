/*
 * Lists the popups that tournament code requests by kind, with explicit numbers that survive
 * reordering.
 */
#pragma once

#include <cstdint>

namespace vellicor::tournaments {

enum class PopUpType : int32_t {
    CalibrationPassed = 0,
    EventEnded = 1,
    NoEvent = 2,
    NoInternet = 3,
    LeaderboardUpdateFail = 4,
    SmthWrong = 5,
    Promo = 6,
    GradualLaunchLocked = 7,
    Maintenance = 8,
};

}  // namespace vellicor::tournaments
