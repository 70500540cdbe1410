// How the sanitizers behave in the tests and in the fuzzer. They look for these functions in the program itself.

#include <sys/mman.h>

#include <cstddef>
#include <cstdint>

// The software GL driver leaks a little and is then unloaded, so that the leak sanitizer can no longer tell whose
// leaks they are. Tests never unload a library.
extern "C" int dlclose(void*) {
    return 0;
}

// A shorter memory of freed blocks and of who allocated them saves a sixth of the tests' time.
extern "C" const char* __asan_default_options() {
    return "detect_leaks=1:strict_init_order=1:check_initialization_order=1:"
           "malloc_context_size=12:quarantine_size_mb=64";
}

// The address sanitizer calls this after each allocation. It maps large blocks anew each time, and touching them page
// by page would take a third of the tests' time.
extern "C" void __sanitizer_malloc_hook(const volatile void* block, size_t size) {
    constexpr uintptr_t PageSize = 4096, HugePageSize = 2 << 20;
    if (size < HugePageSize) return;
    madvise(reinterpret_cast<void*>(reinterpret_cast<uintptr_t>(block) & ~(PageSize - 1)), size, MADV_HUGEPAGE);
}

extern "C" const char* __ubsan_default_options() {
    return "print_stacktrace=1";
}

extern "C" const char* __lsan_default_options() {
    return "print_suppressions=0";
}

extern "C" const char* __lsan_default_suppressions() {
    return "leak:swrast_dri.so\n"
           "leak:libgallium\n"
           "leak:libEGL_mesa.so\n"
           "leak:libGLX_mesa.so\n"
           "leak:libglapi.so\n"
           "leak:libLLVM\n";
}
