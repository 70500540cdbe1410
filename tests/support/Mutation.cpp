/*
 * Damages data at random for tests of readers, and measures the largest block that a reader
 * allocates. The same generator state gives the same damage, so a failure can be repeated.
 */
#include "tests/support/Mutation.h"

#include <algorithm>
#include <cstring>

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#endif

namespace vellicor::tests {

namespace {
thread_local size_t largestAllocation = 0;
}

std::vector<uint8_t> Mutated(std::vector<uint8_t> bytes, std::mt19937& chance) {
    constexpr uint32_t Extremes[] = {0, 1, 0xFFFF, 0x10000000, 0x7FFFFFFF, 0x80000000, 0xFFFFFFFF};
    // A cut at 0 leaves nothing to wound, and the remainder by the size below would divide by
    // zero.
    for (size_t wounds = 1 + chance() % 3; wounds > 0 && !bytes.empty(); --wounds) {
        size_t at = chance() % bytes.size(), kind = chance() % 8;
        // Of eight equally likely kinds one cuts, three change a byte and four write an extreme.
        if (kind == 0) {
            bytes.resize(at);
        } else if (kind < 4) {
            bytes[at] = static_cast<uint8_t>(chance());
        } else {
            // Near the end fewer bytes are written: at 8 of 10 only two fit.
            std::memcpy(&bytes[at], &Extremes[chance() % std::size(Extremes)], std::min<size_t>(4, bytes.size() - at));
        }
    }
    return bytes;
}

LargestAllocation::LargestAllocation() {
#if __has_feature(address_sanitizer)
    // The hooks are installed once for the process and stay; each object only resets its thread's
    // figure.
    [[maybe_unused]] static const int installed = __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, size_t size) { largestAllocation = std::max(largestAllocation, size); },
        [](const volatile void*) {});
#endif
    largestAllocation = 0;
}

size_t LargestAllocation::Bytes() const {
    return largestAllocation;
}

}  // namespace vellicor::tests
