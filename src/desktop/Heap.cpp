#include "desktop/Heap.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstdint>
#include <cstdlib>

namespace vellicor::desktop {

// By default every large buffer is mapped afresh and faulted in page by page, which costs more than unpacking a picture
// into it. So freed memory is kept, and the heap is grown once and asks for huge pages. What is never touched takes no
// memory, and if any of these calls fails the game only starts more slowly. All threads share this heap.
void PrepareHeap() {
    constexpr int Reserve = 256 << 20, LargestBlock = 32 << 20, UsualPadding = 128 << 10;
    mallopt(M_MMAP_THRESHOLD, LargestBlock);
    mallopt(M_TRIM_THRESHOLD, 2 * Reserve);
    mallopt(M_ARENA_MAX, 1);

    const auto page = static_cast<uintptr_t>(getpagesize());
    const auto oldEnd = reinterpret_cast<uintptr_t>(sbrk(0)) / page * page;
    mallopt(M_TOP_PAD, Reserve);
    void* volatile block = std::malloc(LargestBlock / 2);  // volatile, or the compiler drops the allocation
    std::free(block);
    mallopt(M_TOP_PAD, UsualPadding);
    madvise(reinterpret_cast<void*>(oldEnd), reinterpret_cast<uintptr_t>(sbrk(0)) - oldEnd, MADV_HUGEPAGE);
}

}  // namespace vellicor::desktop
