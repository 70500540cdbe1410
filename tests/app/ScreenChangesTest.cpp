/*
 * Draws the game frame by frame while it moves between the game screen and the gallery, and keeps
 * the greatest difference between two neighbouring frames. SetUp takes the first picture, so Watch
 * has one to compare with from its first frame on.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "app/startup/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "tests/support/Game.h"

namespace vellicor::app {
namespace {

// A player sees one screen turn into the next: no frame differs much from the one before.
struct ScreenChangesTest : testing::Test {
    tests::GamePlayer player{{.Scale = 0.1f}};
    tests::Picture last;
    double greatest = 0;

    void SetUp() override {
        player.Frame();
        last = player.Look();
    }

    // Mean of all pixels; 0 to 255.
    static double Difference(const tests::Picture& a, const tests::Picture& b) {
        int sum = 0;
        // Only the green channel counts. If a tenth of the pixels change by 200 and the rest stay,
        // the result is 20. Both pictures must have the same size.
        for (size_t i = 0; i < a.Pixels.size(); ++i) sum += std::abs(a.Pixels[i].g - b.Pixels[i].g);
        return static_cast<double>(sum) / static_cast<double>(a.Pixels.size());
    }
    void Watch(double seconds) {
        for (int frame = 0; frame < seconds * 60; ++frame) {
            player.Frame();
            tests::Picture now = player.Look();
            greatest = std::max(greatest, Difference(now, last));
            // Kept from one call of Watch to the next, so a jump made between two calls shows in
            // the first frame of the second.
            last = std::move(now);
        }
    }
    static bool IsAt(const char* id) { return ScreenManager::ActualScreenId() == id; }
};

TEST_F(ScreenChangesTest, AreNeverSudden) {
    Watch(1);
    ASSERT_TRUE(IsAt("game_screen"));
    levels::Levels& levels = ProjectContext::GetInstance<levels::MainModel>()->GetLevels();
    ProjectContext::GetInstance<levels::ILevelOpener>()->OpenGame(levels.TryGetLevelModelByGeneralIndex(1), "");
    Watch(1);
    player.Back();
    Watch(1.5);
    ASSERT_TRUE(IsAt("gallery_screen"));
    player.Tap("Play");
    Watch(1);
    ASSERT_TRUE(IsAt("game_screen"));
    EXPECT_LT(greatest, 10);
}

}  // namespace
}  // namespace vellicor::app
