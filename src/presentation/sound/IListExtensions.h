#pragma once

#include <utility>

#include "engine/Application.h"
#include "engine/Random.h"

namespace vellicor::presentation {

struct IListExtensions {
    // An order in which nothing stays in its place.
    template <class List>
    static void Shuffle(List& list) {
        for (int i = static_cast<int>(list.size()) - 1; i >= 1; --i) {
            using std::swap;
            swap(list[static_cast<size_t>(i)], list[static_cast<size_t>(App().GetRandom().Range(0, i))]);
        }
    }
};

}  // namespace vellicor::presentation
