#pragma once

#include <cmath>
#include <string>
#include <vector>

namespace vellicor::preparation {

enum class EventPreparationStepState {
    Completed,
    Current,
    Locked,
    CompletedLast,  // the last step of an event that is won
    CurrentEmpty,   // no step has it: it stands for an item that has not shown anything yet
};

// What the row shows for one step.
struct EventPreparationStepData {
    int StepId = 0;
    EventPreparationStepState State = EventPreparationStepState::Locked;
    std::string Text;    // only the current step has one
    float Progress = 0;  // of its ring

    bool operator==(const EventPreparationStepData& other) const {
        return StepId == other.StepId && State == other.State && Text == other.Text &&
               std::abs(Progress - other.Progress) < 0.0001f;
    }
};

using StepsData = std::vector<EventPreparationStepData>;

inline std::string GetProgressText(int progress, int count) {
    return std::to_string(progress) + "/" + std::to_string(count);
}

}  // namespace vellicor::preparation
