/*
 * Checks the cheats of the developer menu, some by tapping their buttons and some by calling the
 * cheat classes directly. The outcome is read where the game itself keeps it: in the saves, in the
 * level in play, in the catalogue and in the events sent. The default scenario starts with five
 * completed levels, so a count of 6 means exactly one win and 5 means that nothing was counted. A
 * cheat that places pieces has to leave the level in a state from which it can still be played by
 * hand.
 */
#include <fmt/format.h>

#include <filesystem>

#include "core/json/JsonValue.h"
#include "core/utils/ApplicationUtils.h"
#include "devtools/cheats/GameCheats.h"
#include "devtools/cheats/LevelPiecesAnalyzer.h"
#include "devtools/cheats/LevelsLockerCheat.h"
#include "engine/Files.h"
#include "engine/Scenes.h"
#include "engine/text/Text.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/deck/DeckBase.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/GameWindowView.h"
#include "levels/catalogue/Orvil.h"
#include "levels/model/MainModel.h"
#include "liveops/adapters/daily/DailyChallengeWrapper.h"
#include "liveops/adapters/goals/TodaysGoalsWrapper.h"
#include "liveops/adapters/tournaments/TournamentsWrapper.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/goals/progress/TodaysGoalsDataController.h"
#include "screens/main/miniature/LevelMiniatureView.h"
#include "tests/devtools/game/TesterGame.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Files.h"
#include "tests/support/Puzzler.h"
#include "variants/animations/TransparencyLinesWrapper.h"

