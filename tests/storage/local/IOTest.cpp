/*
 * Writes, reads and deletes records through IO and checks the files left on disk and the failures
 * reported. A record is kept as several numbered files that are written in turn, and reading
 * begins with the newest and falls back to older ones. RecordFiles adds the listing of versions
 * and a full disk to the shared fixture, where Storage can hold back flushes or make them fail.
 * Reports that were taken are gone, so each check sees what has come since the last. Deletions can
 * wait for a flush, so several tests call Flush before they look at the files.
 */
#include <gmock/gmock.h>

#include <future>

#include "storage/local/IO.h"
#include "tests/storage/local/StorageTest.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Kill.h"

namespace vellicor::storage {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct RecordFiles : StorageTest {
    std::string Record;

    void SetUp() override {
        StorageTest::SetUp();
        Record = Path("r");
    }
    // All versions, newest first, as a module meets them that can use none.
    Names Versions(IO& io) {
        Names texts;
        ReadResult first = io.Read(Record);
        if (first.IsSuccess) texts.push_back(TextOf(first.Bytes));
        while (std::optional<ReadResult> older = first.IsSuccess ? first.NextBackup() : std::nullopt) {
            texts.push_back(TextOf(older->Bytes));
        }
        return texts;
    }
    void TearDown() override {
        // The failure is set by a free function and not in the fixture, so it would outlast the
        // test. It is lifted before the base cleans up.
        tests::FailSaves(0);
        StorageTest::TearDown();
    }
    // Every save fails from now on.
    void FillDisk() {
        Storage->FreeBytes = 10;
        tests::FailSaves(ENOSPC);
    }
};

TEST_F(RecordFiles, TakeTurns) {
    auto io = MakeIO();
    // Three files are kept but four numbers used, so one is always free. Round 3 writes 03 and
    // removes 00, round 4 writes 00 and removes 01: the gap moves on, and the newest file is the
    // one just before it.
    const Names rounds[] = {{"r_back00"},
                            {"r_back00", "r_back01"},
                            {"r_back00", "r_back01", "r_back02"},
                            {"r_back01", "r_back02", "r_back03"},
                            {"r_back00", "r_back02", "r_back03"},
                            {"r_back00", "r_back01", "r_back03"},
                            {"r_back00", "r_back01", "r_back02"},
                            {"r_back01", "r_back02", "r_back03"}};
    for (size_t round = 0; round < std::size(rounds); ++round) {
        std::string text = std::to_string(round);
        EXPECT_TRUE(io->Write(Record, BytesOf(text)).IsSuccess);
        EXPECT_EQ(TextOf(io->Read(Record).Bytes), text);
        io->Flush();
        EXPECT_EQ(Files(), rounds[round]);
    }
    EXPECT_THAT(Reports(), IsEmpty());
    EXPECT_THAT(Versions(*io), ElementsAre("7", "6", "5"));
}

TEST_F(RecordFiles, AreOrderedByTheGapInTheirNumbers) {
    // With 01 free, the oldest is 02, then comes 03, and 00 is the newest. The next write fills 01
    // and removes 02.
    for (const char* number : {"00", "02", "03"}) Put(std::string("r_back") + number, number);
    Put("r_backzz", "misnamed");
    Put("rest_back01", "another record");
    auto io = MakeIO();
    EXPECT_THAT(Versions(*io), ElementsAre("00", "03", "02"));
    io->Write(Record, BytesOf("new"));
    io->Flush();
    EXPECT_THAT(Files(), ElementsAre("r_back00", "r_back01", "r_back03", "r_backzz", "rest_back01"));

    // Four files leave no gap to tell the order by. The first look at the record removes 00, after
    // which 03 is the newest.
    Put("s_back00", "0");
    for (const char* number : {"1", "2", "3"}) Put(std::string("s_back0") + number, number);
    EXPECT_TRUE(io->IsExists(Path("s")));
    EXPECT_FALSE(std::filesystem::exists(Path("s_back00")));
    EXPECT_EQ(TextOf(io->Read(Path("s")).Bytes), "3");
}

// The number of kept files may change between runs, wherever the turns have got to.
TEST_F(RecordFiles, KeepTheirOrderWhenMoreOrFewerAreKept) {
    int version = 0;
    for (int before = 1; before <= 4; ++before) {
        for (int after = 1; after <= 4; ++after) {
            // With three kept there are four numbers, and up to five writes take the gap past each
            // of them before the count changes.
            for (int writes = 1; writes <= before + 2; ++writes) {
                MakeIO()->DeleteFileWithBackups(Record);
                for (int i = 0; i < writes; ++i) MakeIO(before)->Write(Record, BytesOf(std::to_string(++version)));
                for (int i = 0; i < after + 2; ++i) {
                    // A new IO for each write knows nothing of the earlier ones, so the order has
                    // to come from the files alone. As each version is a new number, an old file
                    // taken for the newest shows at once.
                    auto io = MakeIO(after);
                    ASSERT_EQ(TextOf(io->Read(Record).Bytes), std::to_string(version))
                        << before << " then " << after << " files, " << writes << " and " << i << " writes";
                    io->Write(Record, BytesOf(std::to_string(++version)));
                }
            }
        }
    }
}

TEST_F(RecordFiles, FallBackToOlderVersions) {
    Put("r_back00", "good");
    // 01 is the newer file, and it is empty. The read still succeeds with 00, but reports both the
    // failure and the rescue.
    Put("r_back01", "");
    auto io = MakeIO();
    ReadResult result = io->Read(Record);
    EXPECT_EQ(TextOf(result.Bytes), "good");
    std::vector<JsonValue> reports = FullReports();
    ASSERT_EQ(reports.size(), 2u);
    EXPECT_EQ(reports[0]["source"].To<std::string>(), "save/ops/notes/r");
    EXPECT_EQ(reports[0]["reason"].To<std::string>(), "no_data");
    EXPECT_EQ(reports[0]["message"].To<std::string>(),
              "operation: read_failure | failure: FileIsEmpty | backups: 2 | ");
    EXPECT_EQ(reports[1]["reason"].To<std::string>(), "info");
    EXPECT_EQ(reports[1]["message"].To<std::string>(),
              "operation: restore_backup_success | main failure: FileIsEmpty  | ");

    // Now neither file has content, so the read fails with the reason of the newest file and tells
    // of the backups too.
    Put("r_back00", "");
    result = io->Read(Record);
    EXPECT_FALSE(result.IsSuccess);
    EXPECT_EQ(result.FailureReason, ReadFailureReason::FileIsEmpty);
    EXPECT_THAT(Reports(), ElementsAre("read_failure", "restore_backup_failure", "all_backups_restore_failure"));

    EXPECT_EQ(io->Read(Path("none")).FailureReason, ReadFailureReason::FileNotFound);
    EXPECT_EQ(io->Read("").FailureReason, ReadFailureReason::IncorrectPath);
    EXPECT_THAT(Reports(), ElementsAre("read_failure", "read_failure"));
}

TEST_F(RecordFiles, StayWhenTheDiskIsFull) {
    ExpectLogged("the disk is full");
    auto io = MakeIO();
    io->Write(Record, BytesOf("before"));
    int events = 0;
    // Adds 1 only if the record still exists, and shows as well that IO can be used from within
    // the event.
    io->OutOfDiskSpace.AddCall(io.get(), [&] { events += io->IsExists(Record); });
    for (int i = 1; i <= 2; ++i) {
        FillDisk();
        EXPECT_EQ(io->Write(Record, Bytes(1536)).FailureReason, WriteFailureReason::OutOfDiskSpace);
        EXPECT_EQ(events, i);
        EXPECT_THAT(Files(), ElementsAre("r_back00"));
    }
    std::vector<JsonValue> reports = FullReports();
    ASSERT_EQ(reports.size(), 1u);  // one a run is enough
    EXPECT_THAT(reports[0]["message"].To<std::string>(),
                HasSubstr("failure: OutOfDiskSpace | available: 0.01 KB | file size: 1.50 KB | "));

    FillDisk();
    Storage->FreeBytes = 1 << 20;
    // The save fails with the same error, but a megabyte is said to be free. The result is then
    // Undefined and carries the message of the system.
    WriteResult result = io->Write(Record, Bytes(1536));
    EXPECT_EQ(result.FailureReason, WriteFailureReason::Undefined);
    EXPECT_THAT(result.Exception->Message, HasSubstr("No space left"));
    EXPECT_EQ(io->Write(Record, {}).FailureReason, WriteFailureReason::DataIsEmpty);
    EXPECT_EQ(io->Write("", Bytes(1)).FailureReason, WriteFailureReason::IncorrectPath);
    EXPECT_THAT(Reports(), ElementsAre("write_failure", "write_failure", "write_failure"));
    // None of the failed writes has harmed the version saved at the start.
    EXPECT_EQ(TextOf(io->Read(Record).Bytes), "before");
}

TEST_F(RecordFiles, ThatAFullDiskHeldUpAreSavedOnceThereIsRoom) {
    ExpectLogged("the disk is full");
    auto io = MakeIO();
    const std::string other = Path("s");
    auto write = [&](const std::string& record, const char* text) {
        return io->Write(record, BytesOf(text)).IsSuccess;
    };
    // Lifts the failure again after the write, so that the next write of whatever record finds
    // room.
    auto failToWrite = [&](const char* text) {
        FillDisk();
        EXPECT_FALSE(write(Record, text));
        tests::FailSaves(0);
    };
    write(Record, "before");
    failToWrite("older");
    failToWrite("latest");
    // Saving another record brings the held up one along, but only its latest text: "older" never
    // gets a file.
    EXPECT_TRUE(write(other, "1"));
    EXPECT_THAT(Versions(*io), ElementsAre("latest", "before"));

    failToWrite("outdated");
    // A newer save of the same record replaces what was held up, and so does a deletion. Otherwise
    // "outdated" or "deleted" would come back with a later write.
    EXPECT_TRUE(write(Record, "newer"));
    failToWrite("deleted");
    io->DeleteFileWithBackups(Record);
    EXPECT_TRUE(write(other, "2"));
    EXPECT_FALSE(io->IsExists(Record));

    failToWrite("at the end");
    // No further write follows here, so Close itself has to save what is still held up.
    io->Close();
    EXPECT_THAT(Versions(*io), ElementsAre("at the end"));
    Reports();
}

TEST_F(RecordFiles, ReportWhatTheFileSystemRefuses) {
    // A plain file where a folder is needed makes the write fail, and further down a folder that
    // isn't empty makes the deletion fail.
    Put("file", "in the way");
    auto io = MakeIO();
    EXPECT_FALSE(io->Write(Path("file/r"), Bytes(1)).IsSuccess);
    EXPECT_THAT(Reports(), ElementsAre("create_directory_failure", "write_failure"));
    std::filesystem::create_directories(Path("r_back00/full"));
    io->DeleteFileWithBackups(Record);
    EXPECT_THAT(Reports(), ElementsAre("delete_failure"));
}

TEST_F(RecordFiles, ReportAReplacedFileThatCannotBeDeleted) {
    std::filesystem::create_directories(Path("r_back00/full"));
    Put("r_back01", "1");
    Put("r_back02", "2");
    auto io = MakeIO();
    // The new version goes to 03 and 00 should make way, but that is a folder with something in
    // it. The write counts as done all the same, and only the deletion is reported, after the
    // flush.
    EXPECT_TRUE(io->Write(Record, BytesOf("3")).IsSuccess);
    io->Flush();
    EXPECT_THAT(Reports(), ElementsAre("delete_failure"));
}

template <class Result>
struct Answer {
    std::promise<Result> Promise;
    std::function<void(Result)> Take() {
        return [this](Result result) { Promise.set_value(std::move(result)); };
    }
    Result Get() { return Promise.get_future().get(); }
};

TEST_F(RecordFiles, AreWrittenInOrderWhoeverWrites) {
    auto io = MakeIO();
    Answer<WriteResult> first, second, canceled;
    Answer<ReadResult> read;
    std::stop_source stop;
    // Stopped before the write is even handed over, so that its outcome doesn't depend on how fast
    // the worker is.
    stop.request_stop();
    io->WriteAsync(Record, BytesOf("1"), {}, first.Take());
    io->ReadAsync(Record, {}, read.Take());
    io->WriteAsync(Record, BytesOf("2"), {}, second.Take());
    io->WriteAsync(Record, BytesOf("never"), stop.get_token(), canceled.Take());
    // A direct write has to wait for those handed over before it. If it overtook them, "3"
    // wouldn't be the newest, and the read in between wouldn't find "1".
    io->Write(Record, BytesOf("3"));
    EXPECT_THAT(Versions(*io), ElementsAre("3", "2", "1"));
    EXPECT_TRUE(first.Get().IsSuccess && second.Get().IsSuccess);
    EXPECT_EQ(TextOf(read.Get().Bytes), "1");
    EXPECT_EQ(canceled.Get().FailureReason, WriteFailureReason::OperationCanceled);
    Reports();

    // The main thread waits here for a write that fails, which must not need the main thread.
    FillDisk();
    Answer<WriteResult> failed;
    int events = 0;
    io->OutOfDiskSpace.AddCall(io.get(), [&] { ++events; });
    io->WriteAsync(Record, Bytes(100), {}, failed.Take());
    io->DeleteFileWithBackups(Record);
    EXPECT_EQ(failed.Get().FailureReason, WriteFailureReason::OutOfDiskSpace);
    EXPECT_THAT(Files(), IsEmpty());
    // The event reaches its listeners on the main thread, so a frame has to run before it is
    // counted.
    Frame();
    EXPECT_EQ(events, 1);
}

TEST_F(RecordFiles, AreSavedOnlyIfTheyHaveChanged) {
    auto io = MakeIO();
    // Had the repeated texts been saved, three files with "2" would have pushed out "1".
    for (const char* text : {"1", "2", "2", "2"}) EXPECT_TRUE(io->Write(Record, BytesOf(text)).IsSuccess);
    EXPECT_THAT(Versions(*io), ElementsAre("2", "1"));

    FillDisk();
    EXPECT_FALSE(io->Write(Record, BytesOf("3")).IsSuccess);
    tests::FailSaves(0);
    // "2" is what the file already holds, so there is nothing to save. The write must still drop
    // the "3" that was held up, or Close would save it over the right version.
    EXPECT_TRUE(io->Write(Record, BytesOf("2")).IsSuccess);
    io->Close();
    EXPECT_EQ(TextOf(io->Read(Record).Bytes), "2") << "the save that failed is outdated";
    ExpectLogged("the disk is full");
    Reports();
}

TEST_F(RecordFiles, OfOneFolderAreFlushedTogether) {
    auto io = MakeIO();
    Storage->Hold(true);
    io->Write(Path("first"), BytesOf("1"));  // the worker may have begun with it
    for (int i = 0; i < 10; ++i) io->Write(Path(std::to_string(i)), BytesOf("1"));
    Storage->Flushes = 0;
    Storage->Hold(false);
    io->Flush();
    // Eleven files need a flush each, which leaves two for their folder: one for what the worker
    // had begun with and one for the rest. A flush of the folder for every file would make 22.
    EXPECT_LE(Storage->Flushes, 11 + 2);
}

// Files that were saved but not flushed are empty after a loss of power.
TEST_F(RecordFiles, KeepAFlushedVersionWhateverHappens) {
    for (int kept : {1, 3}) {
        auto io = MakeIO(kept);
        io->DeleteFileWithBackups(Record);
        for (const char* text : {"1", "2", "safe"}) io->Write(Record, BytesOf(text));
        io->Flush();
        Storage->Hold(true);
        // Five writes for one kept file and nine for three are more than there are numbers, so the
        // turns come round to the flushed file and must spare it.
        for (int i = 0; i < 2 * kept + 3; ++i) {
            const std::string text = "lost" + std::to_string(i);
            io->Write(Record, BytesOf(text));
            EXPECT_EQ(TextOf(io->Read(Record).Bytes), text);
        }
        for (const std::string& name : Files()) {
            std::ifstream file(Path(name));
            // Plays the loss of power: whatever was written since the last flush is emptied, and
            // the flushed files stay.
            if (std::string text; file >> text && text.starts_with("lost")) std::ofstream(Path(name), std::ios::trunc);
        }
        // A new IO, as after the next start, has to get past the empty files to the flushed one.
        EXPECT_EQ(TextOf(MakeIO(kept)->Read(Record).Bytes), "safe");
        Storage->Hold(false);
        io->Flush();
        EXPECT_EQ(Files().size(), static_cast<size_t>(kept));
    }
    Reports();
    // What could not be flushed goes with the next save.
    auto io = MakeIO(1);
    io->DeleteFileWithBackups(Record);
    io->Write(Record, BytesOf("1"));
    io->Flush();
    Storage->FailsToFlush = true;
    io->Write(Record, BytesOf("2"));
    io->Flush();
    // "2" may not be safely on disk, so "1" has to stay beside it. Once "3" is flushed, both can
    // go.
    EXPECT_EQ(Files().size(), 2u);
    EXPECT_THAT(Reports(), ElementsAre("write_failure"));
    Storage->FailsToFlush = false;
    io->Write(Record, BytesOf("3"));
    io->Flush();
    EXPECT_EQ(Files().size(), 1u);
}

}  // namespace
}  // namespace vellicor::storage
