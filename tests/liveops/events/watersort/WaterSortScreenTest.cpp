/*
 * Plays the water sort event through its real screen, from the gallery banner to the reward, and
 * checks what the player sees, hears and pays. A test starts a game, lets Open write a chosen
 * level into the event's data and then enters the screen, because the data has to be in place
 * before the banner is tapped. Taps and pours go through Sorter, while text steps drive the rest
 * of the game. Game and Ev are shared by the helpers, and Ev has to be fetched again after a
 * restart if the test goes on using it. The last tests need no screen and cover tweened journeys,
 * the division of the screen's height and the ranges of stages.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/di/ProjectContext.h"
#include "liveops/events/watersort/WaterSortController.h"
#include "liveops/events/watersort/game/WaterSortLevelGameplayController.h"
#include "liveops/events/watersort/game/WaterSortSolver.h"
#include "savedata/player/PlayerData.h"
#include "tests/liveops/events/watersort/WaterSortFlasks.h"
#include "tests/support/NoteSounds.h"
#include "tests/support/SentEvents.h"
#include "tests/support/Sorter.h"
#include "tests/touring/Tour.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::watersort {
namespace {

using tests::Sorter;

// The whole game with its shipped event, for a player who knows the rules.
class WaterSortScreenTest : public testing::Test {
protected:
    // Replaces a game that is already running. The steps wait for the banner, so this suits only
    // scenarios in which the event is already there.
    void Start(const std::string& device = "phone", const std::string& scenario = "water-sort-finale") {
        Game.emplace(tests::Player::Setup{.Scenario = scenario, .Device = device, .Scale = 0.25f});
        Game->Take({"screen=gallery_screen", "for=WaterSortBanner", "wait=1"});  // it slides in
        Ev = Sorter::RunningEvent();
    }

    // Opens the screen with these flasks in place of the level that follows so many solved ones.
    void Open(const std::string& flasks, uint32_t solved = 0) {
        // A test that needs another device, scenario or wallet calls Start first, and its game is
        // then kept.
        if (!Game) Start();
        WaterSortEventDataModel& data = Ev->Data();
        // The index counts from zero, so it equals the number of solved levels: with 5 solved, the
        // sixth level is in play. The stage has to be taken from the same entry, and at() throws
        // if the sequence is shorter.
        data.CurrentSequenceIndex = solved;
        data.CurrentStage = Ev->Progress().Sequence()->Sequence.at(solved).Stage;
        *data.Progress = {.FlasksCapacity = 4, .Flasks = tests::FlasksOf(flasks), .IsLevelStarted = true};
        Game->Take({"tap=WaterSortBanner", "flasks"});
    }

    Sorter Finger() { return Sorter(*Game); }
    // The view exists only while the screen is open, so this must not be called from the gallery.
    static WaterSortEventScreenView& View() { return *Ref(Sorter::View()); }
    // Reads the flasks' data, which changes as soon as a pour begins, while the drawn liquid
    // follows later.
    static std::string Field() { return tests::TextOf(View().Layout->Data().Flasks); }
    static float Lift(size_t index) {
        const WaterSortFlaskBehaviour& flask = Sorter::Flask(index);
        return (flask.GetRectangle()->AnchoredPosition() - flask.RestPosition()).Length();
    }

    // Compares what is drawn with the data once all movement is over. It holds for an unfinished
    // level only after AwaitCalm or a similar wait.
    void ExpectFlasksAtRest() {
        for (const auto& flask : View().Layout->Flasks()) {
            // The volume counts units of colour, so a flask with "111" must be drawn at 3.
            EXPECT_NEAR(flask->MeshEffect().Volume(), static_cast<float>(flask->Data().Colors.size()), 1e-3f);
            // The flask's Id doubles as its index here, as FlasksOf numbers flasks from zero in
            // their order.
            EXPECT_NEAR(Lift(static_cast<size_t>(flask->Data().Id)), 0, 1e-3f);
            EXPECT_NEAR(flask->GetNode()->Rotation().z, 0, 1e-4f);
            EXPECT_EQ(flask->GetNode()->Find("Neck/Stopper")->ActiveSelf(), flask->Data().IsCompleted);
        }
        EXPECT_FALSE(Game->TryFind("Stream"));
    }

    // The flower's state is the number of finished stages. The can shows all levels solved so far
    // against the count that ends the stage, so "5/7" means two are left. The can must also be
    // back in its place, with the dimming gone.
    void ExpectGarden(uint32_t flower, const std::string& can, const std::string& ruler) {
        EXPECT_EQ(View().Flower->ShownState(), flower);
        EXPECT_THAT(Game->Texts(), testing::IsSupersetOf({can, ruler}));
        EXPECT_LT(Distance(Game->Place(Game->Find("Watering/Can")), Game->Place(Game->Find("Places/Home"))), 0.1f);
        EXPECT_FALSE(Game->TryFind("WaterSort/Dim"));
    }

    std::optional<tests::Tour> Game;
    Ref<WaterSortEvent> Ev;
};

TEST_F(WaterSortScreenTest, OnlyALegalPourCostsAMove) {
    Open("0011 1 0 2222 - 01");
    // The steps run on one field, each starting from what the last one left.
    const struct {
        std::vector<size_t> Taps;
        // The index of the flask that stays lifted, or -1 if all must be at rest.
        int Lifted;
        const char* Field;
        uint32_t Moves;
    } steps[] = {
        {{0}, 0, "0011 1 0 2222 - 01", 60},     {{0}, -1, "0011 1 0 2222 - 01", 60},
        {{3, 4}, -1, "0011 1 0 2222 - 01", 60}, {{0, 2}, -1, "0011 1 0 2222 - 01", 60},
        {{0, 1}, -1, "00 111 0 2222 - 01", 59}, {{5, 1}, -1, "00 1111 0 2222 - 0", 58},
    };
    for (const auto& step : steps) {
        // Taps 3 and 4 try a completed and an empty flask. Had flask 3 been lifted, its 2222 would
        // have gone into flask 4 and cost a move.
        for (size_t flask : step.Taps) Finger().Tap(flask);
        Finger().AwaitCalm();
        EXPECT_EQ(Field(), step.Field);
        EXPECT_EQ(Ev->Progress().Currency(), step.Moves);
        if (step.Lifted < 0) {
            ExpectFlasksAtRest();
        } else {
            EXPECT_GT(Lift(static_cast<size_t>(step.Lifted)), 10);
        }
    }
    Game->Take({"reads=Bottom/Moves:58", "tap=Flask1", "flasks", "touch=0.04,0.1", "flasks"});
    ExpectFlasksAtRest();  // a tap on the wall puts the flask back
}

TEST_F(WaterSortScreenTest, TheTutorialWaitsForAPlayerWhoLeavesAtOnce) {
    Start("phone", "water-sort");
    Game->Take({"tap=WaterSortBanner"});
    // Waits only until the window is on top and subscribed, not for its flasks, so that "back"
    // comes before the tutorial has shown its dots. The dots must not appear over the gallery, but
    // must come on the second visit.
    Game->Expect("the screen", [] {
        const auto* top = ProjectContext::GetInstance<ui::WindowsManager>()->GetTop();
        return top && top->IsSubscribed() && Sorter::View();
    });
    Game->Take({"back", "screen=gallery_screen", "wait=1", "absent=Dots", "tap=WaterSortBanner", "for=Dots"});
}

TEST_F(WaterSortScreenTest, ASingleRowStandsHigherWhereTwoRowsReachBeyondTheField) {
    Open("0111 - 100 0");
    EXPECT_NEAR(Sorter::Flask(0).RestPosition().y, -83.7f, 0.1f);
}

TEST_F(WaterSortScreenTest, AStreamFallsFromTheLipIntoTheTargetWhileTheLiquidStaysLevel) {
    Open("0111 - 100 0");
    Finger().Pour(0, 1);
    // Long enough for the flask to be tipped and the stream to run, and too short for the pour to
    // end.
    Game->Seconds(0.8);
    const Area stream = Game->Find("Stream")->GetRectangle()->WorldBounds();
    const Vec3 surface = Sorter::Flask(1).MeshEffect().Top()->GetNode()->WorldPosition();
    EXPECT_NEAR(stream.Center().x, surface.x, 0.01f);
    EXPECT_NEAR(stream.y, surface.y, 0.05f);
    // Nodes are named from 1 while Sorter counts from 0, so Flask1 is the flask that pours.
    EXPECT_NEAR(stream.MaxY(), Game->Find("Flask1/Lip")->WorldPosition().y, 0.01f);

    // Two corners of the mesh are highest, one at each end of the surface.
    WaterSortFlaskMeshEffect& liquid = Sorter::Flask(0).MeshEffect();
    ASSERT_GT(Sorter::Flask(0).GetNode()->Euler().z, 70);
    const float top = liquid.Top()->GetNode()->WorldPosition().y;
    std::vector<float> ends;
    for (const auto& vertex : liquid.Get<Graphic>()->Geometry().Vertices) {
        const Vec3 corner = liquid.GetNode()->ToWorld(vertex.Position);
        // No corner may rise above the surface, and those within a thousandth of it are its ends.
        EXPECT_LT(corner.y, top + 1e-3f);
        if (corner.y > top - 1e-3f) ends.push_back(corner.x);
    }
    ASSERT_GE(ends.size(), 2u);
    // Liquid that turned with its flask would have a single highest corner, or two close together;
    // a level surface is wider than the stream.
    EXPECT_GT(std::ranges::max(ends) - std::ranges::min(ends), stream.width);
}

TEST_F(WaterSortScreenTest, AFlaskThatIsFillingTakesASecondPourButCannotBeLifted) {
    Open("0111 - 000 - 1");
    Finger().Pour(0, 1);
    // Flask 1 is still filling, so this tap must be ignored. If it lifted the flask, the taps on 4
    // and 1 below would mean other pours.
    Finger().Tap(1);
    Game->Seconds(0.2);
    EXPECT_EQ(Lift(1), 0);
    Finger().Tap(4);
    Finger().Tap(1);
    // Three units are still on their way when the fourth is added, so both animations run at once.
    // The colour 0 stays spread over two flasks, which keeps the level from ending.
    EXPECT_EQ(Sorter::Flask(1).MeshEffect().AddColorAnimationCount(), 2);
    Game->WaitUntil("the stopper", [&] { return Game->Find("Flask2/Neck")->GetInChildren<Image>()->Alpha() > 0; });
    EXPECT_NEAR(Sorter::Flask(1).MeshEffect().Volume(), 4, 1e-3f) << "the stopper waits for the slower pour";
    Finger().AwaitCalm();
    ExpectFlasksAtRest();
}

TEST_F(WaterSortScreenTest, ADeadEndIsShuffledAfterThePourAndAtTheNextVisit) {
    Open("1012 2100 2210 -");
    Finger().Pour(0, 3);
    // The data already holds the pour, but not yet the shuffle that it calls for.
    EXPECT_EQ(Field(), "101 2100 2210 2") << "the pour is shown first";
    Finger().AwaitCalm();
    // Nothing fits on the 1 or the 2 on top of the two flasks with room. 101 reads the same turned
    // over, so 2100 is the first that helps: as 0012 it can pour its 2 onto the last flask.
    EXPECT_EQ(Field(), "101 0012 2210 2");
    EXPECT_EQ(Ev->Data().Shuffles, 1u);
    ExpectFlasksAtRest();

    Game->Take({"back", "screen=gallery_screen"});
    // Writes the stuck level back, while the count of shuffles goes on from 1, so a second one
    // shows that opening the screen shuffles too.
    Open("101 2100 2210 2");
    EXPECT_EQ(Field(), "101 0012 2210 2");
    EXPECT_EQ(Ev->Data().Shuffles, 2u);
}

TEST_F(WaterSortScreenTest, ALevelFillsTheCanAndAStageGrowsTheFlower) {
    // Stage 2 ends with the seventh level, so the first solution only fills the can and the second
    // one also ends the stage.
    Open("000 0 1111", 5);
    ExpectGarden(1, "5/7", "Stage 2/5");
    Finger().Solve();
    Finger().AwaitCalm();
    ExpectGarden(1, "6/7", "Stage 2/5");
    EXPECT_EQ(View().Layout->Data().Id, 7u);
    EXPECT_TRUE(Game->TryFind("Block/Frame"));

    // This solves the shipped seventh level, which has taken the place of the one written above.
    Finger().Solve();
    Finger().AwaitCalm();
    ExpectGarden(2, "7/12", "Stage 3/5");
    EXPECT_FALSE(Game->TryFind("Block/Frame")) << "the can is empty again";
    ExpectFlasksAtRest();
}

TEST_F(WaterSortScreenTest, EveryStepFromAWrongTapToTheGrowthIsHeard) {
    Open("0 000 1111", 2);
    std::vector<std::string> heard;
    auto listen = [&](double seconds) {
        // A second is 60 frames, and sounds are noted before each of them, so that short ones are
        // not missed.
        for (int frame = 0; frame < seconds * 60; ++frame, Game->Frame()) tests::NoteSounds(heard);
    };
    // Whatever sounds while the screen settles is left out of the list.
    Game->Seconds(1);
    // Flask 2 is complete and only rattles, flask 1 is lifted, and its three units then fill flask
    // 0. This also ends the first stage, so the can is emptied over the flower. ElementsAre allows
    // no further sound and no other order.
    for (size_t flask : {2, 1, 0}) {
        Finger().Tap(flask);
        listen(0.4);
    }
    listen(10);
    EXPECT_THAT(heard, testing::ElementsAre("FlaskRattle", "FlaskLift", "FlaskPourLong", "FlaskFull", "Droplet",
                                            "CanFill", "CanSprinkle", "Grow"));
}

TEST_F(WaterSortScreenTest, AnInterstitialFollowsEachLevelOnce) {
    Start();
    Game->Take({R"(answers={"Ads": {"Interstitials": true}})", "restart", "for=WaterSortBanner", "wait=1"});
    Game->Skip(600);
    // The restart has replaced the event that Start found.
    Ev = Sorter::RunningEvent();
    Open("000 0 1111", 1);
    for (int level = 2; level <= 3; ++level) {  // the second one ends a stage
        Game->Take({"sort", "for=Advert", "gone=Advert", "flasks"});
        // Five seconds of frames, in which a second advert for the same level would show up.
        for (int frame = 0; frame < 300; ++frame, Game->Frame()) ASSERT_FALSE(Game->TryFind("Advert"));
        Game->Skip(600);
    }
}

TEST_F(WaterSortScreenTest, ABannerAdvertNeverDefiesItsSwitchOrFollowsIntoTheGallery) {
    Start();
    Game->Take({R"(answers={"Ads": {"Banners": true}})", "restart", "for=WaterSortBanner", "wait=1"});
    Ev = Sorter::RunningEvent();
    Open("000 0 1111");
    // Adverts are available here, but the event's own switch has not been turned on.
    Game->Take({"sort", "flasks", "wait=1", "absent=BannerAdvert"});

    Game->Take({R"(configuration={"ws_banner_enabled": 1})", "restart", "for=WaterSortBanner", "wait=1"});
    Ev = Sorter::RunningEvent();
    // With 24 levels solved the last one is in play, so the screen is left through the reward and
    // not by "back".
    Open("000 0 1111", 24);
    Game->Take({"for=BannerAdvert", "sort", "wait=20", "screen=g_event_reward", "tap=Panel/Button"});
    Game->Take({"screen=gallery_screen", "wait=1", "absent=BannerAdvert"});
}

TEST_F(WaterSortScreenTest, TheBannerReturnsAfterAnInterstitialUnlessTheScreenHasClosed) {
    Start();
    Game->Take({R"(answers={"Ads": {"Banners": true, "Interstitials": true}})",
                R"(configuration={"ws_banner_enabled": 1})", "restart", "for=WaterSortBanner", "wait=1"});
    Game->Skip(600);
    Ev = Sorter::RunningEvent();
    Open("000 0 1111", 1);
    Game->Take({"sort", "for=Advert", "gone=Advert", "for=BannerAdvert", "flasks"});
    Game->Skip(600);
    Game->Take({"sort", "for=Advert"});
    // The screen is closed while the advert still covers it. When the advert ends, its callback
    // must not bring the banner up over the gallery.
    ProjectContext::GetInstance<ui::WindowsManager>()->Back();
    Game->Take({"gone=Advert", "screen=gallery_screen", "wait=1", "absent=BannerAdvert"});
}

TEST_F(WaterSortScreenTest, TheEventComesWithTheEighthPicture) {
    // Start cannot be used, since it waits for the banner that has to be absent at first.
    Game.emplace(tests::Player::Setup{.Scenario = "five-pictures", .Scale = 0.25f});
    Game->Take({R"(configuration={"events_watersort_enabled": 1})", "restart", "screen=gallery_screen"});
    // Makes seven finished pictures of five. The event is already switched on, so the banner's
    // absence after the restart is due to the count alone.
    ProjectContext::GetInstance<savedata::PlayerData>()->CompleteLevel(true, true, 2);
    Game->Take({"restart", "screen=gallery_screen", "wait=2", "absent=WaterSortBanner", "miniature=8", "level"});
    Game->Take({"tap=Collect", "tap=Next", "screen=gallery_screen", "reads=WaterSortBanner:50"});
}

TEST_F(WaterSortScreenTest, TurningTheTabletAtAnyMomentOfAStagesEndLeadsToTheNextLevel) {
    Start("tablet");
    // The moments, in seconds after the last pour, fall into different parts of the celebration.
    // Wherever it is cut, ten frames after the turn the next level and the grown flower must be in
    // place.
    for (double moment : {0.5, 2.5, 6.0, 8.0, 10.2}) {
        SCOPED_TRACE(moment);
        // Goes back to the end of the first stage for each moment, which is why each pass has to
        // leave the screen.
        Open("000 0 1111", 2);
        Finger().Solve();
        Game->Seconds(moment);
        Game->Turn();
        Game->Frames(10);
        EXPECT_EQ(View().Layout->Data().Id, 4u);
        ExpectGarden(1, "3/7", "Stage 2/5");
        ExpectFlasksAtRest();
        // The new level has to take pours and not only be shown.
        Finger().Solve(1);
        Game->Take({"back", "screen=gallery_screen"});
    }
}

TEST_F(WaterSortScreenTest, AChangeOfLevelThatIsCutShortStillEndsOnce) {
    Open("000 0 1111");
    for (bool isStage : {false, true}) {
        // The celebration lasts one second, so the first moment falls within it and the others
        // after it.
        for (double moment : {0.2, 1.2, 3.0}) {
            // Declared before the controller, whose callbacks refer to it, so that it outlives
            // them.
            std::string calls;
            WaterSortLevelGameplayController gameplay(View().Layout.Get(), Shared(Ev.Get()), {});
            gameplay.UpdateFieldAnimated({.Celebration = Sequence::Make()->AppendInterval(1),
                                          .StageCompleted = isStage,
                                          .OnUpdateField = [&] { calls += 'f'; },
                                          .ShowInterstitial = [&] { calls += 'i'; },
                                          .OnCompleted = [&] { calls += 'c'; }});
            Game->Seconds(moment);
            // Must run the callbacks that are still due, without repeating those that have run.
            gameplay.KillSequence();
            // Only the number of calls matters, as their order may depend on the moment. A stage's
            // end asks for no interstitial here: "cf" against "cfi".
            std::ranges::sort(calls);
            EXPECT_EQ(calls, isStage ? "cf" : "cfi") << moment;
        }
    }
}

TEST_F(WaterSortScreenTest, WithoutMovesThePopupWaitsForTheLastPourAndComesOnce) {
    Start();
    // Set before the screen opens, so that the first pour spends the only move.
    Ev->Wallet().Set(1);
    Open("0111 - 100 0");
    tests::SentEvents sent(*Game);
    Finger().Pour(0, 1);
    // Both taps come while the last pour is still running. They must neither open the popup early
    // nor make it come twice, and the single event sent confirms this.
    Finger().Tap(3);
    Finger().Tap(3);
    EXPECT_FALSE(Game->TryFind("Panel/Play"));
    Game->Take({"for=Panel/Play", "wait=1"});
    ExpectFlasksAtRest();
    EXPECT_THAT(sent.Take("lo_screen_action"), testing::ElementsAre(testing::HasSubstr("g_event_get_more_moves")));
}

TEST_F(WaterSortScreenTest, AWatchedVideoPaysOnceEvenIfTheScreenIsLeftBeforeTheMovesFly) {
    Start("phone", "water-sort-evening");
    // Leaves right after the advert, so the payment must not depend on an animation that the
    // closed screen can no longer finish.
    Game->Take({"tap=WaterSortBanner", "flasks", "tap=Bottom/Moves", "for=Advert", "gone=Advert", "back"});
    Game->Take({"screen=gallery_screen", "tap=WaterSortBanner", "flasks", "reads=Bottom/Moves:15"});
    // The video is used up by now, so neither the button nor a tap may lead to another one.
    Game->Take({"tap=Bottom/Moves", "wait=1", "absent=Advert", "absent=Moves/More"});
}

TEST_F(WaterSortScreenTest, APlayerWithoutAdvertsIsOfferedAPictureInsteadOfAVideo) {
    Start("phone", "water-sort-evening");
    Ev->WaterSort().SetNoAds(true);
    Game->Take({"tap=WaterSortBanner", "flasks", "absent=Moves/More", "tap=Flask1", "for=RewardedPopup"});
    Game->Keep("water-sort-no-adverts");
    Game->Take({"tap=Play", "screen=game_screen"});
    // Accepting the offer pays nothing by itself.
    EXPECT_EQ(Ev->Progress().Currency(), 0u);
}

TEST_F(WaterSortScreenTest, WithoutANextLevelAnAlertLeadsBackToTheGalleryOnlyThisOnce) {
    Open("000 0 1111");
    auto broken = std::make_shared<WaterSortSequenceDataModel>(*Ev->Progress().Sequence());
    // Must be copied before the ids are shifted, or it would not be whole.
    const auto whole = std::make_shared<WaterSortSequenceDataModel>(*broken);
    for (auto& level : broken->Sequence) level.Id += 1000;
    // Applied while a level is in play: this one can still be solved, but no level is found for
    // the next entry.
    Ev->Progress().ApplyBalances(broken, false);
    Finger().Solve();
    Game->Take({"tap=OK", "screen=gallery_screen"});

    Ev->Progress().ApplyBalances(whole, false);
    Game->Take({"tap=WaterSortBanner", "flasks", "wait=1", "pours=1"});
}

TEST_F(WaterSortScreenTest, AnUpdatedPackageThatLacksColoursAndATutorialStillPlays) {
    Start("phone", "water-sort");
    const auto skin = Ev->Load<WaterSortEventScreenScriptableData>(events::EventPackageType::Resources,
                                                                   Ev->Bundle()->EventScreenScriptableDataPath);
    // Only two colours are left, while the level uses colour 7. The skin and the path are changed
    // before the tap, because the screen reads them as it opens.
    skin->FlaskColorsData = {.Colors = {Black, White}};
    Ev->Bundle()->TutorialsPath = "gone";
    *Ev->Data().Progress = {.FlasksCapacity = 6, .Flasks = tests::FlasksOf("077777 - 00000 7"), .IsLevelStarted = true};
    Game->Take({"tap=WaterSortBanner", "flasks", "wait=1"});
    // The run of five fits into the empty flask, as this level holds six units in each. With five
    // the flask is not complete, so no stopper may appear.
    Finger().Pour(0, 1);
    Finger().AwaitCalm();
    EXPECT_EQ(Field(), "0 77777 00000 7");
    ExpectFlasksAtRest();

    tests::SentEvents sent(*Game);
    // Drops the events sent so far, so that only those of leaving are counted.
    sent.Take();
    Game->Take({"tap=Top/Back", "screen=gallery_screen"});
    EXPECT_THAT(sent.Take("lo_screen_action"), testing::SizeIs(1));
}

TEST_F(WaterSortScreenTest, TheFlowerStandsAtItsOffsetHoweverOftenItIsPlaced) {
    Start("tablet");
    const auto flower = Ev->Load<WaterSortEventScreenFlowerScriptableData>(
        events::EventPackageType::Resources, Ev->Bundle()->EventScreenFlowerScriptableDataPath);
    flower->FlowerOffset = {5, 7};
    Open("0111 - 100 0");
    // Each turn places the flower anew. If the offset were added every time, opening and two turns
    // would lead to (15, 21).
    for (int turn = 0; turn < 2; ++turn, Game->Frames(10)) Game->Turn();
    EXPECT_EQ(View().Flower->GetInChildren<SkeletonGraphic>()->GetRectangle()->AnchoredPosition(), Vec2(5, 7));
}

TEST_F(WaterSortScreenTest, AStageWithoutLevelsShowsAFullCan) {
    Open("0111 - 100 0");
    const auto barHeight = [&](const StageRange& range) {
        View().WateringCan->UpdateProgress(range);
        return Game->Find("Frame/Bar")->GetRectangle()->Size().y;
    };
    // The first range is what StageRange::Ahead gives after the last stage. Its span is zero, so a
    // plain share would divide by zero; the can has to look as full as for 9 in the range from 8
    // to 9.
    EXPECT_EQ(barHeight({0, 9, 0}), barHeight({8, 9, 9}));
}

TEST_F(WaterSortScreenTest, WhenTimeRunsOutOnTheScreenTheNextTapLeavesIt) {
    Open("0111 - 100 0");
    // The screen does not close by itself when the timer goes; a tap that would otherwise lift a
    // flask leads on.
    Game->Take({"hours=111", "gone=Top/Timer", "tap=Flask1", "screen=g_event_time_over"});
}

TEST_F(WaterSortScreenTest, AWinIsCelebratedOnceHoweverItsCelebrationIsLeft) {
    for (const char* leaving : {"wait=0", "back", "kill"}) {
        SCOPED_TRACE(leaving);
        // Without this, Open would go on with the game whose event has just been won.
        Game.reset();
        Open("000 0 1111", 24);
        // Kept for the search through the files, since the event is gone by then.
        const uint32_t id = Ev->EventId();
        tests::SentEvents sent(*Game);
        // The celebration is under way after four seconds: it is left to run, skipped with "back",
        // or cut off with the game. The reward has to follow each time, and the recorder spans the
        // restarts, so a second payment would be counted.
        Game->Take({"sort", "wait=4", leaving, "screen=g_event_reward", "tap=Panel/Button"});
        Game->Take({"screen=gallery_screen", "gone=WaterSortBanner", "restart", "screen=gallery_screen", "wait=3"});
        Game->Take({"absent=WaterSortBanner", "absent=Panel/Button"});
        EXPECT_THAT(sent.Take("lo_reward"), testing::SizeIs(1));
        for (const auto& file : std::filesystem::recursive_directory_iterator(Game->DataFolder())) {
            const std::string name = file.path().filename();
            EXPECT_THAT(name, testing::Not(testing::HasSubstr(std::to_string(id)))) << "its progress is left";
            EXPECT_THAT(name, testing::Not(testing::HasSubstr(std::to_string(id * 8 + 2)))) << "its art is left";
        }
    }
}

TEST_F(WaterSortScreenTest, TheScreenOpensFromTheWinScreenAndLeadsBackThere) {
    Start();
    Game->Take({"miniature=13", "level", "tap=Collect", "tap=To the garden", "flasks", "reads=Bottom/Moves:80"});
    Game->Keep("water-sort-from-win");
    // "Next" is on the win screen, so "back" must lead there before the gallery is reached.
    Game->Take({"pours=1", "flasks", "back", "tap=Next", "screen=gallery_screen"});
}

TEST_F(WaterSortScreenTest, TheShippedLevelsFitThePaletteAndGrowHarderFromStageToStage) {
    for (const char* scenario : {"water-sort", "water-sort-evening"}) {
        Game.reset();
        Start("phone", scenario);
        const auto skin = Ev->Load<WaterSortEventScreenScriptableData>(events::EventPackageType::Resources,
                                                                       Ev->Bundle()->EventScreenScriptableDataPath);
        const auto& sequence = Ev->Progress().Sequence()->Sequence;
        ASSERT_GE(sequence.size(), 25u);
        std::map<uint32_t, size_t> longestOfStage;
        for (uint32_t i = 0; i < sequence.size(); ++i) {
            Ev->Data().CurrentSequenceIndex = i;
            // A level that does not fit the palette would come back empty or under another id.
            const auto level = Ev->Progress().GetActualLevelSave(skin->PaletteSize());
            ASSERT_TRUE(level && level->Id == sequence[i].Id) << scenario << i;
            size_t& longest = longestOfStage[sequence[i].Stage];
            // Keeps the longest solution of each stage. A level without a solution makes value()
            // throw and fails the test.
            longest = std::max(longest, Solve(level->Flasks, level->FlasksCapacity).value().size());
        }
        // A stage without levels counts as 0 and so fails as well.
        for (uint32_t stage = 2; stage <= 5; ++stage) EXPECT_GT(longestOfStage[stage], longestOfStage[stage - 1]);
    }
}

TEST(WaterSortTweenSequenceTest, JourneysBuiltAheadMoveNothingUntilTheyPlay) {
    tests::Player player;
    Node* root = App().GetScenes().Root();
    Node *mover = root->AddChild(), *from = root->AddChild(), *to = root->AddChild(), *lamp = root->AddChild();
    from->SetPosition({10, 0});
    to->SetPosition({30, 0});
    auto* journeys = mover->Add<WaterSortTweenSequence>();
    journeys->GlobalTimeMode = WaterSortTweenSequence::TimeMode::Frames;
    journeys->ToggleEvents = {{.TargetObject = lamp, .Enable = false, .Time = 24}};
    const WaterSortTweenStep go{
        .StartPoint = from, .EndPoint = to, .UseScale = true, .EndScale = {3, 3, 1}, .Duration = 30, .PauseTime = 15};
    journeys->Animations = {{.AnimationName = "Go", .Steps = {go, {.Duration = 300}}}};  // the second has no points

    const auto journey = journeys->PlaySequenceByName("Go");
    // Thirty frames make a second: 30 for the way and 15 for the pause give 1.5, and the step
    // without points adds nothing of its 300.
    EXPECT_FLOAT_EQ(journey->Duration(), 1.5f);
    EXPECT_EQ(journeys->PlaySequenceByName("Stay")->Duration(), 0);
    // Building the journey must not yet put the node at its start, which is at 10.
    EXPECT_EQ(mover->Position().x, 0);
    // Halfway between 10 and 30, and between scale 1 and 3. The lamp goes out at frame 24, which
    // is 0.8 seconds.
    player.Seconds(0.5);
    EXPECT_NEAR(mover->Position().x, 20, 1);
    EXPECT_NEAR(mover->Scale().x, 2, 0.1f);
    EXPECT_TRUE(lamp->ActiveSelf());
    // After 1.1 seconds the node rests at its end, in the pause.
    player.Seconds(0.6);
    EXPECT_EQ(mover->Position().x, 30);
    EXPECT_FALSE(lamp->ActiveSelf());
}

TEST(WaterSortLayoutTest, AShortScreenTakesFromTheGardenFirstAndThenFromTheField) {
    const WaterSortEventScreenLayoutSettings settings;  // a field of 300 and an advert of 50 need 615
    const struct {
        float Safe, Top, Bottom, Scale;
    } cases[] = {
        {700, 200, 445, 1}, {615, 200, 360, 1}, {595, 180, 360, 1}, {523, 168, 300, 0.8f}, {100, 168, -123, 0.1f}};
    // In each row Top and Bottom add up to Safe less 55. The top gives way first, from 200 down to
    // 168. Below that the field shrinks: a bottom of 300 keeps 60 and leaves 240 for a field of
    // 300, hence 0.8. The scale stops at 0.1 even where the bottom turns negative.
    for (const auto& row : cases) {
        const auto heights = settings.Divide(settings.Phone, row.Safe, 300, 50);
        EXPECT_THAT((std::array{heights.Top, heights.Bottom, heights.FieldScale}),
                    testing::ElementsAre(row.Top, row.Bottom, testing::FloatEq(row.Scale)));
    }
}

TEST(WaterSortLayoutTest, AtTheEndOfAStageTheRangeBehindIsFullAndTheOneAheadEmpty) {
    // The numbers are running totals at which stages end. A range holds its start, the levels
    // solved and its end, so at 3 the stage behind reads {0, 3, 3} and the next one {3, 3, 8}.
    // Inside a stage both agree.
    const std::vector<uint32_t> stages{3, 8, 9};
    EXPECT_EQ(StageRange::Behind(stages, 3), (StageRange{0, 3, 3}));
    EXPECT_EQ(StageRange::Ahead(stages, 3), (StageRange{3, 3, 8}));
    EXPECT_EQ(StageRange::Behind(stages, 4), StageRange::Ahead(stages, 4));
    EXPECT_EQ(StageRange::Behind(stages, 9), (StageRange{8, 9, 9}));
    EXPECT_EQ(StageRange::Ahead(stages, 9), (StageRange{0, 9, 0}));
}

}  // namespace
}  // namespace vellicor::watersort
