/*
 * Lends out reusable event builders under a lock and doubles their number when none is free.
 * _builders owns them for the pool's lifetime, while _pool only orders pointers.
 */
#include "platform/analytics/EventsPool.h"

#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::platform {

EventsPool::EventsPool() {
    Grow(4);
}
EventsPool::~EventsPool() = default;

void EventsPool::Grow(size_t capacity) {
    while (_pool.size() < capacity) {
        // The constructor is private and open to this class as a friend, which std::make_unique is
        // not.
        _builders.emplace_back(new TalvenorAnalytics);
        _pool.push_back(_builders.back().get());
    }
}

TalvenorAnalytics& EventsPool::GetFromPool(TextOrNone eventId) {
    std::lock_guard lock(_lock);
    if (_index == _pool.size()) Grow(_pool.size() * 2);
    TalvenorAnalytics& builder = *_pool[_index++];
    builder.Reset(eventId);
    return builder;
}

void EventsPool::ReturnToPool(TalvenorAnalytics& value) {
    std::lock_guard lock(_lock);
    // Builders may return in any order. With A and B out, returning A puts it in slot 1 over B's
    // pointer; B then goes to slot 0.
    if (_index > 0) _pool[--_index] = &value;
}

}  // namespace vellicor::platform
