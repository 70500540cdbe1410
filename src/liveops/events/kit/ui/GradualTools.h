#pragma once

#include "liveops/events/kit/KitEvent.h"

// What the banner, the cards and the popup of a locked event all ask.
namespace vellicor::events {

// Returns the value of a slider towards the unlock.
inline float GradualFraction(uint32_t value, uint32_t target) {
    return target == 0 ? 0 : static_cast<float>(value) / static_cast<float>(target);
}

// Returns whether the conditions are met while this flag says that the player has not seen the lock open.
inline bool IsUnlockDue(const KitEvent& event, EventFlag seen) {
    return event.Gradual().IsPassed() && !event.HasFlag(seen);
}

}  // namespace vellicor::events
