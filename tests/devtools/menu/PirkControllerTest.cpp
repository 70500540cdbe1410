/*
 * Checks the menu's controller from outside: when pages are activated, how early settings meet the
 * stored ones, and what survives a switch or a restart. The fixture's tests add pages to
 * PirkController and compare the counters of those pages with its state; SwitchOnBare comes first
 * where built-in pages would disturb the lists. The last two tests start the whole game instead,
 * since they need its configuration, its events or its files.
 */
#include <climits>
#include <fstream>

#include "core/utils/ApplicationUtils.h"
#include "devtools/menu/PirkMonitors.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "platform/config/PirkConfigResolver.h"
#include "platform/transport/AndroidInvoker.h"
#include "tests/devtools/menu/DebugMenuFixture.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/SentEvents.h"
#include "tests/touring/Tour.h"

namespace vellicor::devtools {
namespace {

using PirkControllerTest = DebugMenuFixture;
using FullNames = std::vector<std::string>;

TEST_F(PirkControllerTest, ActivatesEachPageOnceForEachSwitch) {
    const auto early = AddPage("Early");
    // Adding the same page again must not list it twice, and a page stays inactive until the menu
    // is on.
    PirkController::Add(early);
    EXPECT_EQ(PirkController::GetItems().size(), 1u);
    EXPECT_EQ(early->Activations, 0);

    PirkController::SetActive(true);
    PirkController::SetActive(true);
    int activationsWhenAnnounced = 0;
    PirkController::ItemAdded().AddCall(early.get(), [&](IPirkItemCommon* page) {
        // Read inside the callback, the counter shows that a page added to a running menu is
        // activated before it is announced.
        activationsWhenAnnounced = static_cast<CountingPage*>(page)->Activations;
    });
    const auto late = AddPage("Late");
    EXPECT_EQ(early->Activations, 1);
    EXPECT_EQ(activationsWhenAnnounced, 1);

    const size_t pages = PirkController::GetItems().size();
    PirkController::SetActive(false);
    EXPECT_EQ(late->Deactivations, 1);
    EXPECT_EQ(App().GetScenes().PersistentRoot()->Find("PirkView"), nullptr);
    PirkController::SetActive(true);
    EXPECT_EQ(PirkController::GetItems().size(), pages);
    EXPECT_EQ(CurrentView(), "PirkViewTiny");

    player.Stop();
    EXPECT_EQ(late->Deactivations, 2);
}

TEST_F(PirkControllerTest, LeavesNoPageActiveWhenItsHostCannotBeMade) {
    const auto catalogue = App().GetAssets().Get<PirkUiTemplates>(PirkUiTemplates::Shipped);
    // Without templates the host cannot be built, so the switch must fail as a whole and undo the
    // activations it may have made.
    const auto templates = std::exchange(catalogue->Templates, {});
    const auto page = AddPage("A");
    PirkController::SetActive(true);
    EXPECT_FALSE(PirkController::IsActive());
    EXPECT_EQ(page->Deactivations, page->Activations);

    catalogue->Templates = templates;
    PirkController::SetActive(true);
    EXPECT_TRUE(PirkController::IsActive());
    EXPECT_EQ(page->Activations - page->Deactivations, 1);
}

TEST_F(PirkControllerTest, APageThatFailsToEndKeepsNoOtherActive) {
    struct StubbornPage : CountingPage {
        using CountingPage::CountingPage;
        void Deactivate() override { throw std::runtime_error("it goes on"); }
    };
    // The failing page is added before B. Its exception has to be logged and must not stop B from
    // being deactivated.
    PirkController::Add(std::make_shared<StubbornPage>("A"));
    const auto page = AddPage("B");
    PirkController::SetActive(true);
    ExpectLogged("it goes on");
    PirkController::SetActive(false);
    EXPECT_EQ(page->Deactivations, 1);
}

TEST_F(PirkControllerTest, AppliesEarlyChangesToTheStoredSettings) {
    PirkController::DataProvider().SetValue(ViewData::Key, R"({"LogsLimit":10,"ButtonPosition":{"x":30,"y":-40}})");
    // Changes made before the switch wait for the stored settings and are then applied in the
    // order of the calls: (10 + 5) * 2 = 30, where the other order would give 25. Until then
    // LogsLimit answers INT_MAX.
    PirkController::ChangeViewData([](ViewData& data) { data.LogsLimit += 5; });
    PirkController::ChangeViewData([](ViewData& data) { data.LogsLimit *= 2; });
    EXPECT_EQ(PirkController::LogsLimit(), INT_MAX);

    SwitchOnBare();
    EXPECT_EQ(Stored().LogsLimit, 30);
    // A field that the stored JSON lacks keeps its default.
    EXPECT_EQ(Stored().BannerHeight, 59);
    EXPECT_EQ(player.Find("PirkViewTiny")->GetRectangle()->AnchoredPosition(), (Vec2{30, -40}));
}

TEST_F(PirkControllerTest, StartsFromTheDefaultsWhenItsSettingsAreUnreadable) {
    PirkController::DataProvider().SetValue(ViewData::Key, "{\"LogsLimit\":");
    PirkController::SetActive(true);
    EXPECT_EQ(PirkController::LogsLimit(), 3000);
}

TEST_F(PirkControllerTest, PrefersTheTestersChoiceToTheApplicationsDefault) {
    PirkController::SetInitialTabUI(true);
    PirkController::SetAutoLogToFile(false);
    PirkController::SetAutoLogTimeout(5);
    // 61 is out of range and leaves the 5 in force.
    PirkController::SetAutoLogTimeout(61);
    PirkController::SetInitialButtonPosition(20, -20);
    EXPECT_FALSE(PirkController::IsTabStyleUI());

    SwitchOnBare();
    EXPECT_TRUE(PirkController::IsTabStyleUI());
    EXPECT_FALSE(PirkController::IsAutoLogToFile());
    EXPECT_EQ(PirkController::AutoLogToFileTimeout(), 5);
    EXPECT_EQ(Data().CurrentButtonPosition, (Vec2{20, -20}));

    // The flags mark the settings as the tester's own, so the values in the view data now win over
    // what the application set: the timeout is 30 and not 5, and the position stays at 20, -20
    // despite the later call.
    Data().IsSettingsChanged = Data().IsChangedAutoLogFileDefaults = Data().ButtonPositionChanged = true;
    PirkController::SetInitialButtonPosition(50, -50);
    EXPECT_FALSE(PirkController::IsTabStyleUI());
    EXPECT_TRUE(PirkController::IsAutoLogToFile());
    EXPECT_EQ(PirkController::AutoLogToFileTimeout(), 30);
    EXPECT_EQ(Data().CurrentButtonPosition, (Vec2{20, -20}));
    PirkController::SetIsLogOn(false);
    EXPECT_FALSE(PirkController::IsAutoLogToFile());
}

TEST_F(PirkControllerTest, KeepsThePlaceOfAPageThatComesBack) {
    SwitchOnBare();
    const auto a = AddPage("A"), b = AddPage("B"), c = AddPage("C");
    PirkController::Remove(a.get());
    PirkController::Add(a);
    EXPECT_EQ(Stored().Order, (FullNames{"CountingPage~A", "CountingPage~B", "CountingPage~C"}));
    EXPECT_EQ(Host().Items().Items(), (PirkController::Items{a, b, c}));

    // B is missing from this order and so comes after the pages it names. Invalidate makes the
    // host sort its pages again after the order was changed directly.
    Data().Order = {"CountingPage~C", "CountingPage~A"};
    Host().Items().Invalidate();
    EXPECT_EQ(Host().Items().Items(), (PirkController::Items{c, a, b}));
}

TEST_F(PirkControllerTest, EscapesEveryPartOfAMailLink) {
    // The question mark is escaped to %3F, so text in the address cannot open a query of its own
    // and add recipients.
    PirkController::SetTestEmail("qa@example.com?bcc=x@y.z");
    const std::string link = PirkController::MailLink("a b+c", "é&");
    EXPECT_TRUE(link.starts_with("mailto:qa@example.com%3Fbcc%3Dx%40y.z?subject=a%20b%2Bc&body=Bundle%3A%20")) << link;
    EXPECT_TRUE(link.ends_with("%0A%0AData%3A%20%C3%A9%26")) << link;
    EXPECT_NE(link.find("System%20Language%3A%20English%0A"), std::string::npos) << link;
}

TEST_F(PirkControllerTest, StoresOnlyAnObjectAsTheCustomConfiguration) {
    PirkController::SetCustomExtendedParams(R"({"a":1})");
    // An array and malformed text are both ignored, so the first object stays until nullopt
    // removes it.
    PirkController::SetCustomExtendedParams("[1]");
    PirkController::SetCustomExtendedParams("nonsense");
    EXPECT_EQ(platform::PirkConfigResolver().GetCustom(), R"({"a":1})");
    PirkController::SetCustomExtendedParams(std::nullopt);
    EXPECT_EQ(platform::PirkConfigResolver().GetCustom(), std::nullopt);
}

TEST(PirkActivatorTest, FollowsTheConfigurationAndReportsOnce) {
    tests::Tour game({.Scenario = "debug-menu"});
    tests::SentEvents sent(game);
    const auto reports = [&] {
        return std::ranges::count_if(sent.Take(""), [](const std::string& event) {
            return event.find("pirk_enabled_by_config") != std::string::npos;
        });
    };
    game.Take({"screen=gallery_screen", "expect=PirkViewTiny"});
    EXPECT_EQ(reports(), 1);
    game.Take({"restart", "screen=gallery_screen", "expect=PirkViewTiny"});
    EXPECT_EQ(reports(), 0);

    game.Take({R"(configuration={"pirk_enabled": false})", "restart", "screen=gallery_screen"});
    EXPECT_EQ(App().GetScenes().PersistentRoot()->Find("PirkView"), nullptr);
    EXPECT_TRUE(PirkController::GetItemsWithType<IPirkLogControl>().empty());
}

TEST(PirkNativeClassesTest, ClearDataDeletesFilesAndDownloadsButFollowsNoLink) {
    namespace fs = std::filesystem;
    tests::Tour game({.Scenario = "five-pictures"});
    game.Take({"screen=gallery_screen"});
    const fs::path outside = game.DataFolder() / "outside", downloads = ApplicationUtils::OpsResources();
    fs::create_directories(outside);
    fs::create_directories(downloads);
    std::ofstream(outside / "kept") << "kept";
    // The link stands inside the folder to be deleted and leads out of it. Deleting must remove
    // the link itself and leave the file behind it alone.
    fs::create_directory_symlink(outside, downloads / "link");

    const auto appUtils = platform::AndroidInvoker::FindClass(PirkNativeClasses::AppUtils);
    appUtils->CallStatic("ClearData", {});
    EXPECT_FALSE(fs::exists(downloads));
    EXPECT_FALSE(fs::exists(ApplicationUtils::SaveDirectory()));
    EXPECT_TRUE(fs::exists(outside / "kept"));
    EXPECT_GE(appUtils->CallStatic<int32_t>("GetVersionCode", {}), 10000);
    EXPECT_GT(std::stoi(PirkRamUsage().GetValue()), 0);
    EXPECT_GE(PirkCpuUsage().GetValue(), 0);
}

}  // namespace
}  // namespace vellicor::devtools
