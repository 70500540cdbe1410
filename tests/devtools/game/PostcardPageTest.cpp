/*
 * Checks the menu page for postcard events: what it shows in each state of an event, and what its
 * buttons do to progress, keys, popups and stored data. Most tests start from a fixture that
 * restarts the game with the menu enabled and waits for an event to run; they then pick that event
 * on the page and read the result from the event itself. Many buttons collapse the menu, so the
 * page is opened and the event selected again before each such push. The last test uses the
 * buttons that the menu puts on the event's own screen.
 */
#include <filesystem>

#include "core/utils/ApplicationUtils.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "liveops/events/postcard/PostcardController.h"
#include "liveops/events/postcard/PostcardEvent.h"
#include "tests/devtools/game/TesterGame.h"
#include "tests/support/PostcardsOnScreen.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::devtools {
namespace {

using tests::PostcardsOnScreen;

// Starts a scenario, restarts it so that the menu setting comes into force, and returns only when
// an event is running. The tests can therefore use Event() from their first line.
struct PostcardTester : TesterGame {
    explicit PostcardTester(const std::string& scenario = "postcard-keys") : TesterGame(scenario) {
        Take({R"(configuration={"pirk_enabled": true})", "restart", "screen=gallery_screen"});
        AwaitEvent();
    }

