#include <GLES3/gl3.h>
#include <gtest/gtest.h>

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#endif

#include "engine/drawing/Renderer.h"
#include "tests/support/Game.h"
#include "tests/support/LongCatalog.h"
#include "tests/support/Puzzler.h"

namespace vellicor::start {
namespace {

using namespace app;

int Textures() {
    int count = 0;
    for (GLuint id = 1; id < 1000; ++id) count += glIsTexture(id);
    return count;
}

double UsedMegabytes() {
#if __has_feature(address_sanitizer)
    return static_cast<double>(__sanitizer_get_current_allocated_bytes()) / 1e6;
#else
    return 0;
#endif
}

// Each level brings some 30 MB of pictures.
TEST(MemoryTest, NothingIsLeftOfFinishedLevels) {
    tests::GamePlayer player({.Scale = 0.25f});
    int textures = 0;
    double used = 0;
    for (int level = 1; level <= 4; ++level) {
        player.WaitForScreen("game_screen");
        tests::Puzzler(player).PlacePiece();
        App().GetRenderer().Draw();  // only what is drawn reaches the graphics card
        tests::Puzzler(player).PlayLevel();
        player.TapOnceStill("Continue");
        player.WaitForScreen("win_screen");
        player.TapOnceStill("Next");
        player.WaitForScreen("gallery_screen");
        player.Seconds(2);
        App().GetRenderer().Draw();
        tests::UnloadMenuWindows();  // the previews in sight are others each time
        player.Seconds(0.1);
        App().GetRenderer().Draw();
        if (level == 2) {  // by then every kind of window has been open
            textures = Textures();
            used = UsedMegabytes();
        }
        if (level == 4) break;
        tests::OpenGallery();
        player.TapOnceStill("Play");
    }
    EXPECT_EQ(Textures(), textures);
    EXPECT_LT(UsedMegabytes() - used, 0.5);
}

}  // namespace
}  // namespace vellicor::start
