#pragma once

#include "engine/Log.h"
#include "engine/Routine.h"

namespace vellicor::core {

// Runs a routine to its end. An exception that leaves it is logged, and the caller goes on.
inline Routine Contained(Routine routine) {
    try {
        co_await routine;
    } catch (...) {
        LogCurrentException();
    }
}

}  // namespace vellicor::core
