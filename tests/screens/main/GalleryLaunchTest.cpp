/*
 * Follows a tap on a gallery level to what it leads to: the game, a tooltip, a wait for content or
 * the action sheet. Progress is prepared before Reopen builds the gallery, then the tests tap and
 * let the player run through the slides. The collected reports show which decision was made, and
 * Take hands out only what came since the last call, so a stray or doubled report fails the next
 * comparison.
 */
#include "app/common/OptionalService.h"
#include "app/loading/LoadingWindow.h"
#include "app/navigation/IDailyChallengeCalendar.h"
#include "screens/main/sheet/ActionSheetController.h"
#include "screens/main/tooltips/TooltipsController.h"
#include "tests/screens/main/GalleryTest.h"

namespace vellicor::screens {

namespace {

struct GalleryLaunchTest : GalleryTest {
    bool IsSheetOpen() const { return player.TryFind("ActionSheet") != nullptr; }
    // The assertion ends only this helper and not the test that called it, so the caller goes on
    // even when no sheet has opened.
    void OpenSheet(int index) {
        TapLevel(index);
        player.Seconds(0.4);
        ASSERT_TRUE(IsSheetOpen());
    }
    // Gives a level a restarted attempt with one of its 30 pieces placed, so that its progress is
    // above zero. The tests call it before Reopen.
    static void BeginAgain(int index) {
        auto level = Level(index);
        level->Data->SetPiecesCount(30);
        level->Data->SetWasRestarted(true);
        level->MatchPiece("one");
    }
    static levels::LevelModelData& Current() { return *The<levels::MainModel>().CurrentLevelModel->Data; }
};

TEST_F(GalleryLaunchTest, TheNextLevelOpensAtOnce) {
    Reopen();
    TapLevel(5);
    // The report is there right after the tap, with no sheet in between.
    EXPECT_EQ(reports.Take(), "new yes; gallery_screen level_start 5; ");
    player.WaitForScreen("game_screen");
    EXPECT_EQ(Current().IndexInScroll, 5);
    EXPECT_THAT(reports.Take(), testing::HasSubstr("game_screen from gallery_screen"));
}

TEST_F(GalleryLaunchTest, ALockedLevelIsRefusedWithATooltipThatATapEnds) {
    Reopen();
    const auto& tooltips = The<TooltipsController>();
    TapLevel(6);
    EXPECT_EQ(reports.Take(), "locked yes; ");
    player.Frames(2);
    // This tap lands on a level that could be played, so the empty reports below also prove that
    // the tooltip swallowed it.
    TapLevel(5);  // while it slides in, a tap neither ends it nor gets past it
    player.Seconds(0.7);
    EXPECT_TRUE(tooltips.IsAnyTooltipVisible());
    TapLevel(5);
    player.Seconds(0.3);
    EXPECT_FALSE(tooltips.IsAnyTooltipVisible());
    EXPECT_EQ(reports.Take(), "");

    TapLevel(6);
    // Left alone, the tooltip still stands after 1.7 seconds and is gone, node included, by 2.1.
    player.Seconds(1.7);
    EXPECT_TRUE(tooltips.IsAnyTooltipVisible());
    player.Seconds(0.4);
    EXPECT_FALSE(tooltips.IsAnyTooltipVisible() || player.TryFind("Tooltip"));
}

TEST_F(GalleryLaunchTest, ALevelWithoutContentWaitsForItUntilThePlayerGivesUp) {
    catalog->RemoteLevels = 1;
    Reopen(14);  // a bonus level is next, which this catalogue doesn't know
    auto& loading = The<app::LoadingWindow>();
    const Event<>& contentUpdated = app::OptionalService<app::IDailyChallengeCalendar>().OnContentUpdated;
    TapLevel(14);
    player.Seconds(1);
    ASSERT_TRUE(loading.IsShow());
    // Going back gives up the wait. Content that arrives afterwards must not pull the player into
    // a level, hence the empty reports.
    loading.Back();
    player.Seconds(1);
    catalog->KnowsBonusLevels = true;
    contentUpdated();
    EXPECT_EQ(reports.Take(), "");

    // The bonus levels are unknown again, so the second tap has to wait too. This time nobody
    // gives up, and the update starts the level.
    catalog->KnowsBonusLevels = false;
    TapLevel(14);
    player.Seconds(1);
    catalog->KnowsBonusLevels = true;
    contentUpdated();
    EXPECT_THAT(reports.Take(), testing::HasSubstr("level_start 14"));
}

TEST_F(GalleryLaunchTest, EveryWayToCancelTheSheetCountsOnce) {
    Reopen();
    const Action ways[] = {
        [&] { player.Tap("Cancel"); },
        [&] { player.Back(); },
        [&] { TapLevel(5); },  // on the dimmed screen
        [&] { List().SetVelocity(100); },
    };
    for (const Action& cancel : ways) {
        OpenSheet(4);
        EXPECT_EQ(reports.Take(), "restart yes; ");
        cancel();
        player.Seconds(0.5);
        EXPECT_EQ(reports.Take(), "cancel; ");
        EXPECT_FALSE(IsSheetOpen());
        // The gallery must listen to its levels again after each cancel, or the next round could
        // not open the sheet.
        EXPECT_TRUE(Gallery().IsSubscribed());
    }
}

TEST_F(GalleryLaunchTest, TheBackKeyWhileTheSheetSlidesInLeavesItUsable) {
    Reopen();
    TapLevel(4);
    // Pressed before the sheet has finished sliding in. Both presses together must leave it closed
    // and count as a single cancel.
    player.Back();
    player.Seconds(0.5);
    player.Back();
    player.Seconds(0.5);
    EXPECT_FALSE(IsSheetOpen());
    EXPECT_EQ(reports.Take(), "restart yes; cancel; ");
}

TEST_F(GalleryLaunchTest, AnotherLevelsSheetReplacesTheOpenOne) {
    BeginAgain(3);
    Reopen();
    OpenSheet(4);
    EXPECT_THAT(player.Texts(), testing::Contains("View"));
    auto command = std::make_shared<ActionSheetCommand>();
    // Asks for another type of sheet for the level whose sheet is already open, and that changes
    // nothing. Only the request for level 3 below replaces it.
    command->Execute(Level(4), ActionSheetType::Continue, nullptr);
    player.Seconds(1);
    EXPECT_FALSE(player.TryFind("Continue"));
    command->Execute(Level(3), ActionSheetType::Continue, nullptr);
    player.Seconds(1);
    EXPECT_THAT(player.Texts(), testing::IsSupersetOf({"Continue", "Start over", "Cancel"}));
    // The three buttons come with two lines.
    EXPECT_EQ(std::ranges::count(player.Shown(), "Line", &Node::Name), 2);
}

TEST_F(GalleryLaunchTest, ViewShowsTheFinishedPicture) {
    Reopen();
    OpenSheet(3);
    player.Tap("Sheet/Button");
    // Read before the game screen opens, because entering it adds reports of its own.
    EXPECT_EQ(reports.Take(), "restart yes; view; ");
    player.WaitForScreen("game_screen");
    EXPECT_EQ(Current().IndexInScroll, 3);
    EXPECT_EQ(Current().Mode, levels::LevelMode::Win);
}

TEST_F(GalleryLaunchTest, ContinueKeepsTheProgress) {
    BeginAgain(3);
    Reopen();
    OpenSheet(3);
    player.Tap("Continue");
    EXPECT_EQ(reports.Take(), "restart yes; play; ");
    // Read from the level itself: the one piece placed by BeginAgain must still count.
    EXPECT_GT(Level(3)->Data->Progress(), 0);
}

TEST_F(GalleryLaunchTest, StartingOverClearsTheProgress) {
    BeginAgain(3);
    Reopen();
    OpenSheet(3);
    player.Tap("Start over");
    player.WaitForScreen("game_screen");
    EXPECT_EQ(Level(3)->Data->Progress(), 0);
    EXPECT_EQ(Current().Mode, levels::LevelMode::Game);
    // The progress is cleared, but the level still counts as restarted.
    EXPECT_TRUE(Current().WasRestarted());
}

TEST_F(GalleryLaunchTest, TheSheetsPreviewStandsBetweenTheTopAndTheSheet) {
    Reopen();
    OpenSheet(3);
    EXPECT_FALSE(player.TryFind("Preview"));
    ActionSheetPreviewView& preview = OnStage<ActionSheetView>().Preview();
    // The test takes the preview through its steps by hand: the loading state first, then its
    // place, then the animation.
    preview.SetLoadingState(true);
    preview.ArrangePreviewPosition();
    preview.ShowPreviewAnimation();
    player.Seconds(0.4);
    const Area picture = player.Bounds(player.Find("Preview")), safe = player.Bounds(preview.GetNode()->Parent());
    // Vertical positions grow upwards, so this is the gap between the sheet's upper edge and the
    // picture's lower one. The gap above the picture is twice as large: with 40 pixels below there
    // are 80 above.
    const float below = picture.y - player.Bounds(player.Find("Content/Sheet")).MaxY();
    EXPECT_NEAR(safe.MaxY() - picture.MaxY(), 2 * below, 1);
    EXPECT_TRUE(player.TryFind("Preview/Spinner"));
}

}  // namespace

}  // namespace vellicor::screens
