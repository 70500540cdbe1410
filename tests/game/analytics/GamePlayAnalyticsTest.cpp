/*
 * Tests how GamePlayAnalytics gathers times, match counts and piece ids from the running game
 * before it hands them to IGameEventsSender. GameReports takes the place of that sender, so the
 * tests look at the arguments and not at the text of events. The fixture first shows a shipped
 * level and then registers a context with the replacement, which has to happen before a test
 * reports anything.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "app/analytics/IGameEventsSender.h"
#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "game/analytics/GamePlayAnalytics.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/model/MainModel.h"
#include "tests/support/BoardScene.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

// Notes finishes and wins as short texts in the order they come, but keeps only the latest quit.
struct GameReports : app::IGameEventsSender {
    std::vector<std::string> Said;
    app::GameQuitData Quit;
    void SendGameFinish(levels::LevelModel&, int, int pieceAmount, bool, int matchFailed) override {
        Said.push_back(fmt::format("finish {} {}", pieceAmount, matchFailed));
    }
    void SendGameWin(levels::LevelModel&, int time, const std::string& screenId) override {
        Said.push_back(fmt::format("win {} {}", time, screenId));
    }
    void SendGameQuit(const app::GameQuitData& data) override { Quit = data; }
};

struct GamePlayAnalyticsTest : ::testing::Test {
    tests::Player player{{.Begin = [] { tests::BoardScene::ShowShipped(0); }}};
    std::shared_ptr<GameReports> reports = std::make_shared<GameReports>();
    std::shared_ptr<ContextBase> services = std::make_shared<ContextBase>();
    // Members are initialised in the order of their declaration, so the game is already running
    // when the main model is asked for.
    Ref<levels::MainModel> mainModel = ProjectContext::GetInstance<levels::MainModel>();

    void SetUp() override {
        services->Bind<app::IGameEventsSender>(reports);
        ProjectContext::GetGlobalContext().RegisterContext(services);
    }
};

TEST_F(GamePlayAnalyticsTest, TheTimeOnTheWinScreenIsRounded) {
    // Halves go to the even neighbour: 3.5 becomes 4 but 2.5 becomes 2, and 0.2 becomes 0.
    for (double seconds : {3.5, 2.5, 0.2}) {
        GamePlayAnalytics::SendWinScreenDisplay("game_screen");
        player.Seconds(seconds);
        GamePlayAnalytics::SendGameWin();
    }
    EXPECT_THAT(reports->Said, testing::ElementsAre("win 4 win_screen", "win 2 win_screen", "win 0 win_screen"));
}

TEST_F(GamePlayAnalyticsTest, OnlyWhatIsPlayedIsFinished) {
    mainModel->MatchSuccessCount = 9;
    mainModel->MatchFailedCount = 2;
    GamePlayAnalytics::SendGameFinish(*mainModel, 3);
    // A level in Win mode is merely looked at, so the second call adds nothing to the one "finish
    // 9 2".
    mainModel->CurrentLevelModel->Data->Mode = levels::LevelMode::Win;
    GamePlayAnalytics::SendGameFinish(*mainModel, 3);
    EXPECT_THAT(reports->Said, testing::ElementsAre("finish 9 2"));
}

TEST_F(GamePlayAnalyticsTest, WhoLeavesTellsWhichPiecesHeHad) {
    mainModel->CurrentLevelModel->MatchPiece("a");
    mainModel->CurrentLevelModel->MatchPiece("b");
    LevelPlay& play = tests::BoardScene::Current().GetLevel();
    auto& pieces = play.GetLevelData()->Groups()->CurrentLevelGroup()->DraggablePieces;
    // Cuts the deck to two pieces to keep the expected list short. The level's first group must
    // have at least two.
    pieces.resize(2);
    const std::string available = pieces[0]->PieceId() + "," + pieces[1]->PieceId();
    GamePlayAnalytics::SendQuitEvent(12, &play);
    EXPECT_EQ(reports->Quit.Time, 12);
    EXPECT_EQ(reports->Quit.PieceAvailable, available);
    // The spawned pieces are the matched ones followed by those still available.
    EXPECT_EQ(reports->Quit.PieceSpawn, "a,b," + available);

    // Clears the earlier quit, so that a Time of 0 below proves that no new one arrived.
    reports->Quit = {};
    // Removes groups until none is current. Leaving in that state, or without a LevelPlay, must
    // not send a quit.
    auto groups = play.GetLevelData()->Groups();
    while (groups->CurrentLevelGroup()) groups->RemoveAt(0);
    GamePlayAnalytics::SendQuitEvent(12, &play);
    GamePlayAnalytics::SendQuitEvent(12, nullptr);
    EXPECT_EQ(reports->Quit.Time, 0);
}

}  // namespace
}  // namespace vellicor::game
