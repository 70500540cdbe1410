#include <gtest/gtest.h>

#include "app/navigation/ScreenManager.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/board/GameField.h"
#include "game/board/LevelInfo.h"
#include "tests/support/Game.h"
#include "tests/support/Puzzler.h"

namespace vellicor::screens {
namespace {

using app::ScreenManager;

struct WinScreenTest : ::testing::Test {
    tests::GamePlayer player;

    void WinTutorial() {
        player.WaitForScreen("game_screen");
        tests::Puzzler(player).PlayLevel();
        player.TapOnceStill("Continue");
        player.WaitForScreen("win_screen");
        player.Seconds(1);
    }
};

TEST_F(WinScreenTest, ThePictureShrinksOnTheWayOut) {
    WinTutorial();
    Node* board = App().GetScenes().FindAll<game::GameField>().at(0)->GetNode();
    const Vec2 next = player.Place(player.Find("Next"));
    player.Tap(next);
    player.Tap(next);  // counts once
    player.Seconds(0.5);
    EXPECT_LT(board->Scale().x, 0.9f);
    EXPECT_EQ(ScreenManager::ActualScreenId(), "win_screen");
    player.Back();  // it is leaving already
    EXPECT_EQ(ScreenManager::ActualScreenId(), "win_screen");
    player.WaitForScreen("gallery_screen");
    player.WaitFor("Play");
}

TEST_F(WinScreenTest, TheBackKeyLeavesAtOnce) {
    WinTutorial();
    player.Back();
    player.WaitForScreen("gallery_screen", 30);
    player.WaitFor("Play");
}

TEST_F(WinScreenTest, ThePictureFollowsTheWindow) {
    WinTutorial();
    Node* place = player.Find("Middle/Place");
    Node* picture = App().GetScenes().FindAll<game::LevelInfo>().at(0)->GetNode()->Find("Background")->Child(0);
    for (Vec2 size : {Vec2{600, 1100}, Vec2{1400, 900}, Vec2{900, 1900}}) {
        player.Resize(static_cast<int>(size.x), static_cast<int>(size.y));
        player.Seconds(1.5);
        const Area shown = picture->Get<SpriteRenderer>()->WorldBounds();
        const Area wanted = place->GetRectangle()->WorldBounds();
        EXPECT_NEAR(shown.width, wanted.width, 0.01f) << size.x;
        EXPECT_NEAR(shown.Center().y, wanted.Center().y, 0.01f) << size.x;
    }
}

}  // namespace
}  // namespace vellicor::screens
