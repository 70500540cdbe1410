#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>

namespace vellicor::app {

// What a registry does with an entry whose priority is taken.
enum class TakenPriority { Replace, FirstStays, Error };

// Entries of which the one with the highest priority counts.
template <class T, TakenPriority Rule, class Priority = uint8_t>
class PriorityRegistry {
public:
    using Pointer = std::shared_ptr<T>;

    // False when the entry isn't taken in. A missing one never is.
    bool Add(Priority priority, Pointer entry) {
        if (!entry) return false;
        if (Rule != TakenPriority::Replace && _entries.contains(priority)) {
            if (Rule == TakenPriority::Error) throw std::invalid_argument("the priority is taken");
            return false;
        }
        _entries[priority] = std::move(entry);
        return true;
    }
    bool Remove(Priority priority) { return _entries.erase(priority) > 0; }
    bool Empty() const { return _entries.empty(); }

    // Returns null when there is no entry, or none that fits.
    Pointer Highest() const { return _entries.empty() ? nullptr : _entries.begin()->second; }
    template <class Fits>
    Pointer HighestThat(Fits fits) const {
        for (const auto& [priority, entry] : _entries) {
            if (fits(*entry)) return entry;
        }
        return nullptr;
    }

private:
    std::map<Priority, Pointer, std::greater<>> _entries;
};

}  // namespace vellicor::app
