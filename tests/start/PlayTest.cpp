/*
 * Plays the game through simulated touches and checks that progress is kept: on four device
 * profiles, through disturbances, and picture by picture. A GamePlayer runs the game, and a
 * Puzzler built over it finds and places pieces, while the results are read from the MainModel in
 * the ProjectContext. That model belongs to the running game, so the tests wait for a screen or a
 * board before they read it. The last suite doesn't walk through the gallery but opens its
 * pictures through ILevelOpener, and borrows WaitForBoard from the fixture before it.
 */
#include <gmock/gmock.h>

#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "engine/drawing/Camera.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/catalogue/Orvil.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"
#include "tests/support/Game.h"
#include "tests/support/Puzzler.h"

namespace vellicor::start {
namespace {

using namespace app;

// The whole game, played by touches alone.
struct PlayTest : testing::TestWithParam<const char*> {
    tests::GamePlayer Player{{.Device = GetParam()}};
    // Built from Player, so it has to be declared after it: members are initialised in the order
    // of declaration.
    tests::Puzzler Puzzler{Player};

    // Looks the level up anew at each call, so it also serves after a restart. It dereferences
    // without a check, so call it once the game screen has come.
    static levels::LevelModelData& Level() {
        return *ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel->Data;
    }
};

TEST_P(PlayTest, FromTheTutorialToTheSecondPictureWithABreak) {
    Player.WaitForScreen("game_screen");
    ASSERT_TRUE(Level().IsTutorial());
    // PlayLevel returns the number of pieces it has placed itself, not the size of the level.
    EXPECT_EQ(Puzzler.PlayLevel(), 9);
    Player.TapOnceStill("Continue");
    Player.WaitForScreen("win_screen");
    Player.TapOnceStill("Next");
    Player.WaitForScreen("gallery_screen");
    Player.TapOnceStill("Play");
    Player.WaitForScreen("game_screen");
    EXPECT_EQ(Level().IndexInScroll, 1);
    for (int i = 0; i < 9; ++i) Puzzler.PlacePiece();
    // Kept in the test's own vector, so that it outlives the restart and can be compared with what
    // the new run has loaded.
    std::vector<std::string> placed = Level().IdsOfMatchedPieces();
    EXPECT_EQ(placed.size(), 9u);

    Player.Restart();
    Player.WaitForScreen("gallery_screen");
    Player.TapOnceStill("Play");
    Player.WaitForScreen("game_screen");
    EXPECT_THAT(Level().IdsOfMatchedPieces(), testing::UnorderedElementsAreArray(placed));
    Puzzler.PlayLevel();
    Player.TapOnceStill("Continue");
    Player.WaitForScreen("win_screen");
    EXPECT_EQ(Player.Mistakes, "");
}

INSTANTIATE_TEST_SUITE_P(Devices, PlayTest, testing::Values("phone", "phone-16-9", "tablet", "tablet-landscape"));

struct DisturbedPlayTest : testing::Test {
    static void WaitForBoard(tests::Player& player) {
        // The screen's id alone is not enough: the callers take a piece at once, so one must be
        // there to be found.
        player.WaitUntil("the board", [&] {
            return ScreenManager::ActualScreenId() == "game_screen" && tests::Puzzler(player).FindPiece();
        });
    }
    static size_t CountPlaced() {
        return ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel->Data->IdsOfMatchedPieces().size();
    }
};

TEST_F(DisturbedPlayTest, AResizedWindowAndALostFocusCostNothing) {
    tests::GamePlayer player;
    tests::Puzzler puzzler(player);
    WaitForBoard(player);
    puzzler.PlacePiece();
    WaitForBoard(player);
    Ref<game::DraggablePiece> piece = puzzler.FindPiece();
    Vec2 finger = Camera::Main()->WorldToScreen(piece->GetNode()->WorldPosition());
    player.Press(finger);
    player.MoveTo(finger + Vec2(0, 300));
    ASSERT_TRUE(piece->IsDragged());
    player.SetFocus(false);
    player.Resize(900, 1700);
    player.Seconds(2);
    // Checked before the finger is lifted: it is the lost focus or the new size that sends the
    // piece back, not the release.
    EXPECT_EQ(piece->State, game::DraggablePieceState::InDeck);
    player.Release();
    player.SetFocus(true);
    // Nine pieces less the one placed at the beginning; the piece whose drag was broken off is
    // among the eight.
    EXPECT_EQ(puzzler.PlayLevel(), 8);
}

TEST_F(DisturbedPlayTest, AKilledGameComesBackWithEveryPieceInPlace) {
    tests::GamePlayer player;
    WaitForBoard(player);
    for (int i = 0; i < 4; ++i) tests::Puzzler(player).PlacePiece();
    EXPECT_EQ(CountPlaced(), 4u);
    player.KillAndRestart();
    WaitForBoard(player);
    EXPECT_EQ(CountPlaced(), 4u);
}

// The pictures are split into slices that run in parallel.
constexpr int PictureSlices = 12;
struct EveryPictureTest : testing::TestWithParam<int> {
    static std::vector<std::shared_ptr<levels::LevelModel>> Pictures() {
        std::vector<std::shared_ptr<levels::LevelModel>> pictures;
        auto& gallery = ProjectContext::GetInstance<levels::MainModel>()->GetLevels();
        // Starts at 1, so the first level is left out. The bonus levels take the places after the
        // regular ones: with 50 regular levels, i runs from 1 to 49 and the first bonus level gets
        // place 50.
        for (int i = 1; i < gallery.TotalLevels(); ++i) pictures.push_back(gallery.TryGetLevelModelByGeneralIndex(i));
        int place = gallery.TotalLevels();
        for (const auto& bonus : ProjectContext::GetInstance<levels::Orvil>()->BonusCatalogLevels()) {
            pictures.push_back(levels::LevelModel::TryCreateForBonusLevel({place, bonus.LevelId}, place));
            ++place;
        }
        return pictures;
    }
};

TEST_P(EveryPictureTest, CanBeFinished) {
    tests::GamePlayer player;
    DisturbedPlayTest::WaitForBoard(player);
    const auto pictures = Pictures();
    // Slice 3 plays pictures 3, 15, 27 and so on, so the twelve slices together play each picture
    // once. A slice whose number is beyond the last picture plays none and passes.
    for (size_t i = static_cast<size_t>(GetParam()); i < pictures.size(); i += PictureSlices) {
        SCOPED_TRACE(pictures[i]->Data->OrvilId);
        ProjectContext::GetInstance<levels::ILevelOpener>()->OpenGame(pictures[i], "test");
        // Without this wait PlayLevel could begin on the level that is still open.
        player.WaitUntil("the next level", [&] {
            return ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel == pictures[i];
        });
        EXPECT_GE(tests::Puzzler(player).PlayLevel(), 25);
    }
    EXPECT_EQ(player.Mistakes, "");
}

// Range leaves out its end, so the slices are 0 to 11.
INSTANTIATE_TEST_SUITE_P(, EveryPictureTest, testing::Range(0, PictureSlices));

}  // namespace
}  // namespace vellicor::start
