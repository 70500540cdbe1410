/*
 * Carries one reminder's texts and local show time to the host.
 */
#pragma once

#include <string>

#include "engine/DateTime.h"

namespace vellicor::goals {

struct TodaysGoalsNotification {
    uint32_t Id = 0;
    std::string Title, Body;
    DateTime TimeToShow;  // local
};

}  // namespace vellicor::goals
