/*
 * Opens a partly solved level with a recording animation in place of the usual one, and checks
 * what that animation is asked to show and in what order. The recorder has to be in the provider
 * before the level opens, since the calls come during the opening. Every call leaves one line of
 * text, and the whole list is compared in order.
 */
#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "game/board/PieceInfo.h"
#include "game/effects/LevelAnimations.h"
#include "game/effects/LineAnimationFX.h"
#include "game/pieces/IOriginalPieceInfoProvider.h"
#include "game/pieces/PieceGroup.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "tests/support/Game.h"

namespace vellicor::game {
namespace {

struct Recorder : Object, ILevelStartFieldAnimation {
    std::vector<std::string> Said;
    void ShowBackground(BackAnimationFX&) override { Said.push_back("background"); }
    void ShowPlacedPiece(IOriginalPieceInfoProvider& piece) override {
        Said.push_back("piece " + piece.GetPieceInfo()->Id());
    }
    void ShowCompletedGroup(PieceGroup& group) override { Said.push_back("stage " + std::to_string(group.Number)); }
    void ShowLinesOnLevelStart(LineAnimationFX& line, PieceGroup& group) override {
        Said.push_back("lines of " + std::to_string(group.Number));
        // The other overrides just note the call; this one also hands the group on, so that its
        // lines do appear.
        line.ShowLinesInstantly(&group);
    }
};

// A variant may show in its own way what is there when a level opens.
TEST(LevelStartTest, EverythingThatIsThereIsShown) {
    tests::GamePlayer player;
    player.WaitForScreen("game_screen");
    auto recorder = std::make_shared<Recorder>();
    ProjectContext::GetInstance<LevelStartFieldAnimationProvider>()->SetAnimation(recorder);
    auto mainModel = ProjectContext::GetInstance<levels::MainModel>();
    auto level = mainModel->GetLevels().TryGetLevelModelByGeneralIndex(1);
    level->Data->SetPiecesCount(27);
    // Six of the 27 pieces are matched, 1 to 5 and 7 without 6. That gives one completed stage,
    // six placed pieces and lines for stage 2 alone.
    for (const char* id : {"1", "2", "3", "4", "5", "7"}) level->MatchPiece(id);
    ProjectContext::GetInstance<levels::ILevelOpener>()->OpenGame(level, "gallery_screen");
    player.WaitUntil("the level", [&] { return mainModel->LastLevelModel == level; });
    player.Frames(2);
    EXPECT_THAT(recorder->Said, testing::ElementsAre("stage 1", "piece 1", "piece 2", "piece 3", "piece 4", "piece 5",
                                                     "piece 7", "background", "lines of 2"));
}

}  // namespace
}  // namespace vellicor::game
