/*
 * Plays the shipped event screen through scripted input and checks what a player sees: cells,
 * jewels, cards, progress, clips, sounds and the screens that follow. The fixture brings the game
 * to the gallery and silences the team-mates; Open then lays out a field, sets the stage and its
 * score, and enters through the banner. From there a test taps with Finger, lets game time pass
 * and compares the event's data with the nodes on screen. Further tests cover reminders, the
 * tutorial, layout sizes and column delays.
 */
#include "core/di/ProjectContext.h"
#include "liveops/adapters/events/EventsAdapterApi.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/teamgoal/records/TeamGoalRecords.h"
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenLayoutController.h"
#include "tests/liveops/events/teamgoal/TeamGoalTest.h"
#include "tests/liveops/events/ui/SampleLock.h"
#include "tests/support/NoteSounds.h"

namespace vellicor::teamgoal {
namespace {

using testing::ElementsAre;
using tests::Digger;

// The shipped screen, for a player who knows the rules. The team-mates move only when a test says so.
class TeamGoalScreenTest : public TeamGoalTest {
protected:
    explicit TeamGoalScreenTest(std::string device = "phone") : TeamGoalTest("team-goal", std::move(device)) {
        // The banner has to be there first, because the event's data is changed below. Without the
        // tutorial flag the first visit would begin with the tutorial.
        Game.Take({"screen=gallery_screen", "for=TeamGoalBanner", "wait=1"});
        Type().SetCommonFlag(TeamGoalCommonFlags::TutorialShown);
        for (TeamGoalBotDataModel& bot : Data().Bots) bot.Moves.clear();
        for (auto& member : Data().Players) member.JewelsFound = member.JewelsFoundTime = 0;
    }

    // Opens the screen on a field of 4 by 4, with so many jewels missing to fill the stage.
    void Open(std::vector<TeamGoalJewelDataModel> jewels, uint32_t stage = 0, uint32_t missing = 5) {
        LayOut(4, std::move(jewels));
        Data().CurrentStageIndex = stage;
        // The numbers are unsigned, so missing must not exceed the stage's total. In the first
        // stage, with 8 jewels, the usual 5 missing leave 3 found.
        Data().JewelsFound = Running()->Progress().Sequence()->Stages[stage] - missing;
        Game.Take({"tap=TeamGoalBanner", "mine"});
    }

    static TeamGoalEventScreenView& View() { return *Ref(Digger::View()); }
    static TeamGoalAnimalBehaviour& Animal() { return *View().AnimalBehaviour; }
    static size_t ClosedCells() {
        return static_cast<size_t>(std::ranges::count_if(View().Field->Cells(), [](auto& c) { return c->IsClosed(); }));
    }
    // Returns each card's member and jewels, slot by slot.
    static std::string Cards() {
        Words cards;
        for (const auto& card : View().LeaderboardWidget->Items()) {
            cards.push_back(fmt::format("{}:{}", card->PlayerData().Id, card->PlayerData().JewelsFound));
        }
        return fmt::format("{}", fmt::join(cards, " "));
    }
    std::string Progress() {
        return Game.ReadableText(*Game.Find("Bar/Count")) + " " + Game.ReadableText(*Game.Find("Progress/Stage"));
    }
    // Shifts the ids to levels the package does not have. The field on screen stays playable, and
    // the trouble starts when the next one is needed. Copies are changed, so the sequence that
    // Progress() handed out stays as it was.
    void BreakLevels() {
        auto broken = std::make_shared<TeamGoalSequenceDataModel>(*Running()->Progress().Sequence());
        for (uint32_t& id : broken->Sequence) id += 1000;
        const auto payments = std::make_shared<TeamGoalPaymentsDataModel>(*Running()->Progress().Payments());
        Running()->Progress().ApplyBalances({broken, payments}, false);
    }
    // The move is made at the next launch, or when the time runs out.
    static void PlanMove(uint32_t bot, uint32_t time) { Data().Bots.at(bot).Moves.push_back(time); }

