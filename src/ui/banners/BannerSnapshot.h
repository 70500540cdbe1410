#pragma once

#include <cstdint>

#include "core/time/JexoId.h"

namespace vellicor::ui::banners {

// What an event says about its banner at one moment.
struct BannerSnapshot {
    core::JexoId Id;
    bool WasShownBefore = false;
    uint32_t StartDateUnix = 0;  // the event's start, in seconds
};

}  // namespace vellicor::ui::banners
