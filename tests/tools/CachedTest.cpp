/*
 * Runs the cache script through the shell and tells from a tally whether it built or reused. Each
 * checkout is a folder with one input; those of a test share the cache and the file of runs, which
 * gains one letter whenever the command runs.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "tests/support/TemporaryFolder.h"

namespace vellicor::tools {
namespace {

// Runs tools/cached, with a cache of its own, on a command that copies its input and counts its runs.
struct CachedTest : ::testing::Test {
    const tests::TemporaryFolder folder;
    std::string cache = folder / "cache";

    bool Build(const std::string& checkout, const std::string& input, const std::string& lastStep = "true") {
        std::filesystem::create_directories(folder / checkout);
        std::ofstream(folder / checkout / "input") << input;
        std::string script = std::filesystem::canonical("/proc/self/exe").parent_path() / "../../../tools/cached";
        // sh takes the word after its script as $0, here what the tool puts for {}. The tally
        // comes first and lastStep last, so a failing command is counted and has already written
        // its output.
        std::string command = "cd '" + (folder / checkout).string() + "' && XDG_CACHE_HOME='" + cache + "' '" + script +
                              "' out input -- sh -c 'printf x >> ../runs; cp input \"$0/made\"; " + lastStep + "' {}";
        return std::system(command.c_str()) == 0;
    }
    std::string Read(const std::string& name) const {
        return (std::ostringstream() << std::ifstream(folder / name).rdbuf()).str();
    }
    size_t Runs() const { return Read("runs").size(); }
};

TEST_F(CachedTest, RunsOncePerContentAcrossCheckouts) {
    ASSERT_TRUE(Build("first", "sun"));
    ASSERT_TRUE(Build("second", "sun"));
    EXPECT_EQ(Read("second/out/made"), "sun");
    // The second checkout got its output without a run of the command.
    EXPECT_EQ(Runs(), 1u);

    ASSERT_TRUE(Build("second", "moon"));
    EXPECT_EQ(Read("second/out/made"), "moon");
    EXPECT_EQ(Runs(), 2u);
}

TEST_F(CachedTest, KeepsNothingOfAFailedCommand) {
    EXPECT_FALSE(Build("first", "sun", "false"));
    EXPECT_FALSE(std::filesystem::exists(folder / "first/out/made"));
    ASSERT_TRUE(Build("first", "sun"));
    // A remembered failure would have left the count at 1.
    EXPECT_EQ(Runs(), 2u);
}

TEST_F(CachedTest, BuildsWhereNoCacheCanBeMade) {
    // /dev/null is no folder, so nothing can be created below it, whoever runs the test.
    cache = "/dev/null/cache";
    ASSERT_TRUE(Build("first", "sun"));
    EXPECT_EQ(Read("first/out/made"), "sun");
}

}  // namespace
}  // namespace vellicor::tools
