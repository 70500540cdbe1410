/*
 * Under the address sanitizer, a hook keeps the bare addresses of what one thread allocates, and
 * Callers later asks the sanitizer for the stack behind each and writes it as text. The record is
 * static and shared, so a new watch discards what the one before had gathered. In other builds the
 * constructor throws.
 */
#include "tests/support/AllocationWatch.h"

#include <dlfcn.h>
#include <pthread.h>

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#include <sanitizer/asan_interface.h>
#include <sanitizer/common_interface_defs.h>
#endif

#include <stdexcept>
#include <string_view>

namespace vellicor::tests {

#if __has_feature(address_sanitizer)

namespace {

constexpr int Most = 1000, Depth = 24;

// Plain memory, since nothing here may allocate.
bool watches = false;
pthread_t watched;
const volatile void* seen[Most];
int count = 0;

void OnAllocated(const volatile void* memory, size_t) {
    // Once 1000 blocks are recorded, further ones are dropped.
    if (watches && count < Most && pthread_equal(pthread_self(), watched)) seen[count++] = memory;
}

void OnFreed(const volatile void*) {}

bool IsOurs(void* caller) {
    Dl_info code, self;
    if (!dladdr(caller, &code) || !dladdr(reinterpret_cast<void*>(&OnAllocated), &self)) return false;
    // libstdc++ counts as ours because strings and containers may allocate from inside that
    // library.
    return code.dli_fbase == self.dli_fbase || std::string_view(code.dli_fname).find("libstdc++") != std::string::npos;
}

}  // namespace

AllocationWatch::AllocationWatch() {
    // Installed once per process, since hooks can't be taken out again; the flag switches the
    // recording on and off.
    static const int isInstalled = __sanitizer_install_malloc_and_free_hooks(&OnAllocated, &OnFreed);
    if (!isInstalled) throw std::runtime_error("allocations can't be watched");
    count = 0;
    watched = pthread_self();
    watches = true;
}

AllocationWatch::~AllocationWatch() {
    watches = false;
}

std::string AllocationWatch::Callers() {
    // Building the text allocates too, so recording ends here for this watch; a second call
    // returns an empty string.
    watches = false;
    std::string text;
    for (int i = 0; i < count; ++i) {
        void* callers[Depth];
        int thread = 0;
        size_t depth = __asan_get_alloc_stack(const_cast<void*>(seen[i]), callers, Depth, &thread);
        if (depth < 2 || !IsOurs(callers[1])) continue;  // the first is the allocator
        for (size_t k = 1; k < depth; ++k) {
            char place[500];
            __sanitizer_symbolize_pc(callers[k], "%f %S", place, sizeof place);
            if (std::string_view(place).find("/include/c++/") == std::string::npos) text += std::string(place) + " < ";
        }
        text += '\n';
    }
    count = 0;
    return text;
}

#else

AllocationWatch::AllocationWatch() {
    throw std::logic_error("only the sanitised build can watch allocations");
}
AllocationWatch::~AllocationWatch() = default;
std::string AllocationWatch::Callers() {
    return {};
}

#endif

}  // namespace vellicor::tests
