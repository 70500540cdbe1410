/*
 * A record's entry in _waiting marks it as taken, and its queue holds the work that comes after.
 * Whoever finishes calls Release, which either removes the entry or hands the record to the
 * workers through _ready. One mutex guards all of this, and work runs outside it.
 */
#include "storage/local/ProcessingFiles.h"

namespace vellicor::storage {

void ProcessingFiles::Close() {
    std::vector<std::thread> workers;
    {
        std::unique_lock lock(_mutex);
        _changed.wait(lock, [&] { return _waiting.empty(); });
        _closed = true;
        // Workers need the mutex to end, so they are joined after it is released. A second Close
        // finds none left.
        workers.swap(_workers);
    }
    _changed.notify_all();
    for (std::thread& worker : workers) worker.join();
}

void ProcessingFiles::RunInQueue(const std::string& record, Action work) {
    std::unique_lock lock(_mutex);
    if (_closed) {
        lock.unlock();
        return RunNow(record, work);
    }
    auto [place, isFree] = _waiting.try_emplace(record);
    place->second.push_back(std::move(work));
    // If the entry was there already, Release will make the record ready after the current work.
    if (isFree) MakeReady(record);
}

void ProcessingFiles::MakeReady(const std::string& record) {
    _ready.push_back(record);
    // Two ready records and one idle worker start one more thread.
    if (_ready.size() > _idle) _workers.emplace_back(&ProcessingFiles::Work, this);
    _changed.notify_all();
}

// Work must not call RunNow for its own record, since it would wait for itself here.
void ProcessingFiles::Take(const std::string& record) {
    std::unique_lock lock(_mutex);
    _changed.wait(lock, [&] { return !_waiting.contains(record); });
    // An empty queue is enough to mark the record as taken.
    _waiting[record];
}

void ProcessingFiles::Release(const std::string& record) {
    std::lock_guard lock(_mutex);
    auto place = _waiting.find(record);
    if (place->second.empty()) {
        _waiting.erase(place);
        _changed.notify_all();
    } else {
        MakeReady(record);
    }
}

void ProcessingFiles::Work() {
    std::unique_lock lock(_mutex);
    for (;;) {
        ++_idle;
        _changed.wait(lock, [&] { return !_ready.empty() || _closed; });
        --_idle;
        // Awake with nothing ready means closed.
        if (_ready.empty()) return;
        std::string record = std::move(_ready.front());
        _ready.pop_front();
        std::deque<Action>& queue = _waiting[record];
        Action work = std::move(queue.front());
        queue.pop_front();
        lock.unlock();
        work();
        // Destroys what the work captured while the record is still taken and the mutex is free.
        work = nullptr;
        Release(record);
        lock.lock();
    }
}

}  // namespace vellicor::storage
