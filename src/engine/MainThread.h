#pragma once

#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace vellicor::engine {

// A queue through which any thread hands work to the main thread. The actions run in order in the next frame, together
// with any that they post themselves. If an action throws, the remaining ones wait for the following frame.
class MainThread {
public:
    void Post(std::function<void()> action);
    bool IsCurrent() const { return std::this_thread::get_id() == _id; }
    void Open() { _open = true; }  // nothing runs before the first scene has loaded
    void Run();
    void Forget();  // what still waits never runs

private:
    std::thread::id _id = std::this_thread::get_id();
    std::mutex _mutex;
    std::deque<std::function<void()>> _waiting;
    std::deque<std::function<void()>> _batch;  // main thread only
    bool _running = false;
    bool _open = false;
};

}  // namespace vellicor::engine
