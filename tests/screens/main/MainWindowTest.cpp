#include <gtest/gtest.h>

#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"
#include "screens/main/LevelPicture.h"
#include "tests/support/Game.h"

namespace vellicor::screens {
namespace {

using app::ScreenManager;

struct MainWindowTest : ::testing::Test {
    tests::GamePlayer player;

    static int LevelsCount() { return ProjectContext::GetInstance<levels::MainModel>()->GetLevels().TotalLevels(); }
    void OpenWithCompleted(int levels) {
        ProjectContext::GetInstance<savedata::PlayerData>()->SetCompletedLevelsCount(levels);
        ProjectContext::GetInstance<ScreenManager>()->LoadGalleryScreen({}, app::GalleryScreenType::Main, "test");
        WaitForScreen("gallery_screen");
    }
    void WaitForScreen(const char* id) {
        player.WaitForScreen(id);
        player.Seconds(1);  // until what covered it is gone
    }
};

TEST_F(MainWindowTest, OffersTheNextPicture) {
    WaitForScreen("game_screen");
    OpenWithCompleted(4);
    EXPECT_TRUE(player.TryFind("5"));
    player.Tap("Play");
    WaitForScreen("game_screen");
    EXPECT_EQ(ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel->Data->IndexInScroll, 4);
}

TEST_F(MainWindowTest, OffersABonusPictureWhenNoRegularOneIsLeft) {
    WaitForScreen("game_screen");
    OpenWithCompleted(LevelsCount());
    player.Tap("Play");
    WaitForScreen("game_screen");
    EXPECT_TRUE(ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel->BonusLevelData);
}

}  // namespace
}  // namespace vellicor::screens
