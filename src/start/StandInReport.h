#pragma once

namespace vellicor::start {

// From this call until the application quits, the use of a stand-in (see OptionalService) is logged as an error.
void ReportStandIns();

}  // namespace vellicor::start
