/*
 * Drives the General, Info and Packages pages of the developer menu by clicking and typing, then
 * compares what they show with the device's state, the files on disk and the clipboard. The
 * fixture can register writable values with the dispatcher; a test that registers none sees the
 * page refuse changes. The wipe test goes further and starts the player again over the same data
 * folder. Two tests do without the fixture, because they arrange folders that have to differ from
 * the usual ones: one works on the resource browser directly, the other starts a player twice with
 * assets of its own.
 */
#include <fmt/format.h>

#include "core/di/ProjectContext.h"
#include "core/threading/BackgroundWork.h"
#include "core/utils/ApplicationUtils.h"
#include "core/utils/Clipboard.h"
#include "devtools/menu/PirkValues.h"
#include "devtools/menu/pages/general/ResourceBrowser.h"
#include "devtools/menu/pages/packages/PackagesInfo.h"
#include "devtools/menu/pages/packages/PirkPackagesView.h"
#include "devtools/menu/views/PirkView.h"
#include "devtools/menu/widgets/PirkPickers.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/MainThread.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/ui/Toggle.h"
#include "host/DesktopHost.h"
#include "platform/transport/WrapperSaveHelper.h"
#include "savedata/player/PlayerData.h"
#include "start/StartOrder.h"
#include "tests/devtools/pages/PageTest.h"
#include "tests/support/Files.h"

namespace vellicor::devtools {
namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;
using tests::ReadText;

struct DebugGeneralPage : PageTest {
    // Stands in for an application that accepts changes of a value.
    template <class T>
    void Offer(const char* key, T& value) {
        // The comma expression stores the value and then yields true, which tells the dispatcher
        // that the change was accepted. Both lambdas hold a reference, so the value has to outlive
        // the registration; the tests pass members of the fixture.
        auto set = [&value](const T& changed) { return value = changed, true; };
        std::make_shared<PirkExternalData<T>>(
            key, [&value] { return value; }, nullptr, set)
            ->AttachToDispatcher();
    }

    // A neighbour of the data folder and not a child of it, so anything lost here proves that a
    // deletion went too far.
    fs::path Outside() const { return DataFolder().parent_path() / "outside"; }

