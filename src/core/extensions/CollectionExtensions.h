#pragma once

#include <algorithm>
#include <iterator>
#include <ranges>
#include <set>
#include <stdexcept>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/Application.h"
#include "engine/Random.h"

// Helpers for lists and maps. An empty one gives the default.
namespace vellicor::core {

// ---- Maps of lists ----

template <class Map>
auto& GetOrAddList(Map& map, const typename Map::key_type& key) {
    return map[key];
}
template <class Map, class Value>
void AddSafelyToList(Map& map, const typename Map::key_type& key, Value value) {
    map[key].push_back(std::move(value));
}
// The first equal one; the key stays, also with an empty list.
template <class Map, class Value>
bool RemoveSafelyFromList(Map& map, const typename Map::key_type& key, const Value& value) {
    auto entry = map.find(key);
    if (entry == map.end()) return false;
    auto found = std::ranges::find(entry->second, value);
    if (found == entry->second.end()) return false;
    entry->second.erase(found);
    return true;
}

// ---- Choosing from any collection ----

// The first element with each key, in their order.
template <class Source, class Key>
auto DistinctBy(const Source& source, Key keySelector) {
    std::vector<std::ranges::range_value_t<Source>> distinct;
    std::set<std::decay_t<decltype(keySelector(*std::begin(source)))>> seen;
    for (const auto& element : source) {
        if (seen.insert(keySelector(element)).second) distinct.push_back(element);
    }
    return distinct;
}

// Each later element replaces the candidate when the condition holds for both; an empty source throws.
template <class Source, class Condition>
auto SelectByCondition(const Source& source, Condition condition) {
    auto candidate = std::begin(source);
    if (candidate == std::end(source)) throw std::invalid_argument("no elements");
    for (auto element = std::next(candidate); element != std::end(source); ++element) {
        if (condition(*candidate, *element)) candidate = element;
    }
    return *candidate;
}
// Of equal ones the first.
template <class Source, class Key>
auto MaxElement(const Source& source, Key key) {
    return SelectByCondition(source, [&](const auto& current, const auto& x) { return key(current) < key(x); });
}
template <class Source, class Key>
auto MinElement(const Source& source, Key key) {
    return SelectByCondition(source, [&](const auto& current, const auto& x) { return key(x) < key(current); });
}

// ---- Lists ----

template <class T>
bool IsNone(const T& value) {
    if constexpr (requires { value == nullptr; }) return value == nullptr;
    return false;
}

// False when the list has it already, or it is none.
template <class T>
bool AddOnce(std::vector<T>& list, const std::type_identity_t<T>& value) {
    if (IsNone(value) || std::ranges::find(list, value) != list.end()) return false;
    list.push_back(value);
    return true;
}
// Adds it when the predicate holds for all that are there.
template <class T, class Predicate>
bool AddOnce(std::vector<T>& list, const std::type_identity_t<T>& value, Predicate predicate) {
    if (IsNone(value) || !std::ranges::all_of(list, predicate)) return false;
    list.push_back(value);
    return true;
}

// The first one that equals the value; false when there is none.
template <class T, class Value>
bool RemoveFirst(std::vector<T>& list, const Value& value) {
    auto found = std::ranges::find_if(list, [&](const T& item) { return item == value; });
    if (found == list.end()) return false;
    list.erase(found);
    return true;
}

template <class T>
T GetValueAndRemove(std::vector<T>& list, int index, std::type_identity_t<T> defaultValue = {}) {
    if (index < 0 || index >= static_cast<int>(list.size())) return defaultValue;
    auto place = list.begin() + index;
    T value = std::move(*place);
    list.erase(place);
    return value;
}
template <class T>
T GetFirstAndRemove(std::vector<T>& list, std::type_identity_t<T> defaultValue = {}) {
    return GetValueAndRemove(list, 0, std::move(defaultValue));
}
template <class T>
T GetLastAndRemove(std::vector<T>& list, std::type_identity_t<T> defaultValue = {}) {
    return GetValueAndRemove(list, static_cast<int>(list.size()) - 1, std::move(defaultValue));
}

// By the application's source of chance.
template <class T>
T RandomElement(const std::vector<T>& list, std::type_identity_t<T> defaultValue = {}) {
    if (list.empty()) return defaultValue;
    return list[static_cast<size_t>(App().GetRandom().Range(0, static_cast<int>(list.size())))];
}
template <class T, class Predicate>
T RandomElementOf(const std::vector<T>& list, Predicate predicate, std::type_identity_t<T> defaultValue = {}) {
    std::vector<T> fitting;
    std::ranges::copy_if(list, std::back_inserter(fitting), predicate);
    return RandomElement(fitting, std::move(defaultValue));
}

// Runs of a length; the last one holds the rest.
template <class T>
std::vector<std::vector<T>> SplitList(const std::vector<T>& list, int partSize) {
    if (partSize < 1) throw std::invalid_argument("partSize must be at least 1");
    std::vector<std::vector<T>> parts;
    auto size = static_cast<size_t>(partSize);
    for (size_t start = 0; start < list.size(); start += size) {
        auto first = list.begin() + static_cast<std::ptrdiff_t>(start);
        parts.emplace_back(first, first + static_cast<std::ptrdiff_t>(std::min(size, list.size() - start)));
    }
    return parts;
}

}  // namespace vellicor::core
