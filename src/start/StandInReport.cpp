#include "start/StandInReport.h"

#include "app/common/OptionalService.h"
#include "engine/Log.h"

namespace vellicor::start {

namespace {

void Report(const ServiceType& type) {
    LogError("A stand-in is used for " + type.FullName() + ": bind it under this very type before its first use");
}

// Services are gone before some of their callers when the application is torn down.
void StopReportingStandIns() {
    App().Shared<app::StandIns>().FirstUsed.Remove(&Report);
}

}  // namespace

void ReportStandIns() {
    App().Shared<app::StandIns>().FirstUsed.Add(&Report);
    App().Quitting.Add(&StopReportingStandIns);
}

}  // namespace vellicor::start
