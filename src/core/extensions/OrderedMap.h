/*
 * Keeps the entries in a vector, in the order their keys came, beside a sorted map from each key
 * to its index there. Lookups go through the map, while iteration and comparison use the vector,
 * so equal entries in another order make unequal maps. Every change must keep both in step.
 */
#pragma once

#include <cstddef>
#include <initializer_list>
#include <map>
#include <utility>
#include <vector>

namespace vellicor::core {

// A map that keeps the order in which its keys were added, for records whose order shows in their bytes.
template <class Key, class Value>
class OrderedMap {
public:
    using key_type = Key;
    using mapped_type = Value;
    using value_type = std::pair<Key, Value>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> entries) {
        // A repeated key keeps its first place and takes the last value: {a,1}, {b,2}, {a,3}
        // becomes a=3, b=2.
        for (const auto& [key, value] : entries) (*this)[key] = value;
    }

    // The reference holds only until entries are added or removed, as the vector may move them.
    Value& operator[](const Key& key) {
        // The current size is the index that a new entry is about to get; for a known key emplace
        // changes nothing.
        auto [place, isNew] = _places.emplace(key, _entries.size());
        if (isNew) _entries.emplace_back(key, Value{});
        return _entries[place->second].second;
    }
    bool contains(const Key& key) const { return _places.contains(key); }
    const Value* Find(const Key& key) const {  // returns null for an unknown key
        auto place = _places.find(key);
        return place == _places.end() ? nullptr : &_entries[place->second].second;
    }
    size_t erase(const Key& key) {
        auto removed = _places.extract(key);
        if (!removed) return 0;
        _entries.erase(_entries.begin() + static_cast<std::ptrdiff_t>(removed.mapped()));
        // Closes the gap by taking 1 from each later index: without the entry at 1, index 2
        // becomes 1 and 0 stays.
        for (auto& [other, place] : _places) place -= place > removed.mapped();
        return 1;
    }
    void clear() { *this = {}; }

    size_t size() const { return _entries.size(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }
    bool operator==(const OrderedMap& other) const { return _entries == other._entries; }

private:
    std::vector<value_type> _entries;
    std::map<Key, size_t> _places;
};

}  // namespace vellicor::core
