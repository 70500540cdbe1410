/*
 * Checks that saves made within SaveTogether() are undone as one when the program is killed before
 * the group ends. The fixture begins with three old files, changes them and makes new ones in a
 * group, and copies the directory while the group is still open. The copy then takes the place of
 * the real directory, and a new LocalStorage started on it does the undoing. Texts() sums up the
 * outcome in a fixed order, with a dash for what doesn't exist.
 */
#include <gmock/gmock.h>

#include "engine/Files.h"
#include "storage/local/LocalStorage.h"
#include "tests/storage/local/StorageTest.h"
#include "tests/support/Files.h"
#include "tests/support/Kill.h"

namespace vellicor::storage {
namespace {

struct SaveTogetherTest : StorageTest {
    std::shared_ptr<LocalStorage> Local;

    void SetUp() override {
        StorageTest::SetUp();
        Restart();
        Write("changed", "old");
        Write("deleted", "old");
        Replace("plain", "old");
    }
    void TearDown() override {
        Local.reset();
        StorageTest::TearDown();
    }

    void Restart() {
        // The old storage must be gone before the next is built, or both would work on the same
        // directory at once.
        Local.reset();
        Local = std::make_shared<LocalStorage>(LocalStorageConfig(), nullptr);
    }
    void Write(const std::string& name, std::string_view text) { Local->IO().Write(Path(name), BytesOf(text)); }
    void Replace(const std::string& name, std::string_view text) {
        // Has to come before the write, as afterwards the old content could no longer be kept for
        // an undo.
        Local->BeforeReplacing(Path(name));
        engine::WriteWholeFile(Path(name), BytesOf(text));
    }
    // The order is plain, new plain, changed, deleted, made, so SetUp() leaves old, -, old, old,
    // -.
    Names Texts() {
        Names texts;
        for (const char* name : {"plain", "new plain"}) {
            texts.push_back(std::filesystem::exists(Path(name)) ? tests::ReadText(Path(name)) : "-");
        }
        for (const char* name : {"changed", "deleted", "made"}) {
            texts.push_back(Local->IO().IsExists(Path(name)) ? TextOf(Local->IO().Read(Path(name)).Bytes) : "-");
        }
        return texts;
    }
    void ChangeAll() {
        // More saves than there are backups, in a group inside the caller's.
        Local->SaveTogether([&] {
            for (const char* text : {"1", "2", "3", "4", "new"}) Write("changed", text);
        });
        Local->IO().DeleteFileWithBackups(Path("deleted"));
        Write("made", "new");
        for (const char* name : {"plain", "new plain"}) Replace(name, "new");
    }
    // Changes all in a group, and starts again with what was on the disk before the group's end.
    void EndWithinAGroup(const std::function<void(const std::string& folder)>& damage = {}) {
        const std::string root = ApplicationUtils::PersistentDirectory(), found = root + "-found";
        Local->SaveTogether([&] {
            ChangeAll();
            EXPECT_EQ(Texts(), (Names{"new", "new", "new", "-", "new"}));
            tests::CopyAsFound(root, found);
        });
        // Ends the first storage before its directory is swapped, so that it can't write into the
        // copy put there.
        Local.reset();
        if (damage) damage(found);
        std::filesystem::remove_all(root);
        std::filesystem::rename(found, root);
        Restart();
    }
};

TEST_F(SaveTogetherTest, AKillWithinAGroupTakesAllOfItBackOnce) {
    EndWithinAGroup();
    EXPECT_EQ(Texts(), (Names{"old", "-", "old", "old", "-"}));

    // If the next start undid the group a second time, "later" would turn back into "old".
    Write("changed", "later");
    Restart();
    EXPECT_EQ(Texts(), (Names{"old", "-", "later", "old", "-"}));
}

// Files that were saved but not flushed are empty afterwards.
TEST_F(SaveTogetherTest, ALossOfPowerWithinAGroupLeavesARecordItsLastFlushedVersion) {
    // Flushes the old version; the write after it gets no flush of its own before the group.
    Local->IO().Flush();
    Write("changed", "unflushed");
    EndWithinAGroup([](const std::string& folder) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
            if (!file.is_regular_file()) continue;
            std::string text;
            std::ifstream(file.path()) >> text;
            // Also empties what was kept for the undo, unless it reads "old". So "changed" can
            // come back as its flushed version but not as "unflushed".
            if (text != "old") std::filesystem::resize_file(file, 0);
        }
    });
    EXPECT_EQ(Texts().at(2), "old");
}

TEST_F(SaveTogetherTest, AGroupOfWhichARecordCannotBeKeptIsNotUndoneByHalf) {
    const std::filesystem::path root = ApplicationUtils::PersistentDirectory();
    const std::filesystem::path inTheWay = std::filesystem::path(Path("deleted")).lexically_relative(root);
    // A directory stands where the copy of "deleted" would be kept. Undoing just the other changes
    // would mix old and new, so the whole group stays new.
    std::filesystem::create_directories(root / "undo" / inTheWay);
    EndWithinAGroup();
    EXPECT_EQ(Texts(), (Names{"new", "new", "new", "-", "new"}));
}

TEST_F(SaveTogetherTest, AGroupThatEndsStandsEvenIfItThrows) {
    const auto changeAndThrow = [&] {
        ChangeAll();
        // Thrown after the changes: the exception reaches the caller, but the group has ended and
        // a restart undoes nothing.
        throw std::runtime_error("a listener failed");
    };
    EXPECT_THROW(Local->SaveTogether(changeAndThrow), std::runtime_error);
    Restart();
    EXPECT_EQ(Texts(), (Names{"new", "new", "new", "-", "new"}));
}

// Saves of a group go to the disk at its end, unless somebody waits for them.
TEST_F(SaveTogetherTest, SavesReachTheDiskWithinAGroupForWhoeverWaits) {
    // A replaced file waits under a name with a '~' until the disk has caught up.
    const auto areReplacedFilesGone = [&] {
        return std::ranges::none_of(Files(),
                                    [](const std::string& name) { return name.find('~') != std::string::npos; });
    };
    Local->SaveTogether([&] {
        ChangeAll();
        EXPECT_FALSE(areReplacedFilesGone());
        Local->IO().Flush();
        EXPECT_TRUE(areReplacedFilesGone());
        // Leaves replaced files behind once more, for the Flush() after the group to clear.
        ChangeAll();
    });
    Local->IO().Flush();
    EXPECT_TRUE(areReplacedFilesGone());
}

}  // namespace
}  // namespace vellicor::storage
