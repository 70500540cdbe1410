#pragma once

#include <memory>
#include <mutex>
#include <vector>

#include "platform/analytics/TextOrNone.h"

namespace vellicor::platform {

class TalvenorAnalytics;

// The event builders that are in use and those that wait; it grows while more are out at once.
class EventsPool {
public:
    EventsPool();
    ~EventsPool();
    TalvenorAnalytics& GetFromPool(TextOrNone eventId);
    void ReturnToPool(TalvenorAnalytics& value);
    size_t Capacity() const { return _pool.size(); }

private:
    void Grow(size_t capacity);

    std::mutex _lock;
    std::vector<std::unique_ptr<TalvenorAnalytics>> _builders;  // all of them, also those never sent
    std::vector<TalvenorAnalytics*> _pool;
    size_t _index = 0;  // builders that are out; the next free one stands here
};

}  // namespace vellicor::platform
