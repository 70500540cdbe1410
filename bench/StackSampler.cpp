#include "bench/StackSampler.h"

#include <dlfcn.h>
#include <execinfo.h>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <sys/syscall.h>
#include <ucontext.h>
#include <unistd.h>
#include <unwind.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <csignal>
#include <map>
#include <span>
#include <stdexcept>
#include <vector>

#include "engine/FunctionName.h"

namespace vellicor::bench {

namespace {

constexpr long FirstNanoseconds = 1'000'000, Interval = 500'000;

struct Sample {
    std::array<void*, 96> Frames;
    int Count = 0;
};

std::array<Sample, 400> samples;
volatile sig_atomic_t taken = 0;
dl_find_object unwinder;  // where its library lies

// The unwinder's lock may be held by the thread itself, which throws an exception or registers new code, say; then
// `backtrace` would wait for it for ever. The functions that the thread is in have left their addresses on its stack.
bool IsInUnwinder(const void* context) {
    const greg_t* registers = static_cast<const ucontext_t*>(context)->uc_mcontext.gregs;
    const auto isUnwinder = [](const void* word) {
        return word >= unwinder.dlfo_map_start && word < unwinder.dlfo_map_end;
    };
    const auto* stack = reinterpret_cast<void* const*>(registers[REG_RSP]);
    return isUnwinder(reinterpret_cast<void*>(registers[REG_RIP])) || std::any_of(stack, stack + 100, isUnwinder);
}

void TakeSample(int, siginfo_t*, void* context) {
    const int error = errno;
    if (taken < static_cast<int>(samples.size()) && !IsInUnwinder(context)) {
        Sample& sample = samples[static_cast<size_t>(taken)];
        sample.Count = backtrace(sample.Frames.data(), static_cast<int>(sample.Frames.size()));
        taken = taken + 1;
    }
    errno = error;
}

// From the outermost to the innermost function, without what only passes calls on.
std::vector<std::string> WayOf(const Sample& sample) {
    std::vector<std::string> way;
    for (int i = sample.Count - 1; i >= 0; --i) {
        std::string name = FunctionNameAt(sample.Frames[static_cast<size_t>(i)]);
        const bool says = !name.empty() && !name.starts_with("std::") && !name.starts_with("__") && name != "main";
        if (says && (way.empty() || way.back() != name)) way.push_back(std::move(name));
    }
    return way;
}

}  // namespace

StackSampler::StackSampler() {
    void* first[1];
    backtrace(first, 1);  // it allocates when it is called first, which a signal handler must not
    if (_dl_find_object(reinterpret_cast<void*>(&_Unwind_Backtrace), &unwinder) != 0) {
        throw std::runtime_error("the unwinder can't be found");
    }
    struct sigaction action{};
    action.sa_sigaction = &TakeSample;
    action.sa_flags = SA_RESTART | SA_SIGINFO;
    sigaction(SIGPROF, &action, nullptr);
    sigevent event{};
    event.sigev_notify = SIGEV_THREAD_ID;
    event.sigev_signo = SIGPROF;
    event._sigev_un._tid = static_cast<pid_t>(syscall(SYS_gettid));
    if (timer_create(CLOCK_MONOTONIC, &event, &_timer) != 0) throw std::runtime_error("no timer can be made");
}

StackSampler::~StackSampler() {
    timer_delete(_timer);
}

void StackSampler::SetTimer(long first, long interval) {
    const itimerspec times{{0, interval}, {0, first}};
    timer_settime(_timer, 0, &times, nullptr);
}

void StackSampler::Start() {
    taken = 0;
    SetTimer(FirstNanoseconds, Interval);
}

void StackSampler::Stop() {
    SetTimer(0, 0);
}

std::string StackSampler::Busiest() {
    std::vector<std::vector<std::string>> ways;
    for (const Sample& sample : std::span(samples).first(static_cast<size_t>(taken))) ways.push_back(WayOf(sample));
    std::vector<std::string> busiest;
    for (size_t depth = 0;; ++depth) {
        std::map<std::string, size_t> counts;
        for (const auto& way : ways) {
            if (way.size() > depth) ++counts[way[depth]];
        }
        const auto most = std::ranges::max_element(counts, {}, [](const auto& entry) { return entry.second; });
        if (most == counts.end() || most->second * 2 < static_cast<size_t>(taken)) break;
        std::erase_if(ways, [&](const auto& way) { return way.size() <= depth || way[depth] != most->first; });
        busiest.push_back(most->first);
    }
    constexpr size_t Told = 4;
    const size_t from = busiest.size() - std::min(busiest.size(), Told);
    return fmt::format("{}", fmt::join(std::span(busiest).subspan(from), " > "));
}

}  // namespace vellicor::bench
