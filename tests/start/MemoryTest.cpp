#include <GLES3/gl3.h>
#include <gtest/gtest.h>

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#endif

#include "engine/drawing/Renderer.h"
#include "engine/drawing/Texture.h"
#include "levels/catalogue/LevelPreview.h"
#include "tests/support/Game.h"
#include "tests/support/LongCatalog.h"
#include "tests/support/Puzzler.h"
#include "tests/support/Variables.h"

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

// The game keeps the built-in previews once they have been shown, so they all belong to the first measurement.
void LoadBuiltInPreviews() {
    auto catalog = ProjectContext::GetInstance<levels::Orvil>();
    for (int index = 0, id = 0; catalog->TryGetBuiltInLevelId(index, id); ++index) {
        catalog->GetLevelPreview({.LevelId = id}, [](const std::shared_ptr<levels::LevelPreview>& preview) {
            for (const auto& sprite : {preview->Solved(), preview->Unsolved()}) EXPECT_NE(sprite->GetTexture()->Id(), 0u);
        });
    }
}

// The software GL driver keeps textures on the heap. When it draws on threads of its own, it queues the frames that
// they have yet to draw, and a frame holds on to its textures, even deleted ones, until its slot is used again.
// Without these threads, the heap's size does not depend on timing. The driver reads the setting when graphics open.
struct MemoryTest : testing::Test {
    const tests::Variables DriverThreads{{{"LP_NUM_THREADS", "0"}}};
};

// Each level brings some 30 MB of pictures.
TEST_F(MemoryTest, NothingIsLeftOfFinishedLevels) {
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
        if (level == 1) LoadBuiltInPreviews();
        player.Seconds(2);
        App().GetRenderer().Draw();
        tests::UnloadMenuWindows();  // the pictures in sight are others each time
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
    // Drawing buffers grow by half a megabyte with the busiest frame. The files of two levels alone would be 2.2 MB.
    EXPECT_LT(UsedMegabytes() - used, 1.5);
}

}  // namespace
}  // namespace vellicor::start
