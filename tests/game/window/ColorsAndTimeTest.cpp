/*
 * Checks how the game screen chooses its background colors and its navigation bar, and how it
 * counts the time spent at a level. Both choices go through aggregators that hold providers by
 * priority and pass over those with nothing to offer for the level. The time test runs a tracker
 * through starts, stops, lost focus, quitting and completion, and compares the tracker's own sum
 * with the seconds saved in the level's data. Make builds the levels and Pass moves the time.
 */
#include <gtest/gtest.h>

#include "engine/Scenes.h"
#include "game/events/VellicorGameEvents.h"
#include "game/window/GameTimeTracker.h"
#include "game/window/GameWindowBackgroundProviders.h"
#include "game/window/NavBarProviderAggregate.h"
#include "levels/model/MainModel.h"
#include "tests/savedata/SaveDataTest.h"

namespace vellicor::game {
namespace {

using levels::LevelModel, levels::LevelType;

struct GameScreenTest : savedata::SaveDataTest {
    // The first argument follows the index: Make(3) passes 10, and Make(0), the tutorial, passes
    // 7.
    std::shared_ptr<LevelModel> Make(int indexInScroll) {
        return LevelModel::CreateForSomeLevel(7 + indexInScroll, 0, LevelType::Progression, "1", nullptr, false,
                                              indexInScroll);
    }
    void Pass(double seconds) {
        // A sixteenth of a second is exact in binary, so the steps add up without rounding errors.
        // Pass(7.75) makes 124 frames; Pass(1.2) rounds 19.2 to 19 frames, which is 1.1875
        // seconds.
        for (int i = 0; i < std::lround(seconds * 16); ++i) Frame(0.0625);
    }
};

TEST_F(GameScreenTest, ColorsOfTheHighestPriorityThatFitTheLevel) {
    using Priority = GameWindowBackgroundColorsAggregator::Priority;
    GameWindowBackgroundColorsAggregator colors;
    colors.Initialize();
    auto level = Make(3), tutorial = Make(0);
    auto deckOf = [&](LevelModel& model) {
        return colors.GetProviderWithHighestPriority(model)->GetConfigForLevel(model).DeckBackgroundColor;
    };
    const Color usual = deckOf(*level);
    EXPECT_EQ(usual, (Color{212 / 255.0f, 191 / 255.0f, 175 / 255.0f, 1}));

    auto tiles = std::make_shared<GameWindowBackgroundProviderDeckParams>();
    auto other = std::make_shared<GameWindowBackgroundProviderDefault>();
    colors.AddProvider(Priority::UseTiles, tiles);
    colors.AddProvider(Priority::UseTiles, other);  // the first one stays
    // A provider whose condition is false, and one that is null, must both be passed over whatever
    // their priority.
    colors.AddProvider(Priority::FocusMode, other, std::make_shared<PredefinedCondition>(false));
    colors.AddProvider(Priority::Chest, nullptr);
    // Alpha 0 tells the colors of the tiles from the usual ones, whose alpha is 1.
    EXPECT_EQ(deckOf(*level).a, 0);
    EXPECT_TRUE(tiles->GetConfigForLevel(*level).NeedAdsDelimiter);
    // The tiles don't fit the tutorial, so it falls back to the usual colors while they are still
    // registered.
    EXPECT_EQ(deckOf(*tutorial), usual);
    EXPECT_TRUE(colors.TryRemoveProvider(Priority::UseTiles));
    // The second provider was refused and not kept in reserve, so nothing is left under this
    // priority.
    EXPECT_FALSE(colors.TryRemoveProvider(Priority::UseTiles));
    EXPECT_EQ(deckOf(*level), usual);
}

TEST_F(GameScreenTest, TheFirstBarThatAVariantHasIsTaken) {
    struct Provider : IGameNavBarProvider {
        explicit Provider(std::shared_ptr<Template> bar) : Bar(std::move(bar)) {}
        std::shared_ptr<Template> Bar;
        std::shared_ptr<Template> GetNavBarTemplate(levels::LevelModel&, DeckType) override { return Bar; }
    };
    auto low = std::make_shared<Template>(Node::Make()), late = std::make_shared<Template>(Node::Make());
    auto level = Make(1);
    NavBarProviderAggregate bars;
    EXPECT_EQ(bars.GetNavBarTemplate(*level, DeckType::Default), nullptr);
    bars.AddProvider(1, std::make_shared<Provider>(low));
    bars.AddProvider(1, std::make_shared<Provider>(late));
    // This provider has no bar to give, so the search goes on to priority 1, where the one added
    // first wins.
    bars.AddProvider(4, std::make_shared<Provider>(nullptr));
    EXPECT_EQ(bars.GetNavBarTemplate(*level, DeckType::Default), low);
}

TEST_F(GameScreenTest, CountsTheTimeAtTheLevel) {
    auto model = std::make_shared<levels::MainModel>();
    model->CurrentLevelModel = Make(2);
    auto events = std::make_shared<VellicorGameEvents>();
    auto* tracker = App->GetScenes().Root()->AddChild("Screen")->Add<GameTimeTracker>();
    tracker->Initialize(*model, *events);
    // The level's data gets its seconds when a run ends, while the tracker keeps a sum of its own,
    // so the two can differ.
    auto saved = [&] { return model->CurrentLevelModel->Data->TimeSpentPerLevelInSeconds(); };
    struct Ticks : Object {
        int Count = 0;
        void Tick(float) { ++Count; }
    } ticks;
    tracker->OnTick.Add(&ticks, &Ticks::Tick);

    tracker->StartTracking();
    // A second start during a run must not make the time count twice.
    tracker->StartTracking();
    Pass(7.75);
    // A tick comes every half second: 7.75 seconds hold 15 of them, or 7.5 seconds, which are read
    // as 7.
    EXPECT_EQ(ticks.Count, 15);
    EXPECT_EQ(tracker->GetTimeSpentInCurrentGame(), 7);
    tracker->StopTracking();
    EXPECT_EQ(saved(), 7);

    // Another application comes in front, twice; each run counts whole seconds.
    App->FocusChanged(true);
    for (int i = 0; i < 2; ++i) {
        tracker->StartTracking();
        Pass(1.75);
        App->FocusChanged(false);
        // The time without focus must not count.
        Pass(5);
    }
    // Each run of 1.75 seconds has three ticks, 1.5 seconds, and saves 1: 7 + 1 + 1. The halves
    // are lost here but stay in the tracker's sum.
    EXPECT_EQ(saved(), 9);
    EXPECT_EQ(tracker->GetTimeSpentInCurrentGame(), 10);  // 7.5 + 1.5 + 1.5
    // The returning focus resumes the run without StartTracking. The 1.1875 seconds have two
    // ticks, which add one second when the application quits.
    App->FocusChanged(true);
    Pass(1.2);
    App->Quitting();  // the window is closed in the middle of the level
    EXPECT_EQ(saved(), 10);

    tracker->StartTracking();
    Pass(1.2);
    events->LevelComplete(model->CurrentLevelModel.get(), false);
    EXPECT_EQ(saved(), 11);
    // Completion has ended the run for good, so a returning focus must not resume it and the three
    // seconds below add nothing.
    App->FocusChanged(false);
    App->FocusChanged(true);
    Pass(3);
    tracker->StopTracking();
    EXPECT_EQ(saved(), 11);
}

}  // namespace
}  // namespace vellicor::game
