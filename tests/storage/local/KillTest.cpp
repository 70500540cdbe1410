/*
 * Kills a process in the middle of saving, a hundred times over, and checks that the newest
 * version it had finished can be read whole. The child saves rising versions and tells each
 * through a pipe once Write has returned; the parent kills it at a random moment, reads the rest
 * of the pipe and opens the record with a new IO. Both work in the same folder, so each round goes
 * on from the files of the last.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <random>

#include "engine/MainThread.h"
#include "storage/local/IO.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::storage {
namespace {

// 60 KB that tell their version everywhere.
Bytes Content(uint32_t version) {
    // 15,000 numbers of four bytes each. A file that is cut short or mixed from two versions is
    // equal to no Content.
    std::vector<uint32_t> numbers(15'000, version);
    auto* start = reinterpret_cast<const uint8_t*>(numbers.data());
    return Bytes(start, start + numbers.size() * sizeof version);
}

struct KilledProcess : testing::TestWithParam<int> {
    const tests::TemporaryFolder Folder;
    const std::string Record = Folder / "r";
    MainThread Main;

    std::shared_ptr<IO> MakeIO() {
        auto analytic = std::make_shared<AnalyticEvents>(Main, Folder.Path());
        auto disk = std::make_shared<Disk>([] { return int64_t{1} << 30; }, analytic);
        return std::make_shared<IO>(GetParam(), Main, analytic, disk);
    }
    // Saves one version after another and tells which are done, until it is killed.
    [[noreturn]] void SaveForEver(uint32_t version, int told) {
        auto io = MakeIO();
        for (;; ++version) {
            // _exit leaves the child without running the exit handlers it got from the parent.
            // Such an end also shows in the test, which wants to see a signal.
            if (!io->Write(Record, Content(version)).IsSuccess) _exit(1);
            if (write(told, &version, sizeof version) != sizeof version) _exit(2);
        }
    }
};

TEST_P(KilledProcess, LeavesTheNewestVersionWhole) {
    std::mt19937 random(1);
    uint32_t done = 0;
    for (int round = 0; round < 100; ++round) {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        pid_t process = fork();
        if (process == 0) SaveForEver(done + 1, ends[1]);
        // The parent has to give up its own writing end, or the last loop of reads would never
        // meet the end of the pipe.
        close(ends[1]);
        uint32_t version = 0;
        // Waits until one version is done, so that each round has something that must survive.
        ASSERT_EQ(read(ends[0], &version, sizeof version), static_cast<ssize_t>(sizeof version));
        done = version;
        usleep(random() % 3000);
        kill(process, SIGKILL);
        int status = 0;
        waitpid(process, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status));
        while (read(ends[0], &version, sizeof version) == sizeof version) done = version;
        close(ends[0]);

        // Here the version told last is the least that may be found. If 7 was told but 8 is on
        // disk, the kill came between the save and the message; done becomes 8 and the next child
        // starts with 9.
        Bytes found = MakeIO()->Read(Record).Bytes;
        // The save that was under way may have come through.
        if (found == Content(done + 1)) ++done;
        ASSERT_TRUE(found == Content(done)) << "round " << round << ", version " << done;
    }
}

// With one kept file there is no older version to spare, with three there is.
INSTANTIATE_TEST_SUITE_P(KeepingVersions, KilledProcess, testing::Values(1, 3));

}  // namespace
}  // namespace vellicor::storage
