#include <gtest/gtest.h>

#include "engine/Scenes.h"
#include "host/DesktopHost.h"
#include "host/Notice.h"
#include "tests/support/Player.h"

namespace vellicor::host {
namespace {

TEST(Notice, PageOfTheDeviceClosesByATap) {
    tests::Player player({.Begin = [] { DesktopHost::Start(); }});
    int focus = 0;
    App().FocusChanged.AddCall(App().GetScenes().PersistentRoot(), [&](bool hasFocus) { focus += hasFocus ? 1 : -1; });
    Notice::Show("Terms of use", "They open here.");
    player.Frames(2);
    EXPECT_EQ(focus, -1);
    player.Tap("Terms of use");
    player.Frames(2);
    EXPECT_EQ(focus, 0);
    player.Seconds(0.3);  // it fades
    EXPECT_EQ(player.TryFind("Terms of use"), nullptr);
}

}  // namespace
}  // namespace vellicor::host
