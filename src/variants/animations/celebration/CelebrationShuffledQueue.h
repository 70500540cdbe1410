#pragma once

#include <deque>
#include <optional>
#include <utility>
#include <vector>

#include "app/common/ListExtensions.h"

namespace vellicor::variants {

// Deals items like a deck of cards that is shuffled whenever it runs out, and never deals one twice in a row.
template <class T>
class CelebrationShuffledQueue {
public:
    // The source must outlive the queue, and must not be empty when Next is called.
    explicit CelebrationShuffledQueue(const std::vector<T>& source) : _source(source) {}

    T Next() {
        if (_queue.empty()) Fill();
        _last = _queue.at(0);
        _queue.pop_front();
        return *_last;
    }

private:
    void Fill() {
        _queue.assign(_source.begin(), _source.end());
        app::ListExtensions::ShuffleInPlace(_queue);
        if (_queue.size() > 1 && _queue.front() == _last) std::swap(_queue.front(), _queue.back());
    }

    const std::vector<T>& _source;
    std::deque<T> _queue;
    std::optional<T> _last;
};

}  // namespace vellicor::variants