namespace vellicor::devtools {
namespace {

using testing::ElementsAre;

// Counts the groups still to be done, so it goes down by one when a stage ends. A level has to be
// open.
int StagesLeft() {
    return TesterGame::Level().Data().Groups()->LevelGroupsCount();
}

// Bonus levels are included once they are unlocked, so the total changes with the player's
// progress.
int TotalLevels() {
    return TesterGame::Service<levels::MainModel>().GetLevels().TotalLevels();
}

int HintsOfPlayer() {
    return TesterGame::Saves().GetBoosterCount(savedata::BoosterType::Hint);
}

TEST(CheatsTest, ALevelIsWonOnceHoweverOftenItIsAskedFor) {
    TesterGame game;
    game.OpenLevel();
    // With a single stage, completing the level could not be told from completing the stage.
    ASSERT_GT(StagesLeft(), 1);
    game.OpenPage("VellicorDbg");
    game.Push("Complete Current Level");
    EXPECT_TRUE(game.IsMenuCollapsed());
    // The win is already under way here, and the call further down comes when the win screen is
    // up. Neither may count again.
    LevelsLockerCheat().UnlockLevel();
    game.Take({"tap=Continue", "screen=win_screen"});
    LevelsLockerCheat().UnlockLevel();
    // Gives a second win, if one had been started, time to show in the counts below.
    game.Seconds(2);

    EXPECT_EQ(game.Saves().CompletedLevelsCount(), 6);
    EXPECT_EQ(game.Sent.Take("g_game_finish ").size(), 1u);
}

TEST(CheatsTest, ALevelCanBeWonAtAnyMoment) {
    TesterGame game;
    game.Take({"tap=Play"});
    // Waits only until the level exists, not until it is playable, so that the cheats meet it in
    // the middle of its opening.
    game.WaitUntil("a level", [] { return LevelInPlay::Find().has_value(); });
    EXPECT_FALSE(CompleteStageDebugCommand(game.Level()).Execute());  // the deck is still empty
    LevelsLockerCheat().UnlockLevel();
    game.Take({"tap=Continue", "screen=win_screen", "open=6", "board"});
    game.AwaitPlayable();

    ASSERT_TRUE(CompleteStageDebugCommand(game.Level()).Execute());
    game.Frames(2);
    LevelsLockerCheat().UnlockLevel();  // while the stage changes
    game.Take({"tap=Continue", "screen=win_screen"});
    // Two levels were won on top of the five at the start.
    EXPECT_EQ(game.Saves().CompletedLevelsCount(), 7);
}

TEST(CheatsTest, PiecesThatCheatsPlaceCountAsPlayed) {
    for (const char* scenario : {"five-pictures", "variant-two-rows", "variant-endless", "variant-soft-hint"}) {
        SCOPED_TRACE(scenario);
        TesterGame game(scenario);
        game.OpenLevel();
        const LevelsLockerCheat cheat;
        const int stages = StagesLeft();
        const size_t ofStage = game.Level().PiecesOfStage().size();
        game::DeckBase& deck = *game.Level().View().Deck();
        const size_t inDeck = deck.CurrentPieces().size();

        // Has to do nothing, or the counts below would be down by two instead of one.
        cheat.MatchHintPiece();  // no hint is in use
        cheat.MatchOnePiece();
        EXPECT_EQ(game.Level().PiecesOfStage().size(), ofStage - 1);
        EXPECT_EQ(deck.CurrentPieces().size(), inDeck - 1);
        cheat.CompleteStageMinusOnePiece();
        // The second call finds one piece left and must not take it.
        cheat.CompleteStageMinusOnePiece();
        EXPECT_EQ(game.Level().PiecesOfStage().size(), 1u);
        // Pieces placed by cheats are recorded as matched like any other. In a stage of 10 pieces,
        // one is left and 9 are recorded.
        EXPECT_EQ(game.Level().Data().LevelModel->Data->IdsOfMatchedPieces().size(), ofStage - 1);

        // The last piece is placed as a player would, which shows that the stage still ends
        // properly after the cheats.
        tests::Puzzler(game).PlacePiece();
        game.WaitUntil("the next stage", [&] { return StagesLeft() == stages - 1 && game.Level().IsPlayable(); });
        // The command is tried on each frame and its refusals are ignored, since it cannot act
        // while a stage changes. The limit of 3000 frames keeps a stuck level from looping for
        // ever, and the count below then fails.
        for (int frame = 0; frame < 3000 && !game.Level().Play().IsPlayingFinalAnimation(); ++frame) {
            CompleteStageDebugCommand(game.Level()).Execute();
            game.Frame();
        }
        EXPECT_EQ(game.Saves().CompletedLevelsCount(), 6);
    }
}

TEST(CheatsTest, NoCheatLeavesAHintPointingAtAPlacedPiece) {
    TesterGame game;
    game.OpenLevel();
    // One hint for each half of the test.
    AddHints(2);
    const auto useHint = [&] {
        game.Take({"tap=Hint"});
        game.WaitUntil("a hint", [&] { return game.Level().Play().IsHintInUse(); });
    };
    useHint();
    // The id is copied before the cheat runs, as the hint ends once its piece is placed.
    const std::string hinted = game.Level().Play().HintedPiece()->PieceId();
    LevelsLockerCheat().MatchHintPiece();
    EXPECT_THAT(game.Level().Data().LevelModel->Data->IdsOfMatchedPieces(), ElementsAre(hinted));
    game.Seconds(1);
    EXPECT_FALSE(game.Level().Play().IsHintInUse());

    useHint();
    CompleteStageDebugCommand(game.Level()).Execute();
    // Read without a wait, unlike above: completing the stage has to withdraw the hint within the
    // same call.
    EXPECT_FALSE(game.Level().Play().IsHintInUse());
    // Shows that the level can still be played once the hint is gone.
    tests::Puzzler(game).PlacePiece();
}

TEST(CheatsTest, TheProgressIsSetToTheTypedCount) {
    TesterGame game;
    // Input that is not a whole number of zero or more leaves both the progress of 5 and the menu
    // as they are. Going from 20 to 3 shows that the count is set, not added, and may go down.
    const struct {
        const char* Typed;
        int Completed;
        bool Collapses;
    } cases[] = {{"-3", 5, false}, {"2x", 5, false}, {"20", 20, true}, {"3", 3, true}};
    for (const auto& [typed, completed, collapses] : cases) {
        game.OpenPage("VellicorDbg");
        // Another field on the page has the same label. It belongs to the fake completions and is
        // used without the number in a later test.
        game.Fill("Levels Count#2", typed);
        game.Push("Unlock N Levels");
        EXPECT_EQ(game.Saves().CompletedLevelsCount(), completed) << typed;
        EXPECT_EQ(game.Saves().TotalCompletedLevelsCount(), completed) << typed;
        EXPECT_EQ(game.IsMenuCollapsed(), collapses) << typed;
    }
    const LevelsLockerCheat cheat;
    cheat.UnlockLevel();
    cheat.UnlockLevelsForSpecialLevelsUnlock();
    // The count is read after a restart, so the 15 is what was saved and not just what was in
    // memory.
    game.Restart();
    game.AwaitGallery();
    EXPECT_EQ(game.Saves().CompletedLevelsCount(), 15);
}

TEST(CheatsTest, UnlockingEverythingBringsBonusLevelsAndTournaments) {
    TesterGame game;
    const LevelsLockerCheat cheat;
    // Taken before anything is unlocked, so it leaves out the bonus levels.
    const int regular = TotalLevels();
    // With no level completed, tournaments stay off although the configuration enables them.
    // Unlocking everything below turns them on without another restart.
    cheat.LockAllLevels();
    game.Take({R"(configuration={"tournaments_enabled": 1})", "restart", "board"});
    EXPECT_FALSE(game.Service<adapters::TournamentsWrapper>().IsEnable());

    cheat.UnlockAllLevels();
    EXPECT_EQ(game.Saves().CompletedLevelsCount(), regular);
    EXPECT_GT(TotalLevels(), regular);
    EXPECT_TRUE(game.Service<adapters::TournamentsWrapper>().IsEnable());

    game.Restart();
    game.AwaitGallery();
    cheat.UnlockLevel();  // bonus levels are not completed one by one
    EXPECT_EQ(game.Saves().CompletedLevelsCount(), regular);
    cheat.LockAllLevels();
    EXPECT_EQ(game.Saves().CompletedLevelsCount(), 0);
    // The bonus levels go away again with the progress that brought them.
    EXPECT_EQ(TotalLevels(), regular);
}

TEST(CheatsTest, HintsAndFakeCompletionsNeedNoLevel) {
    TesterGame game;
    const int hints = HintsOfPlayer();
    game.OpenPage("VellicorDbg");
    // No level is open, so both buttons do nothing, and the menu staying open is the sign of it.
    game.Push("Complete Current Stage");
    game.Push("Complete Current Level");
    EXPECT_FALSE(game.IsMenuCollapsed());
    game.Push("Add 10 Hints");
    EXPECT_EQ(HintsOfPlayer(), hints + 10);

    game.OpenPage("VellicorDbg");
    game.Fill("Levels Count", "3");
    game.Push("Send N Fake Game Completions");
    EXPECT_EQ(game.Sent.Take("g_game_finish ").size(), 3u);
    // The three completions are only sent as events; the saves still hold the five levels of the
    // start.
    EXPECT_EQ(game.Saves().CompletedLevelsCount(), 5);
}

TEST(CheatsTest, TheDailyChallengeIsCompletedByTheMonth) {
    TesterGame game("daily-challenge");
    const auto& controller = game.Service<adapters::DailyChallengeWrapper>().Controller;
    LevelsLockerCheat().CompleteDcMonth();
    EXPECT_EQ(controller->GetCompletedMonthsDates().size(), 1u);
    LevelsLockerCheat().CompleteAllDc();
    EXPECT_GT(controller->GetCompletedMonthsDates().size(), 1u);
    EXPECT_EQ(controller->GetAvailableDays(), 0);
}

TEST(CheatsTest, GoalsTakeTheTypedCount) {
    TesterGame game("todays-goals");
    // The menu is switched on by the configuration, which takes a restart to come into force.
    game.Take({R"(configuration={"pirk_enabled": true})", "restart", "screen=gallery_screen"});
    const auto counted = [&] {
        const auto& parts = game.Service<adapters::TodaysGoalsWrapper>().Controller().Parts();
        return parts.DataController->TodaysModel().EventsData["tg_puzzle_pcs"];
    };
    game.OpenPage("Cheats");
    // A negative number is refused and keeps the 30, while text that is no number counts as 0. The
    // 4 shows that the count is replaced and not added to.
    for (const auto& [typed, count] : {std::pair{"30", 30}, {"-1", 30}, {"4", 4}, {"many", 0}}) {
        game.Fill("tg_puzzle_pcs/Input", typed);
        game.Push("tg_puzzle_pcs/Apply");
        EXPECT_EQ(counted(), count) << typed;
    }
}

TEST(CheatsTest, TheGalleryShowsEachLevelsNumber) {
    TesterGame game;
    game.OpenPage("Cheats");
    game.Take({"tap=Show level numbers", "tap=PirkViewMain/Close"});
    const auto expectNumbers = [&] {
        size_t shown = 0;
        for (auto* miniature : App().GetScenes().FindAll<screens::LevelMiniatureView>()) {
            const Node* number = miniature->GetNode()->Find("LevelId");
            const auto& data = miniature->GetLevelMiniatureData();
            // A miniature may have no label or no data at the moment. The count of those checked
            // keeps the test from passing when all of them are skipped.
            if (!number || !data) continue;
            EXPECT_EQ(number->Get<Text>()->GetText(), std::to_string(data->IndexInScroll + 1));
            ++shown;
        }
        EXPECT_GT(shown, 3u);
    };
    expectNumbers();
    // After scrolling, other levels are in view, and the labels have to match them as well.
    game.Take({"drag=0.5,0.7:0.5,0.2", "wait=1.5"});
    expectNumbers();

    game.OpenPage("Cheats");
    game.Take({"tap=Show level numbers", "tap=PirkViewMain/Close", "wait=1.5", "absent=LevelId"});
}

TEST(CheatsTest, TheCatalogueIsCutAndComesBack) {
    TesterGame game;
    const int all = TotalLevels(), local = game.Service<levels::Orvil>().BuiltInLevelsCount();
    // The target counts the levels on top of the built-in ones: 3 gives local + 3 and 0 leaves the
    // built-in ones alone. Here -1 brings back the whole catalogue, and 9999 gives no more than
    // there is.
    for (const auto& [target, total] : {std::pair{3, local + 3}, {0, local}, {-1, all}, {7, local + 7}, {9999, all}}) {
        RemoteLevelsCountChangerCheat::UpdateRemoteLevelsCount(target);
        game.Frames(3);
        EXPECT_EQ(TotalLevels(), total) << target;
    }
}

TEST(CheatsTest, ThePanelsStoreOnlyWhatTheGameCanUse) {
    TesterGame game;
    game.OpenPage("Cheats");
    game.Push("Transparency of lines");
    // The expectation has to be set before the input that causes the message.
    ExpectLogged("Incorrect input value: half. Enter value of Integer type");
    for (const auto& [stage, typed] : {std::pair{"0", "0"}, {"1", "101"}, {"2", "-1"}, {"3", "40"}, {"4", "half"}}) {
        game.Fill(std::string("TransparentLinesCheatsSubview/") + stage, typed);
    }
    // The eight values start at 100. 0 and 40 are stored as typed, while 101, -1 and "half" all
    // leave 100 in their place.
    EXPECT_THAT(*variants::TransparencyLinesConfigProvider().Load(), ElementsAre(0, 100, 100, 40, 100, 100, 100, 100));

    // One button serves both ways, and its label names what the next tap will do.
    game.Take({"tap=Enable force low quality", "tap=Disable force low quality", "for=Enable force low quality"});

    const int levelId = game.Service<levels::Orvil>().GetRegularLevel(9).Id;
    ExpectLogged("no title provider found for level type Debug");
    game.Push("Start a level");
    game.Fill("Level id", std::to_string(levelId));
    game.Take({"tap=StartLevelCheats/Play", "board"});
    EXPECT_EQ(game.Level().Data().LevelModel->Data->OrvilId, levelId);
    LevelsLockerCheat().UnlockLevel();
    // A level started by the cheat can be won, but it does not count as progress.
    EXPECT_EQ(game.Saves().CompletedLevelsCount(), 5);
}

// Runs the analyzer over the last two levels of the catalogue, checks the files it writes, and
// then makes the writing fail to see that the run ends.
TEST(LevelPiecesAnalyzerTest, WritesEachLevelOfTheRangeAndEndsWithTheCatalogue) {
    TesterGame game("five-pictures");
    auto& catalogue = game.Service<levels::Orvil>();
    const int last = catalogue.RegularCatalogLevelsCount() - 1;
    const auto analyzer = std::make_shared<LevelPiecesAnalyzer>();
    // A range that ends before it starts is over at once.
    analyzer->Analyze(5, 4);
    EXPECT_FALSE(analyzer->IsRunning());
    ExpectLogged("no title provider found for level type Debug");
    // The range reaches past the catalogue and is cut at its last level, which leaves two levels
    // and so two files.
    analyzer->Analyze(last - 1, last + 5);
    game.WaitUntil(
        "the end of the run", [&] { return !analyzer->IsRunning(); }, 2000);

    const std::filesystem::path folder = ApplicationUtils::PersistentDirectory() + "/SpriteInfo";
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 2);
    const int id = catalogue.GetRegularLevel(last).Id;
    // The file name has the number counted from 1, while the index counts from 0, hence last + 1.
    const auto level =
        FromJson<LevelExportData>(tests::ReadText(folder / fmt::format("level_{}_{}.json", last + 1, id)));
    EXPECT_EQ(level.LevelId, id);
    // The last level analyzed is still open in the game, so its piece count can be compared with
    // the file.
    EXPECT_EQ(std::ssize(level.Pieces), game.Level().Data().TotalPiecesCount());
    EXPECT_TRUE(std::ranges::is_sorted(level.Pieces, {}, &PieceExportData::Stage));
    for (const PieceExportData& piece : level.Pieces) {
        EXPECT_GT(piece.Width, 5) << piece.Id;
        EXPECT_FLOAT_EQ(piece.Area, piece.Width * piece.Height) << piece.Id;
    }

    std::filesystem::remove_all(folder);
    // A plain file now takes the folder's name, so nothing can be written inside it. The run has
    // to stop at its first level, index 0 and number 1 in the message, instead of hanging.
    WriteWholeFile(folder, {});
    ExpectLogged("Stopped at level 1");
    analyzer->Analyze(0, 3);
    game.WaitUntil("the failure", [&] { return !analyzer->IsRunning(); });
}

}  // namespace
}  // namespace vellicor::devtools
