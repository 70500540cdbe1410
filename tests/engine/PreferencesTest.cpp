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
    for (const bool isFolder : {true, false}) {
        const tests::TemporaryFolder folder;
        const std::filesystem::path file = folder / "preferences.json", aside = folder / "preferences.damaged.json";
        if (isFolder) {
            std::filesystem::create_directories(file / "inside");
        } else {
            std::ofstream(file) << "{\"name\": ";
        }
        ExpectLogged("preferences.json is damaged");
        Preferences preferences(folder.Path());
        EXPECT_TRUE(std::filesystem::exists(aside));
        preferences.Set("name", "Ann");
        preferences.Save();
        EXPECT_EQ(Preferences(folder.Path()).Text("name"), "Ann");
    }
}

}  // namespace
}  // namespace vellicor::engine
