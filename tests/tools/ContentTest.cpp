#include <gtest/gtest.h>

#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "host/DesktopHost.h"
#include "services/ServedBundlesCheck.h"
#include "start/StartOrder.h"
#include "tests/support/Player.h"

namespace vellicor {

// Everything authored can be read and names only what there is. A failure says which line to mend.
TEST(ContentTest, IsSound) {
    tests::Player player;
    // All that the game installs at its start and that has classes for templates.
    std::shared_ptr<host::DesktopHost> host = host::DesktopHost::Start();
    start::InstallClasses();
    std::string mistakes;
    App().GetLog().Listen([&](const std::string& text, const std::string&, LogKind kind) {
        if (kind != LogKind::Info) mistakes += text + "\n";
    });
    App().GetAssets().CheckAll();
    services::CheckServedBundles();
    EXPECT_EQ(mistakes, "");
}

}  // namespace vellicor
