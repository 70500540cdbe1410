/*
 * Runs one of three commands named by the first argument, or else the tests. The log is watched
 * before either, and a listener turns the complaints about each test into failures of that test.
 */
#include <gmock/gmock.h>

#include "tests/monkey/Command.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/touring/Commands.h"

namespace {

// Fails a test that logged an error without announcing it, or announced one that never came.
class LogCheck : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo& test) override {
        // Complaints are taken even after a skipped test, since its lines would otherwise be
        // charged to the next one.
        for (const std::string& complaint : vellicor::tests::TakeLogComplaints()) {
            if (!test.result()->Skipped()) ADD_FAILURE_AT(test.file(), test.line()) << complaint;
        }
    }
};

}  // namespace

int main(int argc, char** argv) {
    // Declared first, so it outlives everything else in main.
    const vellicor::tests::ProcessFolder temporary;
    vellicor::tests::WatchLog();
    const std::string_view command = argc > 1 ? argv[1] : "";
    if (command == "shot") return vellicor::tests::RunShot({argv + 2, argv + argc});
    if (command == "tour") return vellicor::tests::RunTour({argv + 2, argv + argc});
    if (command == "monkey") return vellicor::tests::RunMonkey({argv + 2, argv + argc});

    testing::InitGoogleMock(&argc, argv);
    vellicor::tests::RegisterTours();
    // The test framework owns the listener. End events go to the last listener first, so failures
    // are added before the printer reports the test.
    testing::UnitTest::GetInstance()->listeners().Append(new LogCheck);
    return RUN_ALL_TESTS();
}
