#pragma once

#include <vector>

namespace vellicor::ui::cards {

struct FragmentsSlicer {
    // Returns the running totals of a count-up in at most `limit` steps. The last one is `endValue`; a count that
    // doesn't grow has none.
    static std::vector<int> GetFragments(int startValue, int endValue, int limit);
};

}  // namespace vellicor::ui::cards
