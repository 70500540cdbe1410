#include "start/UnboundInterfaces.h"

#include <algorithm>
#include <vector>

#include "app/common/OptionalService.h"
#include "engine/Log.h"

namespace vellicor::start {

std::span<const std::string_view> UnboundInterfaces() {
    // One name a line, without its namespace, in alphabetical order. Remove the line when you bind the interface.
    static const std::vector<std::string_view> names = {};
    return names;
}

namespace {

void ReportUnlessListed(const ServiceType& type) {
    if (std::ranges::count(UnboundInterfaces(), type.Name()) > 0) return;
    LogError("A stand-in is used for " + type.FullName() +
             ": bind it under this very type before its first use, or list it in start/UnboundInterfaces.cpp");
}

// Services are gone before some of their callers when the application is torn down.
void StopReportingStandIns() {
    App().Shared<app::StandIns>().FirstUsed.Remove(&ReportUnlessListed);
}

}  // namespace

void ReportUnexpectedStandIns() {
    App().Shared<app::StandIns>().FirstUsed.Add(&ReportUnlessListed);
    App().Quitting.Add(&StopReportingStandIns);
}

}  // namespace vellicor::start
