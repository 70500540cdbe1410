/*
 * Simulates kills and failing disks by standing in for the C library's rename, through which saves
 * end. KillAfterSaves sets a watch for its thread, and rename copies the data folder the moment
 * the wanted save is done. The action still runs to its end, and only then does the copy replace
 * the folder. FailSaves works through the same function, but for all threads.
 */
#include "tests/support/Kill.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>

#include <atomic>
#include <cerrno>
#include <cstdio>

#include "tests/support/Player.h"

namespace {

struct SaveWatch {
    std::filesystem::path Folder, Copy;
    int SavesLeft = 0;
};

// Per thread, so that renames on other threads do not count. It points to a local of
// KillAfterSaves.
thread_local SaveWatch* currentSaveWatch = nullptr;
std::atomic<int> saveError = 0, successesLeft = 0;

bool IsFile(const char* path) {
    struct stat status {};
    return stat(path, &status) == 0 && S_ISREG(status.st_mode);
}

}  // namespace

// Every save ends by renaming a finished file, so the test program puts itself in front of the C library's function.
extern "C" int rename(const char* from, const char* to) noexcept {
    // The count goes down only for regular files while an error is set. With 2 successes the count
    // reads 2, then 1, and both pass; the third rename reads 0 and fails.
    if (saveError != 0 && IsFile(from) && successesLeft-- <= 0) {
        errno = saveError;
        return -1;
    }
    // Does the same as rename without calling this function again.
    const int result = renameat(AT_FDCWD, from, AT_FDCWD, to);
    SaveWatch* watch = currentSaveWatch;
    // The count passes zero only once, so later saves of the action do not overwrite the copy.
    if (result == 0 && watch && --watch->SavesLeft == 0) vellicor::tests::CopyAsFound(watch->Folder, watch->Copy);
    return result;
}

namespace vellicor::tests {

void CopyAsFound(const std::filesystem::path& from, const std::filesystem::path& to) {
    std::filesystem::create_directories(to);
    std::error_code gone;
    for (const auto& entry : std::filesystem::directory_iterator(from, gone)) {
        if (entry.is_directory(gone))
            CopyAsFound(entry, to / entry.path().filename());
        else
            std::filesystem::copy_file(entry, to / entry.path().filename(), gone);
    }
}

bool KillAfterSaves(Player& player, int saves, const std::function<void()>& action) {
    SaveWatch watch{player.DataFolder(), player.DataFolder().parent_path() / "killed", saves};
    {
        currentSaveWatch = &watch;
        // The deleter runs even for a null pointer and also when the action throws, so the watch
        // is never left pointing to a dead local.
        const std::shared_ptr<void> watching(nullptr, [](void*) { currentSaveWatch = nullptr; });
        action();
    }
    if (watch.SavesLeft > 0) return false;
    player.Stop();
    // A folder cannot be renamed onto one that has content. What the game wrote after the copy,
    // even while stopping, goes here.
    std::filesystem::remove_all(watch.Folder);
    std::filesystem::rename(watch.Copy, watch.Folder);
    player.Start();
    return true;
}

void KillAfterEachSave(Player& player, const std::function<void()>& prepare, const std::function<void()>& action,
                       const std::function<void()>& check) {
    player.Stop();
    const std::filesystem::path beginning = player.DataFolder().parent_path() / "beginning";
    CopyAsFound(player.DataFolder(), beginning);
    bool wasKilled = true;
    // An action with two saves takes three rounds: killed after the first, killed after the
    // second, and one that runs through and ends the loop.
    for (int saves = 1; wasKilled; ++saves) {
        testing::ScopedTrace trace(__FILE__, __LINE__, "killed after save " + std::to_string(saves));
        player.Stop();
        std::filesystem::remove_all(player.DataFolder());
        CopyAsFound(beginning, player.DataFolder());
        player.Start();
        prepare();
        wasKilled = KillAfterSaves(player, saves, action);
        if (!wasKilled) player.Restart();
        check();
    }
    std::filesystem::remove_all(beginning);
}

void FailSaves(int error, int successes) {
    // Set before the error, so a thread that sees the error finds the count ready.
    successesLeft = successes;
    saveError = error;
}

}  // namespace vellicor::tests
