/*
 * Runs the script tools/install in a shell whose PATH is one folder of small commands, so that no
 * real package manager is touched. A test writes the commands it needs, runs the script, and reads
 * what it said or what the fake apt-get wrote down. The commands stay on disk between two runs of
 * a test, so writing one again or removing it changes what the next run meets.
 */
#include <gmock/gmock.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "tests/support/Files.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::tests {
namespace {

namespace fs = std::filesystem;

// Runs tools/install where cmake is missing and only these commands are there: the usual ones, and a test's own.
struct InstallTest : testing::Test {
    const TemporaryFolder folder;
    const fs::path commands = folder / "commands";

    void SetUp() override {
        fs::create_directory(commands);
        for (const char* usual :
             {"bash", "cmp", "comm", "dirname", "env", "grep", "mktemp", "rm", "sed", "sort", "tail"})
            fs::create_symlink(fs::path("/usr/bin") / usual, commands / usual);
        Command("npm", "");
        // An empty script succeeds at once, so a wait between two attempts costs the test no time.
        Command("sleep", "");
        // The loop goes over the arguments: "cmake" gets no line, and any other one, say "git",
        // gives "installed git".
        Command("dpkg-query", R"(for name; do [[ $name == cmake ]] || echo "installed $name"; done)");
    }
    void Command(const std::string& name, const std::string& script) {
        std::ofstream(commands / name) << "#!/usr/bin/bash\n" << script;
        fs::permissions(commands / name, fs::perms::owner_all);
    }
    bool Install() {
        // PATH is set for this one command, and ">" empties the file first, so Said() tells of the
        // last run alone.
        const std::string command =
            "PATH=" + commands.string() + " tools/install > " + (folder / "said").string() + " 2>&1";
        return std::system(command.c_str()) == 0;
    }
    std::string Said() const { return ReadText(folder / "said"); }
    std::string Installed() const { return ReadText(folder / "installed"); }
};

TEST_F(InstallTest, WaitsForOtherInstallations) {
    Command("id", "echo 0");
    // The first call of each kind leaves a file named after its first argument, "update" or
    // "install", and fails as if locked. The second finds that file and notes its arguments.
    Command("apt-get", "cd '" + folder.Path().string() + R"('
if [[ ! -e $1 ]]; then echo > "$1"; echo "E: Could not get lock /var/lib/apt/lists/lock. It is held"; exit 100; fi
echo "$@" >> installed)");
    EXPECT_TRUE(Install()) << Said();
    EXPECT_THAT(Installed(), testing::MatchesRegex("update -q\ninstall .* cmake\n"));
}

TEST_F(InstallTest, SaysWhatHoldsItUpIfThatLastsTooLong) {
    Command("id", "echo 0");
    Command("apt-get", "echo 'E: Could not get lock. It is held by process 4711'; exit 100");
    EXPECT_FALSE(Install());
    EXPECT_THAT(Said(), testing::HasSubstr("held by process 4711"));
}

TEST_F(InstallTest, GoesOnWhereItCannotTellWhatIsMissing) {
    const auto warning = testing::HasSubstr("made for Debian 12");
    EXPECT_TRUE(Install());
    EXPECT_THAT(Said(), warning);

    Command("apt-get", "exit 100");
    fs::remove(commands / "dpkg-query");
    EXPECT_TRUE(Install());
    EXPECT_THAT(Said(), warning);
}

TEST_F(InstallTest, SaysWhatToDoWhereItCannotInstall) {
    Command("id", "echo 1000");
    Command("apt-get", "echo 'E: no such package'; exit 100");
    EXPECT_FALSE(Install());
    const auto command = testing::HasSubstr("\napt-get update && apt-get install --no-install-recommends cmake\n");
    EXPECT_THAT(Said(), command);
    Command("sudo", "exit 1");
    EXPECT_FALSE(Install());
    EXPECT_THAT(Said(), command);

    // This sudo runs what it is given, so the error of apt-get itself must come through.
    Command("sudo", R"("$@")");
    EXPECT_FALSE(Install());
    EXPECT_THAT(Said(), testing::HasSubstr("no such package"));
}

}  // namespace
}  // namespace vellicor::tests
