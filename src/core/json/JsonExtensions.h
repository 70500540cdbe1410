/*
 * Wraps the JSON providers in free functions that create a provider for a single call and return
 * the text it writes.
 */
#pragma once

#include <ranges>
#include <vector>

#include "core/json/EngineJsonProvider.h"
#include "core/json/LibraryJsonProvider.h"

namespace vellicor::core {

template <class T>
std::string ToEngineJson(const T& value) {
    return EngineJsonProvider().ToJson(value);
}

// Writes any sequence as a bare JSON array.
template <std::ranges::input_range Items>
requires(!std::is_convertible_v<Items, std::string_view> && !engine::detail::MapLike<Items>) std::string
    ToEngineJson(const Items& items) {
    // The vector gives the sequence a type that can be described, at the cost of copying its
    // items. Strings and maps are kept out by the constraint and use the overload above.
    return EngineJsonProvider().ToJson(std::vector<std::ranges::range_value_t<Items>>(items.begin(), items.end()));
}

template <class T>
std::string ToLibraryJson(const T& value) {
    return LibraryJsonProvider().ToJson(value);
}

}  // namespace vellicor::core
