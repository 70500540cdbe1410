/*
 * Puts something unreadable where the preferences file belongs and checks that it is moved aside,
 * and that new values can then be saved and read back. The rounds share one folder, so each also
 * has to replace what the one before put aside.
 */
#include "engine/Preferences.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "tests/support/ExpectLogged.h"
#include "tests/support/Player.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::engine {
namespace {

TEST(Preferences, WhatCannotBeReadIsPutAsideAndNewOnesAreKept) {
    tests::Player player;
    const tests::TemporaryFolder folder;
    const std::filesystem::path file = folder / "preferences.json", aside = folder / "preferences.damaged.json";
    // The order covers all four cases: a folder replacing a folder, a file a folder, a file a file
    // and a folder a file.
    for (const bool isFolder : {true, true, false, false, true}) {  // each takes the place of the one before
        std::filesystem::remove(file);
        if (isFolder) {
            // Something inside matters, as a folder that isn't empty can't simply be removed or
            // renamed over.
            std::filesystem::create_directories(file / "inside");
        } else {
            std::ofstream(file) << "{\"name\": ";
        }
        ExpectLogged("preferences.json is damaged");
        Preferences preferences(folder.Path());
        EXPECT_EQ(std::filesystem::is_directory(aside), isFolder);
        preferences.Set("name", "Ann");
        preferences.Save();
        EXPECT_EQ(Preferences(folder.Path()).Text("name"), "Ann");
    }
}

}  // namespace
}  // namespace vellicor::engine
