/*
 * Builds small levels from markup and checks how LevelData sorts their pieces into stages,
 * restores saved progress and moves from one stage to the next. The fixture listens to the stage
 * events and notes them in Said, while Totals shows the stages that remain. A level is opened when
 * the player is constructed and again on each Reopen, which keeps the saved progress and may alter
 * the level first.
 */
#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/model/LevelModel.h"
#include "tests/support/BoardScene.h"
#include "tests/support/Files.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

using levels::LevelMode;
using levels::LevelModel;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using tests::BoardScene;

// An empty or missing sprite or number counts as a mistake of the content, so this gives every
// piece both.
std::string Piece(const std::string& number, const std::string& name = "Piece") {
    return "<Node name='" + name + "'><SpriteRenderer sprite='coin'/><PieceInfo number='" + number + "'/></Node>";
}
std::string Stage(const std::string& name, const std::vector<std::string>& numbers) {
    std::string text = "<Node name='" + name + "'>";
    for (const std::string& number : numbers) text += Piece(number);
    return text + "</Node>";
}

// The player comes last because its construction already calls Begin, which uses the other three
// members.
struct LevelDataTest : ::testing::Test {
    // Out of order and with spaces around one name on purpose. The stages must still come out as
    // 1, 2, 3, although GetNumberFromString itself gives 0 for "Group 1 ".
    std::string Stages = Stage("Group 3", {"4", "5"}) + Stage(" Group 1 ", {"1", "2"}) + Stage("Group 2", {"3"});
    BoardScene::Prepare Prepare;
    std::vector<std::string> Said;  // about stages
    tests::Player player{{.Begin = [this] { Begin(); }}};

    // Runs at each start of the player, restarts included, and subscribes anew for the new level.
    void Begin() {
        BoardScene::ShowMadeUp(Stages, [this](LevelModel& level) {
            auto events = ProjectContext::GetInstance<PieceEvents>();
            auto gameEvents = ProjectContext::GetInstance<VellicorGameEvents>();
            auto say = [this](const char* what, PieceGroup* stage) {
                Said.push_back(what + std::to_string(stage->Number));
            };
            events->ShowGroupEvent.AddCall(&level, [say](PieceGroup* stage, auto) { say("show ", stage); });
            events->HideGroupEvent.AddCall(&level, [say](PieceGroup* stage) { say("hide ", stage); });
            gameEvents->GroupCompleted.AddCall(&level, [this] { Said.push_back("completed"); });
            gameEvents->OnLevelStarted.AddCall(&level, [this](LevelModel*) { Said.push_back("started"); });
            // Comes after the subscriptions, so events caused by the preparation are noted too.
            if (Prepare) Prepare(level);
        });
    }
    // Without an argument this also removes an earlier preparation, so only the saved progress
    // shapes the level.
    void Reopen(BoardScene::Prepare prepare = {}) {
        Said.clear();
        Prepare = std::move(prepare);
        player.Restart();
    }
    // Looked up on each call, because a restart replaces the scene.
    static LevelData& Level() { return *BoardScene::Current().GetLevel().GetLevelData(); }
    static levels::LevelModelData& Model() { return *Level().LevelModel->Data; }
    static DraggablePiece& FindPiece(const std::string& id) {
        for (const Ref<DraggablePiece>& piece : Level().Groups()->GetAllDraggablePieces()) {
            if (piece->PieceId() == id) return *piece;
        }
        throw std::runtime_error("no piece " + id);
    }
    // As pieces without contours may be.
    static void PlaceEarly(const std::string& id) {
        BoardScene::Current().GetLevel().MatchPiece(FindPiece(id));
    }
    // Gives a line for each stage left, such as "1: 2 of 4": stage 1 has 2 pieces of its own left
    // out of 4 that count for it.
    static std::vector<std::string> Totals() {
        std::vector<std::string> totals;
        for (const auto& stage : *Level().Groups()->CurrentLevelGroups) {
            totals.push_back(std::to_string(stage->Number) + ": " + std::to_string(stage->OriginalPieces.size()) +
                             " of " + std::to_string(stage->TotalPiecesCount));
        }
        return totals;
    }
    std::string Reports() const {
        std::string text;
        for (const auto& file : std::filesystem::recursive_directory_iterator(player.DataFolder())) {
            if (file.path().filename() == "analytics.log") text += tests::ReadText(file.path());
        }
        return text;
    }
};

