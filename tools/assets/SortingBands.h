#pragma once

#include <string>

namespace vellicor::tools {

// Returns the XML with every sortingOrder="Band+offset" replaced by its number (see ui/SortingOrders.h). Throws a
// Mistake for a bare number, an unknown band, or an offset that reaches into the next band.
std::string WithSortingNumbers(const std::string& xml, const std::string& place);

}  // namespace vellicor::tools
