#pragma once

#include <atomic>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace vellicor::engine {

// Work handed to the main thread from any other. It runs in order in the next frame; what a running action adds on the
// main thread runs in the same drain. An action that throws ends the drain, and the rest runs in the next frame.
class MainThread {
public:
    void Post(std::function<void()> action);
    bool IsCurrent() const { return std::this_thread::get_id() == _id; }
    void Open() { _open = true; }  // nothing runs before the first scene has loaded
    void Run();

private:
    std::thread::id _id = std::this_thread::get_id();
    std::mutex _mutex;
    std::deque<std::function<void()>> _waiting;
    std::deque<std::function<void()>> _batch;  // main thread only
    bool _running = false;
    bool _open = false;
};

}  // namespace vellicor::engine
