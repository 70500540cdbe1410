#pragma once

#include <cstdint>
#include <string>

#include "services/LevelSeries.h"

// How the daily challenge's content is numbered, for its packer and its service. There is one pack for each month of
// the year, and every pack has the same pictures in another order.
namespace vellicor::services::daily_content {

inline constexpr const char* PacksFolder = "Talvenor/com.talvenor.dailychallenge/android";  // in the packed assets

// All packs on a device share one range of ids, in which those of old versions of the game count up from 1.
constexpr uint32_t ServedPackId(int month) {
    return static_cast<uint32_t>(1000 + month);
}
constexpr uint32_t BuiltInPackId(int month) {
    return static_cast<uint32_t>(9000 + month);
}

constexpr int LevelIdOf(int month, int picture) {
    return LevelIdInSeries(100 + month, picture);
}

}  // namespace vellicor::services::daily_content
