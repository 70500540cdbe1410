#include <gtest/gtest.h>

#include "app/navigation/SceneHelper.h"
#include "app/time/IApplicationPauseProvider.h"
#include "core/di/ProjectContext.h"
#include "platform/ab/IJexoAbController.h"
#include "platform/app/JexoAppController.h"
#include "savedata/player/PlayerData.h"
#include "start/SplashController.h"
#include "start/StartOrder.h"
#include "tests/engine/AppTest.h"
#include "tests/support/Fields.h"
#include "tests/support/Game.h"

namespace vellicor::start {
namespace {

using namespace app;

TEST(StartOrder, IsReadAsItHappens) {
    int frame = 0;
    for (const StartRow& row : StartOrder()) {
        EXPECT_GE(row.Frame, frame) << row.Name << " starts earlier than it stands";
        frame = row.Frame;
    }
}

TEST(StartOrder, TheFirstSceneFollowsTheGroupsByElevenFrames) {
    tests::GamePlayer player;
    player.WaitUntil("the groups", [] {
        auto groups = ProjectContext::TryGetInstance<platform::IJexoAbController>();
        return groups && groups->IsInitialized();
    });
    EXPECT_FALSE(ProjectContext::GetInstance<savedata::PlayerData>());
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
    player.Resize(0, 0);
    player.Frames(2);
    player.Resize(500, 900);
    player.SetFocus(true);
    player.Frames(2);
    EXPECT_EQ(told, "fPpF");
}

// Objects that hold one another stay for ever. The leak checker misses them as long as any old pointer lies around.
TEST(StartOrder, EverythingGoesWithTheApplication) {
    tests::GamePlayer player;
    player.WaitForScreen("game_screen");
    std::vector<std::pair<std::string, std::weak_ptr<Object>>> services;
    GlobalContext& context = ProjectContext::GetGlobalContext();
    for (const ServiceType& type : context.GetBoundTypes()) {
        services.emplace_back(type.FullName(), context.GetInstanceOfType(type));
    }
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
    cover->SetActive(false);
    Root()->Adopt(node);
    splash->SetAppController(appController.get());
    EXPECT_TRUE(cover->Active());
    appController->ConsentAccepted(false);
    EXPECT_TRUE(cover->Active());
    appController->ConsentAccepted(true);
    EXPECT_FALSE(cover->Active());
    EXPECT_TRUE(appController->ConsentAccepted.Empty());
}

}  // namespace
}  // namespace vellicor::start