// A negative number is accepted, and "Additional" stands for 10000. A missing number, anything
// after it, even a space, or one too large for an int gives 0.
TEST(PieceGroupTest, TheNameTellsTheStage) {
    for (const auto& [name, number] : std::map<std::string, int>{{"Group 12", 12},
                                                                 {"Group -3", -3},
                                                                 {"Additional", 10000},
                                                                 {"Group", 0},
                                                                 {"Group 1 b", 0},
                                                                 {"Group 1 ", 0},
                                                                 {"Group 99999999999", 0}}) {
        EXPECT_EQ(PieceGroup::GetNumberFromString(name), number) << name;
    }
}

TEST_F(LevelDataTest, StagesAreOpenedInTheirOrder) {
    EXPECT_THAT(Totals(), ElementsAre("1: 2 of 2", "2: 1 of 1", "3: 2 of 2"));
    EXPECT_EQ(Model().TotalPiecesCount(), 5);
    EXPECT_EQ(Model().TotalGroupsCount, 3);
    // Reads and empties the notes at once, so the next check sees only what placing the stage
    // causes.
    EXPECT_THAT(std::exchange(Said, {}), ElementsAre("started", "show 1"));
    BoardScene& scene = BoardScene::Current();
    scene.PlaceStage();
    player.Frames(2);
    EXPECT_THAT(Said, ElementsAre("hide 1", "completed", "show 2"));
    EXPECT_FALSE(scene.GetLevel().IsBusy());
    EXPECT_EQ(Model().CurrentGroupProgress(), 0);
}

TEST_F(LevelDataTest, ThePlayGoesOnWhereItWasLeft) {
    Reopen([](LevelModel& level) {
        // Holds a repeated id and one that the level does not have. Neither may survive in the
        // list checked below.
        for (const char* id : {"3", "gone", "2", "1", "3", "5"}) level.MatchPiece(id);
    });
    EXPECT_THAT(Model().IdsOfMatchedPieces(), ElementsAre("1", "2", "3", "5"));
    EXPECT_THAT(Said, ElementsAre("hide 1", "hide 2", "show 3", "started", "show 3"));
    // Stages 1 and 2 are complete and gone. Of stage 3, piece 5 is placed and 4 is left, hence 1
    // of 2 and a progress of 0.5, while the total count of groups stays 3.
    EXPECT_THAT(Totals(), ElementsAre("3: 1 of 2"));
    EXPECT_EQ(Model().CurrentGroupProgress(), 0.5f);
    EXPECT_EQ(Level().TotalGroupCount(), 3);
    Node* places = BoardScene::Current().GetLevel().LevelTransform()->Find("Group 3");
    // The first child is piece 4, still to be placed and so hidden; the second is 5, which is
    // already in the picture.
    EXPECT_FALSE(places->Child(0)->ActiveSelf());
    EXPECT_TRUE(places->Child(1)->ActiveSelf());
}

TEST_F(LevelDataTest, PiecesPlacedEarlyCountForTheStageInPlay) {
    PlaceEarly("3");
    PlaceEarly("4");
    const auto totals = Totals();
    // Stage 1 counts its own 2 pieces and the 2 placed early, so its progress is 2 of 4. Stage 2
    // lost its only piece and stage 3 one of two. After reopening, the emptied stage 2 is no
    // longer in the list.
    EXPECT_THAT(totals, ElementsAre("1: 2 of 4", "2: 0 of 0", "3: 1 of 1"));
    EXPECT_EQ(Model().CurrentGroupProgress(), 0.5f);
    Reopen();
    EXPECT_THAT(Totals(), ElementsAre("1: 2 of 4", "3: 1 of 1"));
    EXPECT_EQ(Model().CurrentGroupProgress(), 0.5f);
}

