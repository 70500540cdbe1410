#include "engine/platform/Window.h"
#include "liveops/events/postcards/views/LeaderboardFinishLineView.h"
#include "tests/liveops/events/postcardleaderboards/RaceScreensTest.h"

namespace vellicor::postcardleaderboards {
namespace {

using testing::ElementsAre;

struct RaceLeaderboardTest : RaceScreensTest {
    PostcardsLeaderboardsScreenController& Screen() const {
        return *Ref(Game.Find("RaceLeaderboard")->Get<PostcardsLeaderboardsScreenController>());
    }
    void OpenFromWidget() {
        OpenEventScreen();
        Game.Take({"tap=Header/Button", "for=RaceLeaderboard"});
    }
    // Goes past the button of the widget, so the caller picks the stage, the placement and whether
    // a request is sent. A failed ASSERT returns from this helper alone, and the test that called
    // it goes on.
    void OpenAlone(PostcardsLeaderboardsUi::LeaderboardRequest request) {
        ASSERT_TRUE(Ui().OpenLeaderboardScreen(*Launched(), std::move(request)));
        Game.WaitFor("RaceLeaderboard");
    }

    // Returns the rows in sight and the finish line, from the top. A star marks a crown.
    Words Rows() const {
        // The map sorts by key, and y grows upwards, so the negated y puts the highest row first.
        // Two nodes at exactly the same height would leave one line.
        std::map<float, std::string> lines;
        for (const leaderboards::RankRow* row : Screen().List().Rows()) {
            const Node& node = *row->GetNode();
            const bool hasCrown = node.Find("Rank/Shown/Badge")->Get<Image>()->Enabled();
            lines[-Game.Place(&node).y] = (hasCrown ? "*" : "") + TextsOf(node);
        }
        if (const Node* line = Game.TryFind("Line/FinishLine")) lines[-Game.Place(line).y] = TextsOf(*line);
        Words rows;
        for (const auto& [y, text] : lines) rows.push_back(text);
        return rows;
    }
    // Slots count from 0, so slot 4 is the row in fifth place.
    Color NameColor(int slot) const {
        return Screen().List().RowAt(slot)->GetNode()->Find("Name")->Get<Text>()->GetColor();
    }
};

// The line falls after the last rival with 4/4. A crown takes both a finished card and one of the
// four places with a medal: E has finished fifth and gets none, while B in second place with 3/4
// gets none either.
TEST_F(RaceLeaderboardTest, FinishersStandAboveTheLineAndWearTheCrownsOfTheirPlaces) {
    Deliver(BoardOf({4, 4, 4, 4, 4, 2, 1}, 6));
    // Ranks count from 0, so rank 5 with score 2 is the sixth place of the board above. Nothing
    // has changed since it was seen, and the rows can be read at once.
    Boards().UpdateSeenRank(0, 5, 2);
    OpenFromWidget();
    EXPECT_THAT(Rows(), ElementsAre("*1 A 4/4", "*2 B 4/4", "*3 C 4/4", "*4 D 4/4", "5 E 4/4", "Finish", "6 You 2/4",
                                    "7 F 1/4"));
    StageResponse board = BoardOf({4, 3, 3, 3, 3, 2, 1}, 6);
    board.Leaderboard.Scores[1].Name = "<size=99>B";
    Deliver(board);
    EXPECT_THAT(Rows(), ElementsAre("*1 A 4/4", "Finish", "2 <size=99>B 3/4", "3 C 3/4", "4 D 3/4", "5 E 3/4",
                                    "6 You 2/4", "7 F 1/4"));
    // Rich text must be off, or the size tag in a player's name would act on the row.
    EXPECT_FALSE(Screen().List().RowAt(1)->GetNode()->Find("Name")->Get<Text>()->IsRichText());

    Game.Take({"tap=Safe/Info", "tap=Panel/Button", "tap=Panel/Button", "tap=Panel/Button", "screen=ge_leaderboard",
               "wait=0.5", "back", "postcards"});
    EXPECT_THAT(Reports("lo_screen", {"type", "placement", "action"}),
                testing::IsSupersetOf({"eventscreen to_leaderboard", "ge_leaderboard eventscreen",
                                       "ge_leaderboard tutorial", "ge_leaderboard back"}));
}

TEST_F(RaceLeaderboardTest, AClimbIsShownOnceAndNewsWaitForItsEnd) {
    Deliver(BoardOf({4, 3, 2, 1, 0}, 2));
    // The player was last seen fifth with no score and is now second with 2, so the list opens at
    // position 4 and climbs to 1.
    Boards().UpdateSeenRank(0, 4, 0);
    OpenAlone({.Placement = "win", .SendRequest = false});
    EXPECT_EQ(Screen().List().PlayerPos(), 4);
    EXPECT_NE(App().GetWindow().Orientation(), ScreenOrientation::AutoRotation);

    // This board arrives during the climb and puts the player third. The list must still reach
    // position 1 before it falls to 2; applying the news at once would skip the first wait.
    Deliver(BoardOf({4, 4, 3, 1, 0}, 3));
    Game.Expect("the climb's end", [this] { return Screen().List().PlayerPos() == 1; });
    Game.Expect("the fall's end", [this] { return Screen().List().PlayerPos() == 2 && !Screen().List().Animating(); });
    EXPECT_THAT(Rows(), ElementsAre("*1 A 4/4", "*2 B 4/4", "Finish", "3 You 3/4", "4 C 1/4", "5 D 0/4"));
    EXPECT_EQ(App().GetWindow().Orientation(), ScreenOrientation::AutoRotation);

    Game.Take({"back", "screen=gallery_screen"});
    // The restart shows that the seen rank is stored: rank 2 with score 3 is the third place shown
    // last.
    Restart();
    Game.Take({"screen=gallery_screen"});
    const auto stored = Boards().FindLeaderboard(0);
    EXPECT_EQ(std::pair(stored->SeenPlayerRank, stored->SeenPlayerScore), std::pair(2, 3u));
}

TEST_F(RaceLeaderboardTest, NeitherATieNorAPlaceholderIsAnimated) {
    Deliver(BoardOf({3, 1, 1, 1}, 2));
    // The rank goes from 3 to 1 but the score stays 1, so the player has merely changed places
    // with rivals of equal score, and the list starts at its end position.
    Boards().UpdateSeenRank(0, 3, 1);
    OpenAlone({.Placement = "win", .SendRequest = false});
    EXPECT_FALSE(Screen().List().Animating());
    EXPECT_EQ(Screen().List().PlayerPos(), 1);
    Game.Take({"back", "screen=gallery_screen"});

    Serve(BoardOf({3, 2, 1, 0}, 4));
    OpenAlone({.Stage = 1, .Placement = "win"});
    Settle();
    EXPECT_EQ(Screen().List().PlayerPos(), 3);
}

TEST_F(RaceLeaderboardTest, AFailedRequestIsExplainedOnceAndThenTheScreenCloses) {
    for (const auto& [fault, alert] : {std::pair("server=leaderboards:down", "Something went wrong"),
                                       std::pair(R"(answers={"Online": false})", "No internet")}) {
        OpenEventScreen();
        Game.Take({fault});
        // Drops the reports of opening the event's screen, so that the count below covers this
        // leaderboard alone.
        Sent.Take();
        OpenAlone({.Placement = "eventscreen"});
        Game.Take({"wait=15"});
        EXPECT_THAT(Game.Texts(), testing::Contains(testing::HasSubstr(alert)));
        Game.Take({"back", "gone=RaceLeaderboard", "postcards", "tap=Content/Back", "screen=gallery_screen"});
        const Words screens = Reports("lo_screen", {"placement", "lo_progress_source"});
        EXPECT_EQ(std::ranges::count(screens, "tournaments_leaderboards"), 1) << fault;  // an alert names no source
    }
}

TEST_F(RaceLeaderboardTest, AMaintenanceIsAnnouncedOnceAndGreysTheRivalsUntilTheServerIsBack) {
    Deliver(BoardOf({3, 2, 2, 2, 0}, 5));
    OpenEventScreen();
    Game.Take({"server=leaderboards:error", "tap=Header/Button", "screen=lo_maintenance_popup", "wait=1", "back",
               "screen=ge_leaderboard", "wait=10", "absent=RaceMaintenance", "expect=Column/Maintenance"});
    EXPECT_THAT(Reports("lo_screen", {"type", "placement", "action"}),
                testing::IsSupersetOf({"lo_maintenance_popup ge_leaderboard", "lo_maintenance_popup back"}));
    // The player is fifth, so slots 0 and 3 are rivals and slot 4 is the player. Equal colours for
    // 0 and 4 further down mean that the grey is gone.
    EXPECT_EQ(NameColor(0), NameColor(3));
    EXPECT_NE(NameColor(0), NameColor(4));
    Game.Take({"touch=Row/Highlight", "wait=0.2", "absent=Popover", "tap=Rows/Row#2", "for=Popover", "touch=Safe/Back",
               "postcards"});

    Game.Take({"server=leaderboards:slow", "tap=Header/Button", "for=Column/Maintenance", "gone=Column/Maintenance"});
    EXPECT_EQ(NameColor(0), NameColor(4));
    // The same row opened a popover during the maintenance and must not do so now.
    Game.Take({"touch=Rows/Row#2", "wait=0.2", "absent=Popover"});
}

TEST_F(RaceLeaderboardTest, WithoutTheEventsScreenBelowItBackLeadsThere) {
    OpenAlone({.Placement = "link", .SendRequest = false, .IsPopup = false});
    Game.Take({"tap=Safe/Back", "screen=ge_screen", "postcards", "tap=Content/Back", "screen=gallery_screen"});
}

TEST_F(RaceLeaderboardTest, TheClosingScrollEndsAtThePlayerAndTakesNoTouchesMeanwhile) {
    Boards().UpdateSeenRank(0, 19, 0);
    OpenAlone({.Placement = "win", .SendRequest = false});
    // The drags scroll until the player's row is out of sight, so the closing scroll has a way to
    // go.
    Game.Take({"drag=0.5,0.2:0.5,0.6", "drag=0.5,0.6:0.5,0.05", "drag=0.5,0.6:0.5,0.05", "wait=1", "absent=You"});
    bool hasEnded = false;
    Screen().FinishTournament([&] { hasEnded = true; });
    // Back is pressed during the scroll and must not cut it short: the player is in sight again
    // after 1.5 seconds, but the callback has yet to run.
    Game.Take({"back", "wait=1.5", "expect=You"});
    EXPECT_FALSE(hasEnded);
    Game.Expect("its end", [&] { return hasEnded; });
}

TEST_F(RaceLeaderboardTest, AnEventThatIsWithdrawnTakesBothScreensWithIt) {
    OpenEventScreen();
    // With this answer the request sent on opening the leaderboard ends the event, and both
    // screens must go without an alert.
    AnswerWith(services::Reply::Error(406, ""));
    Game.Take({"tap=Header/Button", "gone=PostcardScreen", "gone=RaceLeaderboard", "wait=1", "absent=RaceBanner",
               "absent=OK", "tap=Tabs/Me", "for=Your cups and medals"});
    EXPECT_EQ(App().GetWindow().Orientation(), ScreenOrientation::AutoRotation);
}

}  // namespace
}  // namespace vellicor::postcardleaderboards
