#pragma once

#include <cstdint>

namespace benchmark {
class State;
}

namespace vellicor::bench {

// How often the program has asked for memory so far.
uint64_t Allocations();
// Shows how often each iteration of the benchmark did so. `before` is the number from before the first one.
void ReportAllocations(benchmark::State& state, uint64_t before);

// What it holds now, and the most that it has held at any time. The graphics driver's own memory doesn't count: it lets
// go of things when it likes.
double UsedMegabytes();
double MostUsedMegabytes();

// The most that the process has taken of the machine's memory at any time, with all its libraries.
double PeakMegabytes();

}  // namespace vellicor::bench
