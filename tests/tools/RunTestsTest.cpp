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
        *Fails) echo "[  FAILED  ] $name, where GetParam() = 1 (5 ms)"; code=1; continue ;;
        *Leaks) trap 'echo "ERROR: LeakSanitizer"; exit 23' EXIT ;;
    esac
    echo "[       OK ] $name (5 ms)"
done
exit ${code:-0}
)script";

TEST(RunTestsTool, LosesNoTestAndNoFailure) {
    const TemporaryFolder folder;
    const std::string program = folder / "fake", output = folder / "output";
    std::ofstream(program) << FakeTestProgram;
    std::filesystem::permissions(program, std::filesystem::perms::owner_all);

    struct Case {
        std::string Tests, Sum, Report;
        int Patience = 600;
    };
    const Case cases[] = {
        {"A B", "2 passed, 0 failed", ""},
        {"A Crashes B Fails C", "3 passed, 2 failed", "the last words\n[  FAILED  ] Fake.Crashes"},
        {"Fails Leaks", "1 passed, 2 failed", "LeakSanitizer"},
        {"Hangs", "0 passed, 1 failed", "Fake.Hangs: its process hung", 1},
    };
    for (const Case& c : cases) {
        const std::string command = "OMP_NUM_THREADS=1 VELLICOR_TEST_SECONDS=" + std::to_string(c.Patience) +
                                    " tools/run_tests " + program + " '" + c.Tests + "' > " + output;
        EXPECT_EQ(std::system(command.c_str()) == 0, c.Report.empty()) << c.Tests;
        EXPECT_THAT(ReadText(output), testing::AllOf(testing::HasSubstr(c.Sum), testing::HasSubstr(c.Report)));
    }
}

}  // namespace
}  // namespace vellicor::tests
