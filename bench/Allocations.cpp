/*
 * Replaces the global new and delete with versions over malloc and free that keep running totals
 * of calls and bytes. The query functions read these shared atomics, while the process's peak
 * comes from the system.
 */
#include "bench/Allocations.h"

#include <benchmark/benchmark.h>
#include <malloc.h>
#include <sys/resource.h>

#include <atomic>
#include <cstdlib>
#include <new>

namespace {
std::atomic<uint64_t> allocations = 0;
std::atomic<int64_t> bytes = 0, mostBytes = 0;
}  // namespace

uint64_t vellicor::bench::Allocations() {
    return allocations;
}

void vellicor::bench::ReportAllocations(benchmark::State& state, uint64_t before) {
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(Allocations() - before), benchmark::Counter::kAvgIterations);
}

double vellicor::bench::UsedMegabytes() {
    return static_cast<double>(bytes) / 1e6;
}

double vellicor::bench::MostUsedMegabytes() {
    return static_cast<double>(mostBytes) / 1e6;
}

double vellicor::bench::PeakMegabytes() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return static_cast<double>(usage.ru_maxrss) * 1024 / 1e6;
}

// Every other form of new ends in this one.
void* operator new(size_t size) {
    // malloc(0) may return null, which would look like a failure here.
    void* memory = std::malloc(size ? size : 1);
    if (!memory) throw std::bad_alloc();
    ++allocations;
    // The usable size is counted, as operator delete can ask for the same number again.
    const int64_t now = bytes += static_cast<int64_t>(malloc_usable_size(memory));
    if (now > mostBytes) mostBytes = now;
    return memory;
}

void operator delete(void* memory) noexcept {
    // Has to come before the free, after which the block can't be asked.
    bytes -= static_cast<int64_t>(malloc_usable_size(memory));
    std::free(memory);
}

void operator delete(void* memory, size_t) noexcept {
    operator delete(memory);
}
