#pragma once

#include "liveops/events/kit/KitEvent.h"

// What the banner, the cards and the popup of a locked event all ask.
namespace vellicor::events {

// Returns the value of a slider towards the unlock. Once all conditions are met, there may be no target to count to.
inline float GradualFraction(const KitEvent& event, uint32_t value) {
    const uint32_t target = event.Gradual().Condition().TargetValue;
    if (target == 0) return event.Gradual().IsPassed() ? 1 : 0;
    return static_cast<float>(value) / static_cast<float>(target);
}

// Returns whether the event has a lock that the player can see.
inline bool ShowsLock(const KitEvent& event) {
    return event.Gradual().HasConditions() && event.HasLockedPopup();
}

// Returns whether the conditions are met while this flag says that the player has not seen the lock open.
inline bool IsUnlockDue(const KitEvent& event, EventFlag seen) {
    return ShowsLock(event) && event.Gradual().IsPassed() && !event.HasFlag(seen);
}

}  // namespace vellicor::events
