#pragma once

#include "engine/Object.h"

namespace vellicor::game {

// Celebrates a completed stage. On its own it does nothing.
class IStageCelebration : public Object {
public:
    virtual void OnStageCompleted(int completedStageNumber, int totalStagesCount, bool allStagesCompleted) {}
};

}  // namespace vellicor::game
