/*
 * Checks how values are saved in numbered slot files, 0.bytes and 1.bytes here, in a folder per
 * key. The number given to WrapperSaveHelper is that of backups, so 1 means two slots and 0 means
 * one. Saving picks a slot by whether it is free and by file time, and reading goes from the
 * newest slot back, which is why the tests write slots with an age of their own.
 */
#include <filesystem>
#include <fstream>

#include "core/utils/ApplicationUtils.h"
#include "platform/transport/WrapperSaveHelper.h"
#include "tests/platform/BridgeTest.h"
#include "tests/support/Files.h"

namespace vellicor::platform {
namespace {

namespace fs = std::filesystem;

struct WrapperSaveHelperTest : BridgeTest {
    fs::path Folder() { return fs::path(ApplicationUtils::SaveDirectory()) / "com.talvenor.wrappers" / "key"; }
    // The age is in seconds before now; setting it makes the order of slots certain without
    // waiting.
    void Write(const char* slot, const std::string& text, int age) {
        fs::create_directories(Folder());
        std::ofstream(Folder() / slot, std::ios::binary) << text;
        fs::last_write_time(Folder() / slot, fs::file_time_type::clock::now() - std::chrono::seconds(age));
    }
    std::string Content(const char* slot) { return tests::ReadText(Folder() / slot); }
    std::string Read(int backups = 1) {
        std::string text;
        // A refused read gives "none", which keeps it apart from a text that was read but is
        // empty.
        return WrapperSaveHelper(backups).TryToRead("key", text) ? text : "none";
    }
};

TEST_F(WrapperSaveHelperTest, WritesTheFreeSlotElseTheOldest) {
    EXPECT_EQ(Read(), "none");
    Write("1.bytes", "b", 5);
    WrapperSaveHelper(1).Save("key", std::string("a"));
    EXPECT_EQ(Content("0.bytes"), "a");
    // Both slots are taken now, and 1.bytes was dated five seconds back, so it is the one
    // replaced.
    WrapperSaveHelper(1).Save("key", std::string("c"));
    EXPECT_EQ(Content("1.bytes"), "c");
    WrapperSaveHelper(0).Save("key", std::string("d"));
    EXPECT_EQ(Content("0.bytes"), "d");
    EXPECT_EQ(std::distance(fs::directory_iterator(Folder()), {}), 2);
}

TEST_F(WrapperSaveHelperTest, ReadsTheNewestThatHoldsSomething) {
    Write("0.bytes", "older", 5);
    Write("1.bytes", "", 1);
    // The newer slot is empty: that is reported with the slot's name, and the older one answers.
    EXPECT_EQ(Read(), "older");
    EXPECT_EQ(Native->TakeCalls(),
              Calls{R"(AnalyticsSendEvent(game_handled_exception|{"module":"wrapper","source":"WrapperSaveHelper",)"
                    R"("reason":"no_data","object":"1.bytes","version":"2.20.0"}))"});
    // The empty text replaces "older", the oldest slot, so no slot holds anything afterwards.
    WrapperSaveHelper(1).Save("key", std::string());
    EXPECT_EQ(Read(), "none");
}

TEST_F(WrapperSaveHelperTest, ReportsAWriteThatFailsAndGoesOn) {
    fs::create_directories(Folder().parent_path());
    // A plain file at the folder's path makes the save fail; Save must report this once and not
    // throw.
    std::ofstream(Folder()) << "a file where the folder should be";
    WrapperSaveHelper(0).Save("key", std::string("a"));
    Calls calls = Native->TakeCalls();
    ASSERT_EQ(calls.size(), 1u);
    EXPECT_NE(calls[0].find(R"("reason":"write_exception","object":"key")"), std::string::npos);
}

TEST_F(WrapperSaveHelperTest, KeepsDatesWithTheirKind) {
    Time = std::make_shared<tests::SteppedTime>(DateTime(2026, 3, 14), TimeSpan(2, 0, 0));
    Start();
    for (DateTimeKind kind : {DateTimeKind::Unspecified, DateTimeKind::Utc, DateTimeKind::Local}) {
        DateTime date = DateTime(2024, 7, 3, 14, 5, 9, 123).WithKind(kind), read;
        WrapperSaveHelper(0).Save("key", date);
        ASSERT_TRUE(WrapperSaveHelper(0).TryToRead("key", read));
        EXPECT_EQ(read, date);
        EXPECT_EQ(read.Kind(), kind);
    }
    // The last date saved was Local. The kind sits in the top two bits of the last of eight bytes,
    // and Local is 2 there.
    EXPECT_EQ(static_cast<uint8_t>(Content("0.bytes")[7]) >> 6, 2);
    // Starts as a date other than the default, so that a refused read is seen to reset it.
    DateTime read(5);
    // One byte too few and one too many for a date.
    for (size_t length : {7, 9}) {
        Write("0.bytes", std::string(length, '\1'), 0);
        EXPECT_FALSE(WrapperSaveHelper(0).TryToRead("key", read));
        EXPECT_EQ(read, DateTime());
    }
}

}  // namespace
}  // namespace vellicor::platform
