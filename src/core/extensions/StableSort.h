#pragma once

#include <algorithm>
#include <vector>

namespace vellicor::core {

// Sorts a short list by a key, ascending, and keeps the order of equal items. It stands in for std::stable_sort, which
// this compiler reports as deprecated inside the standard library.
template <class T, class Key>
void StableSortBy(std::vector<T>& items, Key key) {
    for (auto item = items.begin(); item != items.end(); ++item) {
        std::rotate(std::ranges::upper_bound(items.begin(), item, key(*item), {}, key), item, item + 1);
    }
}

}  // namespace vellicor::core
