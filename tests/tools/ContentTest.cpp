#include <gtest/gtest.h>

#include <filesystem>

#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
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

// Players get the bundles, and the path of the folder in which they were built is its owner's.
TEST(ContentTest, NamesNoFolderOfTheBuild) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(tests::Player::BuiltAssets())) {
        if (file.path().extension() != ".bundle") continue;
        const std::shared_ptr<const engine::BundleFile> bundle = engine::BundleFile::Open(file.path());
        for (const engine::BundleFile::Entry& entry : bundle->Entries()) {
            EXPECT_FALSE(entry.Place.starts_with('/')) << file.path() << " names " << entry.Place;
        }
    }
}

}  // namespace vellicor
