/*
 * Plays from the tutorial to the end of the second picture on each of four devices, with a restart
 * in the middle of the second. Texts and screen ids drive the play, while the level's model is
 * read to check the progress. Warnings and errors are gathered on the way, and there must be none
 * at the end.
 */
#include <gmock/gmock.h>

#include "app/startup/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "engine/Log.h"
#include "levels/model/MainModel.h"
#include "tests/support/Game.h"
#include "tests/support/Player.h"
#include "tests/support/Puzzler.h"

namespace vellicor::app {
namespace {

// The whole game, played by touches alone.
struct PlayTest : testing::TestWithParam<const char*> {
    std::string Mistakes;  // warnings and errors in the log
    tests::Player Player{{.Device = GetParam(), .Begin = [this] {
                              // The listener goes in before the game begins, so that warnings of
                              // the start count too. It writes to Mistakes, which is declared
                              // before Player and so outlives it.
                              App().GetLog().Listen([this](const std::string& text, const std::string&, LogKind kind) {
                                  if (kind != LogKind::Info) Mistakes += text + "\n";
                              });
                              tests::BeginGame();
                          }}};
    tests::Puzzler Puzzler{Player};

    void WaitForScreen(const char* id) {
        Player.WaitUntil(id, [id] { return ScreenManager::ActualScreenId() == id; }, 1200);
    }
    void Tap(const char* text) {
        Player.WaitFor(text);
        Player.Seconds(1.5);  // until it stands still
        Player.Tap(text);
    }
    static levels::LevelModelData& Level() {
        // Looked up at each call, as the current level changes during the test.
        return *ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel->Data;
    }
};

TEST_P(PlayTest, FromTheTutorialToTheSecondPictureWithABreak) {
    WaitForScreen("game_screen");
    ASSERT_TRUE(Level().IsTutorial());
    EXPECT_EQ(Puzzler.PlayLevel(), 9);
    Tap("Continue");
    WaitForScreen("win_screen");
    Tap("Next");
    WaitForScreen("gallery_screen");
    Tap("Play");
    WaitForScreen("game_screen");
    EXPECT_EQ(Level().IndexInScroll, 1);
    for (int i = 0; i < 9; ++i) Puzzler.PlacePiece();
    std::vector<std::string> placed = Level().IdsOfMatchedPieces();
    EXPECT_EQ(placed.size(), 9u);

    Player.Restart();
    WaitForScreen("gallery_screen");
    Tap("Play");
    WaitForScreen("game_screen");
    // The ids may come back in another order; what counts is that none is lost or added.
    EXPECT_THAT(Level().IdsOfMatchedPieces(), testing::UnorderedElementsAreArray(placed));
    Puzzler.PlayLevel();
    Tap("Continue");
    WaitForScreen("win_screen");
    EXPECT_EQ(Mistakes, "");
}

INSTANTIATE_TEST_SUITE_P(Devices, PlayTest, testing::Values("phone", "phone-16-9", "tablet", "tablet-landscape"));

}  // namespace
}  // namespace vellicor::app
