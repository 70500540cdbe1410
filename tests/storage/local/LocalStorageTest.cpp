/*
 * Exercises records kept as files with numbered backups, from opening through failed reads and
 * writes to migration, reports and developer tools. A wrapper opened through the storage takes its
 * data from the newest backup that decodes, or from Create() when none does, and Points and Names
 * show which of the two happened. Tests plant or damage files directly in the directory and then
 * open the record anew, since an open wrapper keeps its data in memory. Reports pile up on the
 * native side until a test takes them, so a check of reports covers what came since the previous
 * one.
 */
#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "engine/Files.h"
#include "engine/Node.h"
#include "engine/Scenes.h"
#include "platform/config/JexoConfig.h"
#include "platform/utils/JexoUtils.h"
#include "storage/local/LocalStorage.h"
#include "storage/local/LocalStorageDebugFaults.h"
#include "storage/local/LocalStorageLog.h"
#include "tests/storage/local/StorageTest.h"

namespace vellicor::storage {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

struct Score {
    int Points = 0;
    std::vector<std::string> Names;
    static void Describe(auto& fields) {
        fields.template Class<Score>(ClassId(1), ContainerId(1));
        fields("Points", &Score::Points, At(1));
        fields("Names", &Score::Names, At(2));
    }
};

std::shared_ptr<Score> MakeScore(int points, Names names = {}) {
    return std::make_shared<Score>(Score{points, std::move(names)});
}

template <template <class> class Base>
struct ScoreWrapper : Base<Score> {
    Names Told;

protected:
    // New data shows by its 100 points and the name "new"; data that was read carries "validated"
    // as well.
    std::shared_ptr<Score> Create() override { return MakeScore(100, {"new"}); }
    void ValidateDataAfterRead(Score& data) override { data.Names.push_back("validated"); }
    // Falling back to Create() is why Data() gives 100 points after a failed read. Told keeps the
    // reason for the test to check.
    std::shared_ptr<Score> OnReadFailed(const ReadFailure& failure) override {
        Told.push_back("read " + EnumName(failure.FailureReason));
        return Create();
    }
    void OnWriteFailed(const WriteResult& result) override {
        Told.push_back("write " + EnumName(result.FailureReason));
    }
};
using LazyScore = ScoreWrapper<LazyDataWrapper>;
using EarlyScore = ScoreWrapper<AsyncDataWrapper>;

struct Records : StorageTest {
    std::unique_ptr<LocalStorage> Local;

