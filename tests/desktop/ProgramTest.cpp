/*
 * Checks how the desktop program reads its command line and looks after its data folder. Reading
 * yields a set of options or throws an exception whose message tells the user what to change, so
 * the tests compare parts of these messages. The folder tests work on the real disk inside
 * temporary folders. There a DataFolder claims its path when constructed and gives it up when
 * destroyed, which is why scopes matter.
 */
#include <gmock/gmock.h>
#include <unistd.h>

#include <fstream>

#include "desktop/CommandLine.h"
#include "desktop/DataFolder.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "tests/support/Player.h"
#include "tests/support/Variables.h"

namespace vellicor::desktop {
namespace {

using tests::Variables;

TEST(CommandLineTest, ReadsOptionsInAnyOrder) {
    // The gap in "de,,en" is skipped, and the address is recognised by its form, wherever it
    // stands among the options.
    const CommandLine line = CommandLine::Read({"--languages", "de,,en", "vellicor://daily", "--device", "tablet",
                                                "--scenario", "no-hints", "--date", "2026-12-24T18:00"});
    EXPECT_EQ(line.Options.Device.Name, "tablet");
    EXPECT_THAT(line.Options.Device.Languages, testing::ElementsAre("de", "en"));
    EXPECT_THAT(line.Options.Arguments, testing::ElementsAre("vellicor://daily"));
    EXPECT_EQ(line.Scenario, "no-hints");
    EXPECT_EQ(line.Date, DateTime(2026, 12, 24, 18));
    EXPECT_FALSE(line.WantsHelp);
    EXPECT_TRUE(CommandLine::Read({"--device", "tablet", "-h"}).WantsHelp);
    EXPECT_THAT(CommandLine::Help(tests::Player::BuiltAssets()), testing::HasSubstr("the very first start"));
}

TEST(CommandLineTest, TheDeviceSpeaksTheLanguagesOfTheDesktop) {
    // The values of LANGUAGE, LC_ALL and LANG, and the languages the device should then speak.
    struct Desktop {
        const char *Language, *All, *Lang;
        std::vector<std::string> Spoken;
    };
    // LANGUAGE comes first and may list several, then LC_ALL, then LANG. Encoding and modifier are
    // cut off and the underscore becomes a hyphen: fr_FR@euro gives fr-FR. An empty setting or C
    // gives en.
    const Desktop desktops[] = {
        {"", "", "", {"en"}},
        {"", "", "C.UTF-8", {"en"}},
        {"", "", "pt_BR.UTF-8", {"pt-BR"}},
        {"", "fr_FR@euro", "de_DE", {"fr-FR"}},
        {"de_AT:de:en", "", "fr_FR.UTF-8", {"de-AT", "de", "en"}},
    };
    for (const Desktop& desktop : desktops) {
        // LC_MESSAGES is emptied too, so that the settings of the machine running the test can't
        // change the result.
        const Variables set({{"LANGUAGE", desktop.Language}, {"LC_ALL", desktop.All}, {"LC_MESSAGES", ""},
                             {"LANG", desktop.Lang}});
        EXPECT_EQ(CommandLine::Read({}).Options.Device.Languages, desktop.Spoken);
        // The option replaces the languages of the desktop instead of adding to them.
        EXPECT_THAT(CommandLine::Read({"--languages", "tr"}).Options.Device.Languages, testing::ElementsAre("tr"));
    }
}

TEST(CommandLineTest, LaunchParametersBecomeKeysAndValues) {
    // A key without a value yields an empty one, so keys and values stay in pairs. The a=b after
    // --data is that option's value, and the = inside the address does not split it.
    const CommandLine line = CommandLine::Read({"screencaster=", "--data", "a=b", "screen=Main", "vellicor://e?id=7"});
    EXPECT_THAT(line.Options.Arguments,
                testing::ElementsAre("screencaster", "", "screen", "Main", "vellicor://e?id=7"));
}

TEST(CommandLineTest, SaysWhatIsWrong) {
    // An empty value counts as a missing one. The last two are well formed but incomplete: a
    // launch parameter needs --data beside it, a date needs --scenario.
    const std::pair<std::vector<std::string>, const char*> cases[] = {
        {{"--bogus"}, "no option --bogus"},         {{"-x"}, "no option -x"},
        {{"tablet"}, "no option tablet"},           {{"--data"}, "--data needs a value"},
        {{"--data", ""}, "--data needs a value"},   {{"--date", "2026-13-01"}, "is no date"},
        {{"--device", "watch"}, "there are phone"}, {{"screencaster=on"}, "needs a folder of its own"},
        {{"--date", "2026-12-24"}, "add --scenario"},
    };
    for (const auto& mistake : cases) {
        EXPECT_THAT([&] { CommandLine::Read(mistake.first); },
                    testing::ThrowsMessage<std::invalid_argument>(testing::HasSubstr(mistake.second)));
    }
}

TEST(CommandLineTest, ADateSetsTheLocalClock) {
    const DateTime wanted(2031, 7, 1, 18);
    auto clock = ClockSource::SetTo(wanted.Ticks());
    const int64_t now = clock->UtcTicks();
    // Adding the offset for that very moment must lead back to 18:00, whatever the time zone and
    // its summer time. The five minutes leave room for a clock that runs on.
    EXPECT_NEAR((DateTime(now + clock->LocalOffsetTicks(now)) - wanted).TotalMinutes(), 0, 5);
}

TEST(DataFolderTest, IsHeldByOneGameAtATime) {
    const DataFolder parent = DataFolder::Temporary();
    const std::filesystem::path path = parent.Path() / "new/folder";
    {
        // Creates the missing folders on the way and holds the last one until the end of this
        // block.
        const DataFolder first(path);
        // The same folder, spelled differently, must still be recognised as taken.
        EXPECT_THAT([&] { DataFolder second(path / "../folder"); },
                    testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("already running")));
    }
    // The path can be claimed again once its holder is gone, and whatever marked it as held does
    // not count as content.
    EXPECT_TRUE(DataFolder(path).IsEmpty());

