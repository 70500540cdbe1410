/*
 * Holds a names reply as a success flag with two lists of text, and registers each field under its
 * own number.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/Describe.h"

namespace vellicor::teamgoal {

// The reply of the service that makes up names.
struct TeamGoalEventBotsNames {
    // Starts as false, so a reply that never sets it doesn't pass for a success.
    bool Success = false;
    std::vector<std::string> Content;
    std::vector<std::string> Errors;

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalEventBotsNames>(ClassId(50), ContainerId(5));
        fields("Success", &TeamGoalEventBotsNames::Success, At(1));
        fields("Content", &TeamGoalEventBotsNames::Content, At(2), Array);
        fields("Errors", &TeamGoalEventBotsNames::Errors, At(3), Array);
    }
};

}  // namespace vellicor::teamgoal
