/*
 * Checks the order of the start, first in the table and then in a running game. StartOrder gives
 * rows with a frame, a name and a function, and RunStartFrame runs the rows of one frame on a
 * context. The tests with a GamePlayer measure when the first scene comes, record the pause and
 * focus events, and see whether the services go when the game stops. The splash test needs no
 * whole game: it gives a SplashController its cover and a controller by hand and raises the
 * consent event itself.
 */
#include <gtest/gtest.h>

#include <set>

#include "app/navigation/SceneHelper.h"
#include "app/time/IApplicationPauseProvider.h"
#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "platform/ab/IJexoAbController.h"
#include "platform/app/JexoAppController.h"
#include "savedata/player/PlayerData.h"
#include "start/SplashController.h"
#include "start/StartOrder.h"
#include "tests/engine/AppTest.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Fields.h"
#include "tests/support/Game.h"

namespace vellicor::start {
namespace {

using namespace app;

TEST(StartOrder, IsReadAsItHappens) {
    int frame = 0;
    std::set<std::string> names;
    for (const StartRow& row : StartOrder()) {
        // Several rows may share a frame: 0, 1, 1, 3 passes, while 0, 3, 1 fails at the last row.
        EXPECT_GE(row.Frame, frame) << row.Name << " starts earlier than it stands";
        EXPECT_TRUE(names.insert(row.Name).second) << row.Name << " would name two rows in a report";
        frame = row.Frame;
    }
}

// Nothing throws when one of these is broken; data is lost, or features act in the wrong order.
TEST(StartOrder, HoldsTheOrdersThatMatter) {
    // The rows of an entry must stand in this order, but others may come between them. Why is
    // printed when one is missing or too early.
    const struct {
        const char* Why;
        std::vector<std::string> Rows;
    } orders[] = {
        {"old files are moved before a record is opened",
         {"local storage", "migration of old save files", "save files"}},
        {"old preferences are moved before they are read", {"migration of preferences", "preferences", "player data"}},
        {"the catalogue finds its content in the new folder", {"migration of the content folder", "level catalogue"}},
        {"late migrations need the assets, and precede all who read what they move",
         {"start level assets", "late migrations", "start reloader after a crash", "start awards",
          "start daily challenge", "start player data"}},
        {"segmentation supplies the groups by which the catalogue is chosen",
         {"start segmentation of levels", "start level catalogue"}},
        {"the live events take over the old progress", {"start old live events", "start live events"}},
        {"the strategies look up the events and tournaments",
         {"start live events", "start tournaments", "start level strategies"}},
        {"listeners hear of a completed level in this order",
         {"start cleaner of event levels", "start achievements", "start level history"}},
        {"gameplay modifiers run in the order in which they are added",
         {"start affirmations and streak", "start best move", "start storytelling", "start extra pieces",
          "start economy", "start stage celebration", "start soft pieces", "start pieces per minute"}},
        {"the magnet grid reads the pieces per minute", {"start pieces per minute", "start magnet grid"}},
    };
    for (const auto& [why, rows] : orders) {
        auto from = StartOrder().begin();
        for (const std::string& name : rows) {
            // The search goes on from the row found before, which is what checks the order. If the
            // table holds a, b, c, then a and c are found, but after c the search for a runs to
            // the end. From there the remaining names of the entry fail too.
            from = std::ranges::find(from, StartOrder().end(), name, &StartRow::Name);
            EXPECT_NE(from, StartOrder().end()) << name << " is missing or too early: " << why;
        }
    }
    // No row may follow it. Name is a C string, so the text has to be compared and not the
    // pointer.
    EXPECT_STREQ(StartOrder().back().Name, "first scene");
}

struct StartRowsTest : AppTest {};

TEST_F(StartRowsTest, ARowThatThrowsIsNamedAndEndsTheStart) {
    const std::vector<StartRow> rows = {
        {1, "shop", [](ContextBase&) { throw std::runtime_error("no prices"); }},
        {1, "first scene", [](ContextBase&) { ADD_FAILURE() << "the start went on"; }},
    };
    ContextBase context;
    // Both rows belong to frame 1, so frame 0 has nothing to run and must not throw.
    RunStartFrame(rows, 0, context);
    ExpectLogged("at the row \"shop\"");
    // The exception has to leave RunStartFrame after the row is named in the log; the second row
    // would fail the test if it were still run.
    EXPECT_THROW(RunStartFrame(rows, 1, context), std::runtime_error);
}

TEST(StartOrder, TheFirstSceneFollowsTheGroupsByElevenFrames) {
    tests::GamePlayer player;
    player.WaitUntil("the groups", [] {
        auto groups = ProjectContext::TryGetInstance<platform::IJexoAbController>();
        return groups && groups->IsInitialized();
    });
    // The player data must not exist yet when the groups arrive.
    EXPECT_FALSE(ProjectContext::GetInstance<savedata::PlayerData>());
    // Counts the frame in which the groups became ready as the first, so ten more frames make 11.
    // The limit of 100 keeps a start that never gets there from hanging the test.
    int frames = 1;
    for (; SceneHelper::CurrentScene() != ProjectScenes::Bootstrap && frames < 100; ++frames) player.Frame();
    EXPECT_EQ(frames, 11);
}

TEST(StartOrder, TellsWhenThePlayerLeaves) {
    tests::GamePlayer player;
    player.Frames(2);
    auto provider = ProjectContext::GetInstance<IApplicationPauseProvider>();
    std::string told;
    provider->OnApplicationFocusChanged.AddCall(provider.Get(), [&](bool hasFocus) { told += hasFocus ? "F" : "f"; });
    provider->OnApplicationPauseStatusChanged.AddCall(provider.Get(),
                                                      [&](bool isPaused) { told += isPaused ? "P" : "p"; });
    player.SetFocus(false);
    // A window without any size counts as a pause, and its return to a real size ends it.
    player.Resize(0, 0);
    player.Frames(2);
    player.Resize(500, 900);
    player.SetFocus(true);
    player.Frames(2);
    // Focus lost, paused, resumed, focus back: each is told once and in this order.
    EXPECT_EQ(told, "fPpF");
}

// Objects that hold one another stay for ever. The leak checker misses them as long as any old pointer lies around.
TEST(StartOrder, EverythingGoesWithTheApplication) {
    tests::GamePlayer player;
    player.WaitForScreen("game_screen");
    // Weak pointers watch the services without keeping them alive. The names are copied, so they
    // can still be printed after the stop.
    std::vector<std::pair<std::string, std::weak_ptr<Object>>> services;
    GlobalContext& context = ProjectContext::GetGlobalContext();
    for (const ServiceType& type : context.GetBoundTypes()) {
        services.emplace_back(type.FullName(), context.GetInstanceOfType(type));
    }
    // With an empty list the loop below would pass without checking anything.
    EXPECT_GT(services.size(), 50);
    player.Stop();
    for (const auto& [name, service] : services) EXPECT_TRUE(service.expired()) << name;
}

struct SplashTest : AppTest {};

TEST_F(SplashTest, StaysUntilThePlayerAgrees) {
    auto appController = std::make_shared<platform::JexoAppController>();
    std::shared_ptr<Node> node = Node::Make("Splash");
    Node* cover = node->AddChild("Cover");
    auto* splash = node->Add<SplashController>();
    tests::SetField(splash, "whiteSplash", cover);
    // Hidden at first, so that the check below shows that the splash itself brings the cover up.
    cover->SetActive(false);
    Root()->Adopt(node);
    splash->SetAppController(appController.get());
    EXPECT_TRUE(cover->Active());
    // A refusal leaves the cover where it is; only consent takes it away.
    appController->ConsentAccepted(false);
    EXPECT_TRUE(cover->Active());
    appController->ConsentAccepted(true);
    EXPECT_FALSE(cover->Active());
    // After consent the splash no longer listens, so a later event can't reach it.
    EXPECT_TRUE(appController->ConsentAccepted.Empty());
}

}  // namespace
}  // namespace vellicor::start
