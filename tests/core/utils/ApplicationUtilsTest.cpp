
/*
 * Checks the folders, network state, app control, version order and checksums that
 * ApplicationUtils offers. The fixture replaces the usual app by one with a temporary data folder,
 * so paths can be compared and folders made on the real disk. Network answers depend on state
 * shared within the app: the machine's own report, whether a call has gone elsewhere, and a
 * reachability set by hand.
 */
#include <filesystem>

#include "core/utils/ApplicationUtils.h"
#include "core/utils/MachineNetwork.h"
#include "core/web/WebRequest.h"
#include "tests/engine/AppTest.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::core {
namespace {

struct ApplicationUtilsTest : AppTest {
    const tests::TemporaryFolder folder;
    void SetUp() override {
        // Destroys the old app first. The assignment alone would build the new one while the old
        // one still existed.
        app.reset();
        app = Make({.DataFolder = folder.Path()});
    }
};

TEST_F(ApplicationUtilsTest, KeepsContentBesideThePersistentFolder) {
    std::string persistent = ApplicationUtils::PersistentDirectory();
    EXPECT_EQ(ApplicationUtils::SaveDirectory(), persistent + "/save");
    EXPECT_EQ(ApplicationUtils::OpsSaveDirectory(), persistent + "/save/ops");
    EXPECT_EQ(ApplicationUtils::GameResources(), (folder / "TalvenorData/resources/game").string());
    EXPECT_EQ(ApplicationUtils::OpsResources(), (folder / "TalvenorData/resources/ops").string());

    std::exception_ptr error;
    EXPECT_TRUE(ApplicationUtils::CreateDirectory(ApplicationUtils::OpsSaveDirectory(), error));
    // Making a folder that exists already counts as success.
    EXPECT_TRUE(ApplicationUtils::CreateDirectory(ApplicationUtils::OpsSaveDirectory(), error));
    // No folder can be made under /proc, whatever rights the user has, so this fails everywhere on
    // Linux.
    EXPECT_FALSE(ApplicationUtils::CreateDirectory("/proc/none/x", error));
    EXPECT_TRUE(error);
}

TEST_F(ApplicationUtilsTest, TheMachinesNetworkCountsOnceAServerElsewhereIsCalled) {
    auto& machine = App().Shared<MachineNetwork>();
    machine.IsUp = [] { return false; };
    // Calls to the machine itself need no network, so they leave its being down unnoticed. The
    // first address has a different name in its path, which must not be taken for the host.
    for (const char* own : {"http://content.localhost/a.example", "http://localhost:80", "https://127.0.0.1:8080/x",
                            "http://[::1]:80/"}) {
        machine.NoteCall(own);
        EXPECT_TRUE(ApplicationUtils::IsInternetConnection()) << own;
    }
    // Sending is enough to make the machine's state count; no answer is waited for. The address
    // belongs to a range reserved for documentation.
    std::make_shared<WebRequest>("GET", "http://192.0.2.1/levels")->Send();
    EXPECT_FALSE(ApplicationUtils::IsInternetConnection());
    machine.IsUp = [] { return true; };
    EXPECT_TRUE(ApplicationUtils::IsInternetConnection());
    // A reachability set by hand outweighs the machine's report that the network is up.
    ApplicationUtils::SetInternetReachability(NetworkReachability::NotReachable);
    EXPECT_FALSE(ApplicationUtils::IsInternetConnection());
}

TEST_F(ApplicationUtilsTest, LeavesTheScreenAndEnds) {
    bool paused = false;
    struct Watcher : Object {
        bool* paused;
        void OnPause(bool value) { *paused = value; }
    };
    auto watcher = std::make_shared<Watcher>();
    watcher->paused = &paused;
    app->PauseChanged.Add(watcher, &Watcher::OnPause);
    ApplicationUtils::GoToBackground();
    Frame();
    EXPECT_TRUE(paused);

    EXPECT_TRUE(ApplicationUtils::IsInternetConnection());
    ApplicationUtils::SetInternetReachability(NetworkReachability::NotReachable);
    EXPECT_FALSE(ApplicationUtils::IsInternetConnection());

    // Drops earlier entries, so that the count of three and the indexes below cover the three
    // OpenURL calls alone.
    logged.clear();
    // The $(date) must reach the log unchanged, not replaced as a shell would do. The two calls
    // after it, an option and a file address, end in a warning.
    ApplicationUtils::OpenURL("app://x", "https://example.com/?a=1&b=$(date)");
    ApplicationUtils::OpenURL("", "--help");
    ApplicationUtils::OpenURL("", "file:///etc/passwd");
    ASSERT_EQ(logged.size(), 3u);
    EXPECT_EQ(logged[0].Text, "Opens https://example.com/?a=1&b=$(date)");
    EXPECT_EQ(logged[1].Kind, LogKind::Warning);
    EXPECT_EQ(logged[2].Kind, LogKind::Warning);

    EXPECT_TRUE(app->Frame());
    ApplicationUtils::Quit();
    EXPECT_FALSE(app->Frame());
}

TEST(CompareVersions, ComparesPartByPart) {
    struct Case {
        const char* first;
        const char* second;
        int result;
    };
    // The result is 1 when the second version is newer and -1 when the first is. Parts compare as
    // numbers, so 10 beats 2, and missing parts count as 0. A part that is empty, not a number or
    // too large ranks below 0: "1.2." is older than "1.2.0", though "1.2" equals it.
    for (Case c : {Case{"1.2", "1.10", 1},
                   {"2.0", "1.9.9", -1},
                   {"1.2", "1.2.0", 0},
                   {"3", "3.0.0", 0},
                   {"1.2.1", "1.2", -1},
                   {"1.a", "1.b", 0},
                   {"1.a", "1.0", 1},
                   {"1.0", "1.a", -1},
                   {"1.2.", "1.2.0", 1},
                   {"1. 2", "1.+2", 0},
                   {"1.99999999999", "1.0", 1},
                   {"", "1.0", 1},
                   {"1.0", "", -1},
                   {"", "", 0}}) {
        EXPECT_EQ(ApplicationUtils::CompareVersions(c.first, c.second), c.result) << c.first << " " << c.second;
    }
}

TEST(CalculateChecksum, SumsBytes) {
    // 97 + 98 + 99 = 294, which leaves 38 in one byte.
    EXPECT_EQ(ApplicationUtils::CalculateChecksum("abc"), 38);
    // The bytes of the code point U+1F600 are summed, 01 + F6 + 00 = 247. Its four UTF-8 bytes
    // would give 167.
    EXPECT_EQ(ApplicationUtils::CalculateChecksum("\xF0\x9F\x98\x80"), 0x01 + 0xF6 + 0);
    std::vector<uint8_t> ones(256, 1);
    EXPECT_EQ(ApplicationUtils::CalculateChecksum(ones), 0);
}

}  // namespace
}  // namespace vellicor::core