    // Looks the running event up each time, so it stays right after a restart. There has to be
    // one: after a new start, call AwaitEvent() first.
    static events::StageEvent& Event() { return *PostcardsOnScreen::RunningEvent(); }
    static uint32_t Cells() { return Event().Progress().CurrentLevelIndexGlobal(); }
    void AwaitEvent() {
        // The event may exist before it is ready to show its screens, so both are awaited, and the
        // order keeps Event() from being used too early.
        WaitUntil("the event", [] { return PostcardsOnScreen::RunningEvent() && Event().IsCanShowFullUi(); });
    }
    void Select(uint32_t eventId) {
        OpenPage("postcard");
        Take({"tap=Select Event:", "tap=" + std::to_string(eventId)});
    }
    void SelectRunning() { Select(Event().EventId()); }
};

TEST(PostcardPageTest, SaysSoIfTheTypeIsSwitchedOff) {
    TesterGame game;
    game.OpenPage("postcard");
    game.Take({"for=MODULE IS DISABLED", "absent=GENERAL:"});
}

TEST(PostcardPageTest, ChangesTheProgressAndTheKeys) {
    PostcardTester game;
    game.OpenPage("postcard");
    // Until an event is selected, only the general part is there.
    game.Take({"for=GENERAL:", "absent=COMMON:", "absent=POPUPS:"});
    game.SelectRunning();
    game.Take({"for=Active", "absent=avatar promo"});
    // The steps build on each other from 0 cells: 1, 2, back to 1, then 3, which is one short of
    // the first stage, and 4, which completes it.
    const std::pair<const char*, uint32_t> steps[] = {
        {"Complete +1", 1}, {"Complete +1", 2}, {"Complete -1", 1}, {"Complete Stage-1", 3}, {"Complete Stage", 4}};
    for (const auto& [button, cells] : steps) {
        game.Push(button);
        EXPECT_EQ(game.Cells(), cells) << button;
    }
    // Empties the wallet first, so that a refused input shows as 0 and an accepted 25 as exactly
    // 25.
    game.Push("Remove keys");
    for (const auto& [typed, keys] : {std::pair{"abc", 0u}, {"-4", 0u}, {"25", 25u}}) {
        game.SelectRunning();
        game.Fill("Add keys", typed);
        EXPECT_EQ(game.Event().Wallet().Balance(), keys) << typed;
        EXPECT_TRUE(game.IsMenuCollapsed());
    }
}

TEST(PostcardPageTest, OpensEveryPopupOutOfTurn) {
    PostcardTester game;
    const std::pair<const char*, const char*> popups[] = {
        {"reward solo", "g_event_reward"},
        {"reward multi", "g_event_reward"},
        {"win", "g_event_win"},
        {"lose", "g_event_time_over"},
        {"tutorial", "g_event_tutorial"},
        {"tutorialThroughProgress", "g_event_tutorial"},
        {"promo", "g_promo_popup"},
        {"promo close button", "g_promo_popup"},
        {"promo gradient", "g_promo_popup"},
        {"promo gr & cl. btn", "g_promo_popup"},
        {"get more", "g_event_need_more_currency"},
    };
    for (const auto& [button, screen] : popups) {
        SCOPED_TRACE(button);
        game.SelectRunning();
        game.Push(button);
        game.WaitForScreen(screen, 60);
        game.Seconds(1);
        // Closes the popup, so that the next one starts from the gallery again.
        game.Service<ui::WindowsManager>().Back();
        game.AwaitGallery();
    }
    // The popups are only shown: even "win" and "lose" neither end the event nor move its
    // progress.
    EXPECT_TRUE(game.Event().IsActive());
    EXPECT_EQ(game.Cells(), 0u);
}

TEST(PostcardPageTest, ExplainsTheLockOfALockedEvent) {
    PostcardTester game;
    game.Take({"event-lock=4:6"});
    game.SelectRunning();
    game.Push("gradual");
    game.WaitForScreen("g_locked_popup", 60);
}

TEST(PostcardPageTest, ForcesAnEventToStartBeforeItsConditionsHold) {
    TesterGame game("postcard-keys");
    // Leaves the player with too little progress for the event. The old records go as well, since
    // the event would otherwise come back as already started.
    game.Saves().ResetCompletedLevelsCountAndLevelsData();
    game.Saves().CompleteLevel(true, true, 2);
    postcard::PostcardController::Instance()->EraseRecords();
    game.Take({R"(configuration={"pirk_enabled": true})", "restart", "screen=gallery_screen", "wait=1"});
    // No event is running yet, so it is taken from the controller's list and not through a
    // PostcardTester.
    const auto event = postcard::PostcardController::Instance()->Events().at(0);
    game.OpenPage("postcard");
    // The progress part is missing while the event is idle and appears once the start is forced.
    game.Take({"tap=Select Event:", "tap=" + std::to_string(event->EventId()), "for=Idle", "for=Unconfirmed",
               "absent=PROGRESS:", "tap=Force Start", "for=Active", "for=PROGRESS:"});
}

TEST(PostcardPageTest, WhatIsErasedIsNotWrittenAgainAtTheEnd) {
    PostcardTester game;
    // Gives the event some progress, so that the 0 at the end proves the data was erased.
    PostcardsOnScreen::Complete(game.Event(), 2);
    const std::string folder = ApplicationUtils::OpsSaveDirectory() + "/com.talvenor.events.postcard";
    game.OpenPage("postcard");
    auto* slider = game.Await("!!! Erase Module Data !!!")->GetInChildren<Slider>();
    const Area track = game.Bounds(slider->GetNode());
    // Takes hold near the left end, where the handle rests at 0, and lets go at the given share of
    // the track's width.
    const auto dragTo = [&](float share) {
        game.Press({track.x + 5, track.Center().y});
        game.MoveTo({track.x + share * track.width, track.Center().y});
        game.Release();
    };
    // Letting go before the end puts the slider back to 0 and erases nothing, which guards against
    // a slip of the finger.
    dragTo(0.7f);
    EXPECT_EQ(slider->Value(), 0);
    EXPECT_TRUE(std::filesystem::exists(folder));

    dragTo(1.05f);
    // The erasure ends the run, which the false returned here tells.
    EXPECT_FALSE(game.Frame());
    // The folder is checked only after the full stop, because whatever the game saves while
    // closing could bring it back.
    game.Stop();
    EXPECT_FALSE(std::filesystem::exists(folder));
    game.Start();
    game.AwaitGallery();
    game.AwaitEvent();
    EXPECT_EQ(game.Cells(), 0u);
}

TEST(PostcardPageTest, TheButtonsOnAnEventsScreenMoveTheEvent) {
    for (const std::string scenario : {"postcard-leaderboards", "postcard-keys"}) {
        SCOPED_TRACE(scenario);
        const bool hasKeys = scenario == "postcard-keys";
        PostcardTester game(scenario);
        game.Event().Onboarding().On(events::OnboardingTrigger::OpenTutorial);
        game.OpenPage("Cheats");
        game.Take({"tap=Buttons on their screens", "tap=PirkViewMain/Close"});
        game.Event().Controller().Screens().TryOpenEventScreen(game.Event(), "test");
        const auto push = [&](const char* button) {
            game.Seconds(1);
            game.WaitFor(button)->Get<Button>()->Clicked();  // an introduction may cover it
        };
        push("Debug/Column/+1");
        EXPECT_EQ(game.Cells(), 1u);
        // Sets the stage to one short of complete, counting the cell already done: with 4 cells, 1
        // becomes 3 and not 4.
        push("Debug/Column/+all-1");
        EXPECT_EQ(game.Cells(), game.Event().Progress().LevelsByStages(0) - 1);
        // The button for keys is there only in the scenario whose event uses them.
        EXPECT_EQ(game.TryFind("Column/+10$") != nullptr, hasKeys);
        if (hasKeys) {
            push("Debug/Column/-1");
            EXPECT_EQ(game.Cells(), game.Event().Progress().LevelsByStages(0) - 2);
        }
        push("Debug/Column/X");
        // The column is faded to 0.3 but stays in the scene, so Find still gets it.
        EXPECT_FLOAT_EQ(game.Find("Debug/Column")->Get<CanvasGroup>()->Alpha(), 0.3f);
    }
}

}  // namespace
}  // namespace vellicor::devtools
