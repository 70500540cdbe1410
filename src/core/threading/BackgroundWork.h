#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>
#include <type_traits>

#include "engine/Namespaces.h"

namespace vellicor::core {

// Does file work that is too slow for a frame. Jobs run on one thread in the order they were given, so two jobs never
// meet at the same file. Jobs still queued when the application ends are finished; their callbacks are dropped.
//
//     BackgroundWork::Run([path] { return ReadWholeFile(path); }, WhileAlive(this, &Cache::OnRead));
//
// A job captures values only: the object that started it may be gone by the time it runs.
class BackgroundWork {
public:
    ~BackgroundWork();

    static void Run(std::function<void()> job) { Enqueue({std::move(job), nullptr}); }
    // The callback gets the job's result on the main thread in a later frame, or a default value if the job threw.
    template <class Job, class Callback>
    static void Run(Job job, Callback callback) {
        auto result = std::make_shared<std::invoke_result_t<Job&>>();
        Enqueue({[job = std::move(job), result]() mutable { *result = job(); },
                 [callback = std::move(callback), result]() mutable { callback(std::move(*result)); }});
    }

    // Blocks until every job has run. For those who step frames faster than real time passes.
    static void WaitUntilIdle();

private:
    struct Task {
        std::function<void()> Job, Callback;
    };

    static void Enqueue(Task task);
    void Work();

    std::mutex _mutex;
    std::condition_variable _changed;
    std::deque<Task> _tasks;
    int _unfinished = 0;
    bool _isEnding = false;
    std::thread _thread;
};

}  // namespace vellicor::core
