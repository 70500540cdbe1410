/*
 * Plays whole levels to check the extra pieces hidden in them: where they appear, when they count
 * as collected, and how they fly to the present after a win. Start from the base fixture sets up
 * the game with a configuration and saved progress; then Open, AwaitDeck, Win and
 * GoOnToTheWinScreen lead through a level in that order. State is read from the live scene and
 * from the saved record, so the moment of a check matters. The last test calls the flight's path
 * function directly.
 */
#include <set>

#include "app/device/DeviceOrientationManager.h"
#include "app/navigation/ScreenManager.h"
#include "engine/Scenes.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/GameWindowView.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "retention/extra_pieces/board/CollectExtraPiecesAnimation.h"
#include "tests/retention/extra_pieces/ExtraPiecesTest.h"
#include "tests/support/Puzzler.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::retention {
namespace {

struct ExtraPiecesBoard : ExtraPiecesTest {
    // Waits for the model and not for the pieces; a test that touches the deck needs AwaitDeck as
    // well.
    void Open(int index = 12) {
        auto mainModel = ProjectContext::GetInstance<levels::MainModel>();
        auto level = mainModel->GetLevels().TryGetLevelModelByGeneralIndex(index);
        ProjectContext::GetInstance<levels::ILevelOpener>()->OpenGame(level, "gallery_screen");
        Game->WaitUntil("the level", [&] { return mainModel->LastLevelModel == level; });
    }
    void AwaitDeck() {
        Game->WaitUntil("the deck", [] { return App().GetScenes().Find<game::DraggablePiece>() != nullptr; });
        // The first piece found doesn't mean that the deck is at rest, so two more seconds pass.
        Game->Seconds(2);
    }
    // Returns when the screen begins to dim.
    void Win() {
        tests::Puzzler(*Game).PlayLevel();
        Game->WaitUntil("the dim", [] { return Objects().GameWindowFade()->GetNode()->Active(); });
    }
    void GoOnToTheWinScreen() {
        Game->TapOnceStill("Continue");
        Game->WaitForScreen("win_screen");
    }
    void TapTheMiddle() { Game->Tap(Game->ScreenSize() / 2); }

