/*
 * Orders waiting levels by priority number and then by arrival: if A comes with 2, B with 0 and C
 * with 2, they leave as B, A, C.
 */
#pragma once

#include <algorithm>
#include <deque>
#include <map>
#include <optional>

#include "levels/assets/ILevelDownloadProvider.h"

namespace vellicor::levels {

// Levels that wait for their download: by priority, and in their order within one.
class DownloadQueue {
public:
    void Enqueue(const DownloadLevelRequest& request) {
        _levels[request.Priority].push_back(request.DownloadLevelData);
    }
    std::optional<DownloadLevelData> Dequeue() {
        if (_levels.empty()) return {};
        auto first = _levels.begin();
        // Needs a list with at least one level, which is why a list that runs empty is erased
        // below.
        DownloadLevelData level = std::move(first->second.front());
        first->second.pop_front();
        if (first->second.empty()) _levels.erase(first);
        return level;
    }
    // Looks through all priorities, so a level is found whatever its rank.
    template <class Predicate>
    bool Contains(Predicate predicate) const {
        return std::ranges::any_of(_levels, [&](const auto& entry) { return std::ranges::any_of(entry.second, predicate); });
    }
    bool Empty() const { return _levels.empty(); }
    void Clear() { _levels.clear(); }

private:
    std::map<uint8_t, std::deque<DownloadLevelData>> _levels;  // no list is empty
};

}  // namespace vellicor::levels