TEST_F(LevelDataTest, AStageWithNothingLeftIsPassed) {
    PlaceEarly("3");
    Said.clear();
    BoardScene::Current().PlaceStage();
    player.Frames(4);
    // The emptied stage 2 is still shown, hidden and completed on the way to stage 3, so the
    // listeners hear of every stage.
    EXPECT_THAT(Said, ElementsAre("hide 1", "completed", "show 2", "hide 2", "completed", "show 3"));
    EXPECT_THAT(Totals(), ElementsAre("3: 2 of 2"));
    EXPECT_FALSE(BoardScene::Current().GetLevel().IsBusy());
}

TEST_F(LevelDataTest, AFinishedPictureIsShownWhole) {
    Reopen([](LevelModel& level) {
        level.MatchPiece("2");
        level.MatchPiece("gone");
        // Win mode decides here, not the pieces: only "2" is matched, yet all three stages are
        // hidden and none is left to play.
        level.Data->Mode = LevelMode::Win;
    });
    EXPECT_THAT(Totals(), IsEmpty());
    EXPECT_THAT(Model().IdsOfMatchedPieces(), ElementsAre("2"));
    EXPECT_THAT(Said, ElementsAre("hide 1", "hide 2", "hide 3"));
    EXPECT_TRUE(BoardScene::Current().GetLevel().IsPlayingFinalAnimation());
}

TEST_F(LevelDataTest, MistakesOfTheContentCostNoMoreThanThemselves) {
    ExpectLogged("Duplicated group name: Group 2");
    // The two nodes named "Group 2" merge into one stage with pieces 3 and 4. "Bare" lacks a
    // sprite and "Empty" a renderer, so neither counts as a piece. "Line Group 7" and "group 8" do
    // not become stages at all.
    Stages = Stage("Group 2", {"3"}) + "<Node name='Group 1'><Node name='Bare'><SpriteRenderer/><PieceInfo/></Node>" +
             Piece("0", "Sparkle_FX") + "<Node name='fx light'/></Node>" + "<Node name='Group 2'>" + Piece("4") +
             "<Node name='Empty'><PieceInfo number='8'/></Node></Node>" + Stage("Line Group 7", {"9"}) +
             Stage("group 8", {"9"});
    Reopen();
    EXPECT_THAT(Totals(), ElementsAre("2: 2 of 2"));  // the other one has nothing to place
    EXPECT_THAT(Reports(), HasSubstr("Duplicated group name: Group 2. Duplicates merged. Level: OrvilId: 1"));
    for (const char* name : {"Bare", "Empty"}) {
        EXPECT_THAT(Reports(), HasSubstr(std::string("Level Parse Error: Sprite with name ") + name + " is null."));
    }
    Node* sparkle = BoardScene::Current().GetLevel().LevelTransform()->Find("Group 1/Sparkle_FX");
    player.Seconds(0.6);
    EXPECT_EQ(sparkle->Get<SpriteRenderer>()->Alpha(), 1);  // its stage is done
}

TEST_F(LevelDataTest, HintsPreferPiecesThatAreNotOnTheBoard) {
    // With 1 on the board, the hint picks 2. Once both lie there, it goes back to the first piece
    // instead of giving none.
    FindPiece("1").State = DraggablePieceState::FreeOnField;
    EXPECT_EQ(Level().GetHintDraggablePiece(), &FindPiece("2"));
    FindPiece("2").State = DraggablePieceState::FreeOnField;
    EXPECT_EQ(Level().GetHintDraggablePiece(), &FindPiece("1"));
}

}  // namespace
}  // namespace vellicor::game
