/*
 * Puts a symbolic link where the game wants to write a log, a database or a whole file, and lets
 * the real writers run. Afterwards the file behind the link must still say "mine", and a regular
 * file must stand in the link's place.
 */
#include <filesystem>
#include <fstream>

#include "engine/Files.h"
#include "host/LocalLog.h"
#include "services/server/Database.h"
#include "tests/engine/AppTest.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::host {
namespace {

struct ForeignFolderTest : AppTest {
    const tests::TemporaryFolder Root;
    const std::string Outside = Root / "outside", Inside = Root / "data/file";

    ForeignFolderTest() {
        std::filesystem::create_directories(Root / "data");
        std::ofstream(Outside) << "mine";
    }
    void Link(const std::string& name) const { std::filesystem::create_symlink(Outside, name); }
};

// Whoever has made a data folder or shares a cloud's could else have the game write into any file of the player's.
TEST_F(ForeignFolderTest, NothingIsWrittenThroughItsLinks) {
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"a log", [&] { LocalLog(Inside).Write("text"); }},
        {"the servers' database", [&] { services::Database(Inside).Run("CREATE TABLE players (name TEXT)"); }},
        {"a whole file",
         [&] {
             // The temporary name carries a number that changes from call to call. If it is 12
             // now, links are laid at 13 to 20, so the writer's own temporary file should meet
             // one.
             const std::string now = UnfinishedPath(Inside);
             const int number = std::stoi(now.substr(Inside.size() + 1));
             for (int next = 1; next < 9; ++next) {
                 Link(Inside + "." + std::to_string(number + next) + now.substr(now.rfind('.')));
             }
             WriteWholeFile(Inside, BytesOf("text"));
         }},
    };
    for (const auto& [what, write] : cases) {
        std::filesystem::remove(Inside);
        Link(Inside);
        write();
        EXPECT_EQ(TextOf(ReadWholeFile(Outside)), "mine") << what;
        // symlink_status doesn't follow links, so a link that is still there fails this check.
        EXPECT_TRUE(std::filesystem::is_regular_file(std::filesystem::symlink_status(Inside))) << what;
    }
}

}  // namespace
}  // namespace vellicor::host