    int session = 7;
    // Empty until a test applies a date, which the page shows as "-".
    std::optional<DateTime> installDate;
};

// No value is offered here, so both attempts to change one end in a log line and the old state.
// The two lines are announced before the page opens because the clicks below cause them.
TEST_F(DebugGeneralPage, ShowsTheDeviceWhichRefusesChanges) {
    ExpectLogged("Set IsStorageFull is available in DEV mode only");
    ExpectLogged("Set SessionNumber is available in DEV mode only");
    OpenPage("General");
    EXPECT_EQ(ValueOf("Change App Version"), App().Options().Version);
    EXPECT_EQ(ValueOf("Change Install Date"), "2026-03-12");  // of the scenario
    // The time is compared as text, so the later reading has to sort after the earlier one.
    // Waiting 1.1 seconds passes at least one full second, enough even for a clock that shows no
    // fractions.
    const std::string time = ValueOf("Change Time"), sessionBefore = ValueOf("Change Session");
    Seconds(1.1);
    EXPECT_GT(ValueOf("Change Time"), time);

    Click("Storage is Full");
    EXPECT_FALSE(Control<Toggle>("Storage is Full")->IsOn());
    Click("Change Session");
    Fill("Session", "40");
    Click("Apply");
    EXPECT_EQ(ValueOf("Change Session"), sessionBefore);
}

TEST_F(DebugGeneralPage, ToolsWriteCheckedValuesOnApplyOnly) {
    Offer(PirkMessages::SessionNumber, session);
    Offer(PirkMessages::InstallDate, installDate);
    OpenPage("General");
    // The rows build on each other. "0" is raised to 1 and "250000" is cut to 99999; "abc" is no
    // number and leaves 99999 standing; "5" would be valid, but Back drops it. The repeated 99999
    // therefore means unchanged.
    for (const auto& [typed, button, expected] :
         {std::tuple{"0", "Apply", 1}, {"250000", "Apply", 99999}, {"abc", "Apply", 99999}, {"5", "Back", 99999}}) {
        Click("Change Session");
        Fill("Session", typed);
        Click(button);
        EXPECT_EQ(session, expected) << typed;
    }

    EXPECT_EQ(ValueOf("Change Install Date"), "-");
    Click("Change Install Date");
    // With no date stored, the editor proposes today, while the stored value remains empty until
    // Apply.
    EXPECT_EQ(Control<PirkButtonDate>("Install Date")->Date(), DateTime::Today());
    Click("Install Date");
    App().GetScenes().Find<PirkPickerDate>()->SetDate(2025, 2, 27);
    // The same button opens and closes the chooser. Closing it by the button keeps the picked day,
    // and the second round shows that Apply also takes the day from a chooser that is still open.
    Click("Install Date");
    EXPECT_FALSE(Control<PirkButtonDate>("Install Date")->IsChooserOpen());
    EXPECT_EQ(Control<PirkButtonDate>("Install Date")->Date(), DateTime(2025, 2, 27));
    Click("Install Date");
    App().GetScenes().Find<PirkPickerDate>()->SetDate(2025, 2, 28);
    Click("Apply");
    EXPECT_EQ(ValueOf("Change Install Date"), "2025-02-28");
}

TEST_F(DebugGeneralPage, ANonFatalTestReachesTheLogOnce) {
    ExpectLogged("Test Nonfatal");
    OpenPage("General");
    Click("Test Crashlytics");
    Click("Non-fatal");
    // The button locks after its first use, which is what limits the message to one.
    EXPECT_FALSE(IsEnabled("Non-fatal"));
    // This one is looked for in the device's crash file, not among the expected log lines.
    Click("ANR");
    EXPECT_THAT(ReadText(DataFolder() / "device/crashes.log"), HasSubstr("Test ANR"));
}

TEST_F(DebugGeneralPage, AWipeLeavesANewPlayerAndTouchesNothingElse) {
    // The paths and the installation's identifier are read before the wipe, since they are
    // compared after the player has stopped and a new one has started.
    const fs::path files = ApplicationUtils::PersistentDirectory(), downloads = ApplicationUtils::AssetsDirectory();
    const std::string installation = host::DesktopHost::Running().GetDevice().State().InstallationId;
    WriteFile(Outside() / "letter", "dear");
    WriteFile(DataFolder() / "letter", "dear");
    WriteFile(files / "a/b/c", "deep");
    WriteFile(downloads / "pack", "bytes");
    // Both folders that will be wiped contain a link to the outside folder. A deletion that
    // followed links would take the letter there with it.
    fs::create_directory_symlink(Outside(), files / "a/link");
    fs::create_directory_symlink(Outside(), downloads / "link");

    OpenPage("General");
    Click("Wipe Data");
    // Apply without "Clear Data" chosen must do nothing: frames go on and the deep file stays.
    Click("Apply");
    ASSERT_TRUE(Frame());
    ASSERT_TRUE(fs::exists(files / "a/b/c"));

    Click("Wipe Data");
    Click("Clear Data");
    Click("Apply");
    EXPECT_FALSE(Frame());
    // These writes come after the wipe but before the stop. They must not bring the old folders or
    // the preference back when the player shuts down.
    platform::WrapperSaveHelper(0).Save("late", std::string("save"));
    App().GetPreferences().Set("late", 1);
    Stop();

    EXPECT_FALSE(fs::exists(files));
    EXPECT_FALSE(fs::exists(downloads));
    // A new Preferences object reads the folder again, so the check doesn't depend on what the
    // stopped application held in memory.
    EXPECT_FALSE(Preferences(DataFolder()).Has("late"));
    EXPECT_EQ(ReadText(Outside() / "letter"), "dear");
    EXPECT_EQ(ReadText(DataFolder() / "letter"), "dear");
    Start();
    WaitForScreen("game_screen");
    EXPECT_EQ(ProjectContext::GetInstance<savedata::PlayerData>()->CompletedLevelsCount(), 0);
    EXPECT_NE(host::DesktopHost::Running().GetDevice().State().InstallationId, installation);
}

TEST_F(DebugGeneralPage, TheResourcesEditorBreaksFixesAndDeletes) {
    const fs::path folder = fs::path(ApplicationUtils::OpsResources()) / "sample";
    WriteFile(folder / "a10", "ten bytes.");
    WriteFile(folder / "a2", "two");
    OpenPage("General");
    Click("Modify Downloaded Resources");
    // The root offers no way up; ".." appears only inside a subfolder.
    EXPECT_FALSE(Shows(".."));
    Click("sample");
    // By height the order is "..", a2, a10. Numbers inside names compare as numbers, 2 before 10,
    // where plain text order would put a10 first.
    EXPECT_GT(Place(Find("..")).y, Place(Find("a2")).y);
    EXPECT_GT(Place(Find("a2")).y, Place(Find("a10")).y);

    // Each action is run both where it has work and where it has none: Fix leaves an intact file
    // alone, and a second Break doesn't add the ending twice. The buttons are disabled at the
    // start of each pass, so an action also has to drop the selection.
    for (const auto& [action, content] : {std::pair{"Fix", "ten bytes."},
                                          {"Break", "ten bytes._broken_file_end"},
                                          {"Break", "ten bytes._broken_file_end"},
                                          {"Fix", "ten bytes."}}) {
        EXPECT_FALSE(IsEnabled(action));
        Click("a10");
        Click(action);
        EXPECT_EQ(ReadText(folder / "a10"), content);
        EXPECT_EQ(Shows("broken"), action == std::string("Break"));
    }
    Click("a2");
    Click("Delete");
    EXPECT_FALSE(Shows("a2") || fs::exists(folder / "a2") || IsEnabled("Delete"));

    // The folder vanishes while the page shows one of its children, and going up has to report
    // that instead of failing.
    fs::remove_all(ApplicationUtils::OpsResources());
    Click("..");
    EXPECT_TRUE(Shows("Missing"));
}

TEST(DebugResourceBrowser, NeverLeavesItsRootOrFollowsALink) {
    const tests::Player player;
    const fs::path data = player.DataFolder(), root = data / "resources/ops", outside = data / "outside";
    // The text already carries the broken ending, so a Fix that slipped through would shorten it
    // and a Delete would remove the file. Either shows when the file is read at the end.
    const std::string broken = "secret_broken_file_end";
    fs::create_directories(root / "pack");
    fs::create_directories(outside / "ops");
    // The copy in outside/ops is for the last part: once data/resources links to the outside
    // folder, the root data/resources/ops resolves to outside/ops.
    for (const fs::path& folder : {outside, outside / "ops", root.parent_path()})
        WriteWholeFile(folder / "file", BytesOf(broken));
    fs::create_directory_symlink(outside, root / "folder-link");
    fs::create_symlink(outside / "file", root / "file");

    ResourceBrowser browser(data, root);
    auto damage = [&](const std::string& name) {
        browser.Fix(name);
        browser.Break(name);
        browser.Delete(name);
    };
    // None of these may move the browser, so the listing is still that of the root. It names
    // neither the linked folder nor the linked file.
    for (const char* way : {"..", "../..", "/", "."}) browser.Enter(way);
    EXPECT_THAT(browser.List()->Directories, ElementsAre("pack"));
    EXPECT_THAT(browser.List()->Files, ElementsAre());
    for (const char* name : {"file", "../file", "folder-link/file"}) damage(name);
    EXPECT_EQ(ReadText(root.parent_path() / "file"), broken);

    // Entering the link gives no listing at all, rather than the listing of its target, and
    // damage() has to be harmless in that state too.
    browser.Enter("folder-link");
    EXPECT_FALSE(browser.List());
    damage("file");
    browser.Enter("..");

    // A link may also stand above the root, and may appear while the editor is open.
    fs::remove_all(data / "resources");
    fs::create_directory_symlink(outside, data / "resources");
    EXPECT_FALSE(browser.List());
    damage("file");
    EXPECT_EQ(ReadText(outside / "file"), broken);
    EXPECT_EQ(ReadText(outside / "ops/file"), broken);
}

TEST_F(DebugGeneralPage, InfoCopiesOneValueOrAll) {
    const host::DeviceState& device = host::DesktopHost::Running().GetDevice().State();
    OpenPage("Info");
    EXPECT_EQ(ValueOf("IDFV"), "-");
    // The identifier isn't there when the page opens and shows as "-"; after the wait a click
    // copies the real one.
    Seconds(1.1);
    Click("IDFV");
    EXPECT_EQ(Clipboard::Get(), device.InstallationId);
    EXPECT_TRUE(Shows("IDFV copied."));

    Click("Copy to Clipboard");
    EXPECT_THAT(Clipboard::Get(), testing::StartsWith("{\n  \"System\": {\n    \"App Version\": \""));
    // Doubled braces are how fmt writes a single one, so the pattern spans the end of one group
    // and the start of the next.
    EXPECT_THAT(Clipboard::Get(),
                HasSubstr(fmt::format("\"Resolution\": \"W:{}, H:{}\"\n  }},\n  \"IDs\": {{\n    \"ADID\": \"-\",",
                                      ScreenSize().x, ScreenSize().y)));
    EXPECT_THAT(Clipboard::Get(), testing::EndsWith("\"ZOLM\": \"" + device.UserId + "\"\n  }\n}"));
}

TEST_F(DebugGeneralPage, PackagesShowsAndSavesWhatTheBuildUsed) {
    const std::string copy = PathResolver::GetPath("pack.info", DownloadSource::LocalData);
    // Save has to replace an existing copy; without this file the test would only cover creating
    // one.
    WriteFile(copy, "an older list");
    PirkController::Add(std::make_shared<PirkPackagesItem>());
    OpenPage("Packages");
    Frames(2);
    EXPECT_THAT(Texts(), testing::Contains(testing::StartsWith("sdl2 2.")));
    Click("Save");
    Click("Copy");
    EXPECT_EQ(ReadText(copy), ReadText(BuiltAssets() / "pack.info"));
    EXPECT_EQ(ReadText(copy), Clipboard::Get());

    std::vector<std::string> answers;
    for (const char* name : {"pack.info", "nothing"}) {
        // The callbacks run during later frames and write into the local list, so the frames below
        // must pass before it is read. A missing file answers through the error callback.
        WebRequestLoader::Download(
            PathResolver::GetPath(name, DownloadSource::LocalDataWebRequest),
            [&](const std::string& text) { answers.push_back(text); },
            [&](const std::string&) { answers.push_back("error"); });
    }
    Frames(2);
    EXPECT_THAT(answers, ElementsAre(Clipboard::Get(), "error"));
}

TEST(DebugPackages, ShowsEachLineWhateverItEndsWithOrThatTheListIsMissing) {
    // The process number keeps test runs at the same time out of each other's folder.
    const fs::path assets = testing::TempDir() + "packages-" + std::to_string(getpid());
    fs::create_directories(assets);
    for (const fs::path& asset : fs::directory_iterator(tests::Player::BuiltAssets())) {
        // Everything but the list is linked, so the player finds its other assets and only
        // pack.info is missing.
        if (asset.filename() != "pack.info") fs::create_symlink(asset, assets / asset.filename());
    }
    // Starts a new player at each call, so the second call can't show anything remembered from the
    // first. One frame lets the view begin, the wait lets background work finish, and two more
    // frames bring the result to the screen.
    const auto shown = [&] {
        tests::Player player({.AssetsFolder = assets, .Begin = start::InstallClasses});
        App().GetMainThread().Open();
        PirkController::SetActive(true);
        PirkPackagesItem().CreateView(PirkController::HostView()->GetNode());
        player.Frame();
        BackgroundWork::WaitUntilIdle();
        player.Frames(2);
        return player.Texts();
    };
    EXPECT_THAT(shown(), testing::IsSupersetOf({"File not found: pack.info", "Run tools/build to generate it."}));
    // Three different line ends separate four lines. The last has no end, and its tag must appear
    // as plain text.
    WriteWholeFile(assets / "pack.info", BytesOf("one\r\ntwo\rthree\n<b>four"));
    EXPECT_THAT(shown(), testing::IsSupersetOf({"one", "two", "three", "<b>four"}));
    fs::remove_all(assets);
}

}  // namespace
}  // namespace vellicor::devtools
