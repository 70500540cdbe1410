#pragma once

#include <utility>

#include "engine/Random.h"

namespace vellicor::app {

// Chance for orders alone: whoever shuffles leaves the application's other draws as they are. A seeded run shuffles the
// same way again.
struct ShuffleRandom {
    ShuffleRandom();
    engine::Random Source;
    static engine::Random& Current();
};

struct ListExtensions {
    // Every order is equally likely.
    template <class List>
    static void ShuffleInPlace(List& list) {
        engine::Random& random = ShuffleRandom::Current();
        for (int i = static_cast<int>(list.size()) - 1; i > 0; --i) {
            using std::swap;
            swap(list[i], list[random.Range(0, i + 1)]);
        }
    }
};

}  // namespace vellicor::app
