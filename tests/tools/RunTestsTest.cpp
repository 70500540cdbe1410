/*
 * Runs the script tools/run_tests on a fake test program and reads its report. The names of the
 * fake tests decide what happens: one crashes, one hangs, one fails, one leaks. The checks are
 * that each such end is counted and told, that a failure is told at once, and that paths point
 * into the current folder.
 */
#include <gmock/gmock.h>

#include <cstdlib>
#include <fstream>

#include "tests/support/Files.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::tests {
namespace {

// Speaks as a GoogleTest program does; each test does what its name says.
constexpr const char* FakeTestProgram = R"script(#!/bin/bash
if [[ $1 == --gtest_list_tests ]]; then echo Fake.; printf '  %s\n' $(cut -d= -f2 <<< "$2"); exit; fi
for name in $(cut -d= -f2 "${2#*=}" | tr : ' '); do
    echo "[ RUN      ] $name"
    case $name in
        *Crashes) echo "the last words"; kill -KILL $$ ;;
        *Hangs) exec sleep 60 ;;
        *EndsTheRunOnceItHasToldOfAFailure)
            until grep -q FAILED "$(dirname "$0")/output"; do sleep 0.1; done
            kill -KILL $PPID ;;
        *Fails) echo "/elsewhere/tests/tools/RunTestsTest.cpp:1: Failure"
            echo "[  FAILED  ] $name, where GetParam() = 1 (5 ms)"; code=1; continue ;;
        *Leaks) trap 'echo "ERROR: LeakSanitizer"; exit 23' EXIT ;;
    esac
    echo "[       OK ] $name (5 ms)"
done
exit ${code:-0}
)script";

// The fake program takes its names in two ways: asked for a list, it prints the words of the
// filter, and in a run it reads them from the file named by its second argument, divided by
// colons.
struct RunTestsTool : testing::Test {
    const TemporaryFolder folder;
    // Both must lie in one folder, because the fake program looks for "output" beside itself. The
    // folder is declared first, as these two are made from it.
    const std::string program = folder / "fake", output = folder / "output";

    void SetUp() override {
        std::ofstream(program) << FakeTestProgram;
        std::filesystem::permissions(program, std::filesystem::perms::owner_all);
    }
    // Returns whether all tests passed.
    bool Run(const std::string& tests, const std::string& before) {
        // The settings stand before the command and so hold for it alone. The path of the script
        // is relative, so the tests must be started in the project's folder.
        const std::string command = before + " tools/run_tests " + program + " '" + tests + "' > " + output;
        return std::system(command.c_str()) == 0;
    }
};

TEST_F(RunTestsTool, LosesNoTestAndNoFailure) {
    struct Case {
        std::string Tests, Sum, Report;
        int Patience = 600;
    };
    // The tests after a crash must still run, hence 3 passed. A leak shows as the process ends,
    // when its test has already been told as OK, so "Fails Leaks" gives three results for two
    // tests. The hanging test sleeps for 60 seconds and is given 1.
    const Case cases[] = {
        {"A B", "2 passed, 0 failed", ""},
        {"A Crashes B Fails C", "3 passed, 2 failed", "the last words\n[  FAILED  ] Fake.Crashes"},
        {"Fails Leaks", "1 passed, 2 failed", "LeakSanitizer"},
        {"Hangs", "0 passed, 1 failed", "Fake.Hangs: its process hung", 1},
    };
    for (const Case& c : cases) {
        const std::string settings = "OMP_NUM_THREADS=1 VELLICOR_TEST_SECONDS=" + std::to_string(c.Patience);
        EXPECT_EQ(Run(c.Tests, settings), c.Report.empty()) << c.Tests;
        EXPECT_THAT(ReadText(output), testing::AllOf(testing::HasSubstr(c.Sum), testing::HasSubstr(c.Report)));
    }
}

TEST_F(RunTestsTool, NamesAFailureBeforeTheRunHasEnded) {
    // The second test waits until FAILED is in the output and then kills its parent process. If
    // the failure were held back until the end, the wait would last; the missing "passed" shows
    // that no sum was reached.
    EXPECT_FALSE(Run("Fails EndsTheRunOnceItHasToldOfAFailure", "OMP_NUM_THREADS=1 VELLICOR_TEST_SECONDS=20"));
    EXPECT_THAT(ReadText(output), testing::AllOf(testing::HasSubstr("Fake.Fails"), Not(testing::HasSubstr("passed"))));
}

// The compiler's cache may take an object from another checkout.
TEST_F(RunTestsTool, NamesTheFileInThisCheckout) {
    // The fake failure names a path under /elsewhere/, and the report must begin its line with the
    // same file under the current folder.
    EXPECT_FALSE(Run("Fails", ""));
    const std::string here = std::filesystem::current_path() / "tests/tools/RunTestsTest.cpp";
    EXPECT_THAT(ReadText(output), testing::HasSubstr("\n" + here + ":1: Failure"));
}

}  // namespace
}  // namespace vellicor::tests
