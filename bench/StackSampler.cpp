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
#include <cstdlib>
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
    size_t Weight = 0;  // more than 1 if the timer had to be put off before it
};

std::array<Sample, 400> samples;
volatile sig_atomic_t taken = 0, putOff = 0;
dl_find_object unwinder, cLibrary;  // where they lie; the second has the allocator

bool Holds(const dl_find_object& library, const void* address) {
    return address >= library.dlfo_map_start && address < library.dlfo_map_end;
}

// The unwinder allocates memory when it meets code that is new, such as a shader that the driver has just compiled. In
// the middle of an allocation that would damage the heap. And the unwinder's lock may be held by the thread itself, which
// throws an exception, say; then `backtrace` would wait for it for ever. The functions that the thread is in have left
// their addresses on its stack.
bool MayUnwind(const void* context) {
    const greg_t* registers = static_cast<const ucontext_t*>(context)->uc_mcontext.gregs;
    const auto* code = reinterpret_cast<const void*>(registers[REG_RIP]);
    const auto* stack = reinterpret_cast<void* const*>(registers[REG_RSP]);
    const auto isUnwinder = [](const void* word) { return Holds(unwinder, word); };
    return !Holds(cLibrary, code) && !isUnwinder(code) && std::none_of(stack, stack + 100, isUnwinder);
}

// Where it can't look, the next sample counts for the missed ones too: it is most likely still in the caller.
void TakeSample(int, siginfo_t*, void* context) {
    const int error = errno;
    if (!MayUnwind(context)) {
        putOff = putOff + 1;
    } else if (taken < static_cast<int>(samples.size())) {
        Sample& sample = samples[static_cast<size_t>(taken)];
        sample.Count = backtrace(sample.Frames.data(), static_cast<int>(sample.Frames.size()));
        sample.Weight = static_cast<size_t>(putOff) + 1;
        putOff = 0;
        taken = taken + 1;
    }
    errno = error;
}

void FindLibrary(void* function, dl_find_object& library) {
    if (_dl_find_object(function, &library) != 0) throw std::runtime_error("a library can't be found");
}

// From the outermost to the innermost function, without what only passes calls on.
std::vector<std::string> WayOf(const Sample& sample) {
    std::vector<std::string> way;
    for (int i = sample.Count - 1; i >= 0; --i) {
        std::string name = engine::FunctionNameAt(sample.Frames[static_cast<size_t>(i)]);
        const bool says = !name.empty() && !name.starts_with("std::") && !name.starts_with("__") && name != "main";
        if (says && (way.empty() || way.back() != name)) way.push_back(std::move(name));
    }
    return way;
}

}  // namespace

StackSampler::StackSampler() {
    void* first[1];
    backtrace(first, 1);  // it allocates when it is called first, which a signal handler must not
    FindLibrary(reinterpret_cast<void*>(&_Unwind_Backtrace), unwinder);
    FindLibrary(reinterpret_cast<void*>(&std::exit), cLibrary);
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
    putOff = 0;
    SetTimer(FirstNanoseconds, Interval);
}

void StackSampler::Stop() {
    SetTimer(0, 0);
}

std::string StackSampler::Busiest() {
    std::vector<std::vector<std::string>> ways;
    for (const Sample& sample : std::span(samples).first(static_cast<size_t>(taken))) {
        ways.insert(ways.end(), sample.Weight, WayOf(sample));
    }
    const size_t all = ways.size();
    std::vector<std::string> busiest;
    for (size_t depth = 0;; ++depth) {
        std::map<std::string, size_t> counts;
        for (const auto& way : ways) {
            if (way.size() > depth) ++counts[way[depth]];
        }
        const auto most = std::ranges::max_element(counts, {}, [](const auto& entry) { return entry.second; });
        if (most == counts.end() || most->second * 2 < all) break;
        std::erase_if(ways, [&](const auto& way) { return way.size() <= depth || way[depth] != most->first; });
        busiest.push_back(most->first);
    }
    constexpr size_t Told = 4;
    const size_t from = busiest.size() - std::min(busiest.size(), Told);
    return fmt::format("{}", fmt::join(std::span(busiest).subspan(from), " > "));
}

}  // namespace vellicor::bench
