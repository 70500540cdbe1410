#pragma once

#include <span>
#include <string_view>

namespace vellicor::start {

// Returns the names of the interfaces that the game asks for through OptionalService but does not bind yet.
std::span<const std::string_view> UnboundInterfaces();

// From this call until the application quits, the use of a stand-in for any other type is logged as an error.
void ReportUnexpectedStandIns();

}  // namespace vellicor::start
