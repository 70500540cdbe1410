/*
 * Uses the profile tab as a player would, through taps on its rows, and checks what is shown,
 * saved and reported. ProfilePlayer opens the tab when it is built. A restart leads back to the
 * gallery, so OpenTab has to be called again after each one. What the rows show depends on the
 * saved player data, the scenario's configuration and the settings of the simulated device, and
 * the tests change one of these and look at the rows again.
 */
#include <gtest/gtest.h>

#include "app/common/OptionalService.h"
#include "app/navigation/IDailyChallengeCalendar.h"
#include "app/sound/ISoundManager.h"
#include "core/utils/LocalPages.h"
#include "engine/Clock.h"
#include "host/DesktopHost.h"
#include "platform/app/IJexoAppController.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "savedata/player/PlayerData.h"
#include "screens/common/JexoToggle.h"
#include "screens/me/MeSettingsFactoryScriptable.h"
#include "screens/me/MeWindowAppStateSender.h"
#include "tests/support/Game.h"
#include "tests/support/ReplaceService.h"
#include "tests/support/SentEvents.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/templates/MeWindowController.h"

namespace vellicor::screens {
namespace {

// A player who has opened the profile tab.
class ProfilePlayer : public tests::GamePlayer {
public:
    explicit ProfilePlayer(const char* device = "phone") : GamePlayer({.Scenario = "five-pictures", .Device = device}) {
        OpenTab();
    }

