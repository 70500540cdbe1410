#include <gmock/gmock.h>
#include <sys/mman.h>

#include "tests/monkey/Command.h"
#include "tests/support/ExpectLogged.h"
#include "tests/touring/Commands.h"

// The software GL driver leaks a little and is then unloaded, so that the leak sanitizer can no longer tell whose
// leaks they are. Tests never unload a library.
extern "C" int dlclose(void*) {
    return 0;
}

extern "C" const char* __asan_default_options() {
    return "detect_leaks=1:strict_init_order=1:check_initialization_order=1";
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

namespace {

// Fails a test that logged an error without announcing it, or announced one that never came.
class LogCheck : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo& test) override {
        for (const std::string& complaint : vellicor::tests::TakeLogComplaints()) {
            if (!test.result()->Skipped()) ADD_FAILURE_AT(test.file(), test.line()) << complaint;
        }
    }
};

}  // namespace

int main(int argc, char** argv) {
    vellicor::tests::WatchLog();
    const std::string_view command = argc > 1 ? argv[1] : "";
    if (command == "shot") return vellicor::tests::RunShot({argv + 2, argv + argc});
    if (command == "tour") return vellicor::tests::RunTour({argv + 2, argv + argc});
    if (command == "monkey") return vellicor::tests::RunMonkey({argv + 2, argv + argc});

    testing::InitGoogleMock(&argc, argv);
    vellicor::tests::RegisterTours();
    testing::UnitTest::GetInstance()->listeners().Append(new LogCheck);
    return RUN_ALL_TESTS();
}