    void SetUp() override {
        StorageTest::SetUp();
        // The native side answers with 1 GiB (2^30 bytes) of free space, set before the storage
        // exists and can ask.
        Native->Answers["GetAvailableDiskMemoryBytes"] = int64_t{1} << 30;
        Local = std::make_unique<LocalStorage>(LocalStorageConfig(), std::make_shared<platform::JexoUtils>());
    }
    void TearDown() override {
        // The storage goes first, while what the base fixture tears down is still there.
        Local.reset();
        StorageTest::TearDown();
    }
    template <class T = LazyScore>
    std::shared_ptr<T> Open() {
        return Local->CreateDataWrapper<T>(Directory, "score");
    }
};

TEST_F(Records, AreCreatedKeptAndForgotten) {
    auto score = Open();
    EXPECT_EQ(score->Data()->Points, 100);
    EXPECT_THAT(score->Data()->Names, ElementsAre("new"));
    EXPECT_FALSE(score->IsExistsOnDisk());
    score->Data()->Points = 7;
    EXPECT_TRUE(score->Write().IsSuccess);
    EXPECT_TRUE(score->IsExistsOnDisk());

    auto again = Open();
    // A second wrapper of the same name reads the file: 7 points, with "validated" added behind
    // the stored names.
    EXPECT_EQ(again->Data()->Points, 7);
    EXPECT_THAT(again->Data()->Names, ElementsAre("new", "validated"));
    // SetNewData() changes the memory of this wrapper alone. Without a Write() the next Open()
    // still reads 7.
    again->SetNewData(MakeScore(8));
    EXPECT_EQ(again->Data()->Points, 8);
    EXPECT_EQ(Open()->Data()->Points, 7);

    // Deleting drops this wrapper's data, so that it creates 100 points afresh, and the files too,
    // so the other wrapper no longer finds the record on the disk.
    score->Delete();
    EXPECT_EQ(score->Data()->Points, 100);
    EXPECT_FALSE(again->IsExistsOnDisk());
    EXPECT_THAT(Reports(), IsEmpty());
}

TEST_F(Records, ComeFromTheNewestVersionThatDecodes) {
    auto score = Open();
    score->Data()->Points = 7;
    score->Write();
    // A higher number is a newer backup: score_back01 is tried first, fails and is reported, and
    // the 7 points come from score_back00.
    Put("score_back01", "damaged");
    score = Open();
    EXPECT_EQ(score->Data()->Points, 7);
    EXPECT_THAT(score->Data()->Names, ElementsAre("new", "validated"));
    std::vector<JsonValue> reports = FullReports();
    ASSERT_EQ(reports.size(), 2u);
    EXPECT_EQ(reports[0]["message"].To<std::string>(), "operation: deserialization_failure");
    EXPECT_EQ(reports[0]["reason"].To<std::string>(), "converting_exception");
    EXPECT_EQ(reports[1]["message"].To<std::string>(), "operation: restore_backup_success | main failure: None  | ");

    // Now neither file decodes, so OnReadFailed() supplies the data and the last report says that
    // no backup could be restored.
    Put("score_back00", "damaged too");
    score = Open();
    EXPECT_EQ(score->Data()->Points, 100);
    EXPECT_THAT(score->Told, ElementsAre("read None"));
    EXPECT_THAT(Reports(),
                ElementsAre("deserialization_failure", "restore_backup_failure", "all_backups_restore_failure"));
}

TEST_F(Records, OfANewerVersionAreKeptWhileTheOldOnePlaysOn) {
    Bytes newer = JexoSerializer::Serialize(*MakeScore(7));
    newer[0] = 2;  // the version of the format
    Put("score_back00", TextOf(newer));
    for (int start = 0; start < 4; ++start) {  // of which each replaces a file
        auto score = Open();
        // Start 0 can't read the newer version and creates 100. Each later start reads what the
        // one before it wrote, so start 3 sees 103.
        EXPECT_EQ(score->Data()->Points, 100 + start);
        ++score->Data()->Points;
        score->Write();
    }
    Local->IO().Flush();
    // Four names remain after four writes: three places for saves, and the newer file under a name
    // that the turns of the backups don't touch. Sorted, it comes second, right after
    // score_back00.
    const Names files = Files();
    ASSERT_THAT(files, ElementsAre(StartsWith("score_back"), StartsWith("score_back00.unreadable-"),
                                   StartsWith("score_back"), StartsWith("score_back")));
    EXPECT_EQ(ReadWholeFile(Path(files[1])), newer);
}

TEST_F(Records, AreNotBroughtBackFromMemoryOnceTheirFilesAreWiped) {
    auto score = Open();
    score->Data()->Points = 7;
    score->Write();
    auto early = Open<EarlyScore>();
    std::filesystem::remove_all(Directory);
    // Without this call the open wrappers could go on with the 7 points they hold or have read
    // ahead, although the files are gone.
    Local->ForgetRecords();
    EXPECT_EQ(score->Data()->Points, 100);
    EXPECT_EQ(early->Data()->Points, 100);

    score->Data()->Points = 8;
    score->Write();
    // This reads ahead the 8 points just written, but Delete() comes before anyone asks for them,
    // so the result of that read must not show up.
    early = Open<EarlyScore>();
    early->Delete();
    EXPECT_EQ(early->Data()->Points, 100);
}

// A lenient record that its container doesn't describe reads as none, with success.
struct NoneScore : LazyDataWrapper<Score> {
    bool TryDeserialize(ByteView bytes, std::shared_ptr<Score>& data) override {
        // "good" has 4 bytes and gives a record; "none!" has 5 and gives null, also with success.
        data = bytes.size() == 4 ? MakeScore(4) : nullptr;
        return true;
    }
};

TEST_F(Records, CountNoneAsNotDecoded) {
    Put("score_back00", "good");
    Put("score_back01", "none!");
    // The newer score_back01 comes first, but its null isn't taken for data, so the search goes on
    // to score_back00.
    EXPECT_EQ(Open<NoneScore>()->Data()->Points, 4);
}

TEST_F(Records, TellWhenTheyCannotBeWritten) {
    auto score = Open();
    // A string holds at most 65,535 bytes, so 70,000 can't be serialized and the write ends before
    // a file is made.
    score->Data()->Names = {std::string(70'000, 'x')};
    EXPECT_EQ(score->Write().FailureReason, WriteFailureReason::DataIsEmpty);
    EXPECT_THAT(score->Told, ElementsAre("write DataIsEmpty"));
    // The wait is cut into steps of 1 ms with a frame between them, so it doesn't block what the
    // failing write may need from this thread.
    std::future<WriteResult> later = score->WriteAsync();
    while (later.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready) Frame();
    EXPECT_EQ(later.get().FailureReason, WriteFailureReason::DataIsEmpty);
    EXPECT_EQ(score->Told.size(), 2u);
    EXPECT_THAT(Files(), IsEmpty());

    score->Data()->Names.clear();
    EXPECT_TRUE(score->WriteAsync().get().IsSuccess);
    EXPECT_TRUE(score->IsExistsOnDisk());
}

TEST_F(Records, AFailureToEncodeEndsTheLaterWrite) {
    struct BrokenScore : LazyDataWrapper<Score> {
        Bytes Serialize(const std::shared_ptr<Score>&) override { throw std::runtime_error("no bytes"); }
    };
    // Drops earlier calls, so that the single report expected below belongs to this write.
    Native->TakeCalls();
    // The wrapper is a temporary whose last visible owner goes with this statement, yet the future
    // must still end, here by passing on the exception.
    std::future<WriteResult> later = Open<BrokenScore>()->WriteAsync();
    EXPECT_THROW(later.get(), std::runtime_error);
    Frame();
    EXPECT_THAT(Native->TakeReports(), ElementsAre(HasSubstr("unexpected_task_exception")));
}

TEST_F(Records, MayBeReadAhead) {
    auto early = Open<EarlyScore>();
    EXPECT_EQ(early->Data()->Points, 100);
    early->Data()->Points = 5;
    early->Write();
    EXPECT_EQ(Open<EarlyScore>()->Data()->Points, 5);
    Open<EarlyScore>();  // let go while it reads
}

TEST_F(Records, NeedADirectoryAndAName) {
    try {
        Open();
        // The Open() before this must succeed. Just the empty name is refused, by an exception as
        // well as a report.
        Local->CreateDataWrapper<LazyScore>(Directory, "");
        FAIL();
    } catch (const std::exception& error) {
        EXPECT_THAT(error.what(), StartsWith("directory or file name is null or empty. Dir: /"));
    }
    EXPECT_THAT(Reports(), ElementsAre("incorrect_path_on_data_wrapper_creation"));
    // 0, 2 and 10 backups give one file more than that, while 11 and -1 are out of range and give
    // 3.
    for (auto [backups, files] : {std::pair(0, 1), {2, 3}, {10, 11}, {11, 3}, {-1, 3}}) {
        EXPECT_EQ(LocalStorage::SaveFilesCount(backups), files);
    }
}

TEST_F(Records, TakeOverOlderFiles) {
    Names legacy;
    for (const char* text : {"1", "2", "3", "4"}) {
        Put(std::string("legacy") + text, text);
        legacy.push_back(Path("legacy") + text);
    }
    Migration& migration = Local->Migration();
    // One missing source fails the whole migration, and the sources that do exist keep their old
    // names.
    EXPECT_FALSE(migration.TryMigrate({"r", Directory, {legacy[2], Path("missing"), legacy[3]}}));
    EXPECT_THAT(Files(), ElementsAre("legacy1", "legacy2", "legacy3", "legacy4"));
    // Four sources meet three places. The last in the list counts as the newest, so "4" is what
    // reads back.
    EXPECT_TRUE(migration.TryMigrate({"r", Directory, legacy}));
    EXPECT_THAT(Files(), ElementsAre("r_back00", "r_back01", "r_back02"));
    EXPECT_EQ(TextOf(Local->IO().Read(Path("r")).Bytes), "4");
    // Discards the reports so far, so that the three below match the three refused calls.
    Reports();

    Put("legacy", "5");
    // The record r exists by now, and a migration doesn't replace it.
    EXPECT_FALSE(migration.TryMigrate({"r", Directory, {Path("legacy")}}));
    EXPECT_FALSE(migration.TryMigrate({"r", "notes", {Path("legacy")}}));
    EXPECT_FALSE(migration.TryMigrate({"r", Directory, {}}));
    std::vector<JsonValue> reports = FullReports();
    ASSERT_EQ(reports.size(), 3u);
    EXPECT_EQ(reports[0]["reason"].To<std::string>(), "logic_error");
    EXPECT_EQ(reports[0]["source"].To<std::string>(), "save/ops/notes/legacy");
    // The O before "nDisk" is U+041E, the Cyrillic letter; a Latin O would not match.
    EXPECT_THAT(
        reports[0]["message"].To<std::string>(),
        StartsWith("operation: migration_failure | failure: DataAlreadyExists\u041EnDisk | target file name: r | "));
    EXPECT_EQ(reports[1]["reason"].To<std::string>(), "invalid_usage");
    EXPECT_EQ(reports[2]["source"].To<std::string>(), "null");
}

struct ProjectWithConfig : ProjectContext {
    static void Describe(auto& fields) { fields.template Class<ProjectWithConfig, ProjectContext>(); }
    void InitContainer() override { Bind<platform::JexoConfig>(std::make_shared<platform::JexoConfig>(true)); }
};

TEST_F(Records, AreReportedWithinLimits) {
    auto report = [&](const std::string& error) {
        Analytic->SendCreateDirectoryFailure(Directory, error);
        return FullReports().at(0)["message"].To<std::string>();
    };
    // The name a_backzz has the form of a backup but no number. Each listing uses a new IO, so the
    // count that limits the reports must outlive a single IO.
    auto countMisnamed = [&](int listings) {
        Put("a_backzz", "");
        while (listings-- > 0) MakeIO()->IsExists(Path("a"));
        return Reports().size();
    };
    EXPECT_EQ(report("cannot create " + Directory),
              "operation: create_directory_failure | cannot create _persistentDataPath/save/ops/notes");
    // By default the message is cut to 128 characters, and its "operation" prefix counts towards
    // them.
    EXPECT_EQ(report(std::string(200, 'x')).size(), 128u);
    EXPECT_EQ(countMisnamed(2), 1u);

    App->GetScenes().Root()->AddChild("project")->Add<ProjectWithConfig>();
    JsonValue message;
    // The config travels as JSON text within a JSON message, hence a string and not an object.
    message["config"] = R"({"lds_limit_logs":0,"lds_incorrect_naming_limit":4})";
    Native->Send("EConfigReceived", message.ToText());
    Frame();
    EXPECT_GT(report(std::string(200, 'x')).size(), 200u);
    // These are the third to fifth listings of the test: with a limit of 4, two more are reported
    // and the fifth isn't.
    EXPECT_EQ(countMisnamed(3), 2u);
}

TEST_F(Records, CanBeListedAndClearedByDevelopers) {
    Open()->Write();
    Put("other.txt", "");
    std::string info = LocalStorageLog::FilesInfo(Directory);
    EXPECT_THAT(info,
                StartsWith("Captured Files: \n\nfile: score - backups from early to late:\n -- score_back00 - last "
                           "write time: "));
    EXPECT_THAT(info, HasSubstr("\n\nOther Files: \n\n - other.txt\n"));
    Put("score_back00.unreadable-7", "");
    // Deletes the backups of records but leaves foreign files and those set aside as unreadable.
    Local->IO().DebugDeleteAllFiles();
    EXPECT_THAT(Files(), ElementsAre("other.txt", "score_back00.unreadable-7"));

    Local->IO().DebugForceListBackupsFailure();
    Local->IO().DebugForceCreateDirectoryFailure();
    // Asking for the trigger uses it up, so the second call gets false.
    EXPECT_TRUE(LocalStorageDebugFaults::Current().ConsumeCreateDirectoryFailureTrigger());
    EXPECT_FALSE(LocalStorageDebugFaults::Current().ConsumeCreateDirectoryFailureTrigger());
    // A fresh object knows just what the prefs hold, like the next start of the program. Using the
    // trigger clears it there too, so loading again finds nothing.
    LocalStorageDebugFaults nextRun;
    nextRun.LoadForceListBackupsFailureFromPrefs();
    EXPECT_TRUE(nextRun.ConsumeListBackupsFailureTrigger());
    nextRun.LoadForceListBackupsFailureFromPrefs();
    EXPECT_FALSE(nextRun.ForceListBackupsFailure());
}

}  // namespace
}  // namespace vellicor::storage
