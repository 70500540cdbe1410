#pragma once

#include <ctime>
#include <string>

namespace vellicor::bench {

// Tells what a slow frame was busy with: it looks at the stack of the thread that made it, twice in a millisecond. The
// first millisecond goes unwatched, so that usual frames pay nothing.
class StackSampler {
public:
    StackSampler();
    ~StackSampler();
    StackSampler(const StackSampler&) = delete;
    StackSampler& operator=(const StackSampler&) = delete;

    void Start();
    void Stop();
    // The way to where most of the time went: "engine::Scenes.ChangeIfRequested > … > engine::Template.Instantiate".
    static std::string Busiest();

private:
    void SetTimer(long first, long interval);  // in nanoseconds

    timer_t _timer{};
};

}  // namespace vellicor::bench