    // A file now stands where the folder would have to be.
    std::ofstream(parent.Path() / "file") << "in the way";
    EXPECT_THAT([&] { DataFolder other(parent.Path() / "file"); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("can't be kept in")));
}

TEST(DataFolderTest, IsRidOfWhatAKilledGameLeftUnfinished) {
    const DataFolder parent = DataFolder::Temporary();
    const std::filesystem::path game = parent.Path() / "game", saves = game / "saves";
    std::filesystem::create_directories(saves);
    // Leaves a finished record and, under the name used while writing, an unfinished one, as if
    // the game had been killed in between.
    for (const std::string& file : {(saves / "record").string(), UnfinishedPath(saves / "record")}) {
        std::ofstream(file) << "content";
    }
    // Claiming the folder is what clears it, down into its subfolders; the finished record has to
    // survive.
    const DataFolder folder(game);
    std::vector<std::filesystem::path> files;
    for (const auto& file : std::filesystem::directory_iterator(saves)) files.push_back(file.path());
    EXPECT_THAT(files, testing::ElementsAre(saves / "record"));
}

TEST(DataFolderTest, MustBeWritable) {
    const DataFolder folder = DataFolder::Temporary();
    std::filesystem::permissions(folder.Path(),
                                 std::filesystem::perms::owner_read | std::filesystem::perms::owner_exec);
    // The permissions do not bind a user such as root, for whom the folder would open and the
    // check below would fail.
    if (access(folder.Path().c_str(), W_OK) == 0) GTEST_SKIP() << "this user may write anywhere";
    EXPECT_THAT([&] { DataFolder other(folder.Path()); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("can't be kept in")));
}

}  // namespace
}  // namespace vellicor::desktop