    Digger Finger{Game};
};

TEST_F(TeamGoalScreenTest, OnlyATapOnAClosedCellOfARestingFieldCostsAMove) {
    Open({{32, 1, 3}, {11, 0, 0}});
    const Area jewel = Game.Bounds(View().Field->Jewels().at(0)->GetNode());
    EXPECT_NEAR(jewel.x, Game.Bounds(Game.Find("Cell1-3")).x, 0.1f);
    EXPECT_NEAR(jewel.MaxX(), Game.Bounds(Game.Find("Cell2-3")).MaxX(), 0.1f);
    EXPECT_NEAR(jewel.y, Game.Bounds(Game.Find("Island/Field")).y, 0.1f);

    // The second tap hits an open cell and the fourth comes while the found jewel is still moving,
    // so neither counts: two moves are paid, and 16 - 2 = 14 cells stay closed.
    for (Cell cell : {Cell{1, 3}, {1, 3}, {2, 3}, {3, 3}}) Finger.Tap(cell);  // the third tap finds the jewel
    Game.Take({"tap=Top/Info", "mine", "reads=Counter/Moves:10", "absent=Dots"});
    EXPECT_EQ(ClosedCells(), 14u);

    Game.Take({"back", "screen=gallery_screen", "tap=TeamGoalBanner", "mine"});
    EXPECT_EQ(ClosedCells(), 14u);
    EXPECT_EQ(View().Field->Jewels().size(), 1u);
    EXPECT_GE(Data().Time1S, 2u);
}

TEST_F(TeamGoalScreenTest, TheBarAndTheCardsChangeWhenTheJewelReachesTheAnimal) {
    // Scores by member number; the player is member 4 and shares 3 jewels with members 3 and 2.
    // One more jewel lifts the player over both, from the last card to the third place.
    for (uint32_t member = 0; uint32_t jewels : {9, 8, 3, 3, 3}) Data().Member(member++).JewelsFound = jewels;
    Open({{11, 0, 0}, {11, 3, 3}});
    const auto& cards = View().LeaderboardWidget->Items();
    const float thirdPlace = Game.Place(cards[2]->GetNode()).x;
    Finger.Tap({0, 0});
    // The jewel is already dug up, but the bar and the cards keep the old numbers until it
    // arrives, which it has done 2.65 seconds after the tap.
    Game.Seconds(1.8);
    EXPECT_EQ(Cards(), "4:3 3:3 2:3 1:8 0:9");
    EXPECT_EQ(Progress(), "3/8 Stage 1/4");

    Game.Seconds(0.85);
    EXPECT_EQ(Progress(), "4/8 Stage 1/4");
    EXPECT_LT(Distance(Game.Place(View().Field->Jewels()[0]->GetNode()), Game.Place(Game.Find("Animal/Heart"))), 1);
    EXPECT_FLOAT_EQ(cards[0]->GetNode()->Scale().x, 1.2f);
    EXPECT_FLOAT_EQ(cards[2]->Group->Alpha(), 0.15f);
    EXPECT_EQ(cards[3]->Group->Alpha(), 1);
    Game.Seconds(0.25);
    EXPECT_NEAR(Game.Place(cards[0]->GetNode()).x, thirdPlace, 1);

    // The moving card reached its place at about 2.9 seconds; the list itself is in the new order
    // a moment later.
    Game.Seconds(0.3);
    EXPECT_EQ(Cards(), "3:3 2:3 4:4 1:8 0:9");
    EXPECT_EQ(Game.Place(Game.Find("You")).x, thirdPlace);
}

TEST_F(TeamGoalScreenTest, QueuedChangesOfPlacePlayOneAfterTheOther) {
    Open({{11, 0, 0}});
    // Member 4 gets 5 - 4 = 1 jewel and member 3 gets 2, with an update after each, so two climbs
    // wait in the queue. Both are triggered at once below, yet the second has to start from the
    // order the first leaves behind.
    for (uint32_t climber : {4, 3}) {
        Data().Member(climber).JewelsFound = 5 - climber;
        View().LeaderboardWidget->UpdateView();
    }
    for (int trigger = 0; trigger < 2; ++trigger) View().LeaderboardWidget->PlayAnimationFromQueue();
    Game.Seconds(0.4);
    EXPECT_EQ(Cards(), "4:1 3:0 2:0 1:0 0:0");
    Game.Seconds(0.8);
    EXPECT_EQ(Cards(), "3:2 2:0 1:0 0:0 4:1");
    Game.Seconds(0.8);
    EXPECT_EQ(Cards(), "2:0 1:0 0:0 4:1 3:2");
}

TEST_F(TeamGoalScreenTest, TheNextFieldFallsInOnceTheAnimalHasGrown) {
    Open({{11, 0, 0}}, 1, 1);
    Finger.Tap({0, 0});
    std::vector<std::string> heard;
    // This covers 4.3 seconds at 60 frames each. The busy state is checked in each frame, because
    // a gap of a single one would go unnoticed at the end.
    for (int frame = 0; frame < 4.3 * 60; ++frame, Game.Frame()) {
        ASSERT_TRUE(Running()->UiDataProvider().IsScreenBusy()) << frame;
        tests::NoteSounds(heard);
    }
    EXPECT_THAT(heard, ElementsAre("BlockBreak", "HintUse", "ExtraPieceCollect", "ExtraPieceFly", "Gather", "Grow"));
    EXPECT_EQ(Animal().ShownStage(), 1u);
    EXPECT_EQ(Progress(), "11/11 Stage 2/4");
    EXPECT_EQ(Game.Find("Field/Cells")->ChildCount(), 0);

    Game.Seconds(0.8);
    EXPECT_EQ(Animal().ShownStage(), 2u);
    EXPECT_EQ(Progress(), "0/14 Stage 3/4");
    EXPECT_FALSE(Game.TryFind("Jewels/Jewel")) << "the jewels wait until the cells hide them";
    Finger.AwaitCalm();
    EXPECT_EQ(ClosedCells(), 25u);
    EXPECT_EQ(View().Field->Jewels().size(), 3u);
}

TEST_F(TeamGoalScreenTest, ATeamMateWaitsForThePlayersJewelAndDigsOnUnderAPopup) {
    LayOut(4, {{11, 0, 0}, {13, 1, 1}});
    // Two moves of one team-mate, 600 and 660 seconds ahead. Planned moves are taken up at launch,
    // so they are saved before the restart.
    const uint32_t due = events::LocalNowUnix() + 600;
    for (uint32_t time : {due, due + 60}) PlanMove(1, time);
    Running()->SaveProgress();
    Game.Take({"restart", "screen=gallery_screen", "wait=1", "tap=TeamGoalBanner", "mine"});

    Finger.Tap({0, 0});
    // The first move falls due while the player's jewel is on its way, so its cell opens late: 15
    // are still closed after 2 seconds, 14 after 3.5.
    Game.Skip(due - events::LocalNowUnix());
    Game.Seconds(2);
    EXPECT_EQ(ClosedCells(), 15u);
    Game.Seconds(1.5);
    EXPECT_EQ(ClosedCells(), 14u);

    // 0.1 hours are 360 seconds, which takes the clock past the second move. The popup does not
    // hold it up, and the team-mate's moves cost the player nothing.
    Game.Take({"tap=Top/Info", "for=Dots", "hours=0.1", "wait=1.5"});
    EXPECT_EQ(ClosedCells(), 13u);
    EXPECT_EQ(Data().Currency, FirstMoves - 1);
}

TEST_F(TeamGoalScreenTest, ATeamThatWinsAtTheLastMomentIsShownEvenWhileAJewelFlies) {
    Open({{11, 0, 0}, {32, 2, 3}}, 3, 2);
    // Opens half of the two-cell jewel, so that the team-mate's single move can finish it and
    // bring the last of the two missing jewels.
    Finger.Tap({2, 3});
    PlanMove(0, Running()->FinishDate() - 1);
    Finger.Tap({0, 0});
    Game.Skip(Running()->FinishDate() - events::LocalNowUnix());
    Game.Seconds(3);
    EXPECT_EQ(Animal().ShownStage(), 4u);
    EXPECT_EQ(ClosedCells(), 0u);
    EXPECT_EQ(Progress(), "17/17 Stage 4/4");
    Game.Take({"screen=g_event_reward"});
}

TEST_F(TeamGoalScreenTest, WhenTimeRunsOutTheNextTapLeaves) {
    Open({{11, 0, 0}});
    Game.Skip(Running()->FinishDate() - events::LocalNowUnix());
    Game.Take({"gone=Top/Timer", "tap=Cell0-0", "screen=g_event_time_over", "picture=time-over"});
    Game.Keep("team-goal-time-over");
    EXPECT_THAT(Game.Flaws(), testing::IsEmpty());
}

TEST_F(TeamGoalScreenTest, TheRewardFollowsTheLastClipEvenIfThatCannotBePlayed) {
    const auto video = Running()->GetAnimalVideoSettings();
    // GetClipFile has written the clip by the time it returns the path. The test counts on later
    // calls leaving the damaged file as it is.
    WriteWholeFile(Running()->GetClipFile(*video, 4, 0), BytesOf("no video"));
    Game.Take({"logged=can't be played"});
    Open({{11, 0, 0}, {11, 3, 3}}, 3, 1);
    Finger.Tap({0, 0});
    Game.Take({"wait=5.5", "expect=Heart/Final", "screen=g_event_screen"});
    // The jewel at 3, 3 was not dug up: winning clears the field whatever is left in it.
    EXPECT_EQ(ClosedCells(), 0u);
    EXPECT_TRUE(Game.Find("Video/Placeholder")->Get<Image>()->Enabled());
    Game.Take({"screen=g_event_reward", "tap=Panel/Button", "screen=gallery_screen", "gone=TeamGoalBanner"});
    EXPECT_THAT(Sent.Take("lo_reward"), testing::SizeIs(1));
}

TEST_F(TeamGoalScreenTest, AWinWhoseCelebrationIsLeftIsRewardedInTheGallery) {
    Open({{11, 0, 0}}, 3, 1);
    Finger.Tap({0, 0});
    Game.Take({"wait=2", "back", "screen=g_event_reward", "tap=Panel/Button", "gone=TeamGoalBanner", "wait=6"});
    Game.Take({"screen=gallery_screen"});
}

TEST_F(TeamGoalScreenTest, TheClipsOfAStageTakeTurnsAndRestWithoutTheFocus) {
    Open({{11, 0, 0}}, 3);
    Animal().Initialize(Running(), std::make_shared<TeamGoalEventScreenScriptableData>());
    Animal().PlayIdle(3);
    std::vector<size_t> next;
    Animal().IdleAnimationComplete.AddCall(&View(), [&](uint32_t) { next.push_back(Animal().VideoIndex()); });
    Game.Seconds(10);
    // Three clips take turns, and the call comes after the index has moved on: from 0 to 1, to 2,
    // and round to 0 again.
    EXPECT_THAT(next, ElementsAre(1, 2, 0, 1));

    Game.Take({"leave", "wait=4", "come-back", "wait=1"});
    EXPECT_EQ(next.size(), 4u);
    // The same stage goes on with the clip it had, while a different stage starts at its first.
    Animal().PlayIdle(3);
    EXPECT_EQ(Animal().VideoIndex(), 1u);
    Animal().PlayIdle(2);
    EXPECT_EQ(Animal().VideoIndex(), 0u);
    EXPECT_EQ(Game.Find("Animal/Heart")->ChildCount(), 1) << "the stars are made only once";
}

TEST_F(TeamGoalScreenTest, WithoutMovesACellOffersAVideoOrElseAPicture) {
    Running()->Wallet().Set(0);
    Open({{11, 0, 0}});
    Game.Take({"expect=Moves/More", "tap=Cell1-1", "tap=Watch", "for=Advert", "gone=Advert", "reads=Reward:+5"});
    Game.Take({"reads=Counter/Moves:0", "reads=Counter/Moves:2", "reads=Counter/Moves:5", "absent=Moves/More"});

    Type().SetNoAds(true);
    Sent.Take();
    Game.Take({"wait=1", "picks=0", "tap=Counter/Moves", "wait=1", "absent=Moves/More", "absent=Advert"});
    Game.Take({"tap=Cell1-1", "picture=get-more"});
    Game.Keep("team-goal-get-more");
    EXPECT_EQ(Game.Find("EventGetMore/Panel")->GetRectangle()->Size().x, 327);
    Game.Take({"tap=Panel/Cancel", "mine", "tap=Cell1-1", "tap=Panel/Play", "screen=game_screen"});
    EXPECT_THAT(Reports("lo_screen_action", {"action"}),
                ElementsAre("g_event_get_more_moves", "cancel", "g_event_get_more_moves", "play"));
    EXPECT_FALSE(Running()->UiDataProvider().EventScreenController);
    EXPECT_THAT(Game.Flaws(), testing::IsEmpty());
}

TEST_F(TeamGoalScreenTest, WithoutAFieldAnAlertTakesTheScreensPlace) {
    Open({{11, 0, 0}});
    // Comes after Open, so that one good field is there, and finishing it asks for a level that
    // does not exist. On the second visit there is no field from the start, so the alert appears
    // without the screen.
    BreakLevels();
    Finger.Tap({0, 0});
    Game.Take({"tap=OK", "screen=gallery_screen", "wait=1", "tap=TeamGoalBanner", "for=OK"});
    EXPECT_FALSE(Digger::View());
}

TEST_F(TeamGoalScreenTest, ASparsePackageAndAMissingTeamStillPlay) {
    // Load hands out a shared object, so emptying it here also changes what the screen will find.
    // That has to happen before Open.
    const auto skin = Running()->Load<TeamGoalEventScreenScriptableData>(events::EventPackageType::Resources, "Skin");
    skin->Jewels.clear();
    skin->CellFaces.clear();
    const auto video = Running()->GetAnimalVideoSettings();
    // Leaves stage 0 alone, while the test plays at index 3 and has to get by without clips of its
    // own.
    video->Stages.resize(1);
    video->Stars = video->Transition = skin->FinalParticles = nullptr;
    static_cast<TeamGoalEventMetaDataModel&>(Running()->Meta()).WithTeam = false;

    Open({{11, 0, 0}, {11, 3, 3}}, 3, 2);
    Game.Take({"absent=Widgets/Team", "expect=TopClouds"});
    Game.Keep("team-goal-alone");
    EXPECT_EQ(View().ProgressWidget->GetRectangle()->AnchoredPosition().y, 0);
    Game.Take({"jewels=2", "screen=g_event_reward"});
}

TEST_F(TeamGoalScreenTest, NamesThatComeLateFillTheLeaderboardWithTheNextJewel) {
    const auto named = std::exchange(Data().Players, {});
    Open({{11, 0, 0}, {11, 3, 3}});
    EXPECT_EQ(Cards(), "");
    Data().Players = named;
    Game.Take({"jewels=1", "mine"});
    EXPECT_EQ(Cards(), "3:0 2:0 1:0 0:0 4:1");
}

TEST_F(TeamGoalScreenTest, TheCardOfAWonEventIsFullAndStopsAtTheLastStage) {
    // One past the last index, 3, as after a win. The text has to stay at stage 4 instead of
    // reading a fifth total.
    Data().CurrentStageIndex = SequenceStageCount;
    Game.Take({"win-screen=1:Progression", "reads=TeamGoalProgress:17/17", "reads=TeamGoalProgress:Stage 4/4"});
    EXPECT_EQ(Running()->GetScreenProgressText(3, 8), "3/8");
}

TEST_F(TeamGoalScreenTest, ALockedBannerExplainsItselfUntilItsConditionsAreMet) {
    const auto lock = std::make_shared<tests::SampleLock>();
    lock->Lock(*Running(), 4, 6);
    Game.Take({"win-screen=1:Progression", "for=TeamGoalProgress/Locked", "wait=2", "tap=Next"});
    Game.Take({"reads=Locked/Progress:4/6", "tap=TeamGoalBanner", "screen=g_locked_popup", "picture=locked"});
    Game.Keep("team-goal-locked");
    Game.Take({"tap=Panel/Ok", "gone=EventLocked"});
    Type().Ui().OpenPromoPopup(*Running(), {});
    Game.Take({"picture=promo"});
    Game.Keep("team-goal-promo");
    Game.Take({"tap=Buttons/Ok", "gone=EventPromo"});

    lock->Reach(6);
    Game.Take({"expect=TeamGoalBanner/Locked", "tap=TeamGoalBanner", "mine"});
    EXPECT_THAT(Game.Flaws(), testing::IsEmpty());
}

struct TeamGoalTabletTest : TeamGoalScreenTest {
    TeamGoalTabletTest() : TeamGoalScreenTest("tablet") {}
};

TEST_F(TeamGoalTabletTest, TurningAtAnyMomentOfAStagesEndLeadsToTheNextField) {
    // The jewel lands between the first two moments. By the phone's timing, the old stage is still
    // shown at 4.3 seconds and the new one at 5.1, so 4.47 falls into the change and 5.2 after it.
    for (double moment : {1.0, 3.0, 4.47, 5.2}) {
        SCOPED_TRACE(moment);
        Open({{11, 0, 0}}, 0, 1);
        Finger.Tap({0, 0});
        Game.Seconds(moment);
        Game.Turn();
        Game.Frames(10);
        Finger.AwaitCalm();
        EXPECT_EQ(Animal().ShownStage(), 1u);
        EXPECT_EQ(Game.Find("Animal/Video")->Scale().x, 1);
        EXPECT_EQ(ClosedCells(), Data().Progress->Field.size());
        // Heights grow upwards here: the field's lower edge has to lie above the top of the moves
        // counter.
        EXPECT_GT(Game.Bounds(Game.Find("Island/Field")).y, Game.Bounds(Game.Find("Counter/Moves")).MaxY());
        Game.Take({"back", "screen=gallery_screen"});
    }
}

TEST_F(TeamGoalTabletTest, TheExplosionShrinksWithTheFieldsShareOfTheScreen) {
    Open({{11, 0, 0}}, 0, 1);
    Game.Turn();
    Game.Frames(10);
    Game.Take({"jewels=1", "for=Transition/Wool"});
    const float share = Game.Bounds(Game.Find("Island/Field")).width / Game.Bounds(View().GetNode()).width;
    // Makes sure that the field is small enough for the scaling to show. A share of 0.4, for
    // example, gives 0.62 * 0.4 = 0.248.
    ASSERT_LT(share, 0.5f);
    EXPECT_NEAR(Game.Find("Transition/Wool")->Get<Particles>()->MaxViewSize, 0.62f * share, 0.01f);
}

TEST_F(TeamGoalScreenTest, ItRemindsOfItsStartAndItsLastDayAndALinkOpensIt) {
    auto& api = *ProjectContext::GetInstance<adapters::EventsAdapterApi>();
    Words reminders;
    for (const auto& reminder : api.GetNotifications()) {
        if (reminder.EventId != Running()->EventId()) continue;
        EXPECT_FALSE(reminder.Title.empty() || reminder.Title.starts_with("um_") || reminder.Text.starts_with("um_"));
        reminders.push_back(fmt::format("{} {:02}:{:02}", reminder.NotificationId, reminder.TimeUnixSec / 3600 % 24,
                                        reminder.TimeUnixSec / 60 % 60));
    }
    EXPECT_THAT(reminders,
                ElementsAre("teamgoal_notiffication_start_ 08:30", "teamgoal_notiffication_1dayleft_ 10:30"));

    Sent.Take();
    EXPECT_TRUE(api.TryOpenDeeplink("vellicor://team-goal"));
    Game.Take({"screen=g_event_screen"});
    EXPECT_THAT(Reports("lo_onboarding", {"step"}), testing::Contains("1d"));
}

// Uses the base fixture, because TeamGoalScreenTest marks the tutorial as shown. The game is
// killed while the tutorial is up, and even so it counts as seen at the next visit.
TEST_F(TeamGoalTest, TheTutorialComesAtTheFirstVisitOnly) {
    Game.Take({"screen=gallery_screen", "for=TeamGoalBanner", "wait=1", "tap=TeamGoalBanner", "for=Dots", "kill"});
    Game.Take({"screen=gallery_screen", "for=TeamGoalBanner", "wait=1", "tap=TeamGoalBanner", "wait=2", "absent=Dots"});
    Game.Take({"screen=g_event_screen"});
}

TEST(TeamGoalLayoutTest, TheWidgetsKeepTheirLimitsAndTheFieldFitsItsRoom) {
    TeamGoalEventScreenLayoutSettings settings;
    EXPECT_EQ(settings.WidgetWidth(300), 304);
    EXPECT_EQ(settings.WidgetWidth(800), 768);
    // With the default settings the height decides: 430 / 537, about 0.8. Once DefaultFieldWidth
    // is 400, the width of 200 gives 0.5 and the height 537 / 537 = 1, and the smaller one wins.
    EXPECT_FLOAT_EQ(settings.FieldScale({100, 430}), 430.f / 537);
    settings.MaxWidgetWidth = 440;
    settings.DefaultFieldWidth = 400;
    EXPECT_EQ(settings.WidgetWidth(800), 440);
    EXPECT_EQ(settings.FieldScale({200, 537}), 0.5f);
}

TEST(TeamGoalFallTest, NeighbouringColumnsDifferIfTheyCan) {
    tests::Player player;
    // 0.1 is listed twice, so it is not enough to pick another entry for the next column: the
    // value itself has to differ. If there is no other value it is repeated, and an empty list
    // gives 0.
    const auto delays = TeamGoalEventScreenFieldAnimationData{{0, 0.1f, 0.1f}}.PickColumnDelays(16);
    EXPECT_EQ(std::ranges::adjacent_find(delays), delays.end());
    EXPECT_THAT((TeamGoalEventScreenFieldAnimationData{{0.2f, 0.2f}}.PickColumnDelays(2)), ElementsAre(0.2f, 0.2f));
    EXPECT_THAT(TeamGoalEventScreenFieldAnimationData{}.PickColumnDelays(2), ElementsAre(0, 0));
}

}  // namespace
}  // namespace vellicor::teamgoal
