#pragma once

#include <utility>

#include "engine/Random.h"

namespace vellicor::core {

// Shuffles into an order in which nothing keeps its place.
template <class List>
void Shuffle(List& list, engine::Random& random) {
    for (int i = static_cast<int>(list.size()) - 1; i > 0; --i) {
        using std::swap;
        swap(list[i], list[random.Range(0, i)]);
    }
}

}  // namespace vellicor::core
