#include <gtest/gtest.h>

#include "app/startup/SceneHelper.h"
#include "app/startup/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "engine/Log.h"
#include "tests/support/Game.h"
#include "tests/support/Player.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::app {

TEST(Start, TheGameComesOnStageOnEveryDeviceAndAgain) {
    for (const DeviceProfile& device : DeviceProfile::All()) {
        std::string mistakes;
        tests::Player player({.Device = device.Name, .Begin = [&] {
                                  App().GetLog().Listen([&](const std::string& text, const std::string&, LogKind kind) {
                                      if (kind != LogKind::Info) mistakes += text + "\n";
                                  });
                                  tests::BeginGame();
                              }});
        for (int start = 0; start < 2; ++start) {
            player.WaitFor("Vellicor");
            player.WaitUntil("a scene", [] { return SceneHelper::CurrentScene() == ProjectScenes::Menu; });
            player.WaitUntil("its windows", [] {
                auto windows = ProjectContext::GetInstance<ui::WindowsManager>();
                return windows && windows->IsInitialized();
            });
            player.Seconds(1);
            EXPECT_EQ(mistakes, "") << device.Name;
            player.Look().SavePng("/tmp/shell-" + device.Name + ".png");
            if (start == 0) player.Restart();
        }
    }
}

}  // namespace vellicor::app
