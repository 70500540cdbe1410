/*
 * Plays four levels in one run and compares what is held after the second with what is held after
 * the fourth. Both readings are taken in the gallery, two seconds after it opens, so they compare
 * like with like. The number of textures must match, and the heap may grow by less than half a
 * megabyte.
 */
#include <GLES3/gl3.h>
#include <gtest/gtest.h>

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#endif

#include "app/startup/ScreenManager.h"
#include "tests/support/Game.h"
#include "tests/support/Player.h"
#include "tests/support/Puzzler.h"

namespace vellicor::app {
namespace {

int Textures() {
    int count = 0;
    // OpenGL has no call that lists textures, so the names 1 to 999 are tried one by one; GL_TRUE
    // is 1 and adds to the count.
    for (GLuint id = 1; id < 1000; ++id) count += glIsTexture(id);
    return count;
}

double UsedMegabytes() {
#if __has_feature(address_sanitizer)
    return static_cast<double>(__sanitizer_get_current_allocated_bytes()) / 1e6;
#else
    // Without the sanitizer both readings are 0, so the textures alone decide.
    return 0;
#endif
}

// Each level brings some 30 MB of pictures.
TEST(MemoryTest, NothingIsLeftOfFinishedLevels) {
    tests::Player player({.Begin = &tests::BeginGame});
    auto waitFor = [&](const char* screen) {
        player.WaitUntil(
            screen, [&] { return ScreenManager::ActualScreenId() == screen; }, 1200);
    };
    auto tap = [&](const char* text) {
        player.WaitFor(text);
        player.Seconds(1.5);
        player.Tap(text);
    };
    int textures = 0;
    double used = 0;
    for (int level = 1; level <= 4; ++level) {
        waitFor("game_screen");
        tests::Puzzler(player).PlayLevel();
        tap("Continue");
        waitFor("win_screen");
        tap("Next");
        waitFor("gallery_screen");
        player.Seconds(2);
        if (level == 2) {  // by then every kind of window has been open
            textures = Textures();
            used = UsedMegabytes();
        }
        if (level < 4) tap("Play");
    }
    EXPECT_EQ(Textures(), textures);
    EXPECT_LT(UsedMegabytes() - used, 0.5);
}

}  // namespace
}  // namespace vellicor::app
