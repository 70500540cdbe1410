/*
 * Steps the game frame by frame and keeps the greatest change between two neighbouring pictures
 * while the player goes from level to level, to the gallery and back. Watch takes and compares the
 * frames, and WatchUntil calls it in short steps until a screen has come. The last picture and the
 * greatest change are kept across these calls, so the frames between two screens count too.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "tests/support/Game.h"

namespace vellicor::start {
namespace {

using namespace app;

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
        // Compares the green channel alone. Two pixels that differ by 0 and 20 give 10, which is
        // already too much for the test.
        int sum = 0;
        for (size_t i = 0; i < a.Pixels.size(); ++i) sum += std::abs(a.Pixels[i].g - b.Pixels[i].g);
        return static_cast<double>(sum) / static_cast<double>(a.Pixels.size());
    }
    void Watch(double seconds) {
        for (int frame = 0; frame < seconds * 60; ++frame) {
            player.Frame();
            tests::Picture now = player.Look();
            greatest = std::max(greatest, Difference(now, last));
            last = std::move(now);
        }
    }
    void WatchUntil(const char* screen) {
        // Each step of 0.05 seconds is 3 frames, so the wait ends after 600 frames at the latest.
        for (int i = 0; i < 200 && ScreenManager::ActualScreenId() != screen; ++i) Watch(0.05);
        ASSERT_EQ(ScreenManager::ActualScreenId(), screen);
        Watch(0.7);  // until nothing of the last one is left
    }
};

TEST_F(ScreenChangesTest, AreNeverSudden) {
    WatchUntil("game_screen");
    levels::MainModel& mainModel = *ProjectContext::GetInstance<levels::MainModel>();
    auto second = mainModel.GetLevels().TryGetLevelModelByGeneralIndex(1);
    ProjectContext::GetInstance<levels::ILevelOpener>()->OpenGame(second, "");
    // The game screen is already showing here, so WatchUntil alone would not wait for the second
    // level.
    for (int i = 0; i < 200 && mainModel.LastLevelModel != second; ++i) Watch(0.05);
    WatchUntil("game_screen");
    player.Back();
    WatchUntil("gallery_screen");
    player.Tap("Play");
    WatchUntil("game_screen");
    EXPECT_LT(greatest, 10);
}

}  // namespace
}  // namespace vellicor::start
