#pragma once

#include <ctime>

namespace vellicor::bench {

// How long the calling thread has used a processor so far. It doesn't count waiting, nor what other programs take.
inline double ThreadMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

}  // namespace vellicor::bench
