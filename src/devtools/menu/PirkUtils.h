#pragma once

#include <string>

#include "engine/DateTime.h"

namespace vellicor::devtools {

struct PirkUtils {
    static std::string DateTimeToString(const DateTime& time) { return time.Format("y.MM.dd HH:mm:ss"); }
    static std::string DateToString(const DateTime& time) { return time.Format("y-MM-dd"); }
    static std::string GenLogFileName() { return "log_" + DateTime::Now().Format("y.MM.dd-HH.mm.ss.fff") + ".txt"; }
    // The menu overrides neither clock.
    static bool IsOriginalCurrentTime() { return true; }
    static bool IsOriginalCurrentServerTime() { return true; }
};

}  // namespace vellicor::devtools
