#include <gmock/gmock.h>

// The software GL driver leaks a little and is then unloaded, so that the leak sanitizer can no longer tell whose
// leaks they are. Tests never unload a library.
extern "C" int dlclose(void*) {
    return 0;
}

extern "C" const char* __asan_default_options() {
    return "detect_leaks=1:strict_init_order=1:check_initialization_order=1";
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

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);
    return RUN_ALL_TESTS();
}
