/*
 * Starts the game on a copy of the built assets in which two levels are broken in different ways,
 * and checks that opening them leads back to the gallery. The copy consists of links, so replacing
 * a level changes only the temporary folder.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "app/common/PersistentSceneRoot.h"
#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "engine/assets/BundleFile.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "tests/support/Game.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::levels {
namespace {

namespace fs = std::filesystem;

// The built assets with other content for some levels.
struct DamagedLevelTest : testing::Test {
    const tests::TemporaryFolder Assets;

    void SetUp() override {
        // Link skips names that exist, so these two have to be made first. They stay real folders,
        // whose entries can be replaced one by one.
        fs::create_directories(Assets / "levels/0");
        Link(tests::Player::BuiltAssets(), Assets.Path());
        Link(tests::Player::BuiltAssets() / "levels/0", Assets / "levels/0");
    }

    static void Link(const fs::path& from, const fs::path& to) {
        for (const auto& entry : fs::directory_iterator(from)) {
            if (!fs::exists(to / entry.path().filename())) fs::create_symlink(entry, to / entry.path().filename());
        }
    }
    fs::path Replace(int level) {
        fs::path folder = Assets / "levels/0" / std::to_string(level);
        // The target has to be read before the link is removed. The level file itself is left for
        // the caller to write at the returned path.
        const fs::path preview = fs::read_symlink(folder) / "preview.bundle";  // the gallery shows it
        fs::remove(folder);
        fs::create_directory(folder);
        fs::create_symlink(preview, folder / "preview.bundle");
        return folder / "level.bundle";
    }
};

TEST_F(DamagedLevelTest, LeadsBackInsteadOfLoadingForEver) {
    ExpectLogged("this is no bundle");
    ExpectLogged("levelInfo == null");
    std::ofstream(Replace(1)) << "no bundle";
    // This bundle can be read and holds a node, but no level info, so it fails at a later step
    // than level 1.
    engine::BundleWriter withoutInfo;
    withoutInfo.Add("Template", "level", "here", "<Node name=\"Level\" rectangle=\"false\"/>");
    withoutInfo.Save(Replace(2));

    tests::GamePlayer player({.AssetsFolder = Assets.Path()});
    player.WaitForScreen("game_screen");
    for (int place : {1, 2, 3}) {
        SCOPED_TRACE(place);
        auto level = ProjectContext::GetInstance<MainModel>()->GetLevels().TryGetLevelModelByGeneralIndex(place);
        ProjectContext::GetInstance<ILevelOpener>()->OpenGame(level, "gallery_screen");
        if (place == 3) return player.WaitForScreen("game_screen");  // sound ones still open
        player.WaitFor("No internet", 1200);
        player.Seconds(1);
        player.Tap("OK");
        player.WaitForScreen("gallery_screen");
        // Nothing of the failed level may stay behind under the persistent root.
        EXPECT_EQ(app::PersistentSceneRoot::Instance()->ChildCount(), 0);
    }
}

}  // namespace
}  // namespace vellicor::levels
