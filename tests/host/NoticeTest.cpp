/*
 * Opens a web address through the game on the desktop host and checks the page shown in its place:
 * its German text, the focus it takes, and its closing by a tap.
 */
#include <gtest/gtest.h>

#include "core/utils/ApplicationUtils.h"
#include "engine/Scenes.h"
#include "host/DesktopHost.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"

namespace vellicor::host {
namespace {

TEST(Notice, PageOfTheDeviceSpeaksTheGamesLanguageAndClosesByATap) {
    tests::Player player({.Begin = [] {
        DesktopHost::Start();
        tests::BeginPresentation("de");
    }});
    // Counts losses against gains: -1 while the page is open, 0 once the focus is back.
    int focus = 0;
    App().FocusChanged.AddCall(App().GetScenes().PersistentRoot(), [&](bool hasFocus) { focus += hasFocus ? 1 : -1; });
    ApplicationUtils::OpenURL({}, "https://maker.example/news");
    player.Frames(2);
    EXPECT_EQ(focus, -1);
    EXPECT_NE(player.TryFind("Tippen, um zurückzukehren"), nullptr);
    player.Tap("maker.example");
    player.Frames(2);
    EXPECT_EQ(focus, 0);
    player.Seconds(0.3);  // it fades
    EXPECT_EQ(player.TryFind("maker.example"), nullptr);
}

}  // namespace
}  // namespace vellicor::host
