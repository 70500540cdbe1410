/*
 * Plays the preparation event of a running game through its screen and checks what the player sees
 * there. A test mostly launches an event with a balance of its own, adds progress or currency,
 * opens the screen and lets it play out, then compares the scene, the row of steps, the gift
 * bursts and the reports. Progress mostly goes in before the screen opens, since opening sets off
 * the animations for what is new. The tests of the scene configure the item container, the
 * animations and the tooltip directly on a screen that is already open. The last ones check the
 * layout and the flies on a tablet.
 */
#include "tests/liveops/events/preparation/PreparationScreenTest.h"

#include "liveops/events/preparation/screen/EventPreparationTooltip.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Fields.h"

namespace vellicor::preparation {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// In the garden, 1 is the rug, 2 the table, 3 the chair, 4 the teapot and 100 the lighting.
const std::vector<StepBalance> ThreeGardenSteps = {StepOf(2, {2, 3}), StepOf(3, {1}, {3}), StepOf(4, {4}, {}, {2})};

// Six points pay for the steps of 2 and 3 and leave 1 of 4 for the third, hence "[1/4]". The chair
// comes with the first step and is hidden by the second, so the rug and the table remain.
TEST_F(PreparationScreenTest, NewStepsAreShownOnceWithAGiftEachOrWithOneForAll) {
    for (const uint8_t isParallel : {0, 1}) {
        Launch({.LevelsMode = LevelsMode::AnyLevel, .ParallelAnimations = isParallel}, ThreeGardenSteps);
        Ev().AddProgress(6);
        Open();
        EXPECT_THAT(Scene(), IsEmpty());
        EXPECT_EQ(Row(), "[0/2] .") << "the row comes in from the right";
        // One after the other, the two finished steps burst a gift each; in parallel they share a
        // single burst.
        EXPECT_EQ(PlayOut(), isParallel ? 1 : 2);
        EXPECT_THAT(Scene(), ElementsAre(1, 2));
        EXPECT_EQ(Row(), "v v [1/4]");
        // In parallel the steps are shown as one change, and no item is made for the chair. In
        // sequence its item is made, hidden again and still found in the container.
        EXPECT_EQ(View().ItemsContainer->GetItems({3}).size(), isParallel ? 0u : 1u) << "the chair came and went";

        Game.Take({"tap=Content/Back", "screen=gallery_screen"});
        // The second visit has nothing new to show: the scene stands at once and no gift bursts.
        Open();
        EXPECT_THAT(Scene(), ElementsAre(1, 2));
        EXPECT_EQ(PlayOut(), 0);
        Game.Take({"back", "screen=gallery_screen"});
    }
}

// The steps need 2 + 3 + 4 = 9 points, so the progress added below wins while the help is still
// open, and its pages are tapped through before the finish popup comes. The final hide of the last
// step takes the table away, which leaves 1 and 4.
TEST_F(PreparationScreenTest, AWinEndsWithItsPopupAndLeavesTheSceneToLookAt) {
    Launch({.LevelsMode = LevelsMode::AnyLevel}, ThreeGardenSteps);
    // Holds this very event, because Ev() looks up the running one and is of no use once the event
    // has ended.
    const auto event = Shared(&Ev());
    Open();
    PlayOut();
    Game.Take({"tap=Content/Help", "for=Dots"});
    event->AddProgress(9);
    Game.Take({"tap=Panel/Button", "tap=Panel/Button", "tap=Panel/Button", "screen=events_finish_common"});
    Game.Take({"tap=Panel/Ok", "screen=ge_screen", "wait=2", "absent=Strip/Steps", "absent=Panel/Ok"});
    EXPECT_THAT(Scene(), ElementsAre(1, 4));
    EXPECT_FALSE(event->IsRemoved());

    // The event is not removed while its scene can still be looked at; going back to the gallery
    // is what brings it to FullyFinished.
    Game.Take({"back", "screen=gallery_screen", "gone=PreparationBanner", "absent=Panel/Ok"});
    EXPECT_EQ(event->State(), events::LastingState::FullyFinished);
}

// Five points finish exactly two steps, so the third stands at [0/4]. The popup comes as soon as
// the first item exists, which is in the middle of the first step's animation.
TEST_F(PreparationScreenTest, APopupInTheMiddleOfAnAnimationLeavesNoItemHalfShown) {
    Launch({.LevelsMode = LevelsMode::AnyLevel}, ThreeGardenSteps);
    Ev().AddProgress(5);
    Open();
    Game.Expect("the first item", [&] { return !View().ItemsContainer->Items().empty(); });
    Game.Take({"no-internet", "wait=0.5", "back", "screen=ge_screen", "wait=0.1"});
    // PlayOut starts out as if the air had been clear, so confetti that is already flying at its
    // first look counts as one burst. A gift burst anew for the second step would make it 2.
    EXPECT_EQ(PlayOut(), 1) << "only the confetti of the first gift is still in the air";
    EXPECT_THAT(Scene(), ElementsAre(1, 2));
    EXPECT_EQ(Row(), "v v [0/4]");
}

TEST_F(PreparationScreenTest, AGapInThePackageLeavesTheButtonsUsable) {
    Launch({.LevelsMode = LevelsMode::AnyLevel}, ThreeGardenSteps);
    Ev().AddProgress(2);
    Open();
    // Takes away the animation of the check marks and, below, the effects for new items. The
    // screen has to get past both gaps, since PlayOut ends only when the action button can be
    // used.
    for (auto* step : View().GetNode()->GetAllInChildren<EventPreparationStepItem>())
        step->CheckmarkAnimation = nullptr;
    tests::SetField(View().ParticleSystemsContainer.Get(), "newItem",
                    EventPreparationParticleSystemsContainer::Effects());
    PlayOut();
    EXPECT_THAT(Scene(), testing::UnorderedElementsAre(2, 3)) << "the rest is shown all the same";

    Ev().AddProgress(3);
    Game.Take({"back", "screen=gallery_screen"});
    Open();
    // Now the field itself is missing. That is logged, yet the button still becomes usable and the
    // tap leads to the game.
    View().Field = nullptr;
    ExpectLogged("EventPreparationField");
    PlayOut();
    Game.Take({"tap=Strip/Action", "screen=game_screen"});
}

// Each step costs 10 and the amounts add up over the visits: 11 finishes one step and leaves 1, 31
// finishes three and leaves 1, 43 finishes the fourth. As 40 are needed, the last 3 stay in the
// wallet.
TEST_F(PreparationScreenTest, CurrencyFliesFromTheWalletIntoTheSteps) {
    Launch({.LevelsMode = LevelsMode::Currency, .FinishEventMode = FinishEventMode::ByTime},
           {StepOf(10, {1}), StepOf(10, {2}), StepOf(10, {3}), StepOf(10, {4})});
    // Puts one visit into a line: the label of the wallet before, the flies, the gifts, and what
    // is shown afterwards. The wallet is filled before the screen opens, so that the visit has
    // something to spend.
    const auto spend = [&](uint32_t amount) {
        Ev().Wallet().Set(amount);
        Open();
        const auto wallet = [&] { return Game.ReadableText(*Game.Find("Wallet/Label")); };
        const std::string before = wallet();
        size_t flies = 0;
        // Flies are children of the wallet's node, so they are counted as what it has beyond the
        // children it started with. The number is kept from the first look that finds more than
        // those.
        const int places = View().Wallet->GetNode()->ChildCount();
        Game.Expect("the flight", [&] { return (flies = View().Wallet->GetNode()->ChildCount() - places) > 0; });
        const int gifts = PlayOut();
        // After a win neither the label nor the row is read, and the way back is given a second
        // instead of being expected to end in the gallery at once.
        const std::string after = Ev().IsWon() ? "won" : wallet() + ", " + Row();
        Game.Take({"back", Ev().IsWon() ? "wait=1" : "screen=gallery_screen"});
        return fmt::format("{} as {} flies, {} gifts: {}", before, flies, gifts, after);
    };
    EXPECT_EQ(spend(11), "11 as 3 flies, 1 gifts: 0, v [1/10] . .");
    EXPECT_EQ(spend(20), "20 as 6 flies, 2 gifts: 0, v v [1/10]");
    EXPECT_EQ(spend(12), "12 as 3 flies, 1 gifts: won");
    EXPECT_EQ(Ev().Wallet().Balance(), 3u);
}

// Two of ten points finish no step, so no gift bursts. The row still counts from 0 to 2, the
// wallet empties, and the 2 are noted as awarded.
TEST_F(PreparationScreenTest, CurrencyThatCompletesNoStepOnlyCountsItUp) {
    Launch({.LevelsMode = LevelsMode::Currency}, {StepOf(10, {1}), StepOf(10, {2})});
    Ev().Wallet().Set(2);
    Open();
    EXPECT_EQ(Row(), "[0/10] .");
    EXPECT_EQ(PlayOut(), 0);
    EXPECT_EQ(Row(), "[2/10] .");
    Game.Take({"reads=Wallet/Label:0"});
    EXPECT_EQ(Ev().Variant().LastAwardedEventProgress, 2);
}

// 30 * 500 + 125 points finish 30 steps and leave 125 for the one at index 30. Of the 40 steps the
// row has items for just the five in sight; Row() skips the others because GetItem returns null
// for them.
TEST_F(PreparationScreenTest, TheRowKeepsOnlyTheStepsInSightAndReachesAFarOne) {
    Launch({.LevelsMode = LevelsMode::ScorePoints, .ParallelAnimations = 1}, std::vector(40, StepOf(500, {1})));
    Ev().AddProgress(30 * 500 + 125);
    Open();
    PlayOut();
    EXPECT_EQ(Row(), "v v [125/500] . .");
    Game.Take({"picture=score-points"});

    // Three long swipes bring the end of the row, where even the last step, at index 39, reaches
    // the middle of the screen.
    Game.Take({"drag=0.9,0.19:0.1,0.19", "drag=0.9,0.19:0.1,0.19", "drag=0.9,0.19:0.1,0.19", "wait=2"});
    EXPECT_EQ(Row(), ". . .");
    EXPECT_NEAR(Game.Place(Ref(View().LevelsPanel().GetItem(39))->GetNode()).x, Game.ScreenSize().x / 2, 1);
}

TEST_F(PreparationScreenTest, TheTutorialAndTheHandAreForANewPlayerOnly) {
    Launch({.LevelsMode = LevelsMode::AnyLevel}, ThreeGardenSteps);
    // The tutorial counts as seen in this fixture, so the flag is cleared to get its panels, which
    // take three taps.
    Ev().Preparation().Data().IsTutorialPopUpShown = false;
    ASSERT_TRUE(TryOpen());
    Game.Take({"tap=Panel/Button", "tap=Panel/Button", "tap=Panel/Button", "for=Action/Hand", "back"});
    Game.Take({"screen=gallery_screen", "wait=1", "tap=PreparationBanner", "for=Action/Hand", "decorated"});
    // Drops the reports so far, so that the tap on the button is the one action left to compare.
    Sent.Take();
    Game.Take({"tap=Strip/Action", "screen=game_screen"});
    EXPECT_THAT(Reports("lo_screen_action", {"type", "action"}), ElementsAre("ge_screen play"));

    Game.Take({"restart", "screen=gallery_screen", "for=PreparationBanner"});
    // With the progress back at 0 a missing hand cannot be put down to progress: it has to stay
    // away although the event looks untouched.
    Ev().Variant().EventProgress = 0;
    Game.Take({"wait=1", "tap=PreparationBanner", "wait=3", "screen=ge_screen", "absent=Action/Hand"});
}

// Finishing the event takes just the timer away, while the screen and its help stay usable. Once
// the event is no longer among those set, the screen closes together with the open help.
TEST_F(PreparationScreenTest, TheScreenOutlastsItsTimeButNotItsEvent) {
    Open();
    Game.Take({"decorated", "expect=Content/Timer"});
    Ev().SetState(events::LastingState::Finished);
    Game.Take({"wait=1", "screen=ge_screen", "absent=Content/Timer", "tap=Content/Help", "for=Dots"});
    Ev().Preparation().SetEvents({});
    Game.Take({"screen=gallery_screen", "gone=Preparation", "gone=Dots"});
}

TEST_F(PreparationScreenTest, WhenTimeRunsOutThePlayerIsToldAndTheBannerGoes) {
    Game.Take({"days=6", "screen=events_finish_common", "picture=time-over", "tap=Panel/Ok", "gone=PreparationBanner"});
}

// Each launch takes the next id, which is why the reports run from event_id 1 to 4. The wallet
// holds 4 before the damage; it keeps them when the levels package is deleted and ends at 0 when
// the resources are.
TEST_F(PreparationScreenTest, AFaultyPackageIsReportedAndDeletedBeforeTheScreenOpens) {
    using Groups = EventPreparationSpritesGroupsSettings;
    using enum events::EventPackageType;
    struct Case {
        // Changes a loaded resource in place, which works because Load gives the test the same
        // object that is checked before the screen opens.
        Action Damage;
        events::EventPackageType Deleted;
        std::string Report;
    };
    // The last case breaks an item's id in the resources, but it shows as a step that names an
    // unknown item, so the levels package is the one blamed and deleted.
    const Case cases[] = {
        {[] { Resource<EventPreparationFieldSettings>("Field")->Background = nullptr; }, Resources,
         "event_id:1. error: background_null"},
        {[] { Resource<Groups>(Groups::AssetName)->SpritesGroups[0].SpritesIds[1] = 77; }, Resources,
         "event_id:2 error:sprites_groups_no_id_2"},
        {[] { Ev().GetResourcesData()->UiSceneSettingsPath = "Field"; }, Resources, "event_id:3"},
        {[] { Resource<EventPreparationFieldSettings>("Field")->ItemsSettings->Items[0].Id = 77; }, Levels,
         "event_id:4 error:steps_0_show_item_0_id_invalid"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.Report);
        Launch({.LevelsMode = LevelsMode::Currency}, {StepOf(10, {1})});
        const auto event = Shared(&Ev());
        event->Wallet().Set(4);
        each.Damage();
        EXPECT_FALSE(TryOpen());
        EXPECT_THAT(Reports("game_handled", {"message"}), ElementsAre(each.Report));
        EXPECT_FALSE(event->Packages().IsPackageDownloaded(each.Deleted));
        EXPECT_EQ(event->Wallet().Balance(), each.Deleted == Levels ? 4u : 0u);
    }
}

// ---- The scene ----

TEST_F(PreparationScreenTest, LightingTintsWhatLiesBelowItAndFadesAway) {
    Open();
    Game.Take({"decorated"});
    const auto settings = std::make_shared<EventPreparationItemsSettings>();
    settings->Items = {{.Id = 1, .SortingIndex = 1}, {.Id = 2, .SortingIndex = 5}};
    // Light 10 has index 9 and lies above both items. Light 11 has index 3, so it lies above item
    // 1 but below item 2 with its 5.
    settings->Lighting = {{10, LightingOverlayType::Multiply, {1, 0, 0, 1}, 9},
                          {11, LightingOverlayType::Overlay, White, 3}};
    EventPreparationItemsContainer& scene = *View().ItemsContainer;
    // Gives the opacity of both tint colors for each item, or "none" for an item without a tint
    // material.
    const auto tints = [&] {
        Words each;
        for (const auto& item : scene.Items()) {
            const auto& tint = item->Picture->SharedMaterial();
            each.push_back(tint ? fmt::format("{:.1f} {:.1f}", tint->GetColor("_Color1").a, tint->GetColor("_Color2").a)
                                : "none");
        }
        return each;
    };

    // The ids mix items with lights and are out of order; Items() still returns just the two
    // items, from back to front.
    scene.Configure(settings, {}, {2, 11, 1, 10});
    EXPECT_THAT(tints(), ElementsAre("1.0 0.0", "1.0 0.0"));
    // Id 1 is an item and not a light, so there is nothing to fade and no tween.
    EXPECT_EQ(scene.GetHideLightingTween({1}), nullptr);

    // Item 1 lies under both lights, so its first color fades out while the second, for light 11,
    // fades in. Item 2 has no other light above it and loses its material at the end. The tween
    // need not be kept, as it runs by itself.
    scene.GetHideLightingTween({10});
    Game.Seconds(0.18);
    EXPECT_THAT(tints(), ElementsAre("0.5 0.5", "0.5 0.0"));
    Game.Seconds(0.5);
    EXPECT_THAT(tints(), ElementsAre("0.0 1.0", "none"));

    // This fade shows later than the one before: nothing has changed after 0.9 seconds, and the
    // tint is gone by 1.6.
    scene.GetHideLightingTween({11});
    Game.Seconds(0.9);
    EXPECT_THAT(tints(), ElementsAre("0.0 1.0", "none"));
    Game.Seconds(0.7);
    EXPECT_THAT(tints(), ElementsAre("none", "none"));
}

TEST_F(PreparationScreenTest, EachAnimationOfAnItemHasItsLengthAndItsMomentForParticles) {
    using Family = const EventPreparationItemAnimationBase&;
    Open();
    Game.Take({"decorated"});
    const auto settings = std::make_shared<EventPreparationItemsSettings>();
    settings->Items = {
        {.Id = 1, .OriginalSize = {200, 100}},
        {.Id = 2, .SortingIndex = 1, .AnimationType = AnimationType::Lighting, .SizeType = SizeType::FullScreen}};
    View().ItemsContainer->Configure(settings, {Resource<EventPreparationSpritesSettings>("sprites/First")}, {1, 2});
    const FieldItems items = View().ItemsContainer->Items();
    EXPECT_EQ(items[1]->GetRectangle()->Size(), View().GetRectangle()->Size());
    // The answer follows the request entry by entry: an item named twice gets particles twice, and
    // the light has null in its place.
    EXPECT_THAT(View().ParticleSystemsContainer->GetNewItemsParticleSystems({items[0], items[1], items[0]}),
                ElementsAre(testing::IsTrue(), testing::IsFalse(), testing::IsTrue()));

    // For the thing and for the light: frames in all, the frame of the particles, and the opacity at the end.
    const auto play = [&](const std::function<Tween::Pointer(Family, Action)>& make) {
        Words seen;
        for (const auto& item : items) {
            int effectAt = -1;
            Tween::Pointer tween;
            // The tween is declared first because the callback reads it, and it stays null until
            // make has returned; a burst may therefore come only while the tween runs. Its moment
            // is rounded to the nearest 5 frames: 0.92 seconds are 55.2 frames and count as 55.
            // Without a burst it remains -1.
            tween = make(item->Animation(), [&] { effectAt = static_cast<int>(tween->Elapsed() * 60 / 5 + 0.5f) * 5; });
            const int frames = RoundToInt(tween->Duration() * 60);
            Game.Expect("its end", [&] { return !tween->IsActive(); });
            seen.push_back(fmt::format("{} {} {}", frames, effectAt, item->Picture->Alpha()));
            EXPECT_EQ(item->Picture->SharedMaterial(), nullptr);
        }
        return seen;
    };
    // "95 55 1" means 95 frames in all, particles at frame 55 and full opacity at the end. The
    // light's -1 says that it called for no particles.
    EXPECT_THAT(play([](Family of, Action burst) { return of.GetShowTween({}, 0.25f, burst); }),
                ElementsAre("95 55 1", "30 -1 1"));
    EXPECT_THAT(play([](Family of, Action burst) { return of.GetHideTween(0.5f, burst); }),
                ElementsAre("105 70 0", "120 -1 0"));
    EXPECT_THAT(play([](Family of, Action burst) { return of.GetReplaceTween({}, 0, burst); }),
                ElementsAre("55 20 1", "30 -1 1"));
    EXPECT_THAT(play([](Family of, Action) { return of.GetOldHideTween(); }), ElementsAre("120 -1 0", "120 -1 0"));
    EXPECT_THAT(play([](Family of, Action) { return of.GetSimpleShowTween(); }), ElementsAre("24 -1 1", "60 -1 1"));
}

TEST_F(PreparationScreenTest, ATooltipWrapsStaysInsideAndGoesByItself) {
    Open();
    Game.Take({"decorated"});
    auto& tooltip = *Resource<Template>("screen/tooltip")->Instantiate<EventPreparationTooltip>(View().GetNode());
    const Area screen = View().GetRectangle()->WorldBounds();
    const Rectangle& bubble = *tooltip.GetNode()->Find("Bubble")->GetRectangle();

    // Points at the very left edge of the screen. The tooltip moves in to 32, and the bubble, 240
    // wide, keeps 8 from the edge: its middle is at 8 + 120 = 128, which is 96 from the tooltip.
    tooltip.ShowTooltip("Finish three more pictures to open the gift that waits here", false, {screen.Min().x, 0, 0});
    Game.Take({"wait=1", "picture=tooltip"});
    EXPECT_EQ(bubble.Size().x, 240);
    EXPECT_EQ(tooltip.GetRectangle()->AnchoredPosition().x, 32);
    EXPECT_EQ(bubble.AnchoredPosition().x, 8 + 120 - 32);

    // A second call replaces the text and starts the time anew. The next check comes over 4
    // seconds after the first call and still finds the tooltip, which goes between 3.1 and 3.8
    // seconds after this one.
    tooltip.ShowTooltip("Soon", false, {});
    EXPECT_LT(bubble.Size().x, 100);
    Game.Seconds(3.1);
    EXPECT_TRUE(tooltip.IsShown());
    Game.Seconds(0.7);
    EXPECT_FALSE(tooltip.IsShown());
    EXPECT_EQ(tooltip.Get<CanvasGroup>()->Alpha(), 0);
}

struct PreparationTabletTest : PreparationScreenTest {
    PreparationTabletTest() : PreparationScreenTest("tablet") {}
};

TEST_F(PreparationTabletTest, TheSceneCoversTheScreenAndItsItemsKeepTheirPlacesThroughATurn) {
    Open();
    Game.Take({"decorated"});
    // The second round measures the same things after the screen has been turned.
    for (int turn = 0; turn < 2; ++turn) {
        const Area left = Game.Bounds(Game.Find("LeftSide")), right = Game.Bounds(Game.Find("RightSide"));
        const Area center = Game.Bounds(Game.Find("Field/Center"));
        EXPECT_LE(left.Min().x, 0);
        EXPECT_GE(right.Max().x, Game.ScreenSize().x);
        // The side reaches half a pixel into the middle part, so that no seam shows between them.
        EXPECT_NEAR(left.Max().x - center.Min().x, 0.5, 0.1);
        EXPECT_NEAR(center.Size().y, Game.ScreenSize().y, 1);

        const Area rug = Game.Bounds(View().ItemsContainer->GetItems({1}).at(0)->GetNode());
        // Place and size are compared as shares of the middle part, 76 of 480 across and 98 of 844
        // in height, because the pixels change with the turn.
        EXPECT_NEAR((rug.Min().x - center.Min().x) / center.Size().x, 76. / 480, 0.001);
        EXPECT_NEAR(rug.Size().y / center.Size().y, 98. / 844, 0.001);
        EXPECT_NEAR(Game.Place(Ref(View().LevelsPanel().GetItem(11))->GetNode()).x, Game.ScreenSize().x / 2, 1);
        Game.Take({"turn", "wait=1"});
    }

    Game.Take({"resize=1440,600", "wait=1"});  // so wide that the sides end where the window does
    EXPECT_LE(Game.Bounds(Game.Find("LeftSide")).Min().x, 0);
    EXPECT_GE(Game.Bounds(Game.Find("RightSide")).Max().x, Game.ScreenSize().x);
}

// 50 pays for five steps of 10, two more than three. The first three account for 6 flies and each
// further one for 2, so 10 are expected.
TEST_F(PreparationTabletTest, StepsBeyondTheThirdGetFliesOfTheirOwn) {
    Launch({.LevelsMode = LevelsMode::Currency, .ParallelAnimations = 1}, std::vector(8, StepOf(10, {1})));
    Ev().Wallet().Set(50);
    Open();
    const Node& spending = *View().Wallet->GetNode();
    const int places = spending.ChildCount();
    Game.Expect("the flight", [&] { return spending.ChildCount() > places; });
    EXPECT_EQ(spending.ChildCount() - places, 6 + 2 * 2);
}

}  // namespace
}  // namespace vellicor::preparation