    void OpenTab() {
        WaitForScreen("gallery_screen");
        Seconds(1);
        // Goes through the service and not the tab bar, so it works whichever tabs are shown.
        ProjectContext::GetInstance<app::IProfileScreen>()->Open();
        Seconds(1);
    }
    // Taps and then waits for the result to settle. Where the moment right after a tap matters,
    // the tests call Tap instead.
    void Choose(std::string_view what) {
        Tap(what);
        Seconds(0.6);
    }
    bool IsOn(const std::string& row) { return Find(row + "/Toggle")->Get<JexoToggle>()->State(); }
};

TEST(ProfileTabTest, TheSoundStaysOffAfterARestart) {
    ProfilePlayer player;
    // Created once the tab is open, and before the settings page whose display event is expected
    // first.
    tests::SentEvents sent(player);
    player.Choose("Settings");
    ASSERT_TRUE(player.IsOn("Sound"));
    player.Choose("Sound/Toggle");
    const std::vector<std::string> events = sent.Take("g_settings");
    // Stops the test here if the number is wrong, since both entries are indexed below.
    ASSERT_EQ(events.size(), 2u);
    EXPECT_TRUE(events[0].starts_with("g_settings_display")) << events[0];
    EXPECT_NE(events[1].find("sound_off"), std::string::npos) << events[1];
    EXPECT_TRUE(app::OptionalService<app::ISoundManager>().SoundMute());

    player.Restart();
    player.OpenTab();
    player.Choose("Settings");
    // The switch is off in a freshly started game, so the choice has come from the save. Switching
    // it back has to reach both the sound manager and the saved data.
    EXPECT_FALSE(player.IsOn("Sound"));
    player.Choose("Sound/Toggle");
    EXPECT_FALSE(app::OptionalService<app::ISoundManager>().SoundMute());
    EXPECT_FALSE(ProjectContext::GetInstance<savedata::PlayerData>()->IsSoundDisabled());
}

TEST(ProfileTabTest, TheSettingsOfATabletHaveTheRowsThatItOffers) {
    ProfilePlayer player("tablet");
    player.Choose("Sound and saving");
    auto backOf = [&](const std::string& row) { return player.Find(row + "/Back")->Get<Image>()->GetSprite()->Name(); };
    EXPECT_FALSE(player.TryFind("Vibration/Toggle"));
    EXPECT_NE(player.Find("Sound/Toggle/Back")->Get<Image>()->GetColor(),
              player.Find("Sync/Toggle/Back")->Get<Image>()->GetColor());  // on and off, set before they had colours
    EXPECT_EQ(player.Find("List/Space")->GetRectangle()->Size().y, 24);

    // Takes effect only through the restart that follows.
    player.GetScenario().Configuration["place_on_release"] = 1;
    player.Restart();
    player.OpenTab();
    player.Choose("Sound and saving");
    // With the extra row the two share one panel, Sound as its top and Release as its bottom.
    // Alone, as at the end of this test, Sound has the whole panel.
    EXPECT_EQ(backOf("Sound"), "ui/panel-top");
    EXPECT_EQ(backOf("Release"), "ui/panel-bottom");
    // The starting state is read and not assumed; the tap must turn it round in the saved data.
    const bool wasOn = player.IsOn("Release");
    player.Choose("Release/Toggle");
    EXPECT_EQ(ProjectContext::GetInstance<savedata::PlayerData>()->IsPieceOnReleaseEnabled(), !wasOn);

    player.GetScenario().Configuration["place_on_release"] = 0;
    player.Restart();
    player.OpenTab();
    player.Choose("Sound and saving");
    EXPECT_FALSE(player.TryFind("Release/Toggle"));
    EXPECT_EQ(backOf("Sound"), "ui/panel");
}

TEST(ProfileTabTest, TheCloudSwitchFollowsTheSignIn) {
    ProfilePlayer player;
    host::Device& device = host::DesktopHost::Running().GetDevice();
    auto playerData = ProjectContext::GetInstance<savedata::PlayerData>();
    player.Choose("Settings");
    ASSERT_FALSE(player.IsOn("Sync"));
    // Sets how the device will answer, so it has to come before the tap that starts the sign-in.
    device.ChangeSettings(JsonValue::Parse(R"({"Games": {"SignIn": "Failed"}})"));
    player.Choose("Sync/Toggle");
    player.Seconds(4);  // the desktop's page of the sign-in
    EXPECT_FALSE(player.IsOn("Sync"));
    // A failed sign-in must leave both the switch and the saved setting off.
    EXPECT_FALSE(playerData->IsSyncProgressEnabled());

    device.ChangeSettings(JsonValue::Parse(R"({"Games": {"SignIn": "Success"}})"));
    player.Choose("Sync/Toggle");
    player.TapOnceStill("Great");
    player.Seconds(1);
    EXPECT_TRUE(player.IsOn("Sync"));
    EXPECT_TRUE(playerData->IsSyncProgressEnabled());
}

TEST(ProfileTabTest, LinksOpenTheirAddressesUnlessThePageIsLeftAtOnce) {
    ProfilePlayer player;
    std::vector<std::string> opened;
    // Records the address and returns true, as if the page had been shown. The comma is needed
    // because push_back returns nothing.
    App().Shared<LocalPages>().TryShow = [&](const std::string& address) { return opened.push_back(address), true; };
    player.Choose("About the game");
    EXPECT_TRUE(player.TryFind("Version " + App().Options().Version));
    // The wait inside Choose gives each page time to open its address before the next tap.
    for (const char* link : {"MoreGames", "Site", "Social", "Terms", "Policy", "Licences"}) player.Choose(link);
    EXPECT_EQ(opened,
              (std::vector<std::string>{"https://store.example/apps/dev?id=talvenor&hl=en", "https://talvenor.example/",
                                        "https://social.example/talvenor", "https://talvenor.example/terms.html",
                                        "https://talvenor.example/policy.html",
                                        "https://talvenor.example/terms/license-compliance#"}));

    opened.clear();
    // Tap does not wait, so Back comes before the address has been opened. The second that follows
    // is longer than the wait in Choose, which shows that the opening was dropped and not merely
    // late.
    player.Tap("Terms");
    player.Back();
    player.Seconds(1);
    EXPECT_EQ(opened, std::vector<std::string>());
}

TEST(ProfileTabTest, AnAnswerFromTheHelpDeskBringsTheTicketsRowWithItsBadge) {
    ProfilePlayer player;
    // Before any answer has come there is no row for requests at all.
    EXPECT_FALSE(player.TryFind("My requests"));
    Event<int>& unread = ProjectContext::GetInstance<platform::IJexoZendesk>()->UpdateMessagesCount;
    unread(1);
    player.Frames(3);
    const struct {
        int Count;
        bool HasBadge;
        const char* Text;
    } cases[] = {{1, true, "1"}, {99, true, "99"}, {100, true, ""}, {0, false, ""}};
    for (const auto& c : cases) {
        unread(c.Count);
        EXPECT_EQ(player.TryFind("Row/Unread") != nullptr, c.HasBadge) << c.Count;
        // The label may be missing along with its badge, and then counts as empty text.
        Node* label = player.TryFind("Unread/Label");
        EXPECT_EQ(label ? player.ReadableText(*label) : "", c.Text);
    }
    // With game time stopped the page must still open after its delay, so the delay has to run on
    // real time: not yet over at 0.2 seconds, over by 0.7.
    App().GetClock().SetTimeScale(0);
    player.Tap("My requests");
    player.Seconds(0.2);
    EXPECT_FALSE(player.TryFind("Your requests"));
    player.Seconds(0.5);
    EXPECT_TRUE(player.TryFind("Your requests"));
}

TEST(ProfileTabTest, ThePrivacyRowFollowsTheRegion) {
    ProfilePlayer player;
    EXPECT_FALSE(player.TryFind("Privacy preferences"));
    // A reference into the device's own settings, so each assignment below changes the region at
    // once.
    platform::JexoRegion& region = host::DesktopHost::Running().GetDevice().Settings().Region;
    region = platform::JexoRegion::EU;
    // Rebuilds the page for the new region. Only the Me tab is passed, which is why Tabs/Main is
    // gone afterwards.
    ProjectContext::GetInstance<MeSettingsFactoryScriptable>()->UpdateMe({ui::TabBarButtonType::Me},
                                                                         ui::TabBarButtonType::Me);
    player.Frames(2);
    EXPECT_FALSE(player.TryFind("Tabs/Main"));
    player.Choose("Privacy preferences");
    // Changed while the privacy page is open; going back must bring a row worded for the new
    // region.
    region = platform::JexoRegion::US_CA;
    player.Back();
    player.Seconds(0.5);
    EXPECT_TRUE(player.TryFind("Do not sell my data"));
}

TEST(ProfileTabTest, ATabThatOpensNothingIsNotLeftSelected) {
    ProfilePlayer player;
    // The plain base calendar opens nothing, so the tap has no screen to lead to and the selection
    // must stay on Me.
    tests::ReplaceService<app::IDailyChallengeCalendar>(std::make_shared<app::IDailyChallengeCalendar>());
    player.Choose("Tabs/Daily");
    EXPECT_FALSE(player.Find("Tabs/Daily")->Get<ui::TabBarButton>()->State());
    EXPECT_TRUE(player.Find("Tabs/Me")->Get<ui::TabBarButton>()->State());
}

TEST(ProfileTabTest, ARowThatTheGameDoesNotHaveIsRefused) {
    ProfilePlayer player;
    auto rows = std::make_shared<MeSettingsScriptable>();
    rows->Elements.push_back({MeSettingsScriptableElementType::HowToPlay, {}});
    MeSettingsFactoryScriptable factory(rows, std::make_shared<MeTemplateSettings>(), {}, {}, {}, {});
    auto* window = ProjectContext::GetInstance<ui::WindowsManager>()->GetController<ui::MeWindowController>();
    // An element that the factory has no row for must throw and not be skipped silently.
    EXPECT_THROW(factory.Create(*window), std::out_of_range);
}

}  // namespace
}  // namespace vellicor::screens
