#pragma once

#include "engine/Object.h"

namespace vellicor::app {

// Counts towards the store's achievements. Without it nobody counts.
class IAchievementsWrapper : public Object {
public:
    virtual void IncrementCompletedLevels(int value) {}
    virtual bool IsActive() { return false; }
    virtual void ShowAchievementsUI() {}  // the store's own list
};

}  // namespace vellicor::app
