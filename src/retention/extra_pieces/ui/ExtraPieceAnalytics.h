#pragma once

#include <string>

namespace vellicor::retention {

// Reports what the event's windows show and what is pressed on them.
struct ExtraPieceAnalytics {
    static void SendDisplay(const std::string& screenId, const std::string& placement);
    static void SendAction(const std::string& screenId, const std::string& action);
    static void SendAction(const std::string& screenId, const std::string& placement, const std::string& action);
};

}  // namespace vellicor::retention