    static ui::WindowsManager& Windows() { return *ProjectContext::GetInstance<ui::WindowsManager>(); }
    static game::GameWindowView& View() { return *Ref(App().GetScenes().Find<game::GameWindowView>()); }
    static game::GameWindowViewAbObjects& Objects() { return *View().AbObjectsContainer(); }
    // Extra pieces are told from the picture's own by the end of their id. The pointers are a
    // snapshot: after pieces have flown off, the list has to be fetched again.
    static std::vector<game::DraggablePiece*> ExtraOnes() {
        auto pieces = App().GetScenes().FindAll<game::DraggablePiece>();
        std::erase_if(pieces, [](auto* piece) { return !piece->PieceId().ends_with("_extra"); });
        return pieces;
    }
    static bool IsOrientationLocked() {
        return ProjectContext::GetInstance<app::DeviceOrientationManager>()->IsOrientationLocked();
    }
};

TEST_F(ExtraPiecesBoard, OnlyANewPictureHidesPiecesAndTheyFitNowhere) {
    Start("{}", R"({"Pieces": 0})");
    // This level has no extra pieces, no present, and no mention of them in the quit event. The
    // default level below has three and reports that number.
    Open(3);
    AwaitDeck();
    EXPECT_THAT(ExtraOnes(), testing::IsEmpty());
    EXPECT_FALSE(Game->TryFind("Present/Present"));
    Game->Back();
    Game->WaitForScreen("gallery_screen");
    EXPECT_THAT(Sent->Take("g_game_quit"), testing::ElementsAre(testing::Not(testing::HasSubstr("special_piece"))));

    Open();
    AwaitDeck();
    ASSERT_EQ(ExtraOnes().size(), 3u);
    game::DraggablePiece& piece = *ExtraOnes().front();
    View().Deck()->Warp(piece);
    Game->Frames(2);
    Game->Drag(Game->Place(piece.GetNode()), Game->ScreenSize() / 2);
    // An extra piece dropped on the picture is on its way back to the deck two frames or so later,
    // as it has no place there.
    EXPECT_EQ(piece.State, game::DraggablePieceState::ReturningToDeck);
    Game->Seconds(1);
    Game->Back();
    Game->WaitForScreen("gallery_screen");
    EXPECT_THAT(Sent->Take("g_game_quit"), testing::ElementsAre(testing::HasSubstr(R"("special_piece_amount":3)")));
    // Seeing pieces isn't enough: leaving before the win collects none of them.
    EXPECT_EQ(Provider().GetCompletedPiecesCountForCurrentLevel(), 0);
}

// The picture of space and that of the red planet both have the spaceman, the rocket and the rover.
TEST_F(ExtraPiecesBoard, APieceThatThePictureHasTooShowsAnotherLookAndCountsAsItself) {
    Start("{}", R"({"Pieces": 0})");
    // The pieces chosen for the former level are cleared along with the change, and the restart
    // then prepares new ones for level 104.
    Record().SetLevelId(0, 104);
    Record().ClearSelectedPieces();
    Provider().Save();
    Restart();
    AwaitPieces();
    const Lines ids = PreparedIds();
    // Compares node names, which tell the look, whereas PreparedIds tells which pieces they count
    // as.
    const auto looks = [] {
        std::set<std::string> names;
        for (const game::DraggablePiece* piece : ExtraOnes()) names.insert(piece->GetNode()->Name());
        return names;
    };
    Open();
    AwaitDeck();
    const std::set<std::string> shown = looks();
    EXPECT_THAT(shown, testing::SizeIs(3));
    EXPECT_THAT(shown, testing::Each(testing::Not(testing::ContainsRegex("spaceman|rocket|rover"))));

    // The replacement looks must survive a killed game, so they can't be drawn anew at each start.
    Game->KillAndRestart();
    Game->WaitForScreen("gallery_screen");
    AwaitPieces();
    Open();
    AwaitDeck();
    EXPECT_EQ(looks(), shown);
    Win();
    // The win records the prepared ids, not those of the looks that stood in for them.
    EXPECT_EQ(Record().GetCompletedPieces(), ids);
}

TEST_F(ExtraPiecesBoard, ABonusPictureHidesNoPiecesOfItself) {
    Start();
    AwaitPieces();
    auto level = ProjectContext::GetInstance<levels::MainModel>()->GetLevels().TryGetLevelModelByGeneralIndex(12);
    EXPECT_TRUE(ExtraPieces().HidesPiecesIn(*level));
    // Once the cached level info carries this picture's own id, the same level no longer hides
    // pieces.
    Provider().CacheLevelInfo({.OrvilId = level->Data->OrvilId});
    EXPECT_FALSE(ExtraPieces().HidesPiecesIn(*level));
}

TEST_F(ExtraPiecesBoard, ThePresentKeepsClearOfTheProgressAndAnswersOnlyWhenTheScreenIsFree) {
    Setup.Device = "phone-16-9";
    Start("{}", R"({"Unlocked": 1, "Pieces": 7})");
    Open();
    auto opens = [&] {
        Game->Tap("Present/Present");
        Game->Frames(2);
        return app::ScreenManager::ActualScreenId() == "special_level_unlock";
    };
    Game->WaitFor("Present/Present");
    // Touches have to be accepted already; otherwise the refused tap below would prove nothing
    // about the present.
    Game->WaitUntil("the screen to take touches", [] { return Windows().GetTop()->IsSubscribed(); });
    EXPECT_FALSE(opens());
    AwaitDeck();
    EXPECT_LT(Game->Bounds(Game->Find("Progress/Rim")).MaxX(), Game->Bounds(Game->Find("Present/Present")).x);
    // The present must also stay closed while popups are suppressed, though the deck is ready.
    Objects().ArePopupsSuppressed = true;
    EXPECT_FALSE(opens());
    Objects().ArePopupsSuppressed = false;
    EXPECT_TRUE(opens());

    Game->Seconds(1);
    // With one level unlocked, the next has index 1 and is shown as 2, with 7 of its pieces found.
    EXPECT_THAT(Game->Texts(), testing::IsSupersetOf(Lines{
                                   "2", "7/" + std::to_string(Provider().GetPiecesCountInLevel(1)), "4d 13h 59m"}));
    Game->Tap("OK");
    Game->WaitForScreen("game_screen");
    EXPECT_THAT(
        Sent->Take("g_screen_action"),
        testing::Contains(
            R"(g_screen_action {"screen":"special_level_unlock","placement":"game_screen","action":"ok","number":1})"));
}

TEST_F(ExtraPiecesBoard, ThePiecesAreCountedBeforeTheyFlyAndATapSkipsTheFlight) {
    Start("{}", R"({"Pieces": 0})");
    Open();
    Win();
    // The pieces are in the record as soon as the screen dims, so nothing that happens to the
    // flight can lose them.
    EXPECT_EQ(Provider().GetCompletedPiecesCountForCurrentLevel(), 3);
    // One second lies within the dim of 0.3 and the flight of 1.1 seconds. The orientation is
    // locked meanwhile.
    Game->Seconds(1);
    EXPECT_TRUE(IsOrientationLocked());
    EXPECT_FALSE(ExtraOnes().empty());

    // The skip works at once: no frame passes before the checks of pieces, dim and lock.
    TapTheMiddle();
    EXPECT_THAT(ExtraOnes(), testing::IsEmpty());
    EXPECT_FALSE(Objects().GameWindowFade()->GetNode()->Active());
    EXPECT_TRUE(Game->TryFind("Present/Present"));
    EXPECT_FALSE(IsOrientationLocked());
    AwaitPieces();
    GoOnToTheWinScreen();
    Game->WaitFor("3 of " + std::to_string(Provider().GetPiecesCountInLevel(0)));
    EXPECT_FALSE(Game->TryFind("ExtraPieceCard/Body/Play"));
}

TEST_F(ExtraPiecesBoard, PiecesThatTheDeckCannotShowTogetherLeaveOneByOne) {
    Start("{}", R"({"Pieces": 0})");
    for (int level = 0; level < 3; ++level) Collect();
    Cache().PrepareNextDraggablePieces();
    AwaitPieces();
    Open();
    Win();
    // What doesn't fit in the deck leaves singly: with room for 3 of the 4 pieces it would be 1.
    // The assertion guards the test, which would be pointless if all fitted.
    const int oneByOne = 4 - View().Deck()->GetPiecesCountScrollViewFits();
    ASSERT_GT(oneByOne, 0);

    // The dim takes 0.3 seconds, and a flight 1.1.
    Game->Seconds(0.3 + 1.1 - 0.1);
    EXPECT_EQ(ExtraOnes().size(), 4u);
    EXPECT_EQ(std::ssize(View().Deck()->CurrentPieces()), 4 - oneByOne);
    // Four pieces start with three gaps: 0.5 seconds for each single one and 0.4 for the others.
    // With one single piece that is 0.5 + 0.8 = 1.3, so the last one starts at 1.6 and lands at
    // 2.7. The check falls at 2.6 and finds it still flying; 0.7 later it is gone.
    Game->Seconds(0.5 * oneByOne + 0.4 * (3 - oneByOne));
    EXPECT_EQ(ExtraOnes().size(), 1u);
    Game->Seconds(0.7);
    EXPECT_THAT(ExtraOnes(), testing::IsEmpty());
    EXPECT_TRUE(Game->TryFind("NavBar/Present/Present/Round"));
    EXPECT_FALSE(IsOrientationLocked());
}

TEST_F(ExtraPiecesBoard, LeavingInMidFlightKeepsThePiecesAndFreesTheOrientation) {
    Start("{}", R"({"Pieces": 0})");
    Open();
    Win();
    Game->Seconds(1);
    ASSERT_TRUE(IsOrientationLocked());
    // Leaves through the screen manager and not by a tap, since a tap in the middle would end the
    // flight first.
    ProjectContext::GetInstance<app::ScreenManager>()->BackFromGameScreen(
        *ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel, {});
    Game->WaitForScreen("gallery_screen");
    Game->Seconds(2);
    // The lock belongs to the flight and must be released even when its screen is gone; otherwise
    // the gallery would stay locked.
    EXPECT_FALSE(IsOrientationLocked());
    EXPECT_EQ(Provider().GetCompletedPiecesCountForCurrentLevel(), 3);
}

TEST_F(ExtraPiecesBoard, TheLastUnlockIsCelebratedAndItsCardStartsTheLevel) {
    // Two special levels exist and one is unlocked; with 90 pieces found, this win completes the
    // second and last.
    Start(R"({"special_levels_count": 2})", R"({"Unlocked": 1, "Pieces": 90})");
    Open();
    Win();
    Game->WaitForScreen("special_level_is_ready");
    Game->Seconds(1.3);
    Game->Back();
    Game->Seconds(0.6);
    EXPECT_FALSE(Objects().GameWindowFade()->GetNode()->Active());
    // Nothing is left to unlock, so the present is gone, and it stays away after the restart with
    // another new picture.
    EXPECT_FALSE(Game->TryFind("Present/Present"));

    GoOnToTheWinScreen();
    Game->TapOnceStill("ExtraPieceCard/Body/Play");
    Game->WaitForScreen("game_screen");
    const auto level = ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel;
    EXPECT_EQ(level->Data->OrvilId, Record().GetLevelIdAtIndex(1));
    // The level at index 1 is numbered from 1 in analytics, hence "2".
    EXPECT_EQ(level->Data->LevelNumForAnalytics, "2");
    tests::Puzzler(*Game).PlayLevel();
    GoOnToTheWinScreen();
    EXPECT_TRUE(Provider().IsLevelCompleted(1));
    EXPECT_FALSE(Game->TryFind("ExtraPieceCard"));

    Restart();
    Open(13);
    AwaitDeck();
    EXPECT_FALSE(Game->TryFind("Present/Present"));
}

TEST_F(ExtraPiecesBoard, WithoutAPresentThePiecesVanishAndTheWinGoesOn) {
    Start();
    Open();
    AwaitDeck();
    ASSERT_EQ(ExtraOnes().size(), 1u);
    int calls = 0;
    // The setup names no present to fly to. OnCollected and the callback of Play both add to
    // calls, so 2 means that each ran once, at the latest during TrySkip.
    const auto animation = std::make_shared<CollectExtraPiecesAnimation>(CollectExtraPiecesAnimation::Setup{
        .Pieces = {ExtraOnes().front()}, .Screen = &Objects(), .Deck = View().Deck(), .OnCollected = [&] { ++calls; }});
    animation->Play([&] { ++calls; });
    animation->TrySkip();
    EXPECT_EQ(calls, 2);
    EXPECT_THAT(ExtraOnes(), testing::IsEmpty());
    EXPECT_FALSE(Objects().GameWindowFade()->GetNode()->Active());
}

TEST(ExtraPiecesFlight, SwervesByAFifthOfItsStep) {
    const tests::Player stage;
    std::set<std::pair<size_t, bool>> kinds;
    for (int run = 0; run < 40; ++run) {
        // The path runs straight along x for 6 units. With 3 points the step is 2, so the first
        // lies at x = 3 and y = 4.6 or 5.4, a fifth of the step aside. The last point is exactly
        // the target.
        const auto points = CollectExtraPiecesAnimation::MakeWaypoints({1, 5}, {7, 5});
        const float step = 6 / static_cast<float>(points.size());
        EXPECT_FLOAT_EQ(points[0].x, 1 + step);
        EXPECT_NEAR(std::abs(points[0].y - 5), step / 5, 1e-5);
        EXPECT_EQ(points.back(), Vec3(7, 5));
        kinds.insert({points.size(), points[0].y > 5});
    }
    // A kind is a number of points with a side. Four kinds need at least two different numbers of
    // points, as there are just two sides. The choice is random, so 40 runs make it very unlikely
    // that one doesn't turn up.
    EXPECT_EQ(kinds.size(), 4u);
}

}  // namespace
}  // namespace vellicor::retention
